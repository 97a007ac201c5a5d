#include "game/battle/flow/WaveModeGameController.h"

#include "game/battle/flow/EnemyTower.h"
#include "game/battle/flow/TowerController.h"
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
  constexpr double shakes = 0.5;
  if (endRx.Get() == BattleEnd::lost) co_await TowerController::instance->towerAlly->ShowFall(shakes);
  co_await ShowResult();
}
