#pragma once
#include <string>
#include <vector>

#include "engine/core/Observable.h"
#include "engine/core/Task.h"
#include "engine/core/Template.h"
#include "engine/skeleton/SkeletonView.h"
#include "engine/ui/Widgets.h"
#include "game/base/SceneSingleton.h"
#include "game/data/ScriptableAssets.h"

/// The mark on a bone: a press selects it, and its colour tells which part of the body holds on to it.
class BoneItem : public Component {
  FIELDS(Component, btnSelect, selected, srIcon)
  void Setup(const std::string& bone);
  void OnUpdate() override;

  Ref<Button> btnSelect;
  Ref<Object> selected;
  Ref<Image> srIcon;

 private:
  std::string bone_;
};

/// The stage of the skeleton tool: one character with a mark on each bone, and which of them serve as the parts of its
/// body, where battles draw their effects. What is new to it is anybody else's after Save.
class SkeletonBoneSystem : public SceneSingleton<SkeletonBoneSystem> {
  FIELDS(SceneSingleton, skeletonAnim, boneParent, boneItem, scaleSkeletonParent, objBoxTest, dataSkeleton)
  void OnStart() override;

  void SetData(CharacterPartType partType, const std::string& bone_name);
  /// Null where the character's rig decides.
  const ScriptablePart* GetPart(CharacterPartType partType) const;
  void Save();

  /// By where the bones stand now.
  void AutoGenerate();
  /// That and a save for each character, one after the other. Then the chosen card is back.
  void AutoGenerateAll();
  static Color GetColorPart(CharacterPartType type);

  Ref<SkeletonView> skeletonAnim;
  Ref<Object> boneParent;
  Template boneItem;
  Ref<Object> scaleSkeletonParent;
  Ref<Object> objBoxTest;  // flashes when a blow lands
  Asset<ScriptableSkeletonPart> dataSkeleton{"unit-anchors"};

  Rx<std::string> selectedIndexRx{"item_unitcard_event_range_mole_01"};  // the unit card that was picked
  Rx<std::string> selectedAutoIndexRx;                                   // the one whose turn it is among all, or none
  Rx<std::string> selectedBoneRx;
  Rx<float> selectedScaleRx;
  Rx<std::vector<ScriptablePart>> partsRx;  // one of a type at most

 private:
  void Load(const std::string& unitCard);
  Task<> TakeTurns();

  std::string shownCard_;
  Latest turns_;
};
