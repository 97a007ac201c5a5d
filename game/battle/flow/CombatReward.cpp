/*
 * Answers questions about a listed reward from its location type, its condition and the stage's
 * record of claims.
 */
#include "game/battle/flow/CombatReward.h"

#include "game/data/RewardTypeExtensions.h"
#include "game/meta/StageController.h"

bool CombatRewardImprove::IsAdsReward() const { return RewardLocationTypeExt::IsAdReward(locationType); }

bool CombatRewardImprove::IsRewardSpecial() const { return RewardConditionTypeExt::IsSpecialReward(condition); }

// Rewards that aren't special are never reported as claimed.
bool CombatRewardImprove::IsRewardClaimed() const {
  return IsRewardSpecial() && StageController::IsStageSpecialRewardClaimed(partType, location, indexReward);
}
