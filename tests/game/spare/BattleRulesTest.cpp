/*
 * Tries the rules one by one on a field of dummies: orders to a whole side, the choice of a place
 * or target, the castles, skills and rewards. Most tests place units through TestField, call a
 * rule and look at the units' state, letting the battle run in between where an order needs time
 * to show.
 */
#include "game/data/EffectEnums.h"
#include "game/spare/BattleRules.h"
#include "game/spare/TowerMovement.h"
#include "tests/game/battle/TestField.h"

namespace {

struct BattleRulesTest : TestField {
  // Moves the unit to another height and leaves its x alone.
  static UnitBase& At(UnitBase& unit, float y) {
    unit.SetCharPosition({unit.GetCharPosition().x, y});
    return unit;
  }
};

}  // namespace

TEST_F(BattleRulesTest, OrdersReachAllWhoLive) {
  UnitBase &ally = Dummy(Ally(8)), &fallen = Dummy(Ally(9)), &goblin = Dummy(Goblin(14));
  for (UnitBase* unit : {&ally, &goblin}) unit->stat.UpdateStat(StatType::stat_unit_mov_spd, 1);
  fallen.stat.SetHP(0);
  battle.RunSeconds(0.1);
  // Packs two distances along the x axis into one Vec2: x is how far the ally went and y how far
  // the goblin went. Allies advance to the right and goblins to the left, hence the signs below.
  auto gone = [&](void (*order)()) {
    const Vec2 before{ally.GetCharPosition().x, goblin.GetCharPosition().x};
    order();
    battle.RunSeconds(0.3);
    return Vec2{ally.GetCharPosition().x, goblin.GetCharPosition().x} - before;
  };
  // Without an order nobody moves, so the distances below come from the orders alone.
  EXPECT_EQ(gone([] {}), Vec2());
  EXPECT_GT(gone(BattleRules::MoveAllies).x, 0);
  EXPECT_LT(gone(BattleRules::RetreatAllies).x, 0);
  EXPECT_LT(gone(BattleRules::MoveEnemies).y, 0);
  // None of the orders so far has made the fallen one get up.
  EXPECT_EQ(fallen.skeleton->Current(), "die");
  ally.StandBy();
  BattleRules::IdleAllies();
  BattleRules::IdleEnemies();
  battle.RunSeconds(0.1);
  for (UnitBase* unit : {&ally, &goblin}) EXPECT_EQ(unit->stateType, MachineStateType::move) << "each sees the other";
}

TEST_F(BattleRulesTest, OneStandsAgainstTheFirstWhomNobodyFaces) {
  EXPECT_NEAR(BattleRules::GetQualityUnitPosition(TeamType::team).y, 0, 0.5f);
  for (float y : {0.1f, 0.2f, 0.3f}) At(Dummy(Goblin(14)), y);
  At(Dummy(Ally(5)), 0.1f);
  // The ally at 0.1 already faces the first goblin, so the one at 0.2 is the first that is free.
  EXPECT_EQ(BattleRules::GetQualityUnitPosition(TeamType::team), Vec2(0, 0.2f));
  // Seen from the other side, the only ally is faced by the goblin at 0.1, so that height is
  // taken.
  const float taken = BattleRules::GetQualityUnitPosition(TeamType::enemy).y;
  EXPECT_NE(taken, 0.1f);
}

TEST_F(BattleRulesTest, MonstersCoverTheirCastle) {
  UnitBase& ally = Dummy(Ally(5));
  const UnitSkillConfigItem& skill = *ally.sk->GetBasicSkill()->cfg;
  EXPECT_FALSE(BattleRules::CannotTargetTower(ally, skill));
  UnitBase& goblin = Dummy(Goblin(14));
  EXPECT_TRUE(BattleRules::CannotTargetTower(ally, skill));
  // The ally on the field does not cover its own castle in the same way: the rule holds for one
  // side.
  EXPECT_FALSE(BattleRules::CannotTargetTower(goblin, skill));
}

TEST_F(BattleRulesTest, ACastleStandsAsLongAsOneOfBoth) {
  battle.HitTower(TeamType::team);
  EXPECT_TRUE(BattleRules::AnyTowerAlive());
  // The enemy's castle was the one still standing after the hit on the other.
  TowerController::instance->towerEnemy->stat.SetHP(0);
  EXPECT_FALSE(BattleRules::AnyTowerAlive());
  EXPECT_GT(BattleRules::GetDuration(*TowerController::instance->towerAlly, AnimationType::fx_tower_destroyed), 1);
  // An animation without a length here gives 0 instead of failing.
  EXPECT_EQ(BattleRules::GetDuration(*TowerController::instance->towerAlly, AnimationType::attack), 0);
}

TEST_F(BattleRulesTest, AUnitCanBeToldItsNextSkill) {
  UnitBase &ally = Dummy(Ally(5)), &archer = Dummy(Ally(6, "elf_archer"));
  // Emptied first, so that the refusal of the archer's skill can be seen: a unit takes only a
  // skill of its own.
  ally.sk->current_skill = nullptr;
  BattleRules::SetCurrentSkill(*ally.sk, *archer.sk->GetBasicSkill()->cfg);
  EXPECT_FALSE(ally.sk->current_skill);
  BattleRules::SetCurrentSkill(*ally.sk, *ally.sk->GetBasicSkill()->cfg);
  EXPECT_EQ(ally.sk->current_skill, ally.sk->GetBasicSkill());

  ally.stat.UpdateStat(StatType::stat_unit_atk_spd, 2);
  // The value 2 multiplies the length of the idle animation; it does not halve it.
  EXPECT_FLOAT_EQ(BattleRules::GetDurationAnimation(ally), 2 * ally.GetDuration(AnimationType::idle));
}

TEST(BattleRules, RewardsOfAnItemAddUp) {
  // Both entries of gold become one: 3 + 4 = 7.
  const auto amounts = BattleRules::ToDictionaryReward({{"gold", 3}, {"gem", 1}, {"gold", 4}});
  EXPECT_EQ(*amounts.Find("gold"), 7);
  EXPECT_EQ(*amounts.Find("gem"), 1);
}

TEST_F(BattleRulesTest, ACastleLooksWhereItGoes) {
  Object& castle = TowerController::instance->towerEnemy->object();
  const Vec2 before = castle.Position();
  TowerMovement movement(castle);
  movement.MoveX(-2);
  movement.MoveY(1);
  EXPECT_EQ(castle.Position(), before + Vec2(-2, 1));
  EXPECT_TRUE(movement.flipXRx.Get());
  // An x of 0.05 is too small to turn the castle, which still looks the way MoveX(-2) left it.
  // With true as the last argument even that little turns it.
  movement.SetLook(0.05f, 1, false);
  EXPECT_TRUE(movement.flipXRx.Get()) << "almost straight up";
  movement.SetLook(0.05f, 1, true);
  EXPECT_FALSE(movement.flipXRx.Get());
  EXPECT_FLOAT_EQ(Length(movement.lookVector), 1);
  // With 0 as the first argument no knockback begins.
  movement.Knockback(0, 3);
  EXPECT_FALSE(movement.knockback);
  movement.Knockback(1, 3);
  EXPECT_TRUE(movement.knockback);
}
