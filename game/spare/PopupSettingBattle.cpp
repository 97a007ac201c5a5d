/*
 * Adds a restart button to the settings, shown when PopupPause allows a restart.
 */
#include "game/spare/PopupSettingBattle.h"

#include "game/battle/flow/GameController.h"
#include "game/battle/result/PopupPause.h"

COMPONENT(PopupSettingBattle);

void PopupSettingBattle::OnStart() {
  PopupSetting::OnStart();
  btnRestart->object().SetActive(PopupPause::CanRestart());
  btnRestart->onClick.Subscribe(subs, [this] { RestartStage().Detach(); });
}

Task<> PopupSettingBattle::RestartStage() {
  // Lives until the restart is done, and keeps the button busy for that long.
  const BusyGuard busy(btnRestart);
  co_await GameController::instance->RestartStage();
}
