/*
 * Lets somebody pick a character, one of its movements and a moment in it, and keeps that as the
 * pose for being hit. A pick in units runs UpdateSkeletonAsset, which loads the skeleton, lists
 * its movements and brings back what is stored. From then on the drop-down and the slider both
 * lead to ShowFrame, and the asset changes only in SaveData.
 */
#include "game/devtools/scenes/ToolConfigureAnimationFrame.h"

#include <algorithm>

#include "engine/core/Loop.h"
#include "game/app/AssetManager.h"
#include "game/base/StaticUtilsConvert.h"
#include "game/devtools/list/DeveloperTool.h"
#include "game/devtools/scenes/Authoring.h"

COMPONENT(ToolConfigureAnimationFrame);

static const DeveloperTool poses("Poses when hit", DeveloperTool::menu, [] { LoadScene("tool-hit-poses"); });

void ToolConfigureAnimationFrame::OnStart() {
  typeRx_.OnChange(subs, [this] { ShowFrame(); });
  sliderTime->onChange.Subscribe(subs, [this] { ShowFrame(); });
  units->selectedIndexRx.Subscribe(subs, [this](const std::string& index) { UpdateSkeletonAsset(index); });
  btnPrevious->onClick.Subscribe(subs, [this] { units->Step(-1); });
  btnNext->onClick.Subscribe(subs, [this] { units->Step(1); });
  btnSave->onClick.Subscribe(subs, [this] { SaveAloud([this] { SaveData(); }); });
  btnHome->onClick.Subscribe(subs, [] { LoadScene("4-menu"); });
}

void ToolConfigureAnimationFrame::UpdateSkeletonAsset(const std::string& index) {
  resource_name_ = UnitPicker::GetResourceChar(index);
  const Skeleton skeleton = AssetManager::instance->LoadSkeletonUnit(resource_name_);
  skelAnimation->SetSkeleton(skeleton, LastSkin(skeleton));
  skeletonScale->SetScale(dataSkeleton->GetDrawnScale(resource_name_, index));

  types_.clear();
  std::vector<std::string> names;
  for (const EnumMember& member : EnumMembers<AnimationType>()) {
    // Keeps only movements that this skeleton has under the enumerator's name. types_ and names
    // grow together, so a place in the drop-down is also a place in types_.
    if (!skelAnimation->skeleton.Has(std::string(member.name))) continue;
    types_.push_back(static_cast<AnimationType>(member.value));
    names.emplace_back(member.name);
  }
  const auto& stored = animationFrame->GetAttribute(resource_name_);
  const auto chosen = std::ranges::find(types_, stored.type);
  typeRx_ = chosen == types_.end() ? 0 : static_cast<int>(chosen - types_.begin());
  DDAnimationType->SetupTexts(typeRx_, names);
  // Gives the slider the length of the chosen movement before the stored time is set. Needed even
  // if typeRx_ keeps its number, as the same place can now mean another movement.
  ShowFrame();
  sliderTime->SetValue(stored.time);
}

void ToolConfigureAnimationFrame::ShowFrame() {
  const std::string movement = EnumName(types_[typeRx_.Get()]);
  // Speed 0 holds the movement still, so that SetTime alone decides the pose.
  if (skelAnimation->Current() != movement) skelAnimation->Play(movement, false, 0);
  sliderTime->SetRange(0, skelAnimation->skeleton.Length(movement));
  skelAnimation->SetTime(sliderTime->Value());
  txtTime->SetText(StaticUtils::FloatToString(sliderTime->Value()));
}

void ToolConfigureAnimationFrame::SaveData() {
  auto& frame = animationFrame->GetAttribute(resource_name_);
  frame.type = types_[typeRx_.Get()];
  frame.time = sliderTime->Value();
  animationFrame->Save("unit-hit-poses", resource_name_);
}
