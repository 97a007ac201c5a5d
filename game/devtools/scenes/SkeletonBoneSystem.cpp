/*
 * Shows one character with a mark on each bone and assigns bones to parts of the body. A picked
 * card goes through selectedIndexRx to Load, which fills the skeleton, the scale, partsRx and the
 * marks. Marks and tools then work on these shared values, and Save brings them into the stored
 * data and writes it. AutoGenerate chooses the bones by their places, and TakeTurns repeats load,
 * choice and save for each character. SetData and Save act on shownCard_, so a Load must come
 * before them.
 */
#include "game/devtools/scenes/SkeletonBoneSystem.h"

#include <algorithm>
#include <set>

#include "engine/base/Log.h"
#include "game/app/AssetManager.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/Match.h"
#include "game/devtools/scenes/Authoring.h"
#include "game/devtools/scenes/UnitPicker.h"

COMPONENT(BoneItem);
COMPONENT(SkeletonBoneSystem);

// ---- Marks

void BoneItem::Setup(const std::string& bone) {
  bone_ = bone;
  object().SetName(bone);
  SkeletonBoneSystem& system = *SkeletonBoneSystem::instance;
  btnSelect->onClick.Subscribe(subs, [this] { SkeletonBoneSystem::instance->selectedBoneRx = bone_; });
  system.selectedBoneRx.Subscribe(subs, [this](const std::string& chosen) { selected->SetActive(chosen == bone_); });
  system.partsRx.Subscribe(subs, [this](const std::vector<ScriptablePart>& parts) {
    srIcon->object().SetActive(false);
    // One bone can serve several parts; the colour of the last of them in the list stays.
    for (const ScriptablePart& part : parts) {
      if (part.name != bone_) continue;
      srIcon->object().SetActive(true);
      srIcon->color = SkeletonBoneSystem::GetColorPart(part.partType);
    }
  });
}

void BoneItem::OnUpdate() {
  const SkeletonBoneSystem& system = *SkeletonBoneSystem::instance;
  // Set anew at each update, so the mark follows the movement and the scale: a bone at (1, 2)
  // under a scale of 0.5 puts it at (0.5, 1).
  object().SetPosition(system.skeletonAnim->Bone(bone_) * system.scaleSkeletonParent->Scale());
}

// ---- What is shown

void SkeletonBoneSystem::OnStart() {
  // selectedScaleRx leaves drawingScale out, and Save stores it that way; the factor comes in only
  // for showing.
  selectedScaleRx.Subscribe(
      subs, [this](float scale) { scaleSkeletonParent->SetScale(scale * ScriptableUnitData::drawingScale); });
  selectedIndexRx.Subscribe(subs, [this](const std::string& unitCard) { Load(unitCard); });
}

void SkeletonBoneSystem::Load(const std::string& unitCard) {
  const std::string& character = UnitPicker::GetResourceChar(unitCard);
  LogInfo("{}", character);
  const ScriptableSkeletonCharacter& stored = dataSkeleton->GetCharacter(character, "skin_1");
  skeletonAnim->SetSkeleton(AssetManager::instance->LoadSkeletonUnit(character), stored.defaultSkin);
  skeletonAnim->Play("idle", true);
  shownCard_ = unitCard;
  selectedScaleRx = dataSkeleton->GetScale(character, unitCard);
  // A copy, so that a part can be new here without being in the stored data yet.
  partsRx.Change([&](auto& parts) { parts.assign(stored.parts.begin(), stored.parts.end()); });

  boneParent->DestroyAllChild();
  std::set<std::string> marked;  // places to hold on to hide bones that are called like them
  for (const std::string& bone : skeletonAnim->skeleton.Bones()) {
    if (!marked.insert(bone).second) continue;
    Instantiate<BoneItem>(boneItem, *boneParent).Setup(bone);
    // Each bone takes the selection in turn, so the last one keeps it.
    selectedBoneRx = bone;
  }
}

// ---- Parts of the body

const ScriptablePart* SkeletonBoneSystem::GetPart(CharacterPartType partType) const {
  const auto& parts = partsRx.Get();
  const auto part = std::ranges::find(parts, partType, &ScriptablePart::partType);
  return part == parts.end() ? nullptr : &*part;
}

/// A part that the character had before is moved for everybody at once, though nothing is written.
void SkeletonBoneSystem::SetData(CharacterPartType partType, const std::string& bone_name) {
  const ScriptablePart chosen{.partType = partType, .name = bone_name};
  auto& stored = dataSkeleton->GetCharacter(UnitPicker::GetResourceChar(shownCard_), "skin_1").parts;
  // This replaces an entry of the type but adds none: a part that is new to the character stays in
  // partsRx alone until Save.
  std::ranges::replace(stored, partType, chosen, &ScriptablePart::partType);
  partsRx.Change([&](std::vector<ScriptablePart>& parts) {
    auto part = std::ranges::find(parts, partType, &ScriptablePart::partType);
    // Adding can move the whole list in memory, so the iterator is taken anew from emplace.
    // Looking for the type first keeps it to one entry each.
    if (part == parts.end()) part = parts.emplace(part);
    *part = chosen;
  });
}

// Skin and parts belong to the character and so reach all cards that show it; the scale belongs to
// the shown card alone.
void SkeletonBoneSystem::Save() {
  const std::string& character = UnitPicker::GetResourceChar(shownCard_);
  ScriptableSkeletonCharacter& saved = dataSkeleton->GetCharacter(character, "skin_1");
  saved.defaultSkin = LastSkin(skeletonAnim->skeleton);
  saved.parts.assign(partsRx.Get().begin(), partsRx.Get().end());
  saved.GetUnit(shownCard_).scale = selectedScaleRx.Get();
  dataSkeleton->Save("unit-anchors", character);
}

Color SkeletonBoneSystem::GetColorPart(CharacterPartType type) {
  using Part = CharacterPartType;
  return Match<Part, Color>(type,
                            {{Part::above_head, Color::Hex(0xe8db8e)},
                             {Part::head, Color::Hex(0xe88ec8)},
                             {Part::left_hand, Color::Hex(0xd6e88e)},
                             {Part::right_hand, Color::Hex(0xc88ee8)},
                             {Part::body, Color::Hex(0x8f937e)},
                             {Part::foot, Color::Hex(0x695d48)}},
                            Color());
}

// ---- By itself

namespace {

struct Bone {
  std::string name;
  Vec2 place;
};

/// Whether `bone` serves that part better than `current`, on a character that takes this room.
bool IsBetter(CharacterPartType part, const Bone& bone, const Bone& current, const Rect& room) {
  switch (part) {
    case CharacterPartType::above_head:
    case CharacterPartType::head:
      // Both parts go by height alone, so AutoGenerate gives them the same bone.
      return bone.place.y > current.place.y;
    case CharacterPartType::left_hand:
      return bone.place.x < current.place.x && current.place.y < room.max.y;
    case CharacterPartType::right_hand:
      return bone.place.x > current.place.x && current.place.y < room.max.y;
    case CharacterPartType::body:
      return Distance(bone.place, room.Center()) < Distance(current.place, room.Center());
    case CharacterPartType::foot:
      return bone.place.y < current.place.y;
    default:
      return false;
  }
}

}  // namespace

// Takes all places before it assigns anything, so each part is judged by the same pose. The
// skeleton must have at least one bone, as the first is where room and search begin.
void SkeletonBoneSystem::AutoGenerate() {
  std::vector<Bone> bones;
  for (const std::string& name : skeletonAnim->skeleton.Bones()) bones.push_back({name, skeletonAnim->Bone(name)});
  Rect room{bones[0].place, bones[0].place};
  // Grows the room around all bones, those of effects too: places (-1, 0) and (2, 3) give the
  // centre (0.5, 1.5), which the body is measured against.
  for (const Bone& bone : bones)
    room = {{std::min(room.min.x, bone.place.x), std::min(room.min.y, bone.place.y)},
            {std::max(room.max.x, bone.place.x), std::max(room.max.y, bone.place.y)}};
  for (int type = 0; type < static_cast<int>(CharacterPartType::count); ++type) {
    const auto part = static_cast<CharacterPartType>(type);
    // The first bone stays where no other is better, and of two equally good ones the earlier
    // wins.
    const Bone* best = &bones[0];
    for (const Bone& bone : bones)
      if (bone.name.find("fx") == std::string::npos && IsBetter(part, bone, *best, room)) best = &bone;
    SetData(part, best->name);
  }
}

void SkeletonBoneSystem::AutoGenerateAll() {
  turns_.Start([this] { return TakeTurns(); });
}

Task<> SkeletonBoneSystem::TakeTurns() {
  constexpr double toLookAtIt = 1;
  std::set<std::string> done;  // many cards show the same character
  for (const ItemConfigItem* card : GetConfig<ItemConfig>().GetConfigs(ItemType::unitcard)) {
    // Only the first card of a character gets a turn; the parts it saves serve the others too.
    if (!done.insert(UnitPicker::GetResourceChar(card->index_name)).second) continue;
    selectedAutoIndexRx = card->index_name;
    Load(card->index_name);
    co_await Seconds(toLookAtIt);
    if (shownCard_ != card->index_name) Load(card->index_name);  // somebody has picked another one meanwhile
    AutoGenerate();
    // A save that fails ends the run, since the next would likely fail as well, but the steps
    // behind the loop still follow.
    if (!SaveAloud([this] { Save(); })) break;
  }
  selectedAutoIndexRx = "";
  // Loaded directly, because the picked card may not have changed during the run and
  // selectedIndexRx would then have nothing to tell.
  Load(selectedIndexRx.Get());
}
