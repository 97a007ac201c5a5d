#include "game/battle/units/StatBase.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "game/data/StatEnums.h"
#include "game/data/StatTypeExtensions.h"

namespace {

/// By group, null where the set has none. A set is a class whose params are members.
template <class Set>
using Params = std::array<StatParam Set::*, 32>;

template <class Set>
Params<Set> ByGroup(std::initializer_list<StatParam Set::*> members) {
  Params<Set> params{};
  Set sample;
  for (StatParam Set::* member : members) params[static_cast<size_t>((sample.*member).group())] = member;
  return params;
}

const Params<UnitStatBase>& UnitParams() {
  using S = UnitStatBase;
  static const Params<S> params = ByGroup<S>({&S::atk_power,
                                              &S::max_hp,
                                              &S::atk_spd,
                                              &S::mov_spd,
                                              &S::defense_shield,
                                              &S::range_distance,
                                              &S::skill_cooldown_time,
                                              &S::crit_dmg,
                                              &S::crit_rate,
                                              &S::knock_back_rate,
                                              &S::knock_back_resist,
                                              &S::production_cost,
                                              &S::production_time,
                                              &S::freeze_rate,
                                              &S::freeze_resist,
                                              &S::slow_rate,
                                              &S::slow_resist,
                                              &S::stun_rate,
                                              &S::stun_resist_rate,
                                              &S::electric_rate,
                                              &S::electric_resist_rate,
                                              &S::burn_rate,
                                              &S::burn_resist_rate,
                                              &S::hp_recovery});
  return params;
}

const Params<TowerStatBase>& TowerParams() {
  using S = TowerStatBase;
  static const Params<S> params = ByGroup<S>({&S::food_storage,
                                              &S::food_production,
                                              &S::food_unit_looting,
                                              &S::atk_power,
                                              &S::hp_max,
                                              &S::atk_spd,
                                              &S::move_spd,
                                              &S::defence,
                                              &S::range_distance,
                                              &S::skill_cooldown_time,
                                              &S::production_cost,
                                              &S::production_time,
                                              &S::knockback_rate_per,
                                              &S::knockback_rate_resist,
                                              &S::unit_production_limit,
                                              &S::start_skill_cooldown_time,
                                              &S::freeze_rate,
                                              &S::freeze_resist,
                                              &S::slow_rate,
                                              &S::slow_resist,
                                              &S::stun_rate,
                                              &S::stun_resist_rate,
                                              &S::electric_rate,
                                              &S::electric_resist_rate,
                                              &S::burn_rate,
                                              &S::burn_resist_rate,
                                              &S::hp_recovery});
  return params;
}

template <class Set>
StatParam* Find(Set& set, const Params<Set>& params, GroupStatType group) {
  auto place = static_cast<size_t>(static_cast<int>(group));
  return place < params.size() && params[place] ? &(set.*params[place]) : nullptr;
}

template <class Set>
void ResetAll(Set& set, const Params<Set>& params) {
  for (StatParam Set::* param : params)
    if (param) (set.*param).Reset();
}

}  // namespace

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
  if (param == &MaxHP()) SetHP(hp());  // else the next blow would only take what is too much
}

void StatBase::AddStat(const Stats& stats) {
  std::vector<StatParam*> touched;
  for (auto& [type, value] : stats) {
    StatParam* param = GetStatParam(type);
    if (!param) continue;
    param->AddOrUpdateStat(type, value, false);
    if (std::find(touched.begin(), touched.end(), param) == touched.end()) touched.push_back(param);
  }
  for (StatParam* param : touched) param->UpdateStat();
}

double StatBase::GetStatMultiplier(StatType stat_type) {
  StatParam* param = GetStatParam(stat_type);
  return param ? param->GetMultiplier(stat_type) : 1;
}

void StatBase::UpdateStatMultiplier(StatType stat_type, double multiplier, double limitMultiplier) {
  if (StatParam* param = GetStatParam(stat_type)) param->SetMultiplier(stat_type, multiplier, limitMultiplier);
}

void StatBase::SetHP(double value) { hpRx = std::clamp(value, 0.0, std::max(0.0, MaxHP().GetFinalValue())); }

void StatBase::Lose(double damage) {
  double left = hp() - damage;
  SetHP(left);
  cmdTakeDamage.Raise(left);
}

// ---- Units

void UnitStatBase::InitStat(BulletType range, TeamType team, CharacterType type, ElementalType element,
                            const Stats& stats) {
  ResetAll(*this, UnitParams());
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
  shieldDetail.Add(StatSourceType::stat_add,
                   defense_shield.GetFinalValue() - shieldDetail.GetShield(StatSourceType::stat_add));
}

void UnitStatBase::UpdateStat(StatType stat_type, double val) {
  const StatParam* param = GetStatParam(stat_type);
  if (param != &production_cost && param != &production_time) StatBase::UpdateStat(stat_type, val);
}

StatParam* UnitStatBase::GetStatParam(GroupStatType group_type) { return Find(*this, UnitParams(), group_type); }

void UnitStatBase::TakeDamage(double damage) {
  if (shieldDetail.shield() > 0) damage = shieldDetail.TakeDamage(damage);
  Lose(damage);
}

void UnitStatBase::RecoverHP(float seconds) {
  timeRecoverHP_ += seconds;
  if (timeRecoverHP_ <= RECOVER_PER_DURATION) return;
  timeRecoverHP_ = 0;
  double share = hp_recovery.GetFinalValue();
  if (share != 0 && hp() > 0) AddHP(share * hpMax() / 100 * RECOVER_PER_DURATION);
}

float UnitStatBase::timePerHit() const {
  constexpr double slowest = 0.05;  // one that is slowed to a halt must still come to its end
  return static_cast<float>(1 / std::max(slowest, atk_spd.GetFinalValue()));
}

// ---- Castles

void TowerStatBase::InitStat(TeamType team, CharacterType type, const Stats& stats) {
  SetFood(0);
  ResetAll(*this, TowerParams());
  AddStat(stats);
  hpRx = hp_max.GetFinalValue();
  teamType = team;
  charType = type;
}

StatParam* TowerStatBase::GetStatParam(GroupStatType group_type) { return Find(*this, TowerParams(), group_type); }

void TowerStatBase::RecoverFoodCapacity(float seconds) {
  double most = std::max(0.0, food_storage.GetFinalValue());
  foodCapacityRx = std::clamp(food_capacity() + food_production.GetFinalValue() * seconds, 0.0, most);
}

void TowerStatBase::RecoverHP(float seconds) {
  double share = hp_recovery.GetFinalValue();
  if (share != 0 && hp() > 0) AddHP(share * hp_max.GetFinalValue() / 100 * seconds);
}
