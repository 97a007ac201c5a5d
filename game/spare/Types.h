/*
 * Declares small stateless helpers for the enums of the game's tables, with one namespace for each
 * enum they serve. Callers pass a value and get a yes or no, a neighbouring value or an index
 * back.
 */
#pragma once
#include <string>
#include <vector>

#include "game/data/EffectEnums.h"
#include "game/data/Enums.h"
#include "game/data/GuideEnums.h"
#include "game/data/ShopEnums.h"

// What the types of the tables could tell, too.

namespace AnimationTypeExt {
// Needs the enumerator's name; an unknown one throws instead of falling back to some default.
AnimationType ToAnimationType(const std::string& str);
}

namespace CharacterTypeExt {
bool IsMonsterType(CharacterType type);
}

namespace ContentTypeExt {
int32_t ToSubTabIndexSummonShop(ContentType type);
}

namespace ContentUpgradeTypeExt {
std::vector<ContentType> ToRequireTypes(ContentUpgradeType type);
}

namespace MenuContentTypeExt {
MissionContentLocationType ToMissionContentLocationType(MenuContentType type);
}

namespace MercenaryConditionTypeExt {
bool IsTypeShowReward(MercenaryConditionType type);
}

namespace MoveTypeExtension {
bool IsFlyingType(MoveType type);
}

namespace PickupGroupTypeExt {
bool IsUnitGroup(PickupGroupType type);
bool IsGradeGroup(PickupGroupType type);
}  // namespace PickupGroupTypeExt

namespace SkillStatusEffectTypeExt {
bool IsSkillDupplicate(SkillStatusEffectType type);
}

namespace SpeedTypeExtension {
GameSpeedType NextSpeed(GameSpeedType type);
}

namespace UnitForceChanceRateTypeExt {
// An undefined rank gives 0 just as common does, so the result can't tell the two apart.
int32_t ToIndex(UnitForceChanceRateType type);
}

namespace VFXTypeExtensions {
bool IsSkillExplode(VFXType type);
bool IsSkillCaster(VFXType type);
bool IsSkillAnticipation(VFXType type);
bool IsHitImpactVFX(VFXType type);
bool IsBurstImpactVFX(VFXType type);
bool IsProjectileVFX(VFXType type);
bool IsExplodeVFX(VFXType type);
bool IsAuraSkillVFX(VFXType type);
// Can be true together with one of the prefix tests, since it looks at the whole name.
bool IsSkeletonVFX(VFXType type);
bool IsUI(VFXType type);
}  // namespace VFXTypeExtensions
