#include "game/battle/flow/WaveModeGameController.h"

#include "game/battle/flow/EnemyTower.h"
#include "game/battle/flow/TowerController.h"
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
  SaveRun();
  SaveModel();
  PlayerModelManager::instance->UploadPlayerData().Detach();
}

Task<> WaveModeGameController::End() {
  StoreRun();
  constexpr double shakes = 0.5;
  if (endRx.Get() == BattleEnd::lost) co_await TowerController::instance->towerAlly->ShowFall(shakes);
  co_await ShowResult();
}
