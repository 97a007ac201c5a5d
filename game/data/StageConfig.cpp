#include "game/data/StageConfig.h"

#include <algorithm>

#include "engine/base/Random.h"

std::vector<const StageConfigItem::RewardAttribute*> StageConfigItem::GetValidRewards() const {
  std::vector<const RewardAttribute*> valid;
  for (const RewardAttribute& reward : rewards)
    if (reward.reward_item_ref != NONE_STR) valid.push_back(&reward);
  return valid;
}

std::vector<const StageConfigItem::RewardAttribute*> StageConfigItem::GetRewards(
    std::span<const RewardConditionType> conditions) const {
  std::vector<const RewardAttribute*> rolled;
  for (const RewardAttribute* reward : GetValidRewards()) {
    if (std::find(conditions.begin(), conditions.end(), reward->reward_condition_type) == conditions.end()) continue;
    if (Chance().NextInt(0, 100) <= reward->reward_rate) rolled.push_back(reward);
  }
  return rolled;
}

ElementalType StageConfigItem::GetElementByMonGroupInEndlessMode() const {
  using E = ElementalType;
  const std::string& group = wave_infinity_mon_group_ref;
  if (group == "mode_endless_mon_group_fire") return E::fire;
  if (group == "mode_endless_mon_group_wind") return E::wind;
  if (group == "mode_endless_mon_group_water") return E::water;
  return E::none;
}
