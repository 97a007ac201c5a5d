/*
 * Answers which band holds a rank and what a band gives through the templates of RewardBands.h.
 */
#include "game/data/ModeInfinityRewardConfig.h"

#include "game/data/RewardBands.h"

OrderedMap<std::string, int32_t> ModeInfinityRewardConfigItem::RewardAttribute::GetRewards() const {
  return RewardsOf(*this);
}

const ModeInfinityRewardConfigItem::RewardAttribute* ModeInfinityRewardConfigItem::GetAttributeByRank(
    int32_t rank) const {
  return BandOfRank(attributes, rank);
}
