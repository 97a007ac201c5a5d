#pragma once
#include "game/battle/result/PopupLoseStage.h"

/// Another try begins with the wave that was lost. Behind it comes what the run has earned.
class PopupLoseStageEndlessMode : public PopupLoseStage {
 protected:
  /// The road that was played.
  void UpdateLocalizeLocationText() override;
  void PlayAgain() override;
  void GoHome() override;
};
