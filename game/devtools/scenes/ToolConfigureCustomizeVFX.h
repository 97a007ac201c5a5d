#pragma once
#include <vector>

#include "engine/skeleton/SkeletonView.h"
#include "game/base/SceneSingleton.h"
#include "game/data/EffectAssets.h"
#include "game/data/ScriptableAssets.h"
#include "game/devtools/scenes/UnitPicker.h"
#include "game/ui/widgets/DropDown.h"

/// Which effects a character has of its own: for each moment of a battle one, with its size, place and delay. What was
/// changed is played at once, and is anybody else's after a save.
class ToolConfigureCustomizeVFX : public SceneSingleton<ToolConfigureCustomizeVFX> {
  FIELDS(SceneSingleton, units, skeletonScale, skeletonAnimation, DDCategoryType, DDVFXType, inputSize, inputX, inputY,
         inputZ, inputDelay, btnPlay, btnSave, btnHome, btnCustomizeCode, dataVfx, dataSkeleton)
  void OnStart() override;

  Ref<UnitPicker> units;
  Ref<Object> skeletonScale;
  Ref<SkeletonView> skeletonAnimation;
  Ref<DropDown> DDCategoryType, DDVFXType;
  Ref<TextInput> inputSize, inputX, inputY, inputZ, inputDelay;
  Ref<Button> btnPlay, btnSave, btnHome;
  Ref<Button> btnCustomizeCode;  // gives all monsters the same effects for the skills of captains
  Asset<ScriptableCustomizeVFX> dataVfx{"unit-effects"};
  Asset<ScriptableSkeletonPart> dataSkeleton{"unit-anchors"};

 private:
  void ShowUnit(const std::string& index);
  void ShowEntry();
  void KeepEntry();
  void Play();
  void ShowEffect(float speed);
  void Save();
  void CustomizeAll();

  std::string character_;
  std::deque<ScriptableVFXType> effects_;  // of the character, as they are worked on
  Rx<int> categoryRx_, effectRx_;          // places in the lists
  Rx<float> sizeRx_, xRx_, yRx_, zRx_, delayRx_;
  Subscriptions edits_, preview_;
};
