#pragma once
#include "game/battle/view/BattlePopup.h"

/// The battle stands still while this is open: another try, the way home, and what the player may set.
class PopupPause : public BattlePopup {
  FIELDS(BattlePopup, btnLanguage, btnRestart, btnBackToHome)
  void OnStart() override;
  /// Stages of the story can be begun anew at any time.
  static bool CanRestart();
  void RestartStage();

  Ref<Button> btnLanguage, btnRestart, btnBackToHome;

 private:
  void Leave();
};
