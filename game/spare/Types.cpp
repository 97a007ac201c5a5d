/*
 * Answers questions about single enum values of the game's tables: which group a value belongs to,
 * which value follows it, or what it maps to. The functions hold no state and don't depend on each
 * other's order. Groups are either listed by hand or, for visual effects, read from the start of
 * the enumerator's name, so renaming or adding an effect can change its group without a change
 * here.
 */
#include "game/spare/Types.h"

#include "game/data/CombatTypeExtensions.h"
#include "game/data/Match.h"
#include "game/data/RewardTypeExtensions.h"

AnimationType AnimationTypeExt::ToAnimationType(const std::string& str) {
  if (auto type = EnumFromName<AnimationType>(str)) return *type;
  throw Error("there is no animation \"{}\"", str);
}

// Bosses count as monsters, and so does non_enemy.
bool CharacterTypeExt::IsMonsterType(CharacterType type) {
  return IsBossType(type) || IsOneOf(type, {CharacterType::monster, CharacterType::non_enemy});
}

int32_t ContentTypeExt::ToSubTabIndexSummonShop(ContentType type) { return type == ContentType::shop ? 1 : 0; }

// `all` stands for character, gem and summon but leaves out the tower, which has to be asked for
// by itself. A type without a line here gives an empty list.
std::vector<ContentType> ContentUpgradeTypeExt::ToRequireTypes(ContentUpgradeType type) {
  using C = ContentType;
  if (type == ContentUpgradeType::all) return {C::upgrade_character, C::upgrade_gem, C::upgrade_summon};
  if (type == ContentUpgradeType::character) return {C::upgrade_character};
  if (type == ContentUpgradeType::tower) return {C::upgrade_tower};
  return {};
}

// The argument has no influence; the answer is battle for every type.
MissionContentLocationType MenuContentTypeExt::ToMissionContentLocationType(MenuContentType) {
  return MissionContentLocationType::battle;
}

bool MercenaryConditionTypeExt::IsTypeShowReward(MercenaryConditionType type) {
  using M = MercenaryConditionType;
  return IsOneOf(type, {M::watch_ad, M::gem, M::gold});
}

bool MoveTypeExtension::IsFlyingType(MoveType type) {
  return IsOneOf(type, {MoveType::aerial_low, MoveType::aerial_middle, MoveType::aerial_high});
}

bool PickupGroupTypeExt::IsUnitGroup(PickupGroupType type) { return type == PickupGroupType::unit; }
bool PickupGroupTypeExt::IsGradeGroup(PickupGroupType type) { return ToRankType(type) != RankType::undefined; }

bool SkillStatusEffectTypeExt::IsSkillDupplicate(SkillStatusEffectType type) {
  return type == SkillStatusEffectType::clone;
}

GameSpeedType SpeedTypeExtension::NextSpeed(GameSpeedType type) {
  using S = GameSpeedType;
  // Goes round: normal, fast, very_fast, then normal again, because very_fast has no pair and
  // takes the fallback.
  return Match<S, S>(type, {{S::normal, S::fast}, {S::fast, S::very_fast}}, S::normal);
}

int32_t UnitForceChanceRateTypeExt::ToIndex(UnitForceChanceRateType type) {
  RankType rank = ToRankType(type);
  // The distance from common in the order of RankType, so common gives 0 and the enumerator right
  // after it 1. Reordering RankType shifts these indices.
  return rank == RankType::undefined ? 0 : static_cast<int32_t>(rank) - static_cast<int32_t>(RankType::common);
}

bool VFXTypeExtensions::IsSkillExplode(VFXType type) { return EnumName(type).starts_with("skill_explode_"); }
bool VFXTypeExtensions::IsSkillCaster(VFXType type) { return EnumName(type).starts_with("skill_caster_"); }
// Without a closing underscore the bare name matches as well, unlike the two tests above.
bool VFXTypeExtensions::IsSkillAnticipation(VFXType type) { return EnumName(type).starts_with("skill_anticipation"); }
bool VFXTypeExtensions::IsHitImpactVFX(VFXType type) { return EnumName(type).starts_with("hit_impact"); }
bool VFXTypeExtensions::IsBurstImpactVFX(VFXType type) { return EnumName(type).starts_with("burst_impact"); }
bool VFXTypeExtensions::IsProjectileVFX(VFXType type) { return EnumName(type).starts_with("proj"); }
// Looks at the start of the name only, so skill_explode_ effects are not among these.
bool VFXTypeExtensions::IsExplodeVFX(VFXType type) { return EnumName(type).starts_with("explode_"); }
bool VFXTypeExtensions::IsAuraSkillVFX(VFXType type) { return EnumName(type).starts_with("vfx_aura_skill_"); }
// Unlike the prefix tests, this finds the word anywhere in the name.
bool VFXTypeExtensions::IsSkeletonVFX(VFXType type) { return EnumName(type).find("skeleton") != std::string::npos; }
bool VFXTypeExtensions::IsUI(VFXType type) { return type == VFXType::ui_tap; }
