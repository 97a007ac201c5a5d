#pragma once
#include <string>
#include <vector>

#include "game/data/Enums.h"

/// What a battle gave for one reason, as its result screen lists it. It was granted before it is listed.
struct CombatRewardImprove {
  std::string key;  // the item
  int value = 0;
  RewardLocationType locationType = RewardLocationType::stage_reward;
  int rewardRate = 100;  // percent
  PartType partType = PartType::undefined;
  int location = 0;

  // Of the table's row. For a star `achieveCondition` says what it asked for.
  RewardConditionType condition = RewardConditionType::none;
  int condition_value = 0;
  int indexReward = 0;
  StageAchieveConditionType achieveCondition = StageAchieveConditionType::none;

  /// Given a second time, as if an advert had been watched.
  bool IsAdsReward() const;
  bool IsRewardFirstClear() const { return condition == RewardConditionType::first_clear; }
  /// Given once only.
  bool IsRewardSpecial() const;
  bool IsStarReward() const { return condition == RewardConditionType::stage_star_collected_stack; }
  bool IsRewardClaimed() const;
};

using CombatRewards = std::vector<CombatRewardImprove>;
