#pragma once
#include "engine/core/Task.h"
#include "engine/core/Template.h"
#include "engine/ui/Widgets.h"
#include "game/app/BasePopup.h"
#include "game/app/LocalizedText.h"
#include "game/data/ScriptableAssets.h"
#include "game/ui/guide/PopupElemental.h"

/// Where an endless run goes: each stage of the mode has monsters of one element. Tells which beats which, too.
class PopupSelectElementEndless : public PopupElemental {
  FIELDS(PopupElemental, parentItemSelectElement, itemSelectTemplate)
  void OnStart() override;

  Ref<Object> parentItemSelectElement;
  Template itemSelectTemplate;
};

/// One of these stages. A run that got somewhere can go on from there.
class ItemSelectElementEndlessPresenter : public Component {
  FIELDS(Component, localizedTitle, localizedDescription, localizedHighWave, localizedCurrentWave, imgElementIcon,
         btnEnter, scriptableElementalColor)
  void Setup(int location);

  Ref<LocalizedText> localizedTitle, localizedDescription, localizedHighWave, localizedCurrentWave;
  Ref<Image> imgElementIcon;
  Ref<Button> btnEnter;
  Asset<ScriptableElementalColor> scriptableElementalColor;

 private:
  Task<> Enter(int location);
};

/// Goes on from the latest run's wave, or from the best one's.
class PopupContinueEndlessMode : public BasePopup {
  FIELDS(BasePopup, btnCurrWave, btnHighWave, tmpCurrWave, tmpHighWave, tmpElement, imgElement)
  void Setup(int location);

  Ref<Button> btnCurrWave, btnHighWave;
  Ref<LocalizedText> tmpCurrWave, tmpHighWave, tmpElement;
  Ref<Image> imgElement;
};
