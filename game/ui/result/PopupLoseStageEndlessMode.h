#pragma once
#include "game/ui/result/PopupLoseStage.h"

/// Behind it comes what the run has earned.
class PopupLoseStageEndlessMode : public PopupLoseStage {
 protected:
  void GoHome() override;
};
