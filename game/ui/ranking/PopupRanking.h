#pragma once
#include "game/app/BasePopup.h"
#include "game/ui/menu/MultiTabPresenter.h"
#include "game/ui/menu/RedDotPresenter.h"
#include "game/ui/ranking/RankingPresenter.h"

/// The leaderboards of the endless mode, one for each element, and the presents for its points. Without a backend only
/// these.
class PopupRanking : public BasePopup {
  FIELDS(BasePopup, multiTab, multiTabEndless, board, redDotPoints)
  void OnStart() override;
  static void Open();
  /// Where the wave points bring presents.
  static Task<> OpenPoints();

  Ref<MultiTabPresenter> multiTab, multiTabEndless;
  Ref<RankingPresenter> board;
  Ref<RedDotPresenter> redDotPoints;

 private:
  /// Of the element that is chosen.
  LeaderboardType LeaderboardTypeEndless() const;
  void SetupEndlessLeaderboard(Subscriptions& group);
  Subscriptions disposableMainTab_;
};
