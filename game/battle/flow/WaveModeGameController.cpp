#include "game/battle/flow/WaveModeGameController.h"

#include "game/state/PlayerModelManager.h"

Task<> WaveModeGameController::OnCompleteGameMode() {
  OnStageReward(location(), false);
  OnStageAchievementReward();
  return End();
}

Task<> WaveModeGameController::OnLoseGameMode() {
  LogDataAnalytics({.resultType = ResultPlayContentType::Lose}).Detach();
  return End();
}

Task<> WaveModeGameController::End() {
  SaveRun();
  SaveModel();
  PlayerModelManager::instance->UploadPlayerData().Detach();
  co_await ShowResult();
}
