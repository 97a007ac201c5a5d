/*
 * Works out what a booster gives, costs and is called in the log, draws one for a place in the
 * shop, and picks shop rows. GetStats builds on GetStatValue, so the limit on weakening stats
 * holds there too. The GetConfigs share one filter on `output_csv_data` and return pointers in
 * table order, or an empty list.
 */
#include "game/data/BuffShopConfig.h"

#include <algorithm>

#include "game/base/StaticUtilsRandom.h"
#include "game/data/Formula.h"
#include "game/data/Match.h"
#include "game/data/StatEnums.h"
#include "game/data/StatTypeExtensions.h"

using Booster = BuffShopConfigItem::Attribute;

double BuffShopConfigItem::StatAttribute::GetStatValue(int32_t level) const {
  const double value = Formula::GetInitAddValue(stat_type_init, stat_type_add, level);
  constexpr double most = 99;  // in per cent: with nothing left a boss would fall as he comes
  // Only stats of the weakening group are limited: 120 becomes 99 there, while any other stat
  // keeps its 120.
  return GroupStatTypeExtension::IsFromGroupDec(stat_type) ? std::min(value, most) : value;
}

OrderedMap<StatType, double> Booster::GetStats(int32_t level) const {
  OrderedMap<StatType, double> values;
  // Places with the stat `none` are unused and skipped. Add refuses a stat that is already in the
  // map, and that is taken as an error in the table rather than summed or dropped.
  for (const StatAttribute& stat : stats)
    if (stat.stat_type != StatType::none && !values.Add(stat.stat_type, stat.GetStatValue(level)))
      throw Error("the booster \"{}\" has {} twice", name_text, EnumName(stat.stat_type));
  return values;
}
double Booster::GetPurchaseCost(int32_t purchaseCount) const {
  return Formula::GetInitAddValue(purchase_cost_init, purchase_cost_add, purchaseCount);
}
double Booster::GetDurationTime(int32_t level) const {
  return Formula::GetInitAddValue(duration_time, add_duration_time, level);
}

std::string Booster::GetReasonLog() const {
  using A = ApplyTargetType;
  using S = StatType;
  // Target and stat have to match together: `stat_buff_atk_spd_inc_per` has a reason for
  // `all_ally_unit` but none for `user`.
  static const struct {
    A target;
    S stat;
    const char* reason;
  } reasons[] = {
      {A::all_enemy_unit, S::stat_skill_atk_dmg_dec_per, "DecreaseEnemyDamage"},
      {A::all_ally_unit, S::stat_buff_mov_spd_inc_per, "IncreaseAllyMovementSpeed"},
      {A::all_ally_unit, S::stat_buff_atk_spd_inc_per, "IncreaseAllyAttackSpeed"},
      {A::all_enemy_boss_unit, S::stat_buff_hp_max_dec_per, "DecreaseBossHPMax"},
      {A::all_enemy_boss_unit, S::stat_buff_atk_dmg_dec_per, "DecreaseBossAttackDamage"},
      {A::user, S::stat_buff_shop_clear_reward_inc_per_01, "IncreaseStageClearReward"},
  };
  // The booster's own stats are the outer loop, so its first stat with a known reason decides, not
  // the order of the reasons.
  for (const StatAttribute& stat : stats)
    for (const auto& known : reasons)
      if (known.target == apply_target && known.stat == stat.stat_type) return known.reason;
  // A booster without a known pair isn't an error; its reason is just empty.
  return "";
}

std::pair<const Booster*, int32_t> BuffShopConfigItem::RandomAttribute() const {
  size_t drawn = IEnumerableExtensions::RandomIndexByWeight(
      attributes, [](const Attribute& option) { return option.buff_random_rate; });
  // The index goes along because the pointer alone doesn't tell the place that GetAttribute takes.
  // A row without boosters throws here, in `at`.
  return {&attributes.at(drawn), static_cast<int32_t>(drawn)};
}

std::vector<const BuffShopConfigItem*> BuffShopConfig::GetConfigs(BuffType buff_type, Flag dataType) const {
  return Where([&](const Item& item) { return item.buff_type == buff_type && item.output_csv_data == dataType; });
}
std::vector<const BuffShopConfigItem*> BuffShopConfig::GetConfigs(Flag dataType) const {
  return Where([&](const Item& item) { return item.output_csv_data == dataType; });
}
std::vector<const BuffShopConfigItem*> BuffShopConfig::GetConfigs(GroupStatType type, Flag dataType) const {
  return Where([&](const Item& item) {
    // Comes first so that rows of the other kind are left out before GetAttribute(0), which throws
    // for a row without boosters.
    if (item.output_csv_data != dataType) return false;
    // One fitting stat among the first booster's three is enough; later boosters of the row aren't
    // looked at.
    return FirstWhere(item.GetAttribute(0).stats, [&](const auto& stat) {
             return GroupStatTypeExtension::ToGroupStatType(stat.stat_type) == type;
           }) != nullptr;
  });
}
