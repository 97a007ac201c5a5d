#pragma once
#include "engine/core/Task.h"
#include "game/data/Enums.h"

namespace EndlessController {

/// Begins the element's board anew when its round is over. There are no rounds without a backend.
inline Task<> ResetRankingIfRoundIdDifferent(ElementalType /*elementalType*/) { co_return; }

}  // namespace EndlessController
