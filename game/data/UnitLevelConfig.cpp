/*
 * Works out prices, level limits and the band that applies from a unit's list of level bands.
 * MIN_LEVEL and the search by level take the first band that fits, so the order of the bands
 * counts, while the maxima look at all bands that fit. LevelsOf leads from a card to its row.
 */
#include "game/data/UnitLevelConfig.h"

#include "game/data/ConfigReadWriteManager.h"
#include "game/data/Formula.h"
#include "game/data/ItemStatGroupConfig.h"
#include "game/data/LevelBands.h"
#include "game/data/StatEnums.h"

double UnitLevelConfigItem::Attribute::GetLevelCost(int32_t level) const {
  return Formula::GetInitAddValue(levelup_cost_init, levelup_cost_add, level);
}
double UnitLevelConfigItem::Attribute::GetLevelUpShare(int32_t level) const {
  return Formula::GetInitAddValue(levelup_share_use_cost_init, levelup_share_use_cost_add, level);
}

// With a get_unit band from 0 to 1 and then one of another kind from 1 to 20, this gives 1 and
// MIN_LEVEL_UNLOCK_UNIT gives 0. It takes the first fitting band, not the lowest, so the lowest
// has to be listed first.
int32_t UnitLevelConfigItem::MIN_LEVEL() const {
  auto band = FirstWhere(attributes, [](auto& b) { return b.levelup_type != UpgradeLevelType::get_unit; });
  if (!band) throw Error("the levels \"{}\" only unlock the unit", index_name);
  return band->level_min;
}
int32_t UnitLevelConfigItem::MIN_LEVEL_UNLOCK_UNIT() const {
  auto band = FirstWhere(attributes, [](auto& b) { return b.levelup_type == UpgradeLevelType::get_unit; });
  // Without a get_unit band the first band stands in; at() throws if there are no bands at all.
  return band ? band->level_min : attributes.at(0).level_min;
}
int32_t UnitLevelConfigItem::MAX_LEVEL() const {
  return RangeOf(attributes, index_name, std::mem_fn(&Attribute::level_max)).second;
}
int32_t UnitLevelConfigItem::MAX_LEVEL_BREAK() const {
  return RangeOf(
             attributes, index_name, [](auto& b) { return b.levelup_type == UpgradeLevelType::break_lv; },
             std::mem_fn(&Attribute::level_max))
      .second;
}

const UnitLevelConfigItem::Attribute* UnitLevelConfigItem::GetAttribute(UpgradeLevelType type, int32_t level) const {
  return BandOfType(attributes, type, level);
}
const UnitLevelConfigItem::Attribute* UnitLevelConfigItem::GetAttribute(int32_t level,
                                                                        UpgradeLevelType ignoreType) const {
  return FirstWhere(attributes, [&](const Attribute& band) {
    // Both ends count: with bands 1 to 10 and 10 to 20, level 10 falls to the one listed first.
    return band.levelup_type != ignoreType && band.level_min <= level && level <= band.level_max;
  });
}

std::vector<const UnitLevelConfigItem*> UnitLevelConfig::GetConfigs(ContentType type) const {
  return Where([&](const Item& item) { return item.contentType == type; });
}

const UnitLevelConfigItem& LevelsOf(const std::string& card) {
  // The card's ItemStatGroupConfig row names the growth index, and that index names the row here.
  return GetRow<UnitLevelConfig>(GetRow<ItemStatGroupConfig>(card).unit_growth_index());
}
