/*
 * Works out what hits, recovery and new stats do to the health, shields and food of units and
 * castles. Stats are found by group through a table that each Param enters itself into when it is
 * built. Changes of health go through SetHP, which holds them in bounds, except when InitStat or
 * Rise fills it up. A hit on a unit passes the shields first and then Lose; a castle's hit goes
 * straight to Lose.
 */
#include "game/battle/units/StatBase.h"

#include <algorithm>

#include "game/data/Match.h"
#include "game/data/StatEnums.h"
#include "game/data/StatTypeExtensions.h"

// ---- Shields

StatConsumeDetail::StatConsumeDetail() : sum_(Sum<double>({std::begin(pools_), std::end(pools_)})) {}

double StatConsumeDetail::shield() const {
  double sum = 0;
  for (const Rx<double>& pool : pools_) sum += pool.Get();
  return sum;
}

void StatConsumeDetail::Subtract(StatSourceType type, double value) {
  Pool(type) = std::max(0.0, GetShield(type) - value);
}

// With pools of 30, 0 and 50, a hit of 60 empties the first, passes the second and leaves 20 in
// the third, so 0 is returned.
double StatConsumeDetail::TakeDamage(double damage) {
  for (int pool = 0; pool < pools; ++pool) damage = TakeDamage(static_cast<StatSourceType>(pool), damage);
  return damage;
}

double StatConsumeDetail::TakeDamage(StatSourceType type, double damage) {
  double held = GetShield(type);
  if (damage <= 0 || held <= 0) return damage;
  Pool(type) = std::max(0.0, held - damage);
  return std::max(0.0, damage - held);
}

void StatConsumeDetail::ResetValue() {
  for (Rx<double>& pool : pools_) pool = 0;
}

// ---- Both

StatParam* StatBase::GetStatParam(GroupStatType group_type) {
  return group_type == GroupStatType::undefined ? nullptr : params_.at(static_cast<size_t>(group_type));
}

StatParam* StatBase::GetStatParam(StatType stat_type) {
  return GetStatParam(GroupStatTypeExtension::ToGroupStatType(stat_type));
}

double StatBase::GetFinal(GroupStatType group_type) {
  StatParam* param = GetStatParam(group_type);
  return param ? param->GetFinalValue() : 0;
}

void StatBase::UpdateStat(StatType stat_type, double val) {
  StatParam* param = GetStatParam(stat_type);
  if (!param) return;
  param->AddOrUpdateStat(stat_type, val, true);
}

// Values are entered first without working out the result; each touched group is then worked out
// once at the end, however many sources it got.
void StatBase::AddStat(const Stats& stats) {
  std::vector<StatParam*> touched;
  for (auto& [type, value] : stats) {
    StatParam* param = GetStatParam(type);
    if (!param) continue;
    param->AddOrUpdateStat(type, value, false);
    AddOnce(touched, param);
  }
  for (StatParam* param : touched) param->UpdateStat();
}

// 1 for a missing group, so that multiplying by it changes nothing.
double StatBase::GetStatMultiplier(StatType stat_type) {
  StatParam* param = GetStatParam(stat_type);
  return param ? param->GetMultiplier(stat_type) : 1;
}

void StatBase::UpdateStatMultiplier(StatType stat_type, double multiplier, double limitMultiplier) {
  if (StatParam* param = GetStatParam(stat_type)) param->SetMultiplier(stat_type, multiplier, limitMultiplier);
}

// The inner max keeps the upper bound from falling below the lower one, which std::clamp doesn't
// allow.
void StatBase::SetHP(double value) { hpRx = std::clamp(value, 0.0, std::max(0.0, MaxHP().GetFinalValue())); }

void StatBase::ResetParams() {
  for (StatParam* param : params_)
    if (param) param->Reset();
}

// Listeners hear of the hit after the health is set, and get the value before clamping: 10 health
// and a hit of 25 leave 0, but raise -15.
void StatBase::Lose(double damage) {
  double left = hp() - damage;
  SetHP(left);
  cmdTakeDamage.Raise(left);
}

// ---- Units

void UnitStatBase::InitStat(BulletType range, TeamType team, CharacterType type, ElementalType element,
                            const Stats& stats) {
  // Must come before Rise, which adds the new stats to whatever the groups hold.
  ResetParams();
  shieldDetail.ResetValue();
  timeRecoverHP_ = 0;
  Rise(stats);
  teamType = team;
  charType = type;
  rangeType = range;
  elementalType = element;
}

void UnitStatBase::Rise(const Stats& stats) {
  AddStat(stats);
  hpRx = max_hp.GetFinalValue();
  // Adds only the difference, so this one pool ends at exactly the defence: with 40 left and a
  // defence of 100 it gains 60. The other pools stay as they are.
  shieldDetail.Add(StatSourceType::stat_add,
                   defense_shield.GetFinalValue() - shieldDetail.GetShield(StatSourceType::stat_add));
}

// AddStat doesn't pass through here, so the stats given by InitStat and Rise still reach both
// groups.
void UnitStatBase::UpdateStat(StatType stat_type, double val) {
  const StatParam* param = GetStatParam(stat_type);
  if (param != &production_cost && param != &production_time) StatBase::UpdateStat(stat_type, val);
}

void UnitStatBase::TakeDamage(double damage) {
  if (shieldDetail.shield() > 0) damage = shieldDetail.TakeDamage(damage);
  Lose(damage);
}

void UnitStatBase::RecoverHP(float seconds) {
  timeRecoverHP_ += seconds;
  if (timeRecoverHP_ <= RECOVER_PER_DURATION) return;
  timeRecoverHP_ = 0;
  // With a recovery of 2 and 500 health at most, each turn gives 2 * 500 / 100 * 0.5 = 5.
  if (hp() > 0) AddHP(hp_recovery.GetFinalValue() * hpMax() / 100 * RECOVER_PER_DURATION);
}

float UnitStatBase::timePerHit() const {
  constexpr double slowest = 0.05;  // one that is slowed to a halt must still come to its end
  // A speed of 2 gives 0.5 seconds; the lower bound limits the result to 20 seconds and keeps the
  // division away from 0.
  return static_cast<float>(1 / std::max(slowest, atk_spd.GetFinalValue()));
}

// ---- Castles

void TowerStatBase::InitStat(TeamType team, CharacterType type, const Stats& stats) {
  SetFood(0);
  ResetParams();
  AddStat(stats);
  hpRx = hp_max.GetFinalValue();
  teamType = team;
  charType = type;
}

// The storage is read anew at each step, so food above a storage that has shrunk is cut off here.
void TowerStatBase::RecoverFoodCapacity(float seconds) {
  double most = std::max(0.0, food_storage.GetFinalValue());
  foodCapacityRx = std::clamp(food_capacity() + food_production.GetFinalValue() * seconds, 0.0, most);
}

void TowerStatBase::RecoverHP(float seconds) {
  if (hp() > 0) AddHP(hp_recovery.GetFinalValue() * hp_max.GetFinalValue() / 100 * seconds);
}
