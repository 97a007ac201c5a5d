#pragma once
#include "engine/core/Action.h"
#include "game/app/BasePopup.h"

/// What the player bought for this battle ends when he leaves.
class PopupWarningLeaveStage : public BasePopup {
  FIELDS(BasePopup, btnExit)
  void Setup(Action<> leave);

  Ref<Button> btnExit;
};
