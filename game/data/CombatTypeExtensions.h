#pragma once
#include <string>
#include <vector>

#include "game/data/EffectEnums.h"
#include "game/data/Enums.h"

namespace ElementalTypeExt {
/// Water beats fire, fire wind, and wind water.
bool IsSuperior(ElementalType type, ElementalType targetType);
inline bool IsInferior(ElementalType type, ElementalType targetType) { return IsSuperior(targetType, type); }
}  // namespace ElementalTypeExt

namespace UnitTypeExt {
bool IsSmallType(UnitType type);
bool IsMediumType(UnitType type);
bool IsLargeType(UnitType type);
}  // namespace UnitTypeExt

namespace CharacterTypeExt {
bool IsBossType(CharacterType type);
bool IsMonsterType(CharacterType type);
}  // namespace CharacterTypeExt

namespace MoveTypeExtension {
bool IsFlyingType(MoveType type);
}

namespace TeamTypeExtension {
TeamType GetEnemyTeam(TeamType type);
/// The way in which the team goes: 1 is right.
int32_t GetLayerInit(TeamType type);
}  // namespace TeamTypeExtension

namespace DamageLineExtension {
DamageLineType ToDamageLineType(TeamType type);
}

namespace ApplyTargetTypeExtension {
TeamType ToTeamType(ApplyTargetType type);
/// Null where the target isn't a kind of character.
const std::vector<CharacterType>* ToCharTypes(ApplyTargetType type);
}  // namespace ApplyTargetTypeExtension

namespace PriorityAttackTypeExt {
std::vector<CharacterType> ToCharTypes(PriorityAttackType type);
}

namespace BulletTypeExt {
std::vector<FilterType> ToFilterType(BulletType type);
}

namespace SkillStatusEffectTypeExt {
bool IsSkillDupplicate(SkillStatusEffectType type);
/// `caster`: the team whose unit uses the skill.
VFXCategoryType ToCategoryType(SkillStatusEffectType type, TeamType caster);
CharacterPartType ToPartType(SkillStatusEffectType type);
}  // namespace SkillStatusEffectTypeExt

namespace AnimationTypeExt {
AnimationType ToAnimationType(const std::string& str);
}

namespace VFXTypeExtensions {
bool IsSkillExplode(VFXType type);
bool IsSkillCaster(VFXType type);
bool IsSkillAnticipation(VFXType type);
bool IsHitImpactVFX(VFXType type);
bool IsSlashVFX(VFXType type);
bool IsBurstImpactVFX(VFXType type);
bool IsProjectileVFX(VFXType type);
bool IsExplodeVFX(VFXType type);
bool IsAuraSkillVFX(VFXType type);
bool IsSkeletonVFX(VFXType type);
bool IsUI(VFXType type);
}  // namespace VFXTypeExtensions

namespace SpeedTypeExtension {
float ToSpeedFormat(GameSpeedType type);
GameSpeedType NextSpeed(GameSpeedType type);
}  // namespace SpeedTypeExtension
