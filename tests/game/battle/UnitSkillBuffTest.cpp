/*
 * Casts skill effects from one passive unit on another and checks what they change and when they
 * end. The fixture prepares a caster, a goblin and an attribute set; a test adjusts the
 * attributes, calls Cast and lets the battle run. A measure then reads one number from the goblin,
 * which is compared with its value before the cast. The goblin's speed of 2, attack of 50 and
 * health of 1000 make the expected differences easy to work out.
 */
#include "game/battle/units/CombatBuffController.h"
#include "game/data/EffectEnums.h"
#include "game/data/ItemSkillGroupConfig.h"
#include "game/data/StatEnums.h"
#include "tests/game/battle/TestField.h"

using enum StatType;

namespace {

/// What the effect changes on one who wears it.
using Measure = double (*)(UnitBase&);

double Speed(UnitBase& unit) { return unit.stat.mov_spd.GetFinalValue(); }
double Attack(UnitBase& unit) { return unit.stat.atk_power.GetFinalValue(); }
double Recovery(UnitBase& unit) { return unit.stat.hp_recovery.GetFinalValue(); }
double Shield(UnitBase& unit) { return unit.stat.shieldDetail.GetShield(StatSourceType::unit_skill); }
// The bool becomes 1 or 0, so states can be compared by difference just as stats are.
double Stunned(UnitBase& unit) { return unit.hit.ccStun.IsRunning(); }
double Frozen(UnitBase& unit) { return unit.hit.ccFreeze.IsRunning(); }
double Shaken(UnitBase& unit) { return unit.hit.ccElectric.IsRunning(); }
double Lost(UnitBase& unit) { return unit.stat.hpMax() - unit.stat.hp(); }

struct Effect {
  SkillStatusEffectType type;
  StatType stat;
  double value;
  Measure measure;
  // Tests that don't look at these may leave them out of the initializer; they are 0 then.
  double during, after;  // the difference to what was before
};

struct UnitSkillBuffTest : TestField, testing::WithParamInterface<Effect> {
  // Dummy takes the spawned stats away, so it must come before the updates, which add to nothing.
  // The goblin stands 3 units from the caster, which is the distance the casts pass on.
  UnitSkillBuffTest() {
    caster = &Dummy(Ally(5));
    caster->stat.UpdateStat(stat_unit_atk_dmg, 100);
    goblin = &Dummy(Goblin(8));
    goblin->stat.UpdateStat(stat_unit_mov_spd, 2);
    goblin->stat.UpdateStat(stat_unit_atk_dmg, 50);
    att.duration_type = DurationType::time;
    att.duration_time = 2.1f;
    att.dot_damage_skill = 20;
  }
  // The caster and the attributes are read at the moment of the call, so a test can exchange
  // either between two casts.
  void Cast(std::vector<ObjectDistanceData> targets) {
    CombatBuffController::instance->Buff(1, att, *caster, targets, true);
  }

  UnitBase *caster, *goblin;
  UnitSkillStatusEffectConfigItem::Attribute att;
};

}  // namespace

// The effect lasts 2.1 seconds of battle. The three seconds of pause don't count, then 0.9 seconds
// at double speed make 1.8 and it still works. Two more bring it to 5.8 and it is over.
TEST_P(UnitSkillBuffTest, LastsForItsTimeOfBattle) {
  const Effect& effect = GetParam();
  att.status_effect_type = effect.type;
  att.stats[0] = {effect.stat, effect.value, 0};
  const double before = effect.measure(*goblin);
  battle.game().SetGameSpeed(GameSpeedType::fast);
  Cast({{goblin, 3}});
  {
    Subscriptions pause;
    battle.game().Pause(pause);
    battle.RunSeconds(3);
  }
  battle.RunSeconds(0.9);
  EXPECT_NEAR(effect.measure(*goblin), before + effect.during, 1e-6);
  battle.RunSeconds(2);
  EXPECT_NEAR(effect.measure(*goblin), before + effect.after, 1e-6);
}

using Type = SkillStatusEffectType;
// The differences follow from the fixture: a shield of 10% of 1000 health is 100, a slow of 25%
// takes 0.5 from a speed of 2, and 30% of an attack of 50 is 15. Stats return to what they were,
// but lost health stays lost, so electric and burn end at 40 rather than 0. The index in the name
// keeps the several electric cases apart, as test names must be unique.
INSTANTIATE_TEST_SUITE_P(
    Kinds, UnitSkillBuffTest,
    testing::Values(Effect{Type::shield, stat_skill_max_hp_def_sum_defence_per, 10, Shield, 100, 0},
                    Effect{Type::slow, stat_skill_mov_spd_dec_per, 25, Speed, -0.5, 0},
                    Effect{Type::debuff, stat_skill_atk_dmg_dec_per, 30, Attack, -15, 0},
                    Effect{Type::buff, stat_skill_atk_dmg_inc_per, 30, Attack, 15, 0},
                    Effect{Type::recovery, stat_skill_hp_recovery_inc_per, 5, Recovery, 5, 0},
                    Effect{Type::stun, none, 0, Stunned, 1, 0}, Effect{Type::freezing, none, 0, Frozen, 1, 0},
                    Effect{Type::electric, stat_skill_electric_rate_per, 100, Shaken, 1, 0},
                    Effect{Type::electric, stat_skill_electric_rate_per, 100, Lost, 20, 40},
                    Effect{Type::electric, stat_skill_electric_rate_per, 0, Lost, 0, 0},
                    Effect{Type::burn, stat_skill_burn_rate_per, 100, Lost, 30, 40}),
    [](auto& one) { return EnumName(one.param.type) + std::to_string(one.index); });

TEST_F(UnitSkillBuffTest, SeveralOfAKindEndOneAfterTheOther) {
  att.status_effect_type = Type::slow;
  att.stats[0] = {stat_skill_mov_spd_dec_per, 25, 0};
  att.apply_stack_max_count = 2;
  Cast({{goblin, 3}});
  // Twice 25% off a speed of 2 leaves 1.
  EXPECT_EQ(Speed(*goblin), 1);  // the first one counts twice when two may
  battle.RunSeconds(1);
  Cast({{goblin, 3}});
  // At 2.5 seconds the first cast has ended at 2.1, while the second, cast at 1, lasts until 3.1
  // and holds the same slow alone.
  battle.RunSeconds(1.5);
  EXPECT_EQ(Speed(*goblin), 1);
  battle.RunSeconds(1);
  EXPECT_EQ(Speed(*goblin), 2);
  att.apply_stack_max_count = 3;
  Cast({{goblin, 3}});
  // Three may count now, yet one cast still weighs two: 2 less 50% is 1. Anything left over from
  // the earlier casts would slow it further.
  EXPECT_EQ(Speed(*goblin), 1) << "those that have ended count no more";
}

TEST_F(UnitSkillBuffTest, AWeakerOneCutsNothingShort) {
  for (const Effect& effect : {Effect{Type::slow, stat_skill_mov_spd_dec_per, 50, Speed},
                               {Type::shield, stat_skill_max_hp_def_sum_defence_per, 20, Shield},
                               {Type::stun, none, 0, Stunned}}) {
    att.status_effect_type = effect.type;
    att.duration_time = 4;
    att.stats[0] = {effect.stat, effect.value, 0};
    // Copied after the stronger one is complete, so the two differ just in time and value. For the
    // stun the value is 0 and halving changes nothing; there the second is merely shorter.
    auto weaker = att;
    weaker.duration_time = 1;
    weaker.stats[0].stat_type_init /= 2;
    Cast({{goblin, 3}});
    const double alone = effect.measure(*goblin);
    CombatBuffController::instance->Buff(1, weaker, *caster, {{goblin, 3}}, true);
    // The weaker one ended after its one second, the stronger one has two left.
    battle.RunSeconds(2);
    EXPECT_EQ(effect.measure(*goblin), alone) << EnumName(effect.type);
    // Five seconds outlast the stronger one's four, so the next kind begins on an unaffected
    // goblin.
    battle.RunSeconds(3);
  }
}

TEST_F(UnitSkillBuffTest, AnEffectMayEndWithTheFirstDeathOrWithTheBattle) {
  UnitBase& other = Dummy(Goblin(9));
  att.status_effect_type = Type::stun;
  // The order matters: a stun that lasts for the stage stays on the other goblin, and a later
  // round could no longer show that a death ends one.
  for (auto [end, stays] : {std::pair(DurationType::attack_count, false), {DurationType::stage, true}}) {
    att.duration_type = end;
    Cast({{goblin, 3}, {&other, 4}});
    // Far longer than the duration_time of 2.1, which must not end either kind.
    battle.RunSeconds(5);
    EXPECT_TRUE(Stunned(other));
    goblin->stat.SetHP(0);
    battle.RunSeconds(2);
    EXPECT_EQ(Stunned(other), stays) << EnumName(end);
    // The first goblin is dead, so the next round needs a new one as its target.
    goblin = &Dummy(Goblin(8));
  }
}

TEST_F(UnitSkillBuffTest, ACooldownIsCutForOthersThanTheCaster) {
  UnitBase& hero = Dummy(Ally(6, "artemis_archer"));
  hero.InitSkill(100, {GetConfig<UnitSkillConfig>().GetConfig("skill_level_unit_active_artemis_archer_01")});
  ICoolDown& cooldown = *hero.sk->skills.front().cooldown;
  cooldown.Restart();
  const float whole = cooldown.remain();
  ASSERT_GT(whole, 1);
  att.status_effect_type = Type::cooldown;
  att.stats[0] = {stat_unit_skill_cooldown_time_dec_per, 40, 0};
  caster = &hero;
  Cast({{&hero, 0}});
  // No frame runs between the cast and this check, so exact equality is right. Only a cut could
  // change the value.
  EXPECT_EQ(cooldown.remain(), whole);
  caster = &Dummy(Ally(5));
  Cast({{&hero, 1}});
  // Cut by 40%, a remaining time of 10 seconds would become 6.
  EXPECT_NEAR(cooldown.remain(), whole * 0.6f, 0.01f);
  // Outlasts the 2.1 seconds of the earlier cast, so its stats are gone before the next one.
  battle.RunSeconds(3);
  const float left = cooldown.remain();
  att.duration_type = DurationType::none;
  Cast({{&hero, 1}});
  EXPECT_EQ(cooldown.remain(), left) << "its own stats are gone before it cuts";
}

TEST_F(UnitSkillBuffTest, TheNextLifeOfAUnitIsFreeOfIt) {
  att.status_effect_type = Type::burn;
  // Long enough to be still burning when the goblin dies and when its successor is checked, 3.8
  // seconds after the cast.
  att.duration_time = 20;
  att.stats[0] = {stat_skill_burn_rate_per, 100, 0};
  Cast({{goblin, 3}});
  battle.RunSeconds(0.6);
  EXPECT_GT(Lost(*goblin), 0);
  goblin->stat.SetHP(0);
  battle.RunSeconds(1.2);
  UnitBase& next = Dummy(Goblin(8));
  // The controller hands out the same object again. With another object the check below would
  // prove nothing, as that one had never burned.
  ASSERT_EQ(&next, goblin);
  battle.RunSeconds(2);
  EXPECT_EQ(Lost(next), 0);
}
