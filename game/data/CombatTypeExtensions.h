#pragma once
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
bool IsPreferred(PriorityAttackType type, CharacterType target);
}

namespace BulletTypeExt {
std::vector<FilterType> ToFilterType(BulletType type);
}

namespace SkillStatusEffectTypeExt {
/// `caster`: the team whose unit uses the skill.
VFXCategoryType ToCategoryType(SkillStatusEffectType type, TeamType caster);
CharacterPartType ToPartType(SkillStatusEffectType type);
}  // namespace SkillStatusEffectTypeExt

namespace VFXTypeExtensions {
bool IsSlashVFX(VFXType type);
}

namespace SpeedTypeExtension {
float ToSpeedFormat(GameSpeedType type);
}
