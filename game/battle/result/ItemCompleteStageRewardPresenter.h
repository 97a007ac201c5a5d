#pragma once
#include "game/battle/flow/CombatReward.h"
#include "game/ui/rewards/RewardCell.h"

/// What a won stage gave, or gives once only.
class ItemCompleteStageRewardPresenter : public RewardCell {
  FIELDS(RewardCell, objFirstClear, objWatchAds, objStars, objNotFound, objFound, txtRate)
  void Setup(const CombatRewardImprove& reward);

  Maybe<Object> objFirstClear, objWatchAds;  // for the first win; given a second time
  std::vector<Ref<Object>> objStars;         // of the stage, on what they bring
  Maybe<Object> objNotFound, objFound;       // of what is given once
  Ref<Label> txtRate;                        // how often it comes

 protected:
  bool FillsFrame(ItemType type) const override {
    return type == ItemType::treasure_item || RewardCell::FillsFrame(type);
  }
};
