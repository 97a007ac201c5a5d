/*
 * Checks when waves bring their monsters, when a wave counts as cleared and how timed waves follow
 * each other. The fixture stops the stage's own waves and holds a single group and its config row,
 * which Load fills and hands to the wave controller. Tests then let time pass, fell monsters or
 * damage the castle, and count the living, the cleared waves or the bosses by event. Most
 * conditions run on battle time, the timed waves on real time.
 */
#include "game/battle/flow/AllyController.h"
#include "game/battle/flow/Enemy.h"
#include "game/battle/flow/EnemyTower.h"
#include "game/battle/flow/MonsterController.h"
#include "game/battle/flow/TowerController.h"
#include "game/battle/flow/WaveController.h"
#include "game/data/StageConfig.h"
#include "tests/game/battle/TestBattle.h"

namespace {

using GroupMonster = StageMonGroupConfigItem::GroupMonster;
using enum MonsterConditionType;

/// A battle without enemies but those of one wave of the test's own.
struct WavesTest : testing::Test {
  WavesTest() {
    battle.Enter(101001);
    WaveController::instance->StopWave();
    WaveGroupMonster::OnEventWaveClear.Subscribe(subs, [this](WaveGroupMonster&, int) { ++clears; });
  }
  void Load(std::vector<GroupMonster> monsters) {
    // Keeps a detail that is there already, so a test can set the element before it calls Load.
    row.groupDetails.resize(1);
    for (size_t i = 0; i < monsters.size(); ++i) {
      row.groupDetails[0].groups[i] = monsters[i];
      row.groupDetails[0].groups[i].mon_item_ref = "item_enemy_goblin_0101";
    }
    // The controller has to know the group as one of its waves, as it does with those it makes
    // itself.
    WaveController::instance->waves.push_back(group);
    group->LoadWave(1, row, {20, 0});
  }
  size_t Living() const { return MonsterController::instance->GetMonsters().size(); }
  void Kill(size_t count) {
    for (Enemy* enemy : MonsterController::instance->GetMonsters())
      if (count-- > 0) enemy->stat.SetHP(0);
  }

  // Members are destroyed from last to first, so the group, its row and the subscriptions go
  // before the battle they belong to.
  TestBattle battle;
  Subscriptions subs;
  StageMonGroupConfigItem row;
  Keep<WaveGroupMonster> group{new WaveGroupMonster};
  int clears = 0;
};

}  // namespace

TEST_F(WavesTest, MonstersHaveTheElementOfTheirGroup) {
  row.groupDetails.resize(1);
  row.groupDetails[0].enemy_monster_elemental = ElementalType::fire;
  Load({{.mon_occur_value = 1, .mon_max_limit = 2, .mon_condition_type = cooldown_time, .mon_condition_value = 3}});
  battle.RunSeconds(3.1);
  ASSERT_EQ(Living(), 1u);
  for (const Enemy* enemy : MonsterController::instance->GetMonsters())
    EXPECT_EQ(enemy->stat.elementalType, ElementalType::fire);
}

TEST_F(WavesTest, SomeMonstersComeAgainForThoseThatFell) {
  Load({{.mon_occur_value = 1, .mon_max_limit = 2, .mon_condition_type = cooldown_time, .mon_condition_value = 3}});
  // One comes every three seconds up to two: none at the start, one after 3.1 seconds, two after
  // 6.2, and still two after 9.3.
  size_t living[] = {0, 1, 2, 2};
  for (size_t expected : living) {
    EXPECT_EQ(Living(), expected);
    battle.RunSeconds(3.1);
  }
  EXPECT_EQ(group->GetMonsterLeftByPercent(), 100);
  Kill(1);
  // One living of the two allowed.
  EXPECT_EQ(group->GetMonsterLeftByPercent(), 50);
  // The three seconds begin with the fall, so after 2 nobody has come and after 3.2 the place is
  // filled.
  battle.RunSeconds(2);
  EXPECT_EQ(Living(), 1u) << "the clock stood still while all of them lived";
  battle.RunSeconds(1.2);
  EXPECT_EQ(Living(), 2u);
  EXPECT_EQ(clears, 0);
}

TEST_F(WavesTest, AWaveIsClearedOnceAllOfItsMonstersFell) {
  // The first group sends two and then the one that is left of its three, the second sends a
  // single one, four in all. Unlike with plain cooldown_time, the fallen aren't replaced.
  Load({{.mon_occur_value = 2,
         .mon_max_limit = 3,
         .mon_condition_type = cooldown_time_max_limit,
         .mon_condition_value = 2},
        {.mon_occur_value = 1,
         .mon_max_limit = 1,
         .mon_condition_type = cooldown_time_max_limit,
         .mon_condition_value = 1}});
  battle.game().SetGameSpeed(GameSpeedType::very_fast);
  battle.RunSeconds(0.75);
  // Two of the first group after two seconds and the one of the second after one.
  EXPECT_EQ(Living(), 3u) << "two seconds of battle time have passed";
  {
    Subscriptions pause;
    battle.game().Pause(pause);
    battle.RunSeconds(5);
    EXPECT_EQ(Living(), 3u);
  }
  battle.RunSeconds(1);
  EXPECT_EQ(Living(), 4u);
  Kill(3);
  battle.RunSeconds(5);
  // One of the four still lives, so the wave isn't cleared however long it takes.
  EXPECT_EQ(clears, 0);
  Kill(1);
  battle.RunSeconds(5);
  EXPECT_EQ(clears, 1);
  EXPECT_EQ(WaveController::instance->waveClear(), 2);
  EXPECT_EQ(Living(), 0u);
}

TEST_F(WavesTest, BossesComeWhenTheirCastleWeakensAndNotWhenItFalls) {
  UnitBase& ally =
      AllyController::instance->SpawnAlly({.item_index = "item_unit_unitcard_human_sword_01", .pos = {9, 0}});
  int bosses = 0;
  WaveGroupMonster::OnEventWaveSpawnBoss.Subscribe(subs, [&](Enemy&) { ++bosses; });
  // Here the limit counts arrivals, not monsters: the first group comes one at a time on two hits
  // below 50%, the second once with two below 20%. The third would need the castle at 0.
  Load({{.mon_occur_value = 1,
         .mon_max_limit = 2,
         .mon_condition_type = enemy_tower_below_hp_per,
         .mon_condition_value = 50},
        {.mon_occur_value = 2,
         .mon_max_limit = 1,
         .mon_condition_type = enemy_tower_below_hp_per,
         .mon_condition_value = 20},
        {.mon_occur_value = 1,
         .mon_max_limit = 3,
         .mon_condition_type = enemy_tower_below_hp_per,
         .mon_condition_value = 0}});
  struct Hit {
    double share;
    int bosses;
  };
  // The castle's health goes to 60, 45, 40, 35 and 15%. That brings none, the first, the second,
  // nobody as the first group is used up, and then two at once.
  for (Hit hit : {Hit{0.4, 0}, Hit{0.15, 1}, Hit{0.05, 2}, Hit{0.05, 2}, Hit{0.2, 4}}) {
    // Clears the push of an earlier boss, so that a running knockback can only come from this hit.
    ally.hit.Reset();
    int before = bosses;
    battle.HitTower(TeamType::enemy, hit.share);
    EXPECT_EQ(bosses, hit.bosses);
    EXPECT_EQ(ally.hit.ccKnockback.IsRunning(), bosses > before);
  }
  // Takes the rest of the health. The battle is over and the group that waits for 0 must not
  // appear.
  battle.HitTower(TeamType::enemy);
  EXPECT_TRUE(battle.game().IsOver());
  EXPECT_EQ(bosses, 4);
}

TEST_F(WavesTest, TimedWavesComeByRealSecondsAlsoInAPause) {
  StageConfigItem stage = GameController::stageCfg();
  stage.wave_condition_type = WaveConditionType::cooldown_time;
  stage.wave_condition_value = 2;
  stage.wave_repeat = 3;
  // The controller now points to a copy on this function's stack, which is why the battle is left
  // at the end, while the copy still lives.
  GameController::stageCfgRx = &stage;
  battle.game().SetGameSpeed(GameSpeedType::very_fast);
  WaveController& waves = *WaveController::instance;
  waves.LoadWave(true);
  // Just short of the two seconds. Were the wait counted in battle time, the higher speed would
  // have brought a wave by now.
  battle.RunSeconds(1.9);
  EXPECT_EQ(waves.waves.size(), 0u);
  Subscriptions pause;
  battle.game().Pause(pause);
  // The checks come at 3.9, 5.9, 7.9, 9.9 and 11.9 seconds, the waves at 2, 4 and 6. After that
  // wave_repeat allows no more.
  for (size_t expected : {1, 2, 3, 3, 3}) {
    battle.RunSeconds(2);
    EXPECT_EQ(waves.waves.size(), expected);
  }
  EXPECT_EQ(Living(), 0u) << "their monsters wait for the battle";
  battle.GoToMenu();
}
