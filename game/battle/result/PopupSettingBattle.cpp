/*
 * Adds a restart button to the settings. Both the rule for showing it and the restart belong to
 * PopupPause, which must therefore still be open beneath.
 */
#include "game/battle/result/PopupSettingBattle.h"

#include "game/app/PopupManager.h"
#include "game/battle/result/PopupPause.h"

COMPONENT(PopupSettingBattle);

void PopupSettingBattle::OnStart() {
  PopupSetting::OnStart();
  btnRestart->object().SetActive(PopupPause::CanRestart());
  btnRestart->onClick.Subscribe(subs, [this] { RestartStage(); });
}

void PopupSettingBattle::RestartStage() {
  ClosePopup();
  PopupManager::instance->GetPopup<PopupPause>()->RestartStage();
}
