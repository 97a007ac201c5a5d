/*
 * Sorts stats into groups and writes their values as text. The group of a stat, and whether it
 * raises or lowers that group, is read from the name of its enum member. This happens once for all
 * members, and later calls look the result up by number. Renaming a stat can therefore change how
 * it is counted. Exceptions to the naming pattern are listed by hand.
 */
#include "game/data/StatTypeExtensions.h"

#include <cmath>
#include <map>
#include <vector>

#include "engine/base/Format.h"
#include "engine/text/Counting.h"
#include "game/base/StringHelper.h"
#include "game/data/Match.h"
#include "game/data/StatEnums.h"

namespace {

// The defaults describe a stat outside every group; TraitsOf also returns them for numbers it
// doesn't know.
struct StatTraits {
  GroupStatType group = GroupStatType::undefined;
  bool increases = false, decreases = false;
};

// Shortens the text only on a match, so a failed try leaves it ready for the next one.
bool TakeStart(std::string_view& text, std::string_view start) {
  if (!text.starts_with(start)) return false;
  text.remove_prefix(start.size());
  return true;
}
bool TakeEnd(std::string_view& text, std::string_view end) {
  if (!text.ends_with(end)) return false;
  text.remove_suffix(end.size());
  return true;
}

GroupStatType GroupOfQuantity(std::string_view quantity) {
  using G = GroupStatType;
  // The keys are what is left of a name once source and ending are gone. Some appear with and
  // without "unit_" because only one source is cut: "tower_unit_production_cost" leaves
  // "unit_production_cost". A quantity missing here puts its stats in no group.
  static const std::map<std::string_view, G> groups = {
      {"food_storage_max", G::food_storage},
      {"food_production", G::food_production},
      {"food_unit_looting", G::food_unit_looting},
      {"atk_dmg", G::attack_power},
      {"hp_max", G::hp_max},
      {"atk_spd", G::atk_spd},
      {"mov_spd", G::move_spd},
      {"skill_range_distance", G::range_distance},
      {"defence", G::defence},
      {"skill_cooldown_time", G::skill_cooldown_time},
      {"crit_dmg", G::crit_dmg},
      {"crit_rate", G::crit_rate},
      {"production_cost", G::production_cost},
      {"unit_production_cost", G::production_cost},
      {"production_time", G::production_time},
      {"unit_production_time", G::production_time},
      {"knockback_rate", G::knockback_rate},
      {"knockback_resist", G::knockback_resist},
      {"clear_reward", G::clear_reward_inc},
      {"shop_clear_reward", G::clear_reward_inc},
      {"hp_recovery", G::hp_recovery},
      {"unit_hp_recovery", G::hp_recovery},
      {"unit_production_limit", G::unit_production_limit},
      {"start_cooldown_time", G::skill_start_cooldown_time},
      {"freeze_rate", G::freeze_rate},
      {"freeze_resist", G::freeze_resist},
      {"max_hp_def_sum_dmg", G::attack_power_absolute},
      {"max_hp_def_sum_defence", G::defence_absolute},
      {"slow_rate", G::slow_rate},
      {"slow_resist", G::slow_resist_rate},
      {"stun_rate", G::stun_rate},
      {"stun_resist", G::stun_resist_rate},
      {"electric_rate", G::electric_rate},
      {"electric_resist", G::electric_resist_rate},
      {"burn_rate", G::burn_rate},
      {"burn_resist", G::burn_resist_rate},
  };
  auto found = groups.find(quantity);
  return found == groups.end() ? G::undefined : found->second;
}

/// Stats that belong to no group although their names sound like one.
bool StandsAlone(StatType type) {
  using S = StatType;
  // Without this list stat_unit_production_cost would shrink to "production_cost" and land in that
  // group.
  return IsOneOf(
      type, {S::stat_basic_production_cost, S::stat_unit_production_cost, S::stat_unit_production_cost_dec_per,
             S::stat_basic_production_time, S::stat_unit_production_time, S::stat_unit_production_time_dec_per,
             S::stat_basic_skill_cooldown_time, S::stat_unit_skill_cooldown_time, S::stat_tower_skill_cooldown_time,
             S::stat_buff_skill_cooldown_time, S::stat_unit_max_hp_def_sum_defence_per});
}

/// A stat is called stat_SOURCE_QUANTITY, then perhaps _inc_per, _dec_per or _per, then perhaps a number.
StatTraits TraitsOfName(StatType type, std::string_view name) {
  StatTraits traits;
  if (!TakeStart(name, "stat_") || StandsAlone(type)) return traits;
  // Stops after the first match, so a second source word stays part of the quantity.
  for (const char* source : {"skill_", "basic_", "unit_", "tower_", "buff_"})
    if (TakeStart(name, source)) break;
  // Cuts an ending such as "_05", which has to go first for the endings below to be found. The
  // size check keeps the index in range and leaves some of the name.
  if (size_t size = name.size(); size > 3 && name[size - 3] == '_' && std::isdigit(name[size - 1]))
    name.remove_suffix(3);
  bool increases = TakeEnd(name, "_inc_per"), decreases = !increases && TakeEnd(name, "_dec_per");
  // Takes a plain "_per", which names no direction.
  TakeEnd(name, "_per");
  traits.group = GroupOfQuantity(name);

  using G = GroupStatType;
  using S = StatType;
  // These groups keep their members but get no direction, even if the name ends in _inc_per or
  // _dec_per.
  if (IsOneOf(traits.group, {G::undefined, G::hp_recovery, G::skill_start_cooldown_time})) return traits;
  // This one still belongs to attack_power, but doesn't count as raising it.
  traits.increases = increases && type != S::stat_skill_atk_dmg_inc_per;
  // knockback_resist lowers its group whatever its name ends in. The two tower stats are in
  // production_cost but don't count as lowering it.
  traits.decreases =
      (decreases || traits.group == G::knockback_resist) &&
      !IsOneOf(type, {S::stat_tower_unit_production_cost_dec_per, S::stat_tower_unit_production_cost_dec_per_05});
  return traits;
}

StatTraits TraitsOf(StatType type) {
  static const auto all = [] {
    std::vector<StatTraits> traits;
    for (const EnumMember& member : EnumMembers<StatType>()) {
      if (member.value <= 0) continue;
      // Relies on the members coming in rising order, since a smaller number after a larger one
      // would cut the list short. Gaps in the numbers are filled with default traits.
      traits.resize(static_cast<size_t>(member.value) + 1);
      traits.back() = TraitsOfName(static_cast<StatType>(member.value), member.name);
    }
    return traits;
  }();
  auto number = static_cast<size_t>(type);  // those below 0 are beyond the end
  return number < all.size() ? all[number] : StatTraits{};
}

}  // namespace

GroupStatType GroupStatTypeExtension::ToGroupStatType(StatType type) { return TraitsOf(type).group; }
GroupStatType GroupStatTypeExtension::ToGroupStatType(const std::string& name) {
  // The name must be that of a group, not of a stat; an unknown one gives undefined.
  return EnumFromName<GroupStatType>(name).value_or(GroupStatType::undefined);
}
bool GroupStatTypeExtension::IsFromGroupInc(StatType statType) { return TraitsOf(statType).increases; }
bool GroupStatTypeExtension::IsFromGroupDec(StatType statType) { return TraitsOf(statType).decreases; }

bool GroupStatTypeExtension::IsPercentGroup(GroupStatType type) {
  // Depends on the order of the enum: a group placed between these two becomes a percent group,
  // and moving either end changes the result for others.
  return type >= GroupStatType::skill_cooldown_time && type <= GroupStatType::knockback_resist;
}
bool GroupStatTypeExtension::IsStatWithTwoDecimalPoint(GroupStatType type) {
  return type == GroupStatType::food_unit_looting || IsPercentGroup(type);
}
bool GroupStatTypeExtension::IsReduceGroupStat(GroupStatType type) {
  using G = GroupStatType;
  return IsOneOf(type, {G::skill_cooldown_time, G::production_cost, G::production_time});
}

// A unit given by the caller wins over the percent sign, which appears only if checkPercentGroup
// is set.
std::string GroupStatTypeExtension::FormatStringStat(GroupStatType type, double value, const StatFormat& format) {
  std::string unit = format.customizeUnit;
  if (unit.empty() && format.checkPercentGroup && IsPercentGroup(type)) unit = "%";
  constexpr double noise = 1e-6;  // that sums of shares leave
  const bool hasDecimals = std::abs(value - std::round(value)) > noise;
  // 2.9999999 becomes 3 here and is then treated as a whole number.
  if (!hasDecimals) value = std::round(value);
  auto whole = [&] { return Counting::WithUnit(FormatNumber(value, "0"), unit); };
  auto real = [&](const char* pattern, int digits, bool transferInteger) {
    return Counting::WithUnit(StringHelper::FormatRoundPreciseValue(value, pattern, digits, transferInteger), unit);
  };
  const bool two = IsStatWithTwoDecimalPoint(type);

  // This flag goes before forceDecimalTwoPoint and forceDecimalIfInteger, which have no effect
  // when it is set. Groups with two decimals show them even for a whole 5, the others show one
  // decimal or none.
  if (format.forceDecimalIfStatTwoDecimal) {
    if (two) return real("0.00", 2, false);
    return hasDecimals ? real("0.0", 1, format.transferInteger) : whole();
  }
  if (format.forceDecimalTwoPoint) return real("0.00", 2, format.transferInteger);
  // By default 5 is written without decimals, while 12.5 gets two places in skill_cooldown_time
  // and one in a group without two decimals.
  if (!hasDecimals && !format.forceDecimalIfInteger) return whole();
  return two ? real("0.00", 2, format.transferInteger) : real("0.0", 1, false);
}

GroupStatType DeckStatTypeExtension::ToGroupStatType(DeckStatType type) {
  using D = DeckStatType;
  using G = GroupStatType;
  // food leads to production_cost, not to one of the food groups.
  return Match<D, G>(type,
                     {{D::atk_dmg, G::attack_power},
                      {D::def, G::defence},
                      {D::hp, G::hp_max},
                      {D::atk_spd, G::atk_spd},
                      {D::move_spd, G::move_spd},
                      {D::crit_rate, G::crit_rate},
                      {D::food, G::production_cost}},
                     G::undefined);
}
