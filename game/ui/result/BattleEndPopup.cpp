#include "game/ui/result/BattleEndPopup.h"

#include "engine/core/Loop.h"
#include "game/battle/flow/GameController.h"

void BattleEndPopup::OnStart() {
  BasePopup::OnStart();
  btnHome->onClick.Subscribe(subs, [this] { OnClickHome(); });
  btnRestart->onClick.Subscribe(subs, [this] { PlayAgain(); });
}

void BattleEndPopup::OnClosePopup(bool isRunAnim) {
  BasePopup::OnClosePopup(isRunAnim);
  if (isRunAnim && forceHome_) GoHome();  // whoever closes all popups at once goes on by himself
}

void BattleEndPopup::GoHome() {
  GameController::ExitGameMode();
  LoadScene("4-menu");
}

/// False when another way was taken already.
bool BattleEndPopup::StayInBattle() {
  if (IsClosing()) return false;
  forceHome_ = false;
  ClosePopup();
  return true;
}

void BattleEndPopup::PlayAgain() {
  if (StayInBattle()) LoadAgain().Detach();
}

void BattleEndPopup::PlayNext() {
  if (StayInBattle()) GameController::instance->LoadNextStage().Detach();
}

Task<> BattleEndPopup::LoadAgain() {
  Ref<GameController> game = GameController::instance;
  game->OnRestartStage();
  co_await game->LoadStage(true);
}
