#pragma once
#include <vector>

#include "engine/core/Task.h"
#include "engine/ui/ListView.h"
#include "game/app/BasePopup.h"
#include "game/ui/menu/MultiTabPresenter.h"
#include "game/ui/menu/RedDotPresenter.h"
#include "game/ui/ranking/ItemRankStage.h"

/// The leaderboards of the endless mode, one for each element, and the presents for its points.
class PopupRanking : public BasePopup {
  FIELDS(BasePopup, pages, multiTabEndless, list, myRankPresenter, txtNoti, redDotPoints)
  void OnStart() override;
  static void Open();
  /// Where the wave points bring presents.
  static Task<> OpenPoints();

  Ref<MultiTabPresenter> pages, multiTabEndless;
  Ref<ListView> list;
  Ref<ItemRankStage> myRankPresenter;
  Ref<LocalizedText> txtNoti;  // in place of a board
  Ref<RedDotPresenter> redDotPoints;

 private:
  Task<> LoadLeaderboard(LeaderboardType type);
  void ShowNotice(const std::string& key);
  std::vector<LeaderboardPlayerData> players_;
  Subscriptions loading_;
};
