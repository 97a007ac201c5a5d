#pragma once
#include "engine/ui/Widgets.h"
#include "game/app/LocalizedText.h"
#include "game/battle/result/RunEndPopup.h"

/// Waves and points of the run beside the best ones of its element.
class EndlessScorePresenter : public Component {
  FIELDS(Component, localizedCurrentScore, localizedHighScore, localizedCurrentWave, localizedHighWave)
  void OnStart() override;

  Ref<LocalizedText> localizedCurrentScore, localizedHighScore, localizedCurrentWave, localizedHighWave;
};

/// After a run of the endless mode.
class PopupCompleteEndlessMode : public RunEndPopup {
  FIELDS(RunEndPopup, imgElement, localizedElement)
  void OnStart() override;

  Ref<Image> imgElement;
  Ref<LocalizedText> localizedElement;
};
