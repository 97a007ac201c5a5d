#include <algorithm>

#include "game/data/ConfigReadWriteManager.h"
#include "game/data/Match.h"
#include "game/data/RewardTypeExtensions.h"
#include "game/meta/SummonController.h"
#include "game/meta/TimeController.h"
#include "game/state/PlayerModel.h"
#include "game/state/SummonModel.h"

using SummonController::Entry;
using SummonController::Offer;

namespace {

SummonModelItem& Record(const Offer& offer) { return GetPlayerModel<SummonModel>().GetSummon(offer.index_num); }

/// Null for an offer without one.
const SummonItemConfigItem* PoolOf(const Offer& offer) {
  return offer.summon_reward_ref == NONE_STR ? nullptr : &GetRow<SummonItemConfig>(offer.summon_reward_ref);
}

/// The first and the last step of what the pool favours.
std::pair<int, int> Steps(const SummonItemConfigItem& pool) {
  return RangeOf(pool.GetItemAttributesPickup(), pool.index_name,
                 [](const Entry* entry) { return entry->pickup_step; });
}

/// Whether what is favoured ever changes.
bool Rotates(const Offer& offer) {
  const auto* pool = PoolOf(offer);
  return pool && FirstWhere(pool->GetItemAttributesPickup(),
                            [](const Entry* entry) { return entry->pickup_period_type != PickupPeriodType::none; });
}

DateTime Today() { return TimeController::UtcNow().Date(); }

/// When a step ends that began on that day.
DateTime EndOf(const Entry& step, DateTime firstDay) {
  return firstDay.AddDays(PickUpPeriodTypeExt::ToDay(step.pickup_period_type) * step.pickup_period_value);
}

bool IsCyclic(PickupPeriodType type) {
  return IsOneOf(type,
                 {PickupPeriodType::daily_cyclic, PickupPeriodType::weekly_cyclic, PickupPeriodType::monthly_cyclic});
}

/// False when it has begun already.
bool Begin(const Offer& offer, DateTime firstDay) {
  if (!Rotates(offer) || Record(offer).pickUpDayResetRx.Get().IsSet()) return false;
  const Entry* step = SummonController::GetPickupUnitToday(offer);
  if (step) Record(offer).SetDayPassedPeriod(EndOf(*step, firstDay));
  return step;
}

/// The last step stays, or the first one follows it. Steps are counted from 0: where the first one has a higher number,
/// it stays for more than one turn.
void MoveOn(const Offer& offer) {
  const Entry* today = SummonController::GetPickupUnitToday(offer);
  auto& record = Record(offer);
  if (!today || today->pickup_period_type == PickupPeriodType::none) return;
  if (TimeController::UtcNow() < record.pickUpDayResetRx.Get()) return;
  auto [first, last] = Steps(*PoolOf(offer));
  const bool isLast = record.pickUpStepRx.Get() >= last;
  if (isLast && !IsCyclic(today->pickup_period_type)) return;
  record.SetDayPassedPeriod(EndOf(*today, Today()));
  record.SetPeriodStep(isLast ? first : record.pickUpStepRx.Get() + 1);
}

}  // namespace

const Entry* SummonController::GetPickupUnitToday(const Offer& detailCfg) {
  const auto* pool = PoolOf(detailCfg);
  if (!pool || pool->GetItemAttributesPickup().empty()) return nullptr;
  const auto [first, last] = Steps(*pool);
  return pool->GetPickup(std::clamp(Record(detailCfg).pickUpStepRx.Get(), first, last));  // the tables may have changed
}

const Entry* SummonController::GetAttributeByGradeChange(const Offer& detailCfg) {
  return detailCfg.summon_type == SummonType::summon_grade_change ? GetPickupUnitToday(detailCfg) : nullptr;
}
PickupGrade SummonController::GetProbabilityGradeToday(const Offer& detailCfg) {
  if (detailCfg.summon_type != SummonType::summon_grade_pickup) return {};
  const Entry* today = GetPickupUnitToday(detailCfg);
  if (!today) return {};
  return {PickupGroupTypeExt::ToRankType(today->pickup_group_type), today->unit_pickup_rate_per};
}

void SummonController::InitPickupResetTime(const Offer& cfg) {
  if (Begin(cfg, Today())) GetPlayerModel<SummonModel>().Save();
}
int64_t SummonController::GetRemainingTimePickupResetTime(const Offer& cfg) {
  InitPickupResetTime(cfg);
  return Record(cfg).pickUpDayResetRx.Get() - TimeController::UtcNow();
}

DateTime SummonController::GetLatestPickupResetTime(const Offer& cfg) {
  const Entry* today = GetPickupUnitToday(cfg);
  return today ? EndOf(*today, Today()) : TimeController::UtcNow();
}

void SummonController::DailyResetPickupTime() {
  for (const Offer* offer : GetConfig<SummonDetailConfig>().GetConfigs()) {
    if (!Rotates(*offer)) continue;
    Begin(*offer, Today().AddDays(-1));  // the day that is over was its first
    MoveOn(*offer);
  }
  GetPlayerModel<SummonModel>().Save();
}
