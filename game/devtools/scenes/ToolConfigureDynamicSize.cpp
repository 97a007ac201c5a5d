/*
 * Sets how large effects are drawn on a character, with a sample at its foot. A pick in units runs
 * ShowUnit, which poses the character and puts the stored size into fieldScale; typing there
 * resizes tfVfx, and Save takes the number from the same field.
 */
#include "game/devtools/scenes/ToolConfigureDynamicSize.h"

#include "engine/core/Loop.h"
#include "game/app/AssetManager.h"
#include "game/base/StaticUtilsConvert.h"
#include "game/devtools/TypedNumber.h"
#include "game/devtools/list/DeveloperTool.h"
#include "game/devtools/scenes/Authoring.h"

COMPONENT(ToolConfigureDynamicSize);

static const DeveloperTool sizes("Sizes of effects", DeveloperTool::menu, [] { LoadScene("tool-effect-sizes"); });

void ToolConfigureDynamicSize::OnStart() {
  btnHome->onClick.Subscribe(subs, [] { LoadScene("4-menu"); });
  btnSave->onClick.Subscribe(subs, [this] { Save().Detach(); });
  fieldScale->onChange.Subscribe(subs, [this](const std::string& text) {
    // Text that gives no number leaves the last size standing.
    if (auto size = NumberFrom<float>(text)) tfVfx->SetScale(*size);
  });
  units->selectedIndexRx.Subscribe(subs, [this](const std::string& index) { ShowUnit(index); });
}

void ToolConfigureDynamicSize::ShowUnit(const std::string& index) {
  const std::string& character = UnitPicker::GetResourceChar(index);
  skeletonAnimation->SetSkeleton(AssetManager::instance->LoadSkeletonUnit(character));
  skeletonAnimation->Play("idle", true);
  const float scale = dataSkeleton->GetDrawnScale(character, index);
  skeletonScale->SetScale(scale);
  const std::string foot = dataSkeleton->GetCharacter(character, "skin_1").BoneOf(CharacterPartType::foot);
  // The drawn scale is multiplied in by hand: 1.5 at a scale of 0.8 becomes 1.2. The bone is read
  // once, after idle has begun, so the sample doesn't follow the foot from there.
  footTransform->SetPosition(skeletonAnimation->Bone(foot) * scale);
  tfVfx->SetWorldPosition(footTransform->WorldPosition());
  fieldScale->SetText(StaticUtils::FloatToString(dataDynamicSize->GetSize(character)));
}

Task<> ToolConfigureDynamicSize::Save() {
  // Held until the coroutine ends, thus also through the wait below, which comes even when there
  // was no number to save.
  BusyGuard busy{btnSave};
  if (auto size = TypedNumber<float>(*fieldScale)) {
    const std::string& character = UnitPicker::GetResourceChar(units->selectedIndexRx.Get());
    dataDynamicSize->SetSize(character, *size);
    SaveAloud([&] { dataDynamicSize->Save("unit-effect-sizes", character); });
  }
  co_await Seconds(1);
}
