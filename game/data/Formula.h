#pragma once
#include <cstdint>

#include "engine/base/Random.h"

/// The arithmetic that tables, battles and prices share. Percentages are points of 100. Nothing is rounded or limited
/// here.
namespace Formula {

constexpr int HUNDRED = 100;

/// What grows with a level: `init` at level 0 and `add` more for each.
constexpr double GetInitAddValue(double init_value, double add_value, int32_t level) {
  return level * add_value + init_value;
}
constexpr double GetFinalStatWithMultiply(double percent, double value) { return percent * value / HUNDRED; }
constexpr double GetFinalStatWithPercentAndBaseValue(double total_stat, double inc, double dec) {
  return (inc - dec) + total_stat;
}
/// What an increase adds to a base, and what a decrease takes from it.
constexpr double GetBuffValue(double base_stat, double percent) {
  return (percent + HUNDRED) * base_stat / HUNDRED - base_stat;
}
constexpr double GetDebuffValue(double base_stat, double percent) { return percent / HUNDRED * base_stat; }
constexpr double GetFinalStatPercent(double inc_percent, double dec_percent) {
  return inc_percent - dec_percent + HUNDRED;
}
/// The first one raised or lowered by the second as a percentage, and the second raised by the first.
constexpr double GetFinalStatPlusPercent(double percent, double value) { return percent * value / HUNDRED + percent; }
constexpr double GetFinalStatMinusPercent(double percent, double value) { return percent + percent * value / -HUNDRED; }
constexpr double GetFinalStatPlusPercentWithBase(double percent, double value) {
  return percent * value / HUNDRED + value;
}
constexpr double GetFinalStatPercentWithBasePercent(double percent, double value) {
  return percent * value / HUNDRED + percent;
}

// Chances in per cent; below 0 and above 100 too.
constexpr double GetFinalKnockbackRate(double attacker_rate, double defender_resist) {
  return attacker_rate - defender_resist;
}
constexpr double GetFinalFreezeRate(double attacker_rate, double defender_resist) {
  return attacker_rate - defender_resist;
}
/// One draw in every case, also when the chance is 0.
inline bool Happens(double chance) { return chance > Chance().NextInt(0, HUNDRED); }

constexpr double GetFinalProductionCost(double production_cost, double decrease) {
  return production_cost + production_cost * decrease / -HUNDRED;
}
constexpr double GetFinalProductionTime(double production_time, double decrease) {
  return production_time + production_time * decrease / -HUNDRED;
}

/// Draws whether the hit is a critical one, which raises it by `final_crit_dmg` per cent.
inline double GetDefenderIntakeDamage(double final_atk_dmg, double final_crit_dmg, double crit_rate, bool& isCrit) {
  isCrit = Happens(crit_rate);
  return isCrit ? final_atk_dmg * final_crit_dmg / HUNDRED + final_atk_dmg : final_atk_dmg;
}
constexpr double GetFinalIntakeDamage(double final_intake_dmg, double element_multiply) {
  return final_intake_dmg * element_multiply;
}

/// A share of health and defence together.
constexpr double GetFinalDamageAttackPowerAbsolute(double max_hp, double defense, double percent) {
  return (max_hp + defense) * percent / HUNDRED;
}
constexpr double GetFinalShieldAbsolute(double max_hp, double defense, double percent) {
  return (max_hp + defense) * percent / HUNDRED;
}

}  // namespace Formula
