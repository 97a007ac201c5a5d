#pragma once
#include <vector>

#include "engine/core/Task.h"
#include "engine/core/Template.h"
#include "engine/ui/Slider.h"
#include "game/app/LocalizedText.h"
#include "game/data/ModeEndlessRewardConfig.h"
#include "game/ui/widgets/MyItemQuantity.h"

/// What a number of wave points earns.
class ItemEndlessRewardMilestonePresenter : public Component {
  FIELDS(Component, rewardMilestone, txtMilestone, bgClaim, bgClaimed)
  void Setup(const ModeEndlessRewardConfigItem::RewardAttribute& rewardAtt, int elementIndex);

  std::vector<Ref<MyItemQuantity>> rewardMilestone;
  Ref<Label> txtMilestone;
  Ref<Object> bgClaim, bgClaimed;  // it can be taken, it was taken
};

/// All presents for wave points, which begin anew after a while, and how far the player has come.
class EndlessRewardMilestonePresenter : public Component {
  FIELDS(Component, slider, itemReward, parentReward, btnReward, localizedTime)
  void OnStart() override;

  Ref<Slider> slider;
  Template itemReward;
  Ref<Object> parentReward;
  Ref<Button> btnReward;
  Ref<LocalizedText> localizedTime;

 private:
  static Task<> Claim();
};
