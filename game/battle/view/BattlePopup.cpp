/*
 * Keeps the battle's pause in a subscription that belongs to the popup and clears it once the base
 * class has handled the closing.
 */
#include "game/battle/view/BattlePopup.h"

#include "game/battle/flow/GameController.h"

void BattlePopup::OnCreate() {
  if (GameController::instance) GameController::instance->Pause(pause_);
}

void BattlePopup::OnClosePopup(bool isRunAnim) {
  BasePopup::OnClosePopup(isRunAnim);
  pause_.Clear();
}
