#pragma once
#include "engine/core/Task.h"
#include "game/ui/account/PopupSettingMenu.h"

/// The settings within a battle. Nothing opens them.
class PopupSettingBattle : public PopupSetting {
  FIELDS(PopupSetting, btnRestart)
  void OnStart() override;
  /// It stays open.
  Task<> RestartStage();

  Ref<Button> btnRestart;
};
