/*
 * Fires shots at dummies that stand in a row and reads how much health each of them lost. Row
 * fills a skill row with plain values, a test changes what it needs, and Shoot hands it to
 * BulletController with the caster and the target. The battle then has to run on until the shot
 * arrives. A table checks several kinds of shot at two speeds and across a pause; the other tests
 * look at bolts that fly through, dead shooters and targets, knockback and critical hits.
 */
#include <deque>

#include "engine/app/Script.h"
#include "game/battle/units/BulletController.h"
#include "game/battle/view/DamageLineController.h"
#include "game/data/ConfigManager.h"
#include "game/data/GeneralConfig.h"
#include "game/data/StatEnums.h"
#include "tests/game/battle/TestField.h"

using enum UnitSkillType;

namespace {

/// An archer at 4 and three goblins behind each other, each of whom would lose 100 by a hit.
struct BulletTest : TestField {
  BulletTest() {
    caster = &Dummy(Ally(4));
    caster->stat.UpdateStat(StatType::stat_unit_atk_dmg, 100);
    // The first two stand 0.3 apart and the third 2.7 further back, so a wide shot at the second
    // can reach the first as well but not the third.
    for (float x : {8.0f, 8.3f, 11.0f}) goblins.push_back(&Dummy(Goblin(x)));
  }
  UnitSkillConfigItem& Row(UnitSkillType type) {
    // A deque keeps references to its elements valid when more are added at the end, so a row in
    // use survives the next call of Row.
    UnitSkillConfigItem& row = rows.emplace_back();
    row.skill_type = type;
    row.apply_target = ApplyTargetType::all_enemy;
    row.apply_num = row.apply_count = 1;
    row.damage_extent = 0.6f;
    row.vfx_projectile_speed = 4;
    row.vfx_projectile_size = 100;
    row.vfx_projectile_duration_time = type == unit_melee ? 0.0f : -1;
    return row;
  }
  void Shoot(const UnitSkillConfigItem& row, UnitBase& target) {
    BulletController::instance->SpawnBullet(target, *caster, caster->GetCharPosition(), row);
  }
  bool IsFlying() const {
    for (const char* kind : {"unit_melee", "unit_range_arrow", "unit_range_bullet", "unit_range_cannon"})
      for (Object* copy : BulletController::instance->pool->Copies(kind))
        if (copy->IsActive()) return true;
    return false;
  }

  std::deque<UnitSkillConfigItem> rows;  // what flies refers to them
  UnitBase* caster;
  std::vector<UnitBase*> goblins;
};

struct Shot {
  const char* what;
  UnitSkillType type;
  int apply_num, apply_count;
  std::vector<double> lost;  // by each goblin, when the second one was aimed at
};

class EveryShot : public BulletTest, public testing::WithParamInterface<Shot> {};

}  // namespace

TEST_P(EveryShot, HitsWhomItShouldAtEverySpeedAndGoes) {
  const Shot& shot = GetParam();
  UnitSkillConfigItem& row = Row(shot.type);
  row.apply_num = shot.apply_num;
  row.apply_count = shot.apply_count;
  for (GameSpeedType speed : {GameSpeedType::normal, GameSpeedType::fast}) {
    battle.game().SetGameSpeed(speed);
    for (UnitBase* goblin : goblins) goblin->stat.SetHP(1000);
    Shoot(row, *goblins[1]);
    {
      // The pause lasts as long as this object, hence the block: the shot hangs in the air for
      // three seconds and hits once the block is left.
      Subscriptions pause;
      battle.game().Pause(pause);
      battle.RunSeconds(3);
      for (UnitBase* goblin : goblins) EXPECT_EQ(Lost(*goblin), 0) << "during a pause";
    }
    battle.RunSeconds(3);
    for (size_t i = 0; i < goblins.size(); ++i) EXPECT_EQ(Lost(*goblins[i]), shot.lost[i]) << "goblin " << i;
  }
  EXPECT_FALSE(IsFlying());
}

// The second goblin is the target. With apply_num 1 a blow takes 100 from him, but an arrow from 4
// meets the first one at 8 and is spent there: {100, 0, 0}. An apply_count of 3 makes it 300.
// Tests are named by index because gtest permits no spaces in these names.
INSTANTIATE_TEST_SUITE_P(
    Kinds, EveryShot,
    testing::Values(Shot{"a blow", unit_melee, 1, 1, {0, 100, 0}}, Shot{"a wide blow", unit_melee, 5, 1, {100, 100, 0}},
                    Shot{"three blows at once", unit_melee, 1, 3, {0, 300, 0}},
                    Shot{"a blow for nobody", unit_melee, 0, 1, {0, 0, 0}},
                    Shot{"an arrow hits the first on its way", unit_range_arrow, 1, 1, {100, 0, 0}},
                    Shot{"an acorn hits who stands before its target", unit_range_bullet, 1, 1, {100, 0, 0}},
                    Shot{"a large acorn", unit_range_bullet, 3, 1, {100, 100, 0}},
                    Shot{"a cannon ball", unit_range_cannon, 2, 1, {100, 100, 0}}),
    [](auto& one) { return fmt::format("{}", one.index); });

TEST_F(BulletTest, ABlowThatIsWeakenedByMoreThanAllDoesntHeal) {
  caster->stat.UpdateStat(StatType::stat_unit_atk_dmg_dec_per, 60);
  caster->stat.UpdateStat(StatType::stat_buff_atk_dmg_dec_per, 50);
  // 60 and 50 percent off make 110, and 100 less 110 percent would be -10, a gain of health. A
  // goblin at half health has room to show it; beingDamaged proves that the blow did land.
  goblins[0]->stat.SetHP(500);
  Shoot(Row(unit_melee), *goblins[0]);
  battle.RunSeconds(0.5);
  EXPECT_TRUE(goblins[0]->beingDamaged);
  EXPECT_EQ(Lost(*goblins[0]), 500);
}

TEST_F(BulletTest, AMagicBoltGoesThroughItsVictimsAndHitsEachOnce) {
  UnitBase& mage = Dummy(Goblin(9));
  mage.stat.UpdateStat(StatType::stat_unit_atk_dmg, 100);
  UnitBase* allies[] = {&Dummy(Ally(7)), &Dummy(Ally(6)), &Dummy(Ally(5))};
  UnitSkillConfigItem& row = Row(unit_range_magic);
  row.apply_target = ApplyTargetType::all_ally;
  // The bolt flies from 9 towards the ally at 5 and is used up by those at 7 and 6. A loss of
  // exactly 100 shows that nobody is struck again while it passes through him.
  row.apply_num = 2;
  BulletController::instance->SpawnBullet(*allies[2], mage, mage.GetCharPosition(), row);
  battle.RunSeconds(3);
  EXPECT_EQ(Lost(*allies[0]), 100);
  EXPECT_EQ(Lost(*allies[1]), 100);
  EXPECT_EQ(Lost(*allies[2]), 0);
  EXPECT_EQ(Lost(*goblins[0]), 0);
}

TEST_F(BulletTest, AShotAtTheDeadHitsNobodyAndOneOfTheDeadStillHits) {
  Shoot(Row(unit_range_bullet), *goblins[1]);
  // The target dies while the shot is under way; the goblin at 8, whom such a shot hits in the
  // table, stays whole.
  goblins[1]->stat.SetHP(0);
  battle.RunSeconds(2);
  EXPECT_EQ(Lost(*goblins[0]), 0);
  EXPECT_FALSE(IsFlying());

  UnitSkillConfigItem& slow = Row(unit_range_bullet);
  // Slow enough to be still flying when the shooter is dead and his object serves a new ally.
  slow.vfx_projectile_speed = 2;
  Shoot(slow, *goblins[0]);
  caster->stat.SetHP(0);
  battle.RunSeconds(1.2);
  UnitBase& next = Dummy(Ally(4));  // the same object in its next life
  EXPECT_EQ(&next, caster);
  battle.RunSeconds(2);
  EXPECT_EQ(Lost(*goblins[0]), 100);
}

TEST_F(BulletTest, AShotOfTheFallenThrowsAwayFromWhereHeStood) {
  UnitBase& goblin = Dummy(Goblin(9));
  goblin.stat.UpdateStat(StatType::stat_unit_knockback_rate_per, 100);
  UnitBase& ally = Dummy(Ally(6));
  // A first hit doesn't throw, so the ally is marked as one who has been hit before.
  ally.beingDamaged = true;
  UnitSkillConfigItem& row = Row(unit_range_bullet);
  row.apply_target = ApplyTargetType::all_ally;
  row.vfx_projectile_speed = 1.5f;
  BulletController::instance->SpawnBullet(ally, goblin, goblin.GetCharPosition(), row);
  goblin.stat.SetHP(0);
  ASSERT_TRUE(battle.RunUntil([&] { return ally.hit.ccKnockback.IsRunning(); }, 3));
  EXPECT_FALSE(goblin.object().IsActive());
  EXPECT_NEAR(ally.hit.ccKnockback.From().x, 9, 0.01);
}

TEST_F(BulletTest, ThrowsBackFromTheSecondHitOnButNoCastle) {
  caster->stat.UpdateStat(StatType::stat_unit_knockback_rate_per, 100);
  UnitSkillConfigItem& row = Row(unit_melee);
  row.apply_num = 5;
  UnitBase& goblin = *goblins[2];
  Shoot(row, goblin);
  battle.RunSeconds(0.5);
  EXPECT_EQ(goblin.hit.ccKnockback.timeRemaining, 0);
  Shoot(row, goblin);
  EXPECT_TRUE(battle.RunUntil([&] { return goblin.hit.ccKnockback.IsRunning(); }, 0.5));
  // An order to walk in the middle of the throw must not shorten it: the goblin still lands
  // knockback_power behind 11.
  goblin.Move();
  battle.RunSeconds(0.4);
  goblin.StandBy();
  EXPECT_NEAR(goblin.GetCharPosition().x, 11 + GetConfig<GeneralConfig>().knockback_power(), 0.1);

  TowerBase& castle = *TowerController::instance->TowerOf(TeamType::enemy);
  // Two blows, since the second is the one that would throw a unit.
  for (int blow = 0; blow < 2; ++blow) {
    BulletController::instance->SpawnBullet(castle, *caster, castle.GetFootPosition(), row);
    battle.RunSeconds(0.5);
  }
  EXPECT_NEAR(castle.stat.hp_max.GetFinalValue() - castle.stat.hp(), 200, 0.01);
  EXPECT_FALSE(castle.hit.isCC());
}

TEST_F(BulletTest, ACriticalHitSaysItsDamageOnceMore) {
  caster->stat.UpdateStat(StatType::stat_unit_crit_rate_per, 100);
  caster->stat.UpdateStat(StatType::stat_unit_crit_dmg_per, 50);
  Shoot(Row(unit_melee), *goblins[2]);
  battle.RunSeconds(0.1);
  const std::vector<Object*> lines = FindShown("DamageLine");
  ASSERT_EQ(lines.size(), 2);
  // The rate of 100 makes the hit critical for certain, and 50 percent more turns 100 into 150.
  // Both lines show this whole amount.
  for (Object* line : lines) EXPECT_EQ(line->Get<DamageLine>()->txtLine->Text(), "150");
}
