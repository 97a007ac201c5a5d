#include "game/battle/flow/WaveModeGameController.h"

#include "game/meta/LeaderboardController.h"
#include "game/state/PlayerModelManager.h"

/// Whoever closes the window in the middle of a run has come as far as one who leaves it.
void WaveModeGameController::OnQuit() {
  if (timeStart > 0 && !IsOver()) StoreRun();
}

Task<> WaveModeGameController::OnCompleteGameMode() {
  OnStageReward(location(), false);
  OnStageAchievementReward();
  StoreRun();
  return ShowResult();
}

/// The statistics hear of the best run, too, which may be this one.
Task<> WaveModeGameController::OnLoseGameMode() {
  StoreRun();
  LogDataAnalytics({.resultType = ResultPlayContentType::Lose}).Detach();
  return ShowResult();
}

void WaveModeGameController::StoreRun() {
  auto& board = LeaderboardController::GetMyLeaderboardLocal(Board());
  board.lastRankRx = board.myRankRx.Get();  // what changes from now on is this run's doing
  SaveHighScore();
  SaveModel();
  PlayerModelManager::instance->UploadPlayerData().Detach();
}
