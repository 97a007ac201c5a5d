/*
 * Closes on the exit button and then runs the action it was given.
 */
#include "game/battle/result/PopupWarningLeaveStage.h"

COMPONENT(PopupWarningLeaveStage);

void PopupWarningLeaveStage::Setup(Action<> leave) {
  btnExit->onClick.Subscribe(subs, [this, leave] {
    if (IsClosing()) return;
    ClosePopup();
    leave();
  });
}
