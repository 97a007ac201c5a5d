/*
 * Picks the reward bands of the endless mode by rank, score or place, and adds up what a band
 * gives. The search by rank and the sums come from RewardBands.h.
 */
#include "game/data/ModeEndlessRewardConfig.h"

#include "game/data/RewardBands.h"

using Band = ModeEndlessRewardConfigItem::RewardAttribute;

OrderedMap<std::string, int32_t> Band::GetRewards() const { return RewardsOf(*this); }

const Band* ModeEndlessRewardConfigItem::GetAttributeByRank(int32_t rank) const { return BandOfRank(attributes, rank); }

const Band* ModeEndlessRewardConfigItem::GetAttribute(int32_t rewardIndex) const {
  // A negative index becomes a huge size_t, so one comparison guards both ends.
  auto at = static_cast<size_t>(rewardIndex);
  return at < attributes.size() ? &attributes[at] : nullptr;
}

// A band's upper end still belongs to it: with ends at 10, 20 and 30, the value 20 has passed one
// band and 21 has passed two.
int32_t ModeEndlessRewardConfigItem::TotalPassCount(int64_t value) const {
  return static_cast<int32_t>(std::count_if(attributes.begin(), attributes.end(),
                                            [&](const Band& band) { return band.rank_receive_reward_max < value; }));
}

const Band& ModeEndlessRewardConfigItem::GetAttributeInRange(int64_t value) const {
  // The search comes first, so a band that holds 0 is preferred to the fallback below.
  if (const Band* band = BandOfRank(attributes, value)) return *band;
  if (attributes.empty()) throw Error("the rewards {} have no bands", EnumName(reward_type));
  return value == 0 ? attributes.front() : attributes.back();
}

int32_t ModeEndlessRewardConfigItem::GetReceiveRewardMaxPrevious(const RewardAttribute& currentAtt) const {
  int32_t before = 0;
  for (const Band& band : attributes) {
    // The band is recognised by its upper end, not by its address, so a copy works too. With ends
    // at 10, 20 and 30, the one ending at 30 gives 20; an end that isn't found gives 0.
    if (band.rank_receive_reward_max == currentAtt.rank_receive_reward_max) return before;
    before = band.rank_receive_reward_max;
  }
  return 0;
}
