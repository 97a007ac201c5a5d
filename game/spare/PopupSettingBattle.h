#pragma once
#include "game/ui/account/PopupSettingMenu.h"

/// The settings within a battle. Nothing opens them.
class PopupSettingBattle : public PopupSetting {
  FIELDS(PopupSetting, btnRestart)
  void OnStart() override;

  Ref<Button> btnRestart;
};
