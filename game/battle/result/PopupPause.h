#pragma once
#include "game/app/BasePopup.h"

/// The battle stands still while this is open: another try, the way home, and what the player may set.
class PopupPause : public BasePopup {
  FIELDS(BasePopup, btnLanguage, btnRestart, btnBackToHome)
  void OnCreate() override;
  void OnStart() override;
  /// Stages of the story can be begun anew at any time.
  static bool CanRestart();
  void RestartStage();

  Ref<Button> btnLanguage, btnRestart, btnBackToHome;

 private:
  void Leave();
};
