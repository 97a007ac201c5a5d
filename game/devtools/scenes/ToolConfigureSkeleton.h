#pragma once
#include "engine/core/Template.h"
#include "game/battle/view/ScriptableImpact.h"
#include "game/devtools/scenes/ImpactTimes.h"
#include "game/devtools/scenes/SkeletonBoneSystem.h"

/// Makes the selected bone serve as a part of the body.
class ItemSelectPartSkeleton : public Component {
  FIELDS(Component, btn, txtPart)
  void Setup(CharacterPartType partType, Object& parent);

  Ref<Button> btn;
  Ref<Label> txtPart;
};

/// Which bone serves as a part of the body. A press selects it.
class ItemPartSkeleton : public Component {
  FIELDS(Component, imgPart, txtPart, txtBone, btnPart, partType)
  void OnStart() override;

  Ref<Image> imgPart;
  Ref<Label> txtPart, txtBone;
  Ref<Button> btnPart;
  CharacterPartType partType = {};
};

/// The panel of the skeleton tool: where battles draw effects on a character, how large it stands there, and when its
/// blows land.
class ToolConfigureSkeleton : public SceneSingleton<ToolConfigureSkeleton> {
  FIELDS(SceneSingleton, btnBack, btnSetAs, btnSave, btnAutoGenerate, btnAutoGenerateAll, txtSkeleton, txtName,
         ipf_Scale, parentSelectPartSkeleton, itemSelectPartSkeleton, impactTimes, scriptableImpact)
  void OnStart() override;

  Ref<Button> btnBack, btnSetAs, btnSave, btnAutoGenerate, btnAutoGenerateAll;
  Ref<Label> txtSkeleton;  // the selected bone
  Ref<Label> txtName;      // the shown unit card
  Ref<TextInput> ipf_Scale;
  Ref<Object> parentSelectPartSkeleton;
  Template itemSelectPartSkeleton;
  std::vector<Ref<ImpactTimes>> impactTimes;  // of the usual attack and of the active skill
  Asset<ScriptableImpact> scriptableImpact{"unit-impacts"};

 private:
  void Save();
  /// For all battles from now on; only Save writes them.
  void KeepTimes();
  const std::string& Character() const;
  bool isSaved_ = false;  // the picked one: what is changed on its blows from then on counts at once
};
