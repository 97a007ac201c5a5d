/*
 * Translates the enums of summons, pickups, passes, rewards and resets into one another and into
 * days, seconds or text. Many are fixed pairs read by Match, where a value without a pair gets
 * undefined, none or 0; ToNumberTypeStr throws instead. Some go in two steps, as a pickup period
 * does on its way to a reset type and then to days.
 */
#include "game/data/RewardTypeExtensions.h"

#include "game/data/ContentTypeExtensions.h"
#include "game/data/Match.h"
#include "game/data/ShopEnums.h"

// The pickup summons and summon_grade_change have a currency below but no content here, so they
// give undefined.
ContentIndex SummonTypeExt::ToContentIndex(SummonType type) {
  using S = SummonType;
  using C = ContentIndex;
  return Match<S, C>(type,
                     {{S::summon_event, C::summon_event_open},
                      {S::summon_gem, C::summon_gem_open},
                      {S::summon_gold, C::summon_gold_open},
                      {S::summon_select, C::summon_unit_select_open}},
                     C::undefined);
}
// The event shares its ticket with the pickups and the grade change. summon_select stands in
// neither list and gives undefined.
CurrencyType SummonTypeExt::ToCurrencyType(SummonType type) {
  using S = SummonType;
  if (IsOneOf(type, {S::summon_event, S::summon_unit_pickup, S::summon_grade_pickup, S::summon_grade_change}))
    return CurrencyType::pickup_summon_ticket;
  return IsOneOf(type, {S::summon_gem, S::summon_gold}) ? CurrencyType::summon_ticket : CurrencyType::undefined;
}

bool PickupGroupTypeExt::IsUnitGroup(PickupGroupType type) { return type == PickupGroupType::unit; }
// Follows the table of ToRankType, so a group that is given a rank there counts as a grade group
// here too.
bool PickupGroupTypeExt::IsGradeGroup(PickupGroupType type) { return ToRankType(type) != RankType::undefined; }
RankType PickupGroupTypeExt::ToRankType(PickupGroupType type) {
  using P = PickupGroupType;
  using R = RankType;
  return Match<P, R>(type,
                     {{P::group_common, R::common},
                      {P::group_rare, R::rare},
                      {P::group_legend, R::legend},
                      {P::group_superlegend, R::superlegend}},
                     R::undefined);
}

// weekly_end becomes weekly and then 7; a period without a reset type becomes none and then 0.
int32_t PickUpPeriodTypeExt::ToDay(PickupPeriodType type) { return ResetTypeExtension::ToDay(ToResetType(type)); }
ResetType PickUpPeriodTypeExt::ToResetType(PickupPeriodType type) {
  using P = PickupPeriodType;
  using R = ResetType;
  // The _end and _cyclic forms fall together, so the result no longer tells which of the two it
  // was.
  return Match<P, R>(type,
                     {{P::daily_end, R::daily},
                      {P::daily_cyclic, R::daily},
                      {P::weekly_end, R::weekly},
                      {P::weekly_cyclic, R::weekly},
                      {P::monthly_end, R::monthly},
                      {P::monthly_cyclic, R::monthly}},
                     R::none);
}

int32_t UnitForceChanceRateTypeExt::ToIndex(UnitForceChanceRateType type) {
  RankType rank = ToRankType(type);
  // Counts from common, so common gives 0; with common at 1 and legend at 3, chance_rate_03 would
  // give 2. An undefined rank also gives 0, so the index alone can't tell it from common.
  return rank == RankType::undefined ? 0 : static_cast<int32_t>(rank) - static_cast<int32_t>(RankType::common);
}
RankType UnitForceChanceRateTypeExt::ToRankType(UnitForceChanceRateType type) {
  using U = UnitForceChanceRateType;
  using R = RankType;
  return Match<U, R>(type,
                     {{U::chance_rate_01, R::common},
                      {U::chance_rate_02, R::rare},
                      {U::chance_rate_03, R::legend},
                      {U::chance_rate_04, R::superlegend}},
                     R::undefined);
}

// The way back from ToGroupGrowthPassType. Three requirements share the summon pass, hence a list;
// a new requirement has to be entered in both methods.
std::vector<GrowthPassRequirementType> GroupGrowthPassTypeExt::ToRequirementTypes(GroupGrowthPassType type) {
  using G = GroupGrowthPassType;
  using R = GrowthPassRequirementType;
  if (type == G::summon) return {R::summon_gold_level, R::summon_gem_level, R::summon_level};
  if (type == G::stage_clear) return {R::clear_storymode};
  if (type == G::attendance) return {R::user_attendance};
  return {};
}

// Each requirement belongs to one group, so this direction needs no list.
GroupGrowthPassType GrowthPassRequirementTypeExt::ToGroupGrowthPassType(GrowthPassRequirementType type) {
  using R = GrowthPassRequirementType;
  using G = GroupGrowthPassType;
  return Match<R, G>(type,
                     {{R::clear_storymode, G::stage_clear},
                      {R::user_attendance, G::attendance},
                      {R::summon_gold_level, G::summon},
                      {R::summon_gem_level, G::summon},
                      {R::summon_level, G::summon}},
                     G::undefined);
}
SubTabType GrowthPassRequirementTypeExt::ToSubTabType(GrowthPassRequirementType type, int32_t inputVal) {
  using R = GrowthPassRequirementType;
  using S = SubTabType;
  // The table is built before Match compares anything, so ToSubTabTypePart runs for every type,
  // though its result counts only for clear_storymode. Only there does inputVal matter.
  return Match<R, S>(type,
                     {{R::clear_storymode, SubTabTypeExtension::ToSubTabTypePart(inputVal)},
                      {R::user_attendance, S::daily},
                      {R::summon_gold_level, S::gold},
                      {R::summon_gem_level, S::gem},
                      {R::summon_level, S::gem}},
                     S::undefined);
}

UnitType RewardConditionTypeExt::ToUnitType(RewardConditionType type) {
  using R = RewardConditionType;
  using U = UnitType;
  // Only the three kill conditions name a size of unit; the others give undefined.
  return Match<R, U>(type,
                     {{R::monster_kill_unit_small, U::unit_small},
                      {R::monster_kill_unit_medium, U::unit_medium},
                      {R::monster_kill_unit_large, U::unit_large}},
                     U::undefined);
}
bool RewardConditionTypeExt::IsSpecialReward(RewardConditionType type) {
  // Not the opposite of IsNormalReward: a condition in neither list is neither special nor normal.
  return IsOneOf(type, {RewardConditionType::first_clear, RewardConditionType::reward_num});
}
bool RewardConditionTypeExt::IsNormalReward(RewardConditionType type) {
  return IsOneOf(type, {RewardConditionType::stage_clear, RewardConditionType::stage_star_collected_stack});
}

bool RewardLocationTypeExt::IsAdReward(RewardLocationType type) {
  using R = RewardLocationType;
  return IsOneOf(type, {R::stage_reward_ad, R::chapter_reward_ad, R::part_reward_ad, R::ad_reward});
}

bool MercenaryConditionTypeExt::IsTypeShowReward(MercenaryConditionType type) {
  using M = MercenaryConditionType;
  return IsOneOf(type, {M::watch_ad, M::gem, M::gold});
}

ShopBuyLimitType ResetTypeExtension::ToShopBuyLimitType(ResetType type) {
  // The two enums are matched by name, not by number. A reset type whose name ShopBuyLimitType
  // lacks gives none, so a rename on one side quietly loses the limit.
  return EnumFromName<ShopBuyLimitType>(EnumName(type)).value_or(ShopBuyLimitType::none);
}
int32_t ResetTypeExtension::ToDay(ResetType type) {
  // A month is a flat 30 days, whatever the calendar says.
  return Match<ResetType, int32_t>(type, {{ResetType::daily, 1}, {ResetType::weekly, 7}, {ResetType::monthly, 30}}, 0);
}

int32_t ShopBuyLimitTypeExtensions::GetTotalSecondToReset(ShopBuyLimitType type) {
  // Only the minute and the hour have a length here. For other limits 0 means that there is no
  // span in seconds, not that the reset is due.
  return Match<ShopBuyLimitType, int32_t>(type, {{ShopBuyLimitType::min, 60}, {ShopBuyLimitType::hour, 3600}}, 0);
}
int32_t SummonAdLimitTypeExtensions::GetTotalSecondToReset(SummonAdLimitType type) {
  return type == SummonAdLimitType::min ? 60 : 0;
}

std::string NumberTypeExt::ToNumberTypeStr(NumberType type) {
  if (type == NumberType::percent) return "%";
  if (type == NumberType::integer) return "";
  // Throws and is marked [[noreturn]], so the method needs no return after it. A new NumberType
  // without a line above ends here.
  NoMatch(type);
}
