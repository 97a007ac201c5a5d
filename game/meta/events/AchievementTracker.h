#pragma once
#include <string>

#include "engine/core/Component.h"
#include "engine/core/Task.h"
#include "game/data/Enums.h"
#include "game/services/CloudServicesController.h"

/// Tells the makers of each milestone that the player reaches, once. It watches his models from when they are loaded
/// until the game is loaded anew, so the rules that reach a milestone know nothing of it.
class AchievementTracker : public Component {
 public:
  void OnUpdate() override;

 private:
  void InitAchievementLogging();
  void TrackingMission(MissionCategoryType type);
  void TrackingBattlePass();
  void TrackingCheckin();
  void TrackingStars(PartType mode);
  void TrackingTreasureBuff();
  void TrackingStageCollection();
  void TrackingUnitCollection();
  void TrackingTreasureCollection();
  void TrackingResourceCollection();
  void TrackingAchievementTowerLevel();
  void TrackingAchievementSummonLevel();
  void TrackingAchievementInifinite();
  void TrackingAchievementEndless();

  /// `key` is remembered when somebody took the event.
  void ReportOnce(const std::string& key, const AchievementLog& achievement);
  /// Where the player stands on that board.
  static Task<> ReportRanking(LeaderboardType board, std::string category);

  bool isWatching_ = false, isUnsaved_ = false;
  Subscriptions subs;
};
