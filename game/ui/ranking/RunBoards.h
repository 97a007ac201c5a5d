#pragma once
#include "engine/core/Observable.h"
#include "game/ui/ranking/RankingPresenter.h"
#include "game/ui/ranking/RankingRewardInfoPresenter.h"

/// The leaderboard of a mode and, in its place, what its ranks earn.
class RunBoards : public Component {
  FIELDS(Component, rankingPresenter, rankingRewardPresenter, btnRewardInfo, btnRanking)
  /// Once: what it shows outlives it.
  void Setup(Rx<bool>& isShowingRewardInfoRx);
  void Show(LeaderboardType type);

  Ref<RankingPresenter> rankingPresenter;
  Ref<RankingRewardInfoPresenter> rankingRewardPresenter;
  Ref<Button> btnRewardInfo, btnRanking;
};
