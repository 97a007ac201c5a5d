#pragma once
#include "engine/core/Task.h"
#include "game/app/BasePopup.h"

/// The battle stands still while this is open: another try, the way home, and what the player may set.
class PopupPause : public BasePopup {
  FIELDS(BasePopup, btnLanguage, btnRestart, btnBackToHome)
  void OnCreate() override;
  void OnStart() override;

  Ref<Button> btnLanguage, btnRestart, btnBackToHome;

 private:
  Task<> Restart();
  void Leave();
};
