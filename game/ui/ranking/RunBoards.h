#pragma once
#include "engine/core/Observable.h"
#include "game/ui/ranking/RankingPresenter.h"
#include "game/ui/ranking/RankingRewardPresenter.h"

/// The leaderboard of a mode and, in its place, what its ranks earn.
class RunBoards : public Component {
  FIELDS(Component, ranking, rewardInfo, btnRewardInfo, btnRanking)
  void OnStart() override;
  void Show(LeaderboardType type);

  Ref<RankingPresenter> ranking;
  Ref<RankingRewardPresenter> rewardInfo;
  Ref<Button> btnRewardInfo, btnRanking;
  Rx<bool> isShowingRewardInfoRx;
};
