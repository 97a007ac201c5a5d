#pragma once
#include "game/battle/flow/StageModeGameController.h"

/// A battle of the story.
class StoryModeGameController : public StageModeGameController {
 public:
  Task<> LoadStage(bool loadWave) override;
  CombatRewards OnStageReward(int location, bool first_clear) override;
  CombatRewards OnChapterReward(int location, int nextLocation, bool isFirstClear) override;
  /// The difficulty is whether a boss comes, the score how many stars were earned.
  Task<> LogDataAnalytics(PlayEnd playEnd) override;

  // Since the program's start, for developers
  static inline int battle_count = 0, stage_win = 0, stage_loss = 0;
  static inline double battle_time = 0;  // seconds, of battles that have ended

 protected:
  Task<> OnGameModeLoaded() override;
  Task<> OnGameModeEndLoaded() override;
  Task<> OnLoseGameMode() override;
  TextParameters BannerParameters() const override;
  void OnWon(int saved, int next, bool isFirstClear) override;
  Task<> ShowResult(Result result) override;
};
