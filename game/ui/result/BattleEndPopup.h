#pragma once
#include "engine/core/Task.h"
#include "game/app/BasePopup.h"

/// How a battle ended, and where to go from there.
class BattleEndPopup : public BasePopup {
  FIELDS(BasePopup, btnHome, btnRestart, btnNext)
  void OnStart() override;

  Ref<Button> btnHome, btnRestart;
  Maybe<Button> btnNext;

 private:
  Task<> Restart();
  Task<> GoOn();
};
