#pragma once
#include "engine/core/Task.h"
#include "engine/core/Template.h"
#include "game/services/LeaderboardData.h"
#include "game/ui/ranking/ItemRankStage.h"

/// A leaderboard: its first fifty, and the player below them. Whoever is signed out can sign in here. It follows the
/// sign-in and changes of names.
class RankingPresenter : public Component {
  FIELDS(Component, isOfMode, itemPlayer, list, parentMine, txtNoti, btnLogin)
  void OnStart() override;
  void Setup(LeaderboardType type);

  /// On a mode's own page: the rows of the first three are taller, with larger letters, and the player is told once
  /// that his rank has changed.
  bool isOfMode = false;
  Template itemPlayer;
  Ref<VListStageRanking> list;
  Ref<Object> parentMine;      // the place of this player's own row
  Ref<LocalizedText> txtNoti;  // in place of a board
  Ref<Button> btnLogin;        // beside it while the player is signed out

 private:
  Task<> Login();
  Task<> LoadLeaderboard();
  bool IsLarge(const LeaderboardPlayerData& player) const { return isOfMode && player.rank <= 3; }
  void ShowMine(const LeaderboardPlayerData* mine);
  void ShowNotice(const std::string& key);
  void TellOfChangedRank(int rank);

  Ref<ItemRankStage> myRankPresenter_;
  LeaderboardType type_ = LeaderboardType::undefined;
  Latest loading_;
};
