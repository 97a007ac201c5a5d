#pragma once
#include "game/ui/account/PopupSettingMenu.h"

/// The settings within a battle, opened from its pause.
class PopupSettingBattle : public PopupSetting {
  FIELDS(PopupSetting, btnRestart)
  void OnStart() override;

  Ref<Button> btnRestart;

 private:
  void RestartStage();
};
