#pragma once
#include "engine/core/Task.h"
#include "engine/core/Template.h"
#include "engine/skeleton/SkeletonView.h"
#include "game/app/BasePopup.h"
#include "game/app/LocalizedText.h"
#include "game/data/ScriptableAssets.h"

/// How a unit will look from a level on.
class PopupViewGrowthAppearance : public BasePopup {
  FIELDS(BasePopup, localizedUnitName, localizedLevel, imgElemental, txtViewAppearanceLevel, btnPreviewAnimation,
         skeletonGraphic, scriptableSizeUnitCharacter, parentStarUnit, starTemplate)
  void Setup(int index_num, int level);

  Ref<LocalizedText> localizedUnitName, localizedLevel, txtViewAppearanceLevel;
  Ref<Image> imgElemental;
  Ref<Button> btnPreviewAnimation;
  Ref<SkeletonView> skeletonGraphic;
  Asset<ScriptableSizeUnitCharacter> scriptableSizeUnitCharacter;
  Ref<Object> parentStarUnit;
  Template starTemplate;

 private:
  Subscriptions attack_;
};

/// Of the unit that is selected in the menu.
Task<> OpenGrowthAppearance(int level);
