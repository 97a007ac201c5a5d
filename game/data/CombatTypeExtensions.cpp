/*
 * Sorts the battle enums into groups and maps their values to other enums, numbers or lists. The
 * functions keep no state besides one constant table, so they can be called in whatever order.
 * They differ in how they treat a value without a mapping: some answer with undefined, an empty
 * list or null, while damage lines, animation names and speeds refuse it. Several answers rest on
 * the spelling of an enum name, so renaming a value can change the result without a compile error.
 */
#include "game/data/CombatTypeExtensions.h"

#include "game/data/EffectEnums.h"
#include "game/data/Match.h"

// Looks up the one element that type beats and compares it with the target. Water against fire is
// true, fire against water is false because fire maps to wind, and equal elements are false too.
bool ElementalTypeExt::IsSuperior(ElementalType type, ElementalType targetType) {
  using E = ElementalType;
  return Match<E, E>(type, {{E::water, E::fire}, {E::fire, E::wind}, {E::wind, E::water}}, E::undefined) ==
             targetType &&
         targetType != E::undefined;
}

bool UnitTypeExt::IsSmallType(UnitType type) {
  return IsOneOf(type, {UnitType::unit_small, UnitType::unit_xsmall, UnitType::unit_xxsmall});
}
bool UnitTypeExt::IsMediumType(UnitType type) { return type == UnitType::unit_medium; }
bool UnitTypeExt::IsLargeType(UnitType type) {
  return IsOneOf(type, {UnitType::unit_large, UnitType::unit_xlarge, UnitType::unit_xxlarge});
}

bool CharacterTypeExt::IsBossType(CharacterType type) {
  return IsOneOf(type, {CharacterType::boss, CharacterType::event_frozen_boss});
}
// Bosses count as monsters, so test IsBossType first where the two are treated differently.
bool CharacterTypeExt::IsMonsterType(CharacterType type) {
  return IsBossType(type) || IsOneOf(type, {CharacterType::monster, CharacterType::non_enemy});
}

bool MoveTypeExtension::IsFlyingType(MoveType type) {
  return IsOneOf(type, {MoveType::aerial_low, MoveType::aerial_middle, MoveType::aerial_high});
}

// Swaps the two sides. A type that is neither has no enemy and gives undefined.
TeamType TeamTypeExtension::GetEnemyTeam(TeamType type) {
  using T = TeamType;
  return Match<T, T>(type, {{T::team, T::enemy}, {T::enemy, T::team}}, T::undefined);
}
int32_t TeamTypeExtension::GetLayerInit(TeamType type) {
  return Match<TeamType, int32_t>(type, {{TeamType::team, 1}, {TeamType::enemy, -1}}, 0);
}

// Has no neutral result: a type that is neither team nor enemy ends in NoMatch, with no value to
// return after it.
DamageLineType DamageLineExtension::ToDamageLineType(TeamType type) {
  if (type == TeamType::team) return DamageLineType::red_line;
  if (type == TeamType::enemy) return DamageLineType::white_line;
  NoMatch(type);
}

// Targets on the caster's side, the user included, give team. A target in neither list gives
// undefined.
TeamType ApplyTargetTypeExtension::ToTeamType(ApplyTargetType type) {
  using A = ApplyTargetType;
  if (IsOneOf(type, {A::all_enemy_unit, A::all_enemy, A::all_enemy_boss_unit})) return TeamType::enemy;
  if (IsOneOf(type, {A::all_ally_unit, A::all_ally, A::user})) return TeamType::team;
  return TeamType::undefined;
}

// Returns a pointer into a table that is built on the first call and lives until the program ends,
// so callers may keep it and must not delete it. An empty list and null differ: user is a known
// target with no character types, while null means that the target has no entry.
const std::vector<CharacterType>* ApplyTargetTypeExtension::ToCharTypes(ApplyTargetType type) {
  using A = ApplyTargetType;
  using C = CharacterType;
  static const std::pair<A, std::vector<C>> all[] = {
      {A::all_enemy_boss_unit, {C::boss, C::event_frozen_boss}},
      {A::all_ally, {C::ally, C::non_ally, C::tower}},
      {A::all_ally_unit, {C::ally}},
      {A::all_enemy, {C::monster, C::tower}},
      {A::all_enemy_unit, {C::monster}},
      {A::user, {}},
  };
  for (const auto& [target, characters] : all)
    if (target == type) return &characters;
  return nullptr;
}

// A plain unit target covers both sides and the bosses but leaves out towers, which have their own
// value. Unknown types give an empty list.
std::vector<CharacterType> PriorityAttackTypeExt::ToCharTypes(PriorityAttackType type) {
  using C = CharacterType;
  if (type == PriorityAttackType::unit_boss) return {C::boss, C::event_frozen_boss};
  if (type == PriorityAttackType::tower) return {C::tower};
  if (type != PriorityAttackType::unit) return {};
  return {C::ally, C::monster, C::boss, C::event_frozen_boss, C::non_ally, C::non_enemy};
}

// Splash is filtered as melee, and both range kinds share one filter.
std::vector<FilterType> BulletTypeExt::ToFilterType(BulletType type) {
  if (type == BulletType::all) return {FilterType::unit_melee, FilterType::unit_range};
  if (IsOneOf(type, {BulletType::melee, BulletType::splash})) return {FilterType::unit_melee};
  if (IsOneOf(type, {BulletType::range_direct, BulletType::range_indirect})) return {FilterType::unit_range};
  return {};
}

bool SkillStatusEffectTypeExt::IsSkillDupplicate(SkillStatusEffectType type) {
  return type == SkillStatusEffectType::clone;
}
// Builds the name of the effect category from that of the status effect, so stun looks for
// se_stun. A new effect needs a category spelled that way, or it gets undefined.
VFXCategoryType SkillStatusEffectTypeExt::ToCategoryType(SkillStatusEffectType type, TeamType caster) {
  using S = SkillStatusEffectType;
  // These two cases must come before the lookup by name, which knows nothing of the caster.
  if (type == S::knockback) return VFXCategoryType::undefined;
  if (type == S::shield && caster == TeamType::enemy) return VFXCategoryType::skill_unit_enemy_active_shield;
  return EnumFromName<VFXCategoryType>("se_" + EnumName(type)).value_or(VFXCategoryType::undefined);
}
// Effects without an entry of their own appear at the feet.
CharacterPartType SkillStatusEffectTypeExt::ToPartType(SkillStatusEffectType type) {
  using S = SkillStatusEffectType;
  using P = CharacterPartType;
  return Match<S, P>(type, {{S::stun, P::above_head}, {S::electric, P::body}}, P::foot);
}

// Unlike the lookups that fall back to undefined, an unknown name throws here, and the error
// quotes it.
AnimationType AnimationTypeExt::ToAnimationType(const std::string& str) {
  if (auto type = EnumFromName<AnimationType>(str)) return *type;
  throw Error("there is no animation \"{}\"", str);
}

// These tests go by the start of the name, so skill_explode_ names don't count for IsExplodeVFX,
// which wants explode_ at the very beginning.
bool VFXTypeExtensions::IsSkillExplode(VFXType type) { return EnumName(type).starts_with("skill_explode_"); }
bool VFXTypeExtensions::IsSkillCaster(VFXType type) { return EnumName(type).starts_with("skill_caster_"); }
bool VFXTypeExtensions::IsSkillAnticipation(VFXType type) { return EnumName(type).starts_with("skill_anticipation"); }
bool VFXTypeExtensions::IsHitImpactVFX(VFXType type) { return EnumName(type).starts_with("hit_impact"); }
bool VFXTypeExtensions::IsSlashVFX(VFXType type) { return EnumName(type).starts_with("slash"); }
bool VFXTypeExtensions::IsBurstImpactVFX(VFXType type) { return EnumName(type).starts_with("burst_impact"); }
bool VFXTypeExtensions::IsProjectileVFX(VFXType type) { return EnumName(type).starts_with("proj"); }
bool VFXTypeExtensions::IsExplodeVFX(VFXType type) { return EnumName(type).starts_with("explode_"); }
bool VFXTypeExtensions::IsAuraSkillVFX(VFXType type) { return EnumName(type).starts_with("vfx_aura_skill_"); }
// Finds the word anywhere in the name, so such an effect can belong to one of the groups above as
// well.
bool VFXTypeExtensions::IsSkeletonVFX(VFXType type) { return EnumName(type).find("skeleton") != std::string::npos; }
bool VFXTypeExtensions::IsUI(VFXType type) { return type == VFXType::ui_tap; }

// The enum's number is itself the speed, so renumbering GameSpeedType changes the result. Values
// outside no_speed to very_fast are refused.
float SpeedTypeExtension::ToSpeedFormat(GameSpeedType type) {
  if (type < GameSpeedType::no_speed || type > GameSpeedType::very_fast) NoMatch(type);
  return static_cast<float>(type);
}
// Goes round from normal to fast to very_fast and back to normal. The fallback closes the circle
// and also takes no_speed to normal.
GameSpeedType SpeedTypeExtension::NextSpeed(GameSpeedType type) {
  using S = GameSpeedType;
  return Match<S, S>(type, {{S::normal, S::fast}, {S::fast, S::very_fast}}, S::normal);
}
