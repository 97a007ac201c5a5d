#pragma once
#include "game/data/AudioEnums.h"
#include "game/data/CastleSkillEnums.h"
#include "game/data/EffectEnums.h"
#include "game/data/Enums.h"
#include "game/data/GuideEnums.h"
#include "game/data/LogEnums.h"
#include "game/data/Match.h"

/// What goes with a kind of castle skill, besides its deed (game/battle/flow/CastleSkills.cpp) and its rows.
struct CastleSkillKind {
  using Lesson = TutorialScriptOpenType;

  SkillType type;
  AudioKey sound = AudioKey::none;        // of its use, by either castle
  AudioKey buttonSound = AudioKey::none;  // when the player taps it
  // What its deed shows. Food storage is shown by its button.
  VFXType look = VFXType::undefined, enemyLook = VFXType::undefined;

  // Only for kinds whose uses are counted and sold. The others can always be used again.
  ResourceCategoryType category = ResourceCategoryType::none;  // of its uses, in the log
  const char* logName = "";                                    // in the log of a battle
  Lesson whenReady = Lesson::none, whenOpened = Lesson::none;  // what the tutorial says of it

  VFXType LookOf(TeamType caster) const { return caster == TeamType::enemy ? enemyLook : look; }
  bool IsTaughtAt(Lesson event) const { return event != Lesson::none && (event == whenReady || event == whenOpened); }
  bool IsSold() const { return category != ResourceCategoryType::none; }
  std::string BuyReason() const { return fmt::format("Buy{}", EnumName(category)); }
};

inline constexpr CastleSkillKind castleSkillKinds[] = {
    {SkillType::food_storage, AudioKey::skill_elixir_upgrade},
    {SkillType::basic_range_attack, AudioKey::cannon_attack, AudioKey::none, VFXType::tower_range_arrow_attack,
     VFXType::tower_range_arrow_attack_enemy},
    {SkillType::range_knockback, AudioKey::none, AudioKey::skill_tornado, VFXType::vfx_skeleton_tornado,
     VFXType::vfx_skeleton_tornado_enemy, ResourceCategoryType::Tornado, "Tornado",
     CastleSkillKind::Lesson::tornado_skill_enable, CastleSkillKind::Lesson::tornado_skill_unlock},
    {SkillType::super_range_attack, AudioKey::none, AudioKey::skill_sacred_sword, VFXType::tower_range_sword_attack,
     VFXType::tower_range_sword_attack_enemy, ResourceCategoryType::HolySword, "Sword",
     CastleSkillKind::Lesson::holy_sword_skill_enable, CastleSkillKind::Lesson::holy_sword_skill_unlock},
    {SkillType::defence, AudioKey::skill_shield, AudioKey::none, VFXType::vfx_skeleton_tower_shield_ground,
     VFXType::vfx_skeleton_tower_shield_ground_enemy, ResourceCategoryType::HolyShield, "Shield",
     CastleSkillKind::Lesson::holy_shield_skill_enable, CastleSkillKind::Lesson::holy_shield_skill_unlock},
    {SkillType::buff},
    {SkillType::debuff},
};

inline const CastleSkillKind& KindOf(SkillType type) {
  for (const CastleSkillKind& kind : castleSkillKinds)
    if (kind.type == type) return kind;
  NoMatch(type);
}
