#include "game/battle/result/PopupWarningLeaveStage.h"

#include "engine/core/Loop.h"
#include "game/battle/flow/GameController.h"

COMPONENT(PopupWarningLeaveStage);

void PopupWarningLeaveStage::Setup(Action<> onLeave) {
  btnExit->onClick.Subscribe(subs, [this, onLeave] {
    if (IsClosing()) return;
    ClosePopup();
    onLeave();
    GameController::ExitGameMode();
    LoadScene("4-menu");
  });
}
