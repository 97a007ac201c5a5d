/*
 * Follows single units through walking, attacking, being controlled, pausing and dying, and checks
 * position, state and the time it takes. Positions grow from the allies' castle towards the
 * enemies', so allies walk to a higher x and goblins to a lower one. Many tests let units walk for
 * a moment first and then compare with the position they had reached, because a spawned unit isn't
 * in motion yet.
 */
#include "engine/base/Random.h"
#include "engine/core/Clock.h"
#include "game/data/ConfigManager.h"
#include "game/data/GeneralConfig.h"
#include "game/data/StatEnums.h"
#include "tests/game/battle/TestField.h"

namespace {

struct UnitStatesTest : TestField {
  /// Frame time until the test comes true.
  double TimeUntil(const std::function<bool()>& test) {
    // A test that doesn't come true within 20 seconds fails here, and the time returned is then
    // just the time waited.
    double begin = Clock::Now();
    EXPECT_TRUE(battle.RunUntil(test, 20));
    return Clock::Now() - begin;
  }
};

}  // namespace

TEST_F(UnitStatesTest, BlowsLandWhenTheMovementSaysAtEverySpeed) {
  UnitBase& goblin = Dummy(Goblin(6));
  UnitBase& ally = Ally(5);
  // The update adds, so passing the difference brings the attack speed to exactly 0.5, one blow in
  // two seconds.
  ally.stat.UpdateStat(StatType::stat_unit_atk_spd, 0.5 - ally.stat.atk_spd.GetFinalValue());
  const float impact = ally.impacts->GetValue(ally.resource_char).front();
  ASSERT_GT(impact, 0.1f);
  // The impact is a share of the blow's time. With 0.4 the damage comes after 0.8 seconds and
  // walking resumes 1.2 seconds later; at double speed it is 0.4 and 0.6.
  for (auto [speed, factor] : {std::pair(GameSpeedType::normal, 1.0), {GameSpeedType::fast, 2.0}}) {
    battle.game().SetGameSpeed(speed);
    // Full health makes Lost start at 0 again, otherwise the wait for the second blow would be
    // over at once.
    goblin.stat.SetHP(1000);
    ally.Move();
    TimeUntil([&] { return ally.stateType == MachineStateType::attack; });
    EXPECT_NEAR(TimeUntil([&] { return Lost(goblin) > 0; }), 2 * impact / factor, 0.05);
    EXPECT_NEAR(TimeUntil([&] { return ally.stateType == MachineStateType::move; }), 2 * (1 - impact) / factor, 0.05);
  }
}

TEST_F(UnitStatesTest, ABowmanStopsInReachAndASwordsmanGoesClose) {
  for (auto [unit, reach] : {std::pair("elf_archer", 6.0f), {"human_sword", 1.2f}}) {
    ClearField();
    UnitBase& goblin = Dummy(Goblin(12));
    UnitBase& ally = Ally(2, unit);
    // From 10 units away the archer stops near x 6 and the swordsman near 10.8.
    TimeUntil([&] { return ally.stateType == MachineStateType::attack; });
    EXPECT_NEAR(goblin.GetCharPosition().x - ally.GetCharPosition().x, reach, 0.1f) << unit;
  }
}

TEST_F(UnitStatesTest, CrowdControlHoldsOrPushesAndThenLetsGo) {
  struct Case {
    const char* what;
    void (*control)(HitBase&, Object& from);
    float pushed;
  };
  const auto& settings = GetConfig<GeneralConfig>();
  const Case cases[] = {
      {"stun", [](HitBase& hit, Object&) { hit.ccStun.CrowdControl(1); }, 0},
      {"electric", [](HitBase& hit, Object&) { hit.ccElectric.CrowdControl(1); }, 0},
      {"tornado", [](HitBase& hit, Object&) { hit.ccTornado.CrowdControl(1); }, 0},
      {"ice", [](HitBase& hit, Object&) { hit.ccFreeze.CrowdControl(1); }, 0},
      {"knockback",
       [](HitBase& hit, Object& from) {
         hit.ccKnockback.CrowdControl(GetConfig<GeneralConfig>().knockback_duration());
         hit.ccKnockback.Setup(&from, 2);
       },
       2},
  };
  for (const Case& one : cases) {
    ClearField();
    UnitBase& goblin = Goblin(10);
    UnitBase& ally = Dummy(Ally(4));
    battle.RunSeconds(0.5);
    const float before = goblin.GetCharPosition().x;
    ASSERT_LT(before, 10) << "it walks";
    // The goblin is pushed towards higher x, away from the ally at 4. The other kinds are set to
    // one second and must leave it where it is.
    one.control(goblin.hit, ally.Obj());
    battle.RunSeconds(settings.knockback_duration());
    EXPECT_EQ(goblin.stateType, MachineStateType::hit) << one.what;
    EXPECT_NEAR(goblin.GetCharPosition().x, before + one.pushed, 0.15f) << one.what;
    // Together with the wait before, this is longer than one second, so every kind of control has
    // ended and the goblin walks again.
    battle.RunSeconds(1);
    EXPECT_EQ(goblin.stateType, MachineStateType::move) << one.what;
  }
}

TEST_F(UnitStatesTest, AGateKeeperStaysWhateverHappensAndHitsWhoComes) {
  UnitBase& keeper = AllyController::instance->SpawnAlly(
      {.item_index = "item_unit_unitcard_elf_archer_01", .pos = {3, 0}, .isRandomPos = false, .isGateKeeper = true});
  // Twelve units away is out of an archer's reach of 6, and the keeper must not walk to close the
  // gap. The one at 8 is 5 away and can be hit from where he stands.
  UnitBase& far = Dummy(Goblin(15));
  battle.RunSeconds(3);
  EXPECT_EQ(Lost(far), 0);
  UnitBase& near = Dummy(Goblin(8));
  // A control of 100 seconds would outlast the test if it took hold, so damage to the near goblin
  // shows that it didn't.
  keeper.hit.ccStun.CrowdControl(100);
  keeper.hit.ccKnockback.CrowdControl(100);
  battle.RunSeconds(3);
  EXPECT_GT(Lost(near), 0);
  EXPECT_EQ(keeper.GetCharPosition().x, 3);
}

TEST_F(UnitStatesTest, NewOnesThatWalkIntoEachOtherSpreadOut) {
  Dummy(Goblin(20));
  UnitBase *first = &Ally(2), *second = &Ally(2.05f);
  battle.RunSeconds(2);
  EXPECT_GT(Distance(first->GetCharPosition(), second->GetCharPosition()), 0.3f);
}

TEST_F(UnitStatesTest, APauseHoldsWhoWalksButNotWhoLeaves) {
  UnitBase& walker = Ally(2);
  UnitBase& leaver = Ally(10);
  UnitBase& goblin = Goblin(18);
  // Declared as a pair 0.05 apart; the short run that follows sets everybody moving but leaves
  // them far from done.
  UnitBase &first = Ally(5), &second = Ally(5.05f);  // they are about to spread out
  battle.RunSeconds(0.1);
  leaver.Retreat();
  const float walked = walker.GetCharPosition().x, left = leaver.GetCharPosition().x;
  auto apart = [&] { return Distance(first.GetCharPosition(), second.GetCharPosition()); };
  const float before = apart();
  ASSERT_TRUE(goblin.isFlip());
  Subscriptions pause;
  battle.game().Pause(pause);
  battle.RunSeconds(1);
  EXPECT_EQ(walker.GetCharPosition().x, walked);
  EXPECT_EQ(walker.skeleton->timeScale, 0);
  EXPECT_GT(apart(), before + 0.1f) << "new ones still make room";
  EXPECT_TRUE(goblin.isFlip()) << "it turns its back to the enemy";
  EXPECT_LT(leaver.GetCharPosition().x, left - 1);
}

TEST_F(UnitStatesTest, APauseInTheMomentOfABlowThrowsNobodyFurther) {
  auto thrown = [&](double pauses) {
    // Both runs start from an empty field and the same random seed, so the pause is the only
    // difference and the positions can be compared exactly.
    ClearField();
    Chance().Seed(1);
    UnitBase& goblin = Goblin(10);
    UnitBase& ally = Dummy(Ally(4));
    battle.RunSeconds(0.5);
    goblin.hit.ccKnockback.CrowdControl(GetConfig<GeneralConfig>().knockback_duration());
    goblin.hit.ccKnockback.Setup(&ally.Obj(), 2);
    Subscriptions pause;
    if (pauses > 0) battle.game().Pause(pause);
    battle.RunSeconds(pauses);
    // Lifts the pause before the last 0.2 seconds, so both runs get the same amount of battle time
    // for the push.
    pause.Clear();
    battle.RunSeconds(0.2);
    return goblin.GetCharPosition().x;
  };
  EXPECT_EQ(thrown(0), thrown(0.1));
}

TEST_F(UnitStatesTest, WhoIsSlowedByMoreThanAllStandsStill) {
  Dummy(Ally(2));
  UnitBase& goblin = Goblin(18);
  battle.RunSeconds(0.5);
  const float before = goblin.GetCharPosition().x;
  ASSERT_LT(before, 18);
  // The two slows come from different stats and add up to 130%. Without a lower limit of zero the
  // goblin would walk backwards; if they were multiplied, it would still creep on.
  goblin.stat.UpdateStat(StatType::stat_buff_mov_spd_dec_per, 50);
  goblin.stat.UpdateStat(StatType::stat_skill_mov_spd_dec_per, 80);
  battle.RunSeconds(1);
  EXPECT_EQ(goblin.GetCharPosition().x, before);
  EXPECT_TRUE(goblin.isFlip());
}

TEST_F(UnitStatesTest, WhoIsDrawnToTheLeftIsTurnedAround) {
  Asset<ScriptableUnitFlip> flips("unit-flips");
  flips->resource_Chars = {"human_sword"};
  EXPECT_TRUE(Ally(2).skeleton->mirrored);
  EXPECT_FALSE(Ally(2, "elf_archer").skeleton->mirrored);
  // Spawning reads this same asset, so a list left filled would also mirror swordsmen that are
  // spawned later.
  flips->resource_Chars.clear();
}

TEST_F(UnitStatesTest, WhoHasFallenStaysDown) {
  UnitBase& goblin = Dummy(Goblin(10));
  goblin.Move();
  goblin.stat.SetHP(0);
  battle.RunSeconds(0.2);
  // Health added during the fall must not bring the goblin back, and after another second it has
  // left the controller's list.
  goblin.stat.AddHP(500);
  EXPECT_FALSE(goblin.isAlive());
  battle.RunSeconds(1);
  EXPECT_TRUE(MonsterController::instance->monsters.empty());
}

TEST_F(UnitStatesTest, TheEndOfTheBattleRaisesNobody) {
  UnitBase &fallen = Goblin(10), &hitLater = Goblin(11);
  fallen.stat.SetHP(0);
  // The first is in the middle of its fall when the castle goes down, the second is struck after
  // the battle has ended. Both must show the same animation.
  battle.RunSeconds(0.3);
  battle.HitTower(TeamType::team);
  hitLater.stat.SetHP(0);  // by a shot that was under way
  battle.RunSeconds(0.1);
  for (UnitBase* unit : {&fallen, &hitLater}) EXPECT_EQ(unit->skeleton->Current(), "die");
}
