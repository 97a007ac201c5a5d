#pragma once
#include "engine/core/Task.h"
#include "engine/skeleton/SkeletonView.h"
#include "game/base/SceneSingleton.h"
#include "game/data/ScriptableAssets.h"
#include "game/devtools/scenes/UnitPicker.h"

/// How large battles draw effects on each character. What is saved counts at once, and stands in the asset's file.
class ToolConfigureDynamicSize : public SceneSingleton<ToolConfigureDynamicSize> {
  FIELDS(SceneSingleton, units, skeletonScale, skeletonAnimation, footTransform, tfVfx, fieldScale, btnSave, btnHome,
         dataDynamicSize, dataSkeleton)
  void OnStart() override;

  Ref<UnitPicker> units;
  Ref<Object> skeletonScale, footTransform, tfVfx;
  Ref<SkeletonView> skeletonAnimation;
  Ref<TextInput> fieldScale;
  Ref<Button> btnSave, btnHome;
  Asset<ScriptableDynamicSize> dataDynamicSize{"unit-effect-sizes"};
  Asset<ScriptableSkeletonPart> dataSkeleton{"unit-anchors"};

 private:
  void ShowUnit(const std::string& index);
  Task<> Save();
};
