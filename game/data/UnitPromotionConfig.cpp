/*
 * Answers what a promotion costs, which bands belong to it and where promotions begin and end. Two
 * fields sort the bands and mustn't be mixed up: condition_type with condition_value says what a
 * band belongs to, levelup_type with level_min and level_max says which upgrade it describes. Both
 * enums have a promotion_lv. The methods that collect bands return pointers into the row's own
 * vector, and PromotionsOf leads from a card to its row.
 */
#include "game/data/UnitPromotionConfig.h"

#include "game/data/ConfigReadWriteManager.h"
#include "game/data/Formula.h"
#include "game/data/ItemStatGroupConfig.h"
#include "game/data/LevelBands.h"
#include "game/data/StatEnums.h"

using Band = UnitPromotionConfigItem::PromotionAttribute;

double Band::GetLevelCost(int32_t level) const {
  return Formula::GetInitAddValue(levelup_cost_init, levelup_cost_add, level);
}
double Band::GetLevelUpShare(int32_t level) const {
  return Formula::GetInitAddValue(levelup_share_use_cost_init, levelup_share_use_cost_add, level);
}
bool Band::IsShareUseAvailable() const {
  // One filled slot is enough; slots at NONE_STR don't count.
  return std::any_of(levelup_share_use_item_ref.begin(), levelup_share_use_item_ref.end(),
                     [](const std::string& item) { return item != NONE_STR; });
}

namespace {

/// The promotions that bands belong to.
std::pair<int32_t, int32_t> Promotions(const UnitPromotionConfigItem& item) {
  // Bands that belong to a unit level are left out, as their condition_value is on another scale
  // and would distort the range.
  return RangeOf(
      item.attributes, item.index_name, [](auto& b) { return b.condition_type == ConditionType::promotion_lv; },
      std::mem_fn(&Band::condition_value));
}

}  // namespace

int32_t UnitPromotionConfigItem::MIN_LEVEL_PROMO_LEVEL_CONDITION() const { return Promotions(*this).first; }
int32_t UnitPromotionConfigItem::MAX_LEVEL_PROMO_LEVEL_CONDITION() const { return Promotions(*this).second; }
int32_t UnitPromotionConfigItem::MIN_LEVEL_PROMO_LEVEL_UPGRADE() const {
  // The filter here is the kind of upgrade, not the condition, and the number comes from
  // level_min. The result can therefore differ from MIN_LEVEL_PROMO_LEVEL_CONDITION.
  return RangeOf(
             attributes, index_name, [](auto& b) { return b.levelup_type == UpgradeLevelType::promotion_lv; },
             std::mem_fn(&Band::level_min))
      .first;
}

const Band* UnitPromotionConfigItem::GetAttributeUnlock() const {
  int32_t lowest = MIN_LEVEL_PROMO_LEVEL_CONDITION();
  return FirstWhere(attributes, [&](const Band& band) {
    // The lowest condition_value is compared with level_min: if promotions run from 1 to 5, this
    // seeks the upgrade band that starts at 1. It gives null if none does.
    return band.levelup_type == UpgradeLevelType::promotion_lv && band.level_min == lowest;
  });
}

UnitPromotionConfigItem::Bands UnitPromotionConfigItem::GetAttributesByPromoLevel(int32_t promotion_level) const {
  Bands found = GetAttributes(ConditionType::promotion_lv);
  // Only pointers are dropped from the local list; the row keeps its bands.
  std::erase_if(found, [&](const Band* band) { return band->condition_value != promotion_level; });
  return found;
}
const Band* UnitPromotionConfigItem::GetAttributeByPromoLevel(int32_t promotion_level, int32_t statIndex) const {
  // statIndex counts within this promotion's bands in row order. With three bands 0 to 2 are
  // valid, and at() throws for anything else, a negative index included, as the cast makes it
  // huge.
  return GetAttributesByPromoLevel(promotion_level).at(static_cast<size_t>(statIndex));
}
OrderedMap<int32_t, UnitPromotionConfigItem::Bands> UnitPromotionConfigItem::GetAttributeFromDictionaryPromotion()
    const {
  OrderedMap<int32_t, Bands> all;
  auto [lowest, highest] = Promotions(*this);
  // Counting through the range instead of the bands keeps the gaps: bands for promotions 1, 1 and
  // 3 give two bands at 1, an empty list at 2 and one band at 3.
  for (int32_t level = lowest; level <= highest; ++level) all.Add(level, GetAttributesByPromoLevel(level));
  return all;
}

UnitPromotionConfigItem::Bands UnitPromotionConfigItem::GetAttributes(ConditionType conditionType) const {
  Bands found;
  for (const Band& band : attributes)
    if (band.condition_type == conditionType) found.push_back(&band);
  return found;
}
const Band* UnitPromotionConfigItem::GetAttributeByUnitLevel(int32_t unit_level) const {
  return FirstWhere(attributes, [&](const Band& band) {
    // The level must match exactly: a band with the value 10 isn't found for level 15.
    return band.condition_type == ConditionType::unit_level && band.condition_value == unit_level;
  });
}
const Band* UnitPromotionConfigItem::GetAttribute(UpgradeLevelType levelup_type, int32_t currentLevel) const {
  // This goes by the kind of upgrade and the band's levels; condition_type plays no part.
  return BandOfType(attributes, levelup_type, currentLevel);
}

std::vector<const UnitPromotionConfigItem*> UnitPromotionConfig::GetConfigs(ContentType type) const {
  return Where([&](const Item& item) { return item.contentType == type; });
}

const UnitPromotionConfigItem& PromotionsOf(const std::string& card) {
  // The way is the same as in LevelsOf, but through the card's promotion index instead of its
  // growth index.
  return GetRow<UnitPromotionConfig>(GetRow<ItemStatGroupConfig>(card).unit_promotion_index());
}
