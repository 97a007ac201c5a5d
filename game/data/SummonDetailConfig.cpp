/*
 * Lists the fixed rewards in use, looks up the price for a number of units and collects the offers
 * of one output kind, if wanted for one period type.
 */
#include "game/data/SummonDetailConfig.h"

std::vector<const SummonDetailConfigItem::FixedReward*> SummonDetailConfigItem::GetValidFixedRewards() const {
  std::vector<const FixedReward*> valid;
  for (const FixedReward& reward : fixedRewards)
    if (reward.first_summon_item_ref != NONE_STR) valid.push_back(&reward);
  return valid;
}

// The first matching option wins. With summon_values 1, 10, 0, 0 a count of 10 gives the item and
// cost at place 1. Unused options hold 0, so a count of 0 matches one of them and returns its
// NONE_STR, not the empty text.
std::pair<std::string, int64_t> SummonDetailConfigItem::GetCost(int32_t summon_count) const {
  for (size_t i = 0; i < REF_COUNT; ++i)
    if (attribute.summon_values[i] == summon_count)
      return {attribute.summon_item_refs[i], attribute.summon_item_cots[i]};
  return {"", 0};
}

std::vector<const SummonDetailConfigItem*> SummonDetailConfig::GetConfigs(SummonPeriodType limitType, Flag type) const {
  return Where(
      [&](const Item& item) { return item.summon_ad_total_period_type == limitType && item.output_csv_data == type; });
}
std::vector<const SummonDetailConfigItem*> SummonDetailConfig::GetConfigs(Flag type) const {
  return Where([&](const Item& item) { return item.output_csv_data == type; });
}
