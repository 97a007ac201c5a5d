#pragma once
#include <vector>

#include "engine/core/Task.h"
#include "engine/core/Template.h"
#include "game/app/LocalizedText.h"
#include "game/meta/LeaderboardController.h"
#include "game/ui/widgets/MyItemQuantity.h"

using LeaderboardController::RankBand, LeaderboardController::WaitingReward;

class RankRewardInfoItemPresenter : public Component {
  FIELDS(Component, txtRequire, rewards)
  void Setup(const RankBand& band);

  Ref<LocalizedText> txtRequire;
  std::vector<Ref<MyItemQuantity>> rewards;
};

/// All rewards of a leaderboard, and the one that waits for this player since the last round. It follows the sign-in.
class RankingRewardInfoPresenter : public Component {
  FIELDS(Component, parentReward, itemReward, yourReward, btnYourReward, noRewardObj)
  void OnStart() override;
  void Setup(LeaderboardType type);

  Ref<Object> parentReward;
  Template itemReward;
  Ref<RankRewardInfoItemPresenter> yourReward;
  Ref<Button> btnYourReward;
  Ref<Object> noRewardObj;

 private:
  Task<std::optional<WaitingReward>> AskWhatWaits();
  Task<> LoadRewardObjectStatus();
  Task<> Claim();

  LeaderboardType type_ = LeaderboardType::undefined;
  Latest loading_;
};
