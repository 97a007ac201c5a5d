/*
 * Answers questions about one skill row and picks rows by type. Costs, stat values and durations
 * each hand a start value and an addition to the same formula, with a level or a number of
 * purchases. Both GetConfigs walk the whole table and keep its order.
 */
#include "game/data/BattleSkillLevelConfig.h"

#include "game/data/CastleSkillEnums.h"
#include "game/data/Formula.h"

double BattleSkillLevelConfigItem::PurchaseAttribute::GetPurchaseCost(int32_t amount) const {
  return Formula::GetInitAddValue(purchase_cost_init, purchase_cost_add, amount);
}

int32_t BattleSkillLevelConfigItem::purchaseTotalAvailable() const {
  // Counts filled options wherever they stand: with "none" first and an item second it gives 1,
  // though the item is at index 1.
  return static_cast<int32_t>(std::count_if(purchaseAttributes.begin(), purchaseAttributes.end(),
                                            [](auto& option) { return option.ContainPurchaseItem(); }));
}
const BattleSkillLevelConfigItem::PurchaseAttribute& BattleSkillLevelConfigItem::GetPurchaseAttribute(
    int32_t index) const {
  // A negative index becomes a huge one in the cast, so it throws like one past the end.
  return purchaseAttributes.at(static_cast<size_t>(index));
}
double BattleSkillLevelConfigItem::GetStatValue(int32_t level) const {
  return Formula::GetInitAddValue(stat_init, stat_add, level);
}
double BattleSkillLevelConfigItem::GetLevelCost(int32_t level) const {
  return Formula::GetInitAddValue(levelup_cost_init, levelup_cost_add, level);
}
double BattleSkillLevelConfigItem::GetDurationTime(int32_t level) const {
  return Formula::GetInitAddValue(duration_time, add_duration_time, level);
}

std::vector<const BattleSkillLevelConfigItem*> BattleSkillLevelConfig::GetConfigs(ContentType type) const {
  return Where([&](const Item& item) { return item.content_type == type; });
}
std::vector<const BattleSkillLevelConfigItem*> BattleSkillLevelConfig::GetConfigs(SkillType skill_type) const {
  return Where([&](const Item& item) { return item.skill_type == skill_type; });
}
