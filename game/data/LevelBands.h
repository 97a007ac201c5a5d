#pragma once
#include "game/data/Enums.h"
#include "game/data/Match.h"
#include "game/data/StatEnums.h"

/// The first band of that kind that holds the level, or null.
template <class Bands>
auto BandOfType(const Bands& bands, UpgradeLevelType type, int32_t level) {
  return FirstWhere(bands, [&](const auto& band) {
    return band.levelup_type == type && band.level_min <= level && level <= band.level_max;
  });
}
