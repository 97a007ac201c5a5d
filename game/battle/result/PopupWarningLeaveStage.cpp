#include "game/battle/result/PopupWarningLeaveStage.h"

COMPONENT(PopupWarningLeaveStage);

void PopupWarningLeaveStage::Setup(Action<> onLeave) {
  btnExit->onClick.Subscribe(subs, [this, onLeave] {
    if (IsClosing()) return;
    ClosePopup();
    onLeave();
  });
}
