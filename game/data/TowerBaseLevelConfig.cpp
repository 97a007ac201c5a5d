/*
 * Answers questions about levels and prices from bands, each of which covers a range of levels.
 * Bands of type get_unit unlock the tower: MIN_LEVEL passes over them, while MIN_LEVEL_GET_UNIT
 * looks for nothing else.
 */
#include "game/data/TowerBaseLevelConfig.h"

#include "game/data/Formula.h"
#include "game/data/LevelBands.h"
#include "game/data/StatEnums.h"

double TowerBaseLevelConfigItem::Attribute::GetLevelCost(int32_t level) const {
  return Formula::GetInitAddValue(levelup_cost_init, levelup_cost_add, level);
}
double TowerBaseLevelConfigItem::Attribute::GetLevelShare(int32_t level) const {
  return Formula::GetInitAddValue(levelup_share_use_cost_init, levelup_share_use_cost_add, level);
}

int32_t TowerBaseLevelConfigItem::MAX_LEVEL() const {
  // The bands of every type count here, also those that unlock.
  return RangeOf(attributes, index_name, std::mem_fn(&Attribute::level_max)).second;
}
int32_t TowerBaseLevelConfigItem::MIN_LEVEL() const {
  // The first such band in the table decides, so the bands must stand in rising order for this to
  // be the lowest level.
  auto band = FirstWhere(attributes, [](auto& b) { return b.levelup_type != UpgradeLevelType::get_unit; });
  if (!band) throw Error("the levels \"{}\" only unlock the tower", index_name);
  return band->level_min;
}
std::optional<int32_t> TowerBaseLevelConfigItem::MIN_LEVEL_GET_UNIT() const {
  auto band = FirstWhere(attributes, [](auto& b) { return b.levelup_type == UpgradeLevelType::get_unit; });
  return band ? std::optional(band->level_min) : std::nullopt;
}

const TowerBaseLevelConfigItem::Attribute* TowerBaseLevelConfigItem::GetAttribute(UpgradeLevelType type,
                                                                                  int32_t level) const {
  return BandOfType(attributes, type, level);
}
const TowerBaseLevelConfigItem::Attribute* TowerBaseLevelConfigItem::GetAttribute(int32_t level) const {
  // Both ends belong to the band. With bands 1 to 10 and 11 to 20, level 10 finds the first and
  // level 21 gives null.
  return FirstWhere(attributes, [&](const Attribute& b) { return b.level_min <= level && level <= b.level_max; });
}
