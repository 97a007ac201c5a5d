#pragma once
#include "engine/ui/Widgets.h"
#include "game/app/LocalizedText.h"
#include "game/battle/result/RunEndPopup.h"
#include "game/data/ScriptableAssets.h"

/// Of the endless mode's road that the player is on.
ElementalType RunElement();

/// Waves and points of the run beside the best ones of its element.
class EndlessScorePresenter : public Component {
  FIELDS(Component, localizedCurrentScore, localizedHighScore, localizedCurrentWave, localizedHighWave,
         bannerNewRecordScore, bannerNewRecordWave)
  void OnStart() override;

  Ref<LocalizedText> localizedCurrentScore, localizedHighScore, localizedCurrentWave, localizedHighWave;
  Ref<Object> bannerNewRecordScore, bannerNewRecordWave;
};

/// After a run of the endless mode.
class PopupCompleteEndlessMode : public RunEndPopup {
  FIELDS(RunEndPopup, imgElement, localizedElement, scriptableElementalColor)
  void OnStart() override;

  Ref<Image> imgElement;
  Ref<LocalizedText> localizedElement;
  Asset<ScriptableElementalColor> scriptableElementalColor;
};
