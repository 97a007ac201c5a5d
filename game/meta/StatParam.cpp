/*
 * Turns what many sources contribute into one final value. Every StatType is mapped once to a
 * group and a role, which is flat, increase or decrease, and a StatParam sums those of its stored
 * factors whose key belongs to its own group. The family of the group decides which arithmetic
 * joins the three sums. Storing a factor doesn't move the final value by itself, UpdateStat does,
 * so a caller that stores several without updating has to call it at the end.
 */
#include "game/meta/StatParam.h"

#include <algorithm>
#include <array>
#include <string_view>

#include "game/data/Formula.h"
#include "game/data/StatEnums.h"
#include "game/data/StatTypeExtensions.h"

namespace {

/// How the keys of a group make its value.
enum class Family {
  scaled,      // flat x (100 + increases - decreases) %
  points,      // flat + increases - decreases
  cooldown,    // 100 + increases - decreases: the share of a waiting time that applies
  difference,  // increases - decreases
  food,        // flat x (100 + increases) %
  sum,         // all together, whatever they are called
  none         // nothing counts
};

// Groups not listed fall to the plain sum, so a new group whose decreases must be subtracted needs
// a case here.
Family FamilyOf(GroupStatType group) {
  using enum GroupStatType;
  switch (group) {
    case attack_power:
    case hp_max:
    case atk_spd:
    case move_spd:
    case defence:
      return Family::scaled;
    case crit_dmg:
    case crit_rate:
      return Family::points;
    case skill_cooldown_time:
    case skill_start_cooldown_time:
      return Family::cooldown;
    case range_distance:
    case hp_recovery:
      return Family::difference;
    case food_storage:
    case food_production:
      return Family::food;
    case clear_reward_inc:
    case undefined:
      return Family::none;
    default:
      return Family::sum;
  }
}

enum class Role { flat, increase, decrease };

/// By the ending of its name, which may carry a number of two digits.
Role RoleOf(StatType type) {
  std::string name = EnumName(type);
  // A view into name, which therefore has to stay a variable of its own. An ending such as
  // _inc_per_12 loses the 2, the 1 and the underscore before it is compared.
  std::string_view end = name;
  while (!end.empty() && (end.back() == '_' || (end.back() >= '0' && end.back() <= '9'))) end.remove_suffix(1);
  if (end.ends_with("_inc_per")) return Role::increase;
  if (end.ends_with("_dec_per")) return Role::decrease;
  return Role::flat;
}

struct Key {
  GroupStatType group = GroupStatType::undefined;
  Role role = Role::flat;
};

// The table of keys is indexed by the distance from this member, so no StatType may have a lower
// value.
constexpr int firstStat = static_cast<int>(StatType::stat_cheat);

// Built at the first call from the names of all members; later calls merely index it.
const Key& KeyOf(StatType type) {
  static const std::vector<Key> keys = [] {
    std::vector<Key> all;
    for (const EnumMember& member : EnumMembers<StatType>()) {
      auto stat = static_cast<StatType>(member.value);
      size_t place = static_cast<size_t>(member.value - firstStat);
      // Members may leave gaps between their values; a gap keeps the default key, whose group is
      // undefined.
      if (all.size() <= place) all.resize(place + 1);
      all[place] = {GroupStatTypeExtension::ToGroupStatType(stat), RoleOf(stat)};
    }
    auto place = [](StatType stat) { return static_cast<size_t>(static_cast<int>(stat) - firstStat); };
    // Three keys count elsewhere than their names say.
    all[place(StatType::stat_cheat)] = {GroupStatType::hp_max, Role::flat};
    // Just the group is replaced here and in the next line; the role stays the one read from the
    // name.
    all[place(StatType::stat_unit_max_hp_def_sum_defence_per)].group = GroupStatType::defence_absolute;
    all[place(StatType::stat_skill_unit_hp_recovery_per)].group = GroupStatType::undefined;
    return all;
  }();
  static const Key none;
  // A value below firstStat wraps round to a huge place, and so gets the empty key like one past
  // the end.
  size_t place = static_cast<size_t>(static_cast<int>(type) - firstStat);
  return place < keys.size() ? keys[place] : none;
}

}  // namespace

double StatParam::Factor::FormulaMultiplier() const {
  auto wanted = static_cast<float>(multiplier), limit = static_cast<float>(limitMultiplier);
  return wanted < 1 ? 1 : std::min(wanted, limit);
}

// Adds a factor of value 0 for an unknown type. The reference holds until the next factor is
// added, as the vector may move.
StatParam::Factor& StatParam::Find(StatType type) {
  auto found =
      std::find_if(factors_.begin(), factors_.end(), [&](const Factor& factor) { return factor.type == type; });
  return found == factors_.end() ? factors_.emplace_back(Factor{type}) : *found;
}

// The multiplier and limit of the key survive, since just the value is replaced.
void StatParam::AddOrUpdateStat(StatType type, double val, bool updateStat) {
  Find(type).value = val;
  if (updateStat) UpdateStat();
}

// The multiplier as it was set, before the limit applies; 1 for an unknown key.
double StatParam::GetMultiplier(StatType type) const {
  auto found =
      std::find_if(factors_.begin(), factors_.end(), [&](const Factor& factor) { return factor.type == type; });
  return found == factors_.end() ? 1 : found->multiplier;
}

// May come before the value: the factor then stands at 0, and the multiplier shows once
// AddOrUpdateStat fills it.
void StatParam::SetMultiplier(StatType type, double multiplier, double limit) {
  Factor& factor = Find(type);
  factor.multiplier = multiplier;
  if (limit != -1) factor.limitMultiplier = limit;
  UpdateStat();
}

StatParam::Sums StatParam::Add() const {
  Sums sums;
  for (const Factor& factor : factors_) {
    const Key& key = KeyOf(factor.type);
    // A factor stored under a key of another group stays in the list but adds nothing.
    if (key.group != group_) continue;
    double* sum = key.role == Role::flat ? &sums.flat : key.role == Role::increase ? &sums.increase : &sums.decrease;
    *sum += factor.value * factor.FormulaMultiplier();
  }
  return sums;
}

// By the table of families, flat 200 with increases of 30 and decreases of 10 makes 240 for
// scaled, 220 for points, 120 for cooldown, 20 for difference, 260 for food and 240 for sum.
void StatParam::UpdateStat() {
  Sums sums = Add();
  double percent = Formula::GetFinalStatPercent(sums.increase, sums.decrease);
  switch (FamilyOf(group_)) {
    case Family::scaled:
      finalValueRx = Formula::GetFinalStatWithMultiply(percent, sums.flat);
      break;
    case Family::points:
      finalValueRx = Formula::GetFinalStatWithPercentAndBaseValue(sums.flat, sums.increase, sums.decrease);
      break;
    case Family::cooldown:
      finalValueRx = percent;
      break;
    case Family::difference:
      finalValueRx = sums.increase - sums.decrease;
      break;
    case Family::food:
      finalValueRx = Formula::GetFinalStatPlusPercentWithBase(sums.increase, sums.flat);
      break;
    case Family::sum:
      finalValueRx = sums.flat + sums.increase + sums.decrease;
      break;
    // The final value stays as it was.
    case Family::none:
      break;
  }
}

// Multipliers and limits go with the values, so they have to be set again.
void StatParam::Reset() {
  factors_.clear();
  UpdateStat();
}

// Like the two below, it sums the factors afresh, so it already shows values that the final one
// still waits for. Groups not named here give 0.
double StatParam::GetBaseStat() const {
  using enum GroupStatType;
  bool counts = FamilyOf(group_) == Family::scaled || group_ == crit_rate || group_ == hp_recovery ||
                group_ == slow_rate || group_ == stun_rate || group_ == electric_rate || group_ == burn_rate;
  return counts ? Add().flat : 0;
}

double StatParam::GetBuffStat() const {
  if (group_ == GroupStatType::hp_recovery) return Add().increase;
  bool counts = FamilyOf(group_) == Family::scaled || group_ == GroupStatType::crit_rate;
  return counts ? Formula::GetBuffValue(Add().flat, Add().increase) : 0;
}

double StatParam::GetDebuffStat() const {
  using enum GroupStatType;
  if (group_ == hp_recovery) return Add().decrease;
  // The flat sum of a resistance is listed here, as something that lowers, and not by GetBaseStat.
  if (group_ == slow_resist_rate || group_ == stun_resist_rate || group_ == electric_resist_rate ||
      group_ == burn_resist_rate)
    return Add().flat;
  bool counts = FamilyOf(group_) == Family::scaled || group_ == crit_rate;
  return counts ? Formula::GetDebuffValue(Add().flat, Add().decrease) : 0;
}
