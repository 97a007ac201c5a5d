#include "game/ui/result/BattleEndPopup.h"

#include "engine/core/Loop.h"
#include "game/battle/flow/GameController.h"

void BattleEndPopup::OnStart() {
  BasePopup::OnStart();
  btnHome->onClick.Subscribe(subs, [] {
    GameController::ExitGameMode();
    LoadScene("4-menu");
  });
  btnRestart->onClick.Subscribe(subs, [this] { Restart().Detach(); });
  if (btnNext) btnNext->onClick.Subscribe(subs, [this] { GoOn().Detach(); });
}

Task<> BattleEndPopup::Restart() {
  ClosePopup();
  GameController::instance->OnRestartStage();
  co_await GameController::instance->LoadStage(true);
}

Task<> BattleEndPopup::GoOn() {
  ClosePopup();
  co_await GameController::instance->LoadNextStage();
}
