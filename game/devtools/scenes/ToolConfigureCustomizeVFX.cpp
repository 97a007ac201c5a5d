/*
 * Edits and previews the effects that one character has of its own, one entry per category.
 * ShowUnit copies the character's list from dataVfx to effects_; ShowEntry spreads the entry of
 * the chosen category over the fields, and KeepEntry gathers the fields back into effects_. Play
 * and ShowEffect draw from that working copy, so editing leaves the asset as it is until Save.
 * CustomizeAll goes past the working copy and writes to the asset for each character with an enemy
 * card.
 */
#include "game/devtools/scenes/ToolConfigureCustomizeVFX.h"

#include <algorithm>

#include "engine/base/Random.h"
#include "engine/core/Clock.h"
#include "engine/core/Loop.h"
#include "game/app/AssetManager.h"
#include "game/battle/view/CombatVFXController.h"
#include "game/data/CombatTypeExtensions.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/devtools/list/DeveloperTool.h"
#include "game/devtools/scenes/Authoring.h"

COMPONENT(ToolConfigureCustomizeVFX);

static const DeveloperTool effects("Effects of characters", DeveloperTool::menu, [] { LoadScene("tool-effects"); });

namespace {

constexpr const char* address = "unit-effects";

/// In the order of their numbers, which the lists show.
template <class E>
std::vector<E> Choices() {
  std::vector<E> choices;
  for (const EnumMember& member : EnumMembers<E>())
    if (member.value != static_cast<int>(E::count)) choices.push_back(static_cast<E>(member.value));
  return choices;
}
// categoryRx_ and effectRx_ hold places in these two lists. The drop-downs are filled from them in
// the same order, so a place can be turned back into its enumerator.
const std::vector<VFXCategoryType> categories = Choices<VFXCategoryType>();
const std::vector<VFXType> looks = Choices<VFXType>();

/// Where battles draw it. None for those that don't go with an attack: they come at once, where the character stands.
CharacterPartType PartOf(VFXType type) {
  using namespace VFXTypeExtensions;
  if (IsSlashVFX(type)) return CharacterPartType::body;
  const bool isOnGround = IsBurstImpactVFX(type) || IsSkillAnticipation(type) || IsSkillCaster(type);
  return isOnGround ? CharacterPartType::foot : CharacterPartType::undefined;
}

template <class E>
std::vector<std::string> Names(const std::vector<E>& choices) {
  std::vector<std::string> names;
  for (E choice : choices) names.push_back(EnumName(choice));
  return names;
}

}  // namespace

void ToolConfigureCustomizeVFX::OnStart() {
  DDCategoryType->SetupTexts(categoryRx_, Names(categories));
  DDVFXType->SetupTexts(effectRx_, Names(looks));
  BindNumber(*inputSize, sizeRx_);
  BindNumber(*inputX, xRx_);
  BindNumber(*inputY, yRx_);
  BindNumber(*inputZ, zRx_);
  BindNumber(*inputDelay, delayRx_);
  units->selectedIndexRx.Subscribe(subs, [this](const std::string& index) { ShowUnit(index); });
  categoryRx_.OnChange(subs, [this] { ShowEntry(); });
  btnPlay->onClick.Subscribe(subs, [this] { Play(); });
  btnSave->onClick.Subscribe(subs, [this] { SaveAloud([this] { Save(); }); });
  btnCustomizeCode->onClick.Subscribe(subs, [this] {
    AskFirst("Give all monsters the same effects for the skills of captains? Their own go.",
             {this, [this] { SaveAloud([this] { CustomizeAll(); }); }})
        .Detach();
  });
  btnHome->onClick.Subscribe(subs, [] { LoadScene("4-menu"); });
}

void ToolConfigureCustomizeVFX::ShowUnit(const std::string& index) {
  character_ = UnitPicker::GetResourceChar(index);
  effects_ = dataVfx->Get(character_).vfxTypes;
  const Skeleton skeleton = AssetManager::instance->LoadSkeletonUnit(character_);
  skeletonAnimation->SetSkeleton(skeleton, LastSkin(skeleton));
  categoryRx_ = 0;  // whoever picks somebody else says anew which moment he means
  // Called by hand because categoryRx_ may have been 0 already, while effects_ is now another
  // character's.
  ShowEntry();
  Play();
}

// ---- The entry of one category

void ToolConfigureCustomizeVFX::ShowEntry() {
  // The old listeners go before the fields are filled. categoryRx_ already names the new category
  // here, so a KeepEntry set off halfway would store the new look with the size and place of the
  // last one.
  edits_.Clear();
  const auto stored = std::ranges::find(effects_, categories[categoryRx_.Get()], &ScriptableVFXType::type);
  // A category without an entry shows the defaults; nothing is added to effects_ until a field is
  // changed.
  const ScriptableVFXType shown = stored == effects_.end() ? ScriptableVFXType() : *stored;
  effectRx_ = static_cast<int>(std::ranges::find(looks, shown.vfxType) - looks.begin());
  sizeRx_ = shown.size;
  xRx_ = shown.offset.x;
  yRx_ = shown.offset.y;
  zRx_ = shown.z;
  delayRx_ = shown.delay;
  effectRx_.OnChange(edits_, [this] { KeepEntry(); });
  Combine(sizeRx_, xRx_, yRx_, zRx_, delayRx_).OnChange(edits_, [this] {
    KeepEntry();
    Play();
  });
}

void ToolConfigureCustomizeVFX::KeepEntry() {
  const ScriptableVFXType entry{.type = categories[categoryRx_.Get()],
                                .vfxType = looks[effectRx_.Get()],
                                .size = sizeRx_.Get(),
                                .offset = {xRx_.Get(), yRx_.Get()},
                                .z = zRx_.Get(),
                                .delay = delayRx_.Get()};
  // One entry per category: a second edit replaces the first. An entry whose look is undefined
  // stays here too, and is left out only by Save.
  const auto stored = std::ranges::find(effects_, entry.type, &ScriptableVFXType::type);
  if (stored == effects_.end())
    effects_.push_back(entry);
  else
    *stored = entry;
}

void ToolConfigureCustomizeVFX::Save() {
  auto& saved = dataVfx->Get(character_).vfxTypes;
  saved = effects_;
  std::erase_if(saved, [](const ScriptableVFXType& effect) { return effect.vfxType == VFXType::undefined; });
  dataVfx->Save(address, character_);
}

// ---- The preview

/// Now to the right, now to the left, and not always as fast.
void ToolConfigureCustomizeVFX::Play() {
  // Drops an effect of the last preview that still waits for its delay, or it would appear in the
  // middle of this one.
  preview_.Clear();
  CombatVFXController::ResetData();
  const float speed = ShownChance().NextFloat(0.7f, 1.44f);
  const float scale = dataSkeleton->GetDrawnScale(character_, units->selectedIndexRx.Get());
  // Set before ShowEffect, which reads the side from the sign of x. A drawn scale of 0.8 gives x =
  // -0.8 in about half of the plays, while y stays 0.8.
  skeletonScale->SetScale({ShownChance().NextFloat(0, 1) < 0.5f ? -scale : scale, scale});
  skeletonAnimation->Play("attack", false, speed);
  ShowEffect(speed);
}

void ToolConfigureCustomizeVFX::ShowEffect(float speed) {
  const auto effect = std::ranges::find(effects_, categories[categoryRx_.Get()], &ScriptableVFXType::type);
  if (effect == effects_.end()) return;
  const Transform toCanvas = skeletonScale->Parent()->ToWorld();
  const CharacterPartType part = PartOf(effect->vfxType);
  if (part == CharacterPartType::undefined)
    return CombatVFXController::ShowParticle(
        {.vfxType = effect->vfxType, .pos = toCanvas * effect->offset, .z = effect->z, .size = effect->size});
  // The delay is meant for speed 1 and shrinks as the attack quickens: 0.35 at speed 0.7 is a wait
  // of 0.5. The entry is copied, as effects_ can change meanwhile. The bone is read only after the
  // wait, in the pose that the attack has reached by then.
  After(preview_, effect->delay / speed, [this, speed, part, toCanvas, shown = *effect] {
    const Vec2 bone = skeletonAnimation->Bone(dataSkeleton->GetCharacter(character_, "skin_1").BoneOf(part));
    const Vec2 scale = skeletonScale->Scale();
    const float flip = scale.x < 0 ? -1.0f : 1.0f;
    // The bone takes the whole scale, the offset only the side: bone (0.5, 1), scale (-0.8, 0.8)
    // and offset (0.2, 0) give (-0.4, 0.8) + (-0.2, 0) = (-0.6, 0.8) before toCanvas.
    CombatVFXController::ShowParticle({.vfxType = shown.vfxType,
                                       .pos = toCanvas * (bone * scale + shown.offset * Vec2{flip, 1}),
                                       .z = shown.z,
                                       .size = shown.size,
                                       .flipValue = flip,
                                       .speed = speed});
  });
}

// ---- All monsters

void ToolConfigureCustomizeVFX::CustomizeAll() {
  std::map<std::string, float> sizes;  // of several cards of a character the last one counts
  // Cards without an enemy row are passed over. The size is 1 if the card's name contains
  // "cavalry", otherwise 0.8.
  for (const ItemConfigItem* card : GetConfig<ItemConfig>().GetConfigs(ItemType::unitcard))
    if (card->enemy_unit_detail_ref != NONE_STR)
      sizes[UnitPicker::GetResourceChar(card->index_name)] =
          card->index_name.find("cavalry") == std::string::npos ? 0.8f : 1;
  for (const auto& [character, size] : sizes) {
    // Replaces the whole list, so entries for other categories go as well. The size counts for the
    // first entry alone; the other two keep the defaults of ScriptableVFXType.
    dataVfx->Get(character).vfxTypes = {
        {.type = VFXCategoryType::skill_unit_enemy_active_knockback,
         .vfxType = VFXType::skill_anticipation_ziravarad_uverezu_dezid_01_activeskill,
         .size = size,
         .offset = {0, 1},
         .delay = 0.35f},
        {.type = VFXCategoryType::skill_unit_enemy_active_melee,
         .vfxType = VFXType::skill_explode_daroza_vuzavu_01_activeskill},
        {.type = VFXCategoryType::skill_unit_enemy_active_shield, .vfxType = VFXType::vfx_skeleton_enemy_shield}};
    dataVfx->Save(address, character);
  }
}
