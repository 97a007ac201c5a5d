#include "game/battle/flow/WaveModeGameController.h"

#include "game/state/PlayerModelManager.h"

/// Whoever closes the window in the middle of a run has come as far as one who leaves it.
void WaveModeGameController::OnQuit() {
  if (timeStart > 0 && !IsOver()) StoreRun();
}

Task<> WaveModeGameController::OnCompleteGameMode() {
  OnStageReward(location(), false);
  OnStageAchievementReward();
  return End();
}

Task<> WaveModeGameController::OnLoseGameMode() {
  LogDataAnalytics({.resultType = ResultPlayContentType::Lose}).Detach();
  return End();
}

void WaveModeGameController::StoreRun() {
  SaveHighScore();
  SaveModel();
  PlayerModelManager::instance->UploadPlayerData().Detach();
}

Task<> WaveModeGameController::End() {
  StoreRun();
  return ShowResult();
}
