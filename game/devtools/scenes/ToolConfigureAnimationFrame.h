#pragma once
#include <vector>

#include "engine/skeleton/SkeletonView.h"
#include "game/base/SceneSingleton.h"
#include "game/data/ScriptableAssets.h"
#include "game/devtools/scenes/UnitPicker.h"
#include "game/ui/widgets/DropDown.h"

/// How a character stands while it is hit: the moment of one of its movements that battles hold then.
class ToolConfigureAnimationFrame : public SceneSingleton<ToolConfigureAnimationFrame> {
  FIELDS(SceneSingleton, units, skeletonScale, skelAnimation, DDAnimationType, sliderTime, txtTime, btnPrevious,
         btnNext, btnSave, btnHome, animationFrame, dataSkeleton)
  void OnStart() override;

  Ref<UnitPicker> units;
  Ref<Object> skeletonScale;
  Ref<SkeletonView> skelAnimation;
  Ref<DropDown> DDAnimationType;
  Ref<Slider> sliderTime;
  Ref<Label> txtTime;
  Ref<Button> btnPrevious, btnNext, btnSave, btnHome;
  Asset<ScriptableAnimationFrame> animationFrame{"unit-hit-poses"};
  Asset<ScriptableSkeletonPart> dataSkeleton{"unit-anchors"};

 private:
  void UpdateSkeletonAsset(const std::string& index);
  void ShowFrame();
  void SaveData();

  std::string resource_name_;
  std::vector<AnimationType> types_;  // the movements that the character has
  Rx<int> typeRx_;                    // the place of the chosen one
};
