/*
 * Picks the rewards a battle pays out and reads the element of an endless battle from its monster
 * group. GetRewards filters through GetValidRewards first, so a slot without an item never takes
 * part in a roll.
 */
#include "game/data/StageConfig.h"

#include "engine/base/Random.h"
#include "game/data/Match.h"

// The pointers lead into this item's own array, so they hold only as long as the item does.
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
    if (!Contains(conditions, reward->reward_condition_type)) continue;
    // Each reward gets its own roll, so one call can return several rewards or none.
    if (Chance().NextInt(0, 100) <= reward->reward_rate) rolled.push_back(reward);
  }
  return rolled;
}

// The names must match in full; any other group, NONE_STR included, gives no element.
ElementalType StageConfigItem::GetElementByMonGroupInEndlessMode() const {
  using E = ElementalType;
  const std::string& group = wave_infinity_mon_group_ref;
  if (group == "mode_endless_mon_group_fire") return E::fire;
  if (group == "mode_endless_mon_group_wind") return E::wind;
  if (group == "mode_endless_mon_group_water") return E::water;
  return E::none;
}
