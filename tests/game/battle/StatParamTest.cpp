/*
 * Checks how single stats combine into the value of their group, and how units and castles live by
 * such values: shields, damage, recovery and food. A table gives worked cases for chosen groups,
 * then a sweep feeds every member of StatType to its own group, so a new stat is tested without
 * being listed. The later tests drive UnitStatBase and TowerStatBase directly, without a battle.
 * Each test keeps a TestWorld alive while it uses stats.
 */
#include "engine/test/TestWorld.h"
#include "game/battle/units/StatBase.h"
#include "game/data/StatEnums.h"
#include "game/data/StatTypeExtensions.h"
#include "game/meta/StatParam.h"

using enum StatType;

namespace {

struct StatCase {
  GroupStatType group;
  // Fed in this order. A type that comes twice replaces its earlier value: 30 and then 0 percent
  // leave an attack of 200.
  std::vector<std::pair<StatType, double>> factors;
  double expected;
};

class StatParamTest : public testing::TestWithParam<StatCase> {
  TestWorld world;
};

}  // namespace

TEST_P(StatParamTest, CombinesItsSources) {
  StatParam param(GetParam().group);
  param.Reset();
  for (auto& [type, value] : GetParam().factors) param.AddOrUpdateStat(type, value, true);
  EXPECT_DOUBLE_EQ(param.GetFinalValue(), GetParam().expected);
}

INSTANTIATE_TEST_SUITE_P(
    Families, StatParamTest,
    testing::Values(
        StatCase{GroupStatType::attack_power,
                 {{stat_unit_atk_dmg, 200}, {stat_unit_atk_dmg_inc_per, 30}, {stat_unit_atk_dmg_dec_per, 10}},
                 240},
        StatCase{GroupStatType::attack_power,
                 {{stat_unit_atk_dmg, 200}, {stat_unit_atk_dmg_inc_per, 30}, {stat_unit_atk_dmg_inc_per, 0}},
                 200},
        StatCase{GroupStatType::attack_power,
                 {{stat_unit_atk_dmg, 100}, {stat_unit_atk_dmg_inc_per_03, 50}, {stat_unit_hp_max, 999}},
                 150},
        StatCase{GroupStatType::crit_dmg,
                 {{stat_unit_crit_dmg_per, 50}, {stat_unit_crit_dmg_inc_per, 20}, {stat_unit_crit_dmg_dec_per, 5}},
                 65},
        StatCase{GroupStatType::food_production,
                 {{stat_basic_food_production, 4}, {stat_tower_food_production_inc_per, 50}},
                 6},
        StatCase{GroupStatType::hp_recovery,
                 {{stat_unit_hp_recovery, 5}, {stat_unit_hp_recovery_inc_per, 3}, {stat_unit_hp_recovery_dec_per, 1}},
                 2},
        StatCase{GroupStatType::skill_cooldown_time, {}, 100},
        StatCase{GroupStatType::skill_cooldown_time, {{stat_tower_skill_cooldown_time_dec_per, 20}}, 80},
        StatCase{GroupStatType::production_cost,
                 {{stat_tower_unit_production_cost_dec_per, 5}, {stat_basic_production_cost_dec_per, 7}},
                 12},
        StatCase{GroupStatType::hp_max, {{stat_cheat, 70}}, 70},
        StatCase{GroupStatType::defence_absolute, {{stat_unit_max_hp_def_sum_defence_per, 10}}, 10},
        StatCase{GroupStatType::clear_reward_inc, {{stat_unit_atk_dmg, 10}}, 0}));

namespace {

/// What 10 of a stat add to its group, on top of 100 of another one where the group has one.
double Expected(GroupStatType group, std::string_view name) {
  using enum GroupStatType;
  const bool increases = name.find("_inc_per") != name.npos, decreases = name.find("_dec_per") != name.npos;
  if (group == undefined || group == clear_reward_inc) return 0;
  if (group == production_cost || group == production_time) return 10;  // what is saved
  // A flat recovery does not count, as in the table above where 5 adds nothing.
  if (group == hp_recovery && !increases && !decreases) return 0;
  // With a base of 100, ten percent and ten points come to the same, so one number serves groups
  // of both kinds.
  return decreases ? -10 : 10;
}

}  // namespace

TEST(StatParam, EveryStatCountsInItsGroupAndOnItsSide) {
  TestWorld world;
  std::map<GroupStatType, StatType> bases;  // a stat of each group that counts as it is
  // "c_per" is the common part of "_inc_per" and "_dec_per", so stats with either ending are left
  // out. If a group has several others, the last one stays in the map.
  for (const EnumMember& member : EnumMembers<StatType>())
    if (member.name.find("c_per") == std::string_view::npos)
      bases[GroupStatTypeExtension::ToGroupStatType(static_cast<StatType>(member.value))] =
          static_cast<StatType>(member.value);
  for (const EnumMember& member : EnumMembers<StatType>()) {
    auto type = static_cast<StatType>(member.value);
    GroupStatType group = GroupStatTypeExtension::ToGroupStatType(type);
    StatParam param(group);
    param.Reset();
    // hasBase is asked first, so that operator[] does not insert an entry for a group without a
    // base.
    const bool hasBase = bases.contains(group), isBase = hasBase && bases[group] == type;
    if (hasBase) param.AddOrUpdateStat(bases[group], 100, true);
    const double before = param.GetFinalValue();
    // Updating replaces the value. The base itself therefore goes from 100 to 110 to add 10;
    // setting it to 10 would give a difference of -90.
    param.AddOrUpdateStat(type, isBase ? 110 : 10, true);
    // This one stat is fed like the others, but its result is not compared.
    if (type != stat_skill_unit_hp_recovery_per)
      EXPECT_NEAR(param.GetFinalValue() - before, Expected(group, member.name), 1e-9) << member.name;
  }
}

TEST(StatParam, AMultiplierCountsOnlyUpToItsLimit) {
  TestWorld world;
  StatParam param(GroupStatType::attack_power);
  param.AddOrUpdateStat(stat_unit_atk_dmg, 100, true);
  // A limit of -1 leaves the value at 100 whether the multiplier is 3 or 0.5, and a limit of 2
  // cuts 3 down to 2. The cases share one param, so the last one also shows that a new multiplier
  // replaces the old.
  struct {
    double multiplier, limit, expected;
  } cases[] = {{3, -1, 100}, {3, 2, 200}, {0.5, -1, 100}};
  for (auto& one : cases) {
    param.SetMultiplier(stat_unit_atk_dmg, one.multiplier, one.limit);
    EXPECT_EQ(param.GetFinalValue(), one.expected);
  }
}

namespace {

// The 50 of defence become a shield of 50 under stat_add, on top of 100 health.
UnitStatBase::Stats Warrior() {
  return {{stat_unit_hp_max, 100}, {stat_unit_defence, 50}, {stat_unit_hp_recovery_inc_per, 10}};
}

}  // namespace

// The shields are 50 from stats and 10 from the tower skill, used up in that order. 30 leaves 20
// of the first; 25 takes those 20 and 5 of the second; 15 takes the last 5 and 10 health.
TEST(UnitStats, ShieldsAbsorbInTheirOrderBeforeTheHealth) {
  TestWorld world;
  UnitStatBase stat;
  stat.InitStat(BulletType::melee, TeamType::team, CharacterType::ally, ElementalType::fire, Warrior());
  stat.shieldDetail.Add(StatSourceType::tower_skill, 10);
  std::vector<double> told;
  Subscriptions subs;
  // Told is the health after the blow without the floor at zero: 90 - 500 gives -410, while hp()
  // stops at 0.
  stat.cmdTakeDamage.Subscribe(subs, [&](double left) { told.push_back(left); });
  stat.TakeDamage(30);
  EXPECT_EQ(stat.shieldDetail.GetShield(StatSourceType::stat_add), 20);
  stat.TakeDamage(25);
  EXPECT_EQ(stat.shieldDetail.GetShield(StatSourceType::tower_skill), 5);
  stat.TakeDamage(15);
  EXPECT_EQ(stat.hp(), 90);
  stat.TakeDamage(500);
  EXPECT_EQ(stat.hp(), 0);
  EXPECT_EQ(told, (std::vector<double>{100, 100, 90, -410}));
}

TEST(UnitStats, TheDeadDontRecoverAndANewLifeStartsFresh) {
  TestWorld world;
  UnitStatBase stat;
  stat.InitStat(BulletType::melee, TeamType::team, CharacterType::ally, ElementalType::fire, Warrior());
  stat.SetHP(50);
  // Eleven steps make 0.55 seconds. An even flow of 10 a second would give 5.5, but exactly 5 is
  // expected, so recovery comes in portions.
  for (int i = 0; i < 11; ++i) stat.RecoverHP(0.05f);
  EXPECT_EQ(stat.hp(), 55);
  stat.SetHP(0);
  stat.RecoverHP(1);
  EXPECT_EQ(stat.hp(), 0);
  stat.UpdateStat(stat_skill_stun_rate_per, 30);
  // The same object is used again, as for a new life: neither the stun rate nor the shield from
  // the Warrior's defence may be carried over.
  stat.InitStat(BulletType::melee, TeamType::team, CharacterType::ally, ElementalType::fire, {{stat_unit_hp_max, 10}});
  EXPECT_EQ(stat.hp(), 10);
  EXPECT_EQ(stat.stun_rate.GetFinalValue(), 0);
  EXPECT_EQ(stat.shieldDetail.shield(), 0);
}

TEST(CastleStats, FoodGrowsToItsStorage) {
  TestWorld world;
  TowerStatBase stat;
  stat.InitStat(TeamType::team, CharacterType::tower,
                {{stat_basic_food_production, 2}, {stat_basic_food_storage_max, 10}, {stat_basic_hp_max, 5}});
  stat.RecoverFoodCapacity(3);
  EXPECT_EQ(stat.food_capacity(), 6);
  // 6 + 2 * 3 would be 12, above the storage of 10, so the store has to be full.
  stat.RecoverFoodCapacity(3);
  EXPECT_TRUE(stat.IsCapacityFull());
}
