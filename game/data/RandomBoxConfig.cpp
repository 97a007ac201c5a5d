/*
 * Turns the slots of a box into a list of rewards without the empty ones. GetRewards only trims
 * the result of GetRewardsWithIndex.
 */
#include "game/data/RandomBoxConfig.h"

std::vector<RandomBoxConfig::RewardRandomBox> RandomBoxConfig::GetRewardsWithIndex(const std::string& index) const {
  const Item* box = GetConfig(index);
  if (!box) throw Error("there is no box \"{}\"", index);
  std::vector<RewardRandomBox> rewards;
  // These names bind by the order of the fields in RewardItem.
  const auto& [items, rates, counts] = box->rewardItem;
  // The slot number is kept: if slot 1 is empty, the indexes are 0 and 2.
  for (size_t i = 0; i < items.size(); ++i)
    if (items[i] != NONE_STR) rewards.push_back({items[i], counts[i], rates[i], static_cast<int32_t>(i)});
  return rewards;
}

std::vector<std::pair<std::string, int64_t>> RandomBoxConfig::GetRewards(const std::string& index) const {
  std::vector<std::pair<std::string, int64_t>> rewards;
  for (const RewardRandomBox& reward : GetRewardsWithIndex(index)) rewards.emplace_back(reward.item, reward.value);
  return rewards;
}
