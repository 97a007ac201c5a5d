#pragma once
#include "engine/ui/Widgets.h"
#include "game/app/LocalizedText.h"
#include "game/ui/result/RunEndPopup.h"

/// After a run of the endless mode: its waves and points beside the best ones of its element.
class PopupCompleteEndlessMode : public RunEndPopup {
  FIELDS(RunEndPopup, imgElement, localizedElement, localizedCurrentScore, localizedHighScore, localizedCurrentWave,
         localizedHighWave)
  void OnStart() override;

  Ref<Image> imgElement;
  Ref<LocalizedText> localizedElement;
  Ref<LocalizedText> localizedCurrentScore, localizedHighScore, localizedCurrentWave, localizedHighWave;
};
