#pragma once
#include "engine/core/Template.h"
#include "engine/skeleton/SkeletonView.h"
#include "engine/ui/Widgets.h"
#include "game/app/LocalizedText.h"
#include "game/data/ScriptableAssets.h"

/// Whom the stage sends first, and of which elements and classes the others are.
class StageMonsterInfoPresenter : public Component {
  FIELDS(Component, txtNameMonster, txtClassMonster, bossObjs, skeleton, sizes, objElement, btnBossElement,
         imgGeneralClass, imgBackground, parentElements, parentBossClass, icon, objTextDescription, btnAreaAttribute)
  void OnStart() override;
  void Setup(int location, PartType partType);

  Ref<LocalizedText> txtNameMonster, txtClassMonster;
  std::vector<Ref<Object>> bossObjs;
  Ref<SkeletonView> skeleton;
  Asset<ScriptableSizeUnitCharacter> sizes{"unit-picture-sizes"};
  Ref<Image> objElement, imgGeneralClass;  // of the one that is seen
  Ref<Button> btnBossElement;              // help about elements
  Ref<Image> imgBackground;
  Ref<Object> parentElements, parentBossClass;  // of all
  Template icon;
  Ref<Object> objTextDescription;  // nobody has an element
  Ref<Button> btnAreaAttribute;    // the same help
};
