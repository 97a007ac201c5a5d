/*
 * Links the panel to the stage, SkeletonBoneSystem, which holds the selected card, bone and scale
 * and the parts. The items read and write the stage directly; the panel adds the times of the
 * blows, which go to scriptableImpact instead. The OnStart methods here use the stage's instance
 * at once, so it must exist before they run. Save writes both halves.
 */
#include "game/devtools/scenes/ToolConfigureSkeleton.h"

#include "engine/core/Loop.h"
#include "game/devtools/list/DeveloperTool.h"
#include "game/devtools/scenes/Authoring.h"
#include "game/devtools/scenes/UnitPicker.h"

COMPONENT(ItemSelectPartSkeleton);
COMPONENT(ItemPartSkeleton);
COMPONENT(ToolConfigureSkeleton);

static const DeveloperTool skeletons("Bones, sizes and blows", DeveloperTool::menu, [] { LoadScene("tool-skeleton"); });

void ItemSelectPartSkeleton::Setup(CharacterPartType partType, Object& parent) {
  txtPart->SetText(EnumName(partType));
  // Takes the bone that is selected at the press, not at Setup. parent is held by reference: it is
  // the list these items are made in, and it closes after a choice.
  btn->onClick.Subscribe(subs, [partType, &parent] {
    SkeletonBoneSystem& stage = *SkeletonBoneSystem::instance;
    stage.SetData(partType, stage.selectedBoneRx.Get());
    parent.SetActive(false);
  });
}

void ItemPartSkeleton::OnStart() {
  SkeletonBoneSystem& stage = *SkeletonBoneSystem::instance;
  txtPart->SetText(EnumName(partType));
  stage.partsRx.Subscribe(subs, [this, &stage] {
    const ScriptablePart* part = stage.GetPart(partType);
    // Without a bone the name of the part moves to txtBone, and txtPart is hidden so that it isn't
    // shown twice.
    txtPart->object().SetActive(part);
    txtBone->SetText(part ? part->name : EnumName(partType));
    imgPart->color = part ? SkeletonBoneSystem::GetColorPart(partType) : Color();
  });
  btnPart->onClick.Subscribe(subs, [this, &stage] {
    if (const ScriptablePart* part = stage.GetPart(partType)) stage.selectedBoneRx = part->name;
  });
}

void ToolConfigureSkeleton::OnStart() {
  SkeletonBoneSystem& stage = *SkeletonBoneSystem::instance;
  for (int type = 0; type < static_cast<int>(CharacterPartType::count); ++type)
    Instantiate<ItemSelectPartSkeleton>(itemSelectPartSkeleton, *parentSelectPartSkeleton)
        .Setup(static_cast<CharacterPartType>(type), *parentSelectPartSkeleton);
  stage.selectedBoneRx.Subscribe(subs, [this](const std::string& bone) { txtSkeleton->SetText(bone); });
  BindNumber(*ipf_Scale, stage.selectedScaleRx);
  for (Ref<ImpactTimes> times : impactTimes)
    times->onEdit.Subscribe(subs, [this] {
      if (isSaved_) KeepTimes();
    });
  stage.selectedIndexRx.Subscribe(subs, [this] {
    // Falls before SetTimes, so that filling the fields can't be taken for an edit of a saved
    // character.
    isSaved_ = false;
    impactTimes.at(0)->SetTimes(scriptableImpact->GetValue(Character(), false, false));
    impactTimes.at(1)->SetTimes(scriptableImpact->GetValue(Character(), true, true));
  });
  Combine(stage.selectedIndexRx, stage.selectedAutoIndexRx)
      .Subscribe(subs, [this](const std::string& picked, const std::string& turn) {
        // turn is a card that the stage shows in place of the picked one. Save still goes by the
        // picked one through Character(), so it has to wait until turn is empty.
        txtName->SetText(turn.empty() ? picked : turn);
        btnSave->SetInteractable(turn.empty());  // what is shown isn't what was picked
      });
  btnBack->onClick.Subscribe(subs, [] { LoadScene("4-menu"); });
  btnSetAs->onClick.Subscribe(subs,
                              [this] { parentSelectPartSkeleton->SetActive(!parentSelectPartSkeleton->IsActive()); });
  btnSave->onClick.Subscribe(subs, [this] { SaveAloud([this] { Save(); }); });
  btnAutoGenerate->onClick.Subscribe(subs, [&stage] { stage.AutoGenerate(); });
  btnAutoGenerateAll->onClick.Subscribe(subs, [&stage] {
    AskFirst("Choose the bones of all characters anew? What was set by hand goes.",
             {&stage, [&stage] { stage.AutoGenerateAll(); }})
        .Detach();
  });
}

void ToolConfigureSkeleton::Save() {
  KeepTimes();  // first, as they count also where nobody can write
  // Set before the two writes, so that later edits count at once even if one of them throws.
  isSaved_ = true;
  SkeletonBoneSystem::instance->Save();
  scriptableImpact->Save("unit-impacts", Character());
}

void ToolConfigureSkeleton::KeepTimes() {
  // Place 0 is the usual attack and place 1 the active skill, as in the two GetValue calls of
  // OnStart.
  scriptableImpact->SetValue(Character(), impactTimes.at(0)->Times(), impactTimes.at(1)->Times());
}

const std::string& ToolConfigureSkeleton::Character() const {
  // Times belong to the character, not to the card: cards that share a character also share its
  // blows.
  return UnitPicker::GetResourceChar(SkeletonBoneSystem::instance->selectedIndexRx.Get());
}
