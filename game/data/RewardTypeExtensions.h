/*
 * Converts and classifies the enum values behind summons, passes, rewards and reset periods, with
 * one namespace for each enum that goes in. The functions take their enum by value and declare no
 * shared state. Results can be chained: a PickupPeriodType yields a ResetType, that yields a
 * ShopBuyLimitType, and that goes into GetTotalSecondToReset.
 */
#pragma once
#include <string>
#include <vector>

#include "game/data/Enums.h"
#include "game/data/ShopEnums.h"

// Summons, passes, rewards and the periods in which things start anew.

namespace SummonTypeExt {
ContentIndex ToContentIndex(SummonType type);
CurrencyType ToCurrencyType(SummonType type);
}  // namespace SummonTypeExt

namespace PickupGroupTypeExt {
bool IsUnitGroup(PickupGroupType type);
bool IsGradeGroup(PickupGroupType type);
RankType ToRankType(PickupGroupType type);
}  // namespace PickupGroupTypeExt

namespace PickUpPeriodTypeExt {
int32_t ToDay(PickupPeriodType type);
ResetType ToResetType(PickupPeriodType type);
}  // namespace PickUpPeriodTypeExt

namespace UnitForceChanceRateTypeExt {
int32_t ToIndex(UnitForceChanceRateType type);
RankType ToRankType(UnitForceChanceRateType type);
}  // namespace UnitForceChanceRateTypeExt

namespace GroupGrowthPassTypeExt {
// A vector, since one group can stand for several requirements; ToGroupGrowthPassType goes the
// other way and answers with a single group.
std::vector<GrowthPassRequirementType> ToRequirementTypes(GroupGrowthPassType type);
}

namespace GrowthPassRequirementTypeExt {
GroupGrowthPassType ToGroupGrowthPassType(GrowthPassRequirementType type);
/// `inputVal`: the part of the story.
SubTabType ToSubTabType(GrowthPassRequirementType type, int32_t inputVal);
}  // namespace GrowthPassRequirementTypeExt

namespace RewardConditionTypeExt {
UnitType ToUnitType(RewardConditionType type);
bool IsSpecialReward(RewardConditionType type);
bool IsNormalReward(RewardConditionType type);
}  // namespace RewardConditionTypeExt

namespace RewardLocationTypeExt {
bool IsAdReward(RewardLocationType type);
}

namespace MercenaryConditionTypeExt {
bool IsTypeShowReward(MercenaryConditionType type);
}

namespace ResetTypeExtension {
ShopBuyLimitType ToShopBuyLimitType(ResetType type);
int32_t ToDay(ResetType type);
}  // namespace ResetTypeExtension

namespace ShopBuyLimitTypeExtensions {
// The same name stands in SummonAdLimitTypeExtensions for another enum, so callers qualify it. An
// int32_t holds 2,147,483,647 seconds, about 68 years.
int32_t GetTotalSecondToReset(ShopBuyLimitType type);
}

namespace SummonAdLimitTypeExtensions {
int32_t GetTotalSecondToReset(SummonAdLimitType type);
}

namespace NumberTypeExt {
std::string ToNumberTypeStr(NumberType type);
}
