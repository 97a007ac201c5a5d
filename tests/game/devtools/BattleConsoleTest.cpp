/*
 * Drives the developers' console in a running battle by script and compares what it shows and
 * changes with the battle's own objects. Enter first brings the battle to rest, with waves stopped
 * and units on standby, and only then opens the console, so that a changed number comes from a
 * button and not from fighting. Play turns to one page, runs commands there and waits a moment,
 * after which the tests read units, castles, buffs and waves through their controllers. Those
 * controllers are global instances that belong to the current battle, so nothing may be read from
 * them before Enter.
 */
#include "game/battle/flow/AbilityController.h"
#include "game/battle/flow/Ally.h"
#include "game/battle/flow/AllyController.h"
#include "game/battle/flow/Enemy.h"
#include "game/battle/flow/EnemyTower.h"
#include "game/battle/flow/MonsterController.h"
#include "game/battle/flow/TowerController.h"
#include "game/battle/flow/WaveController.h"
#include "game/battle/units/CombatBuffController.h"
#include "game/battle/view/CameraController.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/devtools/battle/ConsoleContentUnit.h"
#include "game/devtools/battle/UIConsoleGameplay.h"
#include "tests/game/battle/TestBattle.h"

namespace {

/// The console over a battle in which nothing happens by itself.
class BattleConsoleTest : public testing::Test {
 protected:
  // The order matters: the waves are stopped before the units are placed, so that no others join
  // them, and the units are halted before the console opens. The last wait lets it build its rows.
  void Enter(int stage, PartType mode = PartType::mode_story) {
    battle.Enter(stage, mode);
    battle.game().SetGameSpeed(GameSpeedType::normal);
    WaveController::instance->StopWave();
    battle.Melee(2);
    Halt();
    UIConsoleGameplay::Open();
    battle.RunSeconds(0.1);
  }
  // Reaches only units that exist at the time of the call, so it is needed again after each later
  // spawn.
  static void Halt() {
    AllyController::instance->StandbyAllies();
    MonsterController::instance->StandbyEnemies();
  }
  /// On one of its pages: general, units, castles.
  void Play(int page, const std::string& commands) {
    // The page's button is tapped on every call, also when that page is open already. The closing
    // wait gives the rows time to follow before a test reads them.
    battle.world.Play(fmt::format("tap UIConsoleGameplay/btnSelect[{}]\nwait 0.1\n{}\nwait 0.1", page, commands));
  }
  // Counts our units and the enemies together.
  static size_t Rows() {
    return UIConsoleGameplay::instance->object().GetBelow<ConsoleContentUnit>().front()->spawnedUnits.size();
  }
  static TowerStatBase& Castle(TeamType team) { return TowerController::instance->TowerOf(team)->stat; }

  TestBattle battle;
};

// Positions in the console's btnSelect, so they have to follow the order of its buttons.
constexpr int general = 0, units = 1, castles = 2;

}  // namespace

TEST_F(BattleConsoleTest, KillsHealsAndRaisesUnits) {
  Enter(101001);
  UnitBase& ally = *AllyController::instance->GetAlliesAsBase()[0];
  // Taken at index 1 because the script below kills row 1 of the monsters; rows and controller
  // list the units in the same order.
  UnitBase& enemy = *MonsterController::instance->GetMonstersAsBase()[1];
  const double most = ally.stat.hpMax();
  // The damage comes first, so that full health afterwards shows that the button heals as well as
  // raises the maximum.
  ally.stat.TakeDamage(most);
  Play(units, "tap parentAlly/ConsoleItemUnit[0]/btnUnlimitHP\ntap parentMonster/ConsoleItemUnit[1]/btnKill");
  EXPECT_GT(ally.stat.hpMax(), most * 1000);
  EXPECT_EQ(ally.stat.hp(), ally.stat.hpMax());
  EXPECT_FALSE(enemy.isAlive());
  EXPECT_EQ(Rows(), 4u) << "the dead one is still there to be read";
  // A dead unit keeps its row for a while. Of four rows, three are left after 1.2 seconds.
  battle.RunSeconds(1.2);
  EXPECT_EQ(Rows(), 3u);

  MonsterController::instance->SpawnMonster({.item_index = "item_enemy_wolf_0101", .posTower = {15, 0}});
  // The wolf came after the first halt and would start to fight. It takes row 1, which the dead
  // enemy has left.
  Halt();
  battle.RunSeconds(0.1);
  Play(units, "expect parentMonster/ConsoleItemUnit[1]/txtName item_enemy_wolf_0101 -- Lv.0");
}

TEST_F(BattleConsoleTest, ShowsAUnitsStatsInTheirParts) {
  Enter(101001);
  UnitBase& ally = *AllyController::instance->GetAlliesAsBase()[0];
  // An increase of 100 percent adds the base once more. With a base of 50 the columns read 50, 50
  // and 100: the middle one shows the amount added, not the percentage.
  ally.stat.UpdateStat(StatType::stat_skill_atk_dmg_inc_per, 100);
  const double attack = ally.stat.atk_power.GetBaseStat();
  Play(units,
       fmt::format("tap ConsoleItemUnit[0]/btnExpand\nwait 0.1\nexpect ConsoleItemStat[0]/txtStatName attack_power\n"
                   "expect ConsoleItemStat[0]/txtBaseValue {0}\nexpect ConsoleItemStat[0]/txtBuffValue {1}\n"
                   "expect ConsoleItemStat[0]/txtTotalValue {2}",
                   attack, attack, attack * 2));
}

TEST_F(BattleConsoleTest, ShowsABuffWhileItRuns) {
  Enter(101001);
  // Looks the lines up anew on each call, because they come and go with the buff.
  auto lines = [](const char* whose) {
    return UIConsoleGameplay::instance->object().FindBelow(whose)->GetBelow<ConsoleItemTextBuff>();
  };
  Play(units, "wait 0.1");
  constexpr int soup = 201;  // for our units alone
  CombatBuff& buff = CombatBuffController::instance->GetCacheCombatBuff(soup);
  // Buying again strengthens the running buff instead of adding another. There are two lines both
  // times, one for each of our two units, and the text goes from 30 to 45.
  for (int strength : {30, 45}) {
    buff.AddQuantity();
    // Detach lets the buff run on by itself; waiting for it here would mean waiting for its end.
    CombatBuffController::instance->Buff(*GetConfig<BuffShopConfig>().GetConfig(soup)).Detach();
    ASSERT_EQ(lines("parentAlly").size(), 2u);
    EXPECT_EQ(lines("parentAlly")[0]->txt->Text(),
              fmt::format("[skill_level_buy_buff_shop_soup] \n [stat_buff_atk_dmg_inc_per:{}] \n [During stage] \n",
                          strength));
  }
  EXPECT_EQ(lines("parentMonster").size(), 0u);
  buff.OnBuffExpired();
  EXPECT_EQ(lines("parentAlly").size(), 0u);
}

TEST_F(BattleConsoleTest, ChangesCastles) {
  Enter(101001);
  TowerStatBase& ours = Castle(TeamType::team);
  const double most = ours.hp_max.GetFinalValue();
  Play(castles, "tap parentTowerAlly/btnDmgTower50P");
  EXPECT_NEAR(ours.hp(), most * 0.495, 0.001);
  // Pressed twice on purpose: the maximum grows by 99999999 once, and the second press adds
  // nothing.
  Play(castles, "tap parentTowerAlly/btnMaxHPTower\nwait 0.1\ntap parentTowerAlly/btnMaxHPTower");
  EXPECT_EQ(ours.hp_max.GetFinalValue(), most + 99999999);
  EXPECT_EQ(ours.hp(), ours.hp_max.GetFinalValue());
  const double room = ours.food_storage.GetFinalValue();
  // The button stands in the enemy castle's part, yet it is our storage that grows. It is also
  // filled, beyond what it could hold before.
  Play(castles, "tap parentTowerMonster/btnElixirMax");
  EXPECT_TRUE(AbilityController::instance->IsCapacityLevelMax());
  EXPECT_GT(ours.food_storage.GetFinalValue(), room);
  EXPECT_GT(ours.food_capacity(), room);
  Play(castles, "tap parentTowerMonster/btnKillTower");
  EXPECT_EQ(battle.game().endRx.Get(), BattleEnd::won);
}

TEST_F(BattleConsoleTest, SilencesTheEnemysCastleAndWakesIt) {
  Enter(103001);
  // Our units stand at the same place while the castle is silent and after it is woken, so a
  // difference in its skill's uses comes from the buttons.
  for (UnitBase* ally : AllyController::instance->GetAlliesAsBase()) ally->SetCharPosition({17, 0});
  auto& skills = TowerController::instance->towerEnemy->abilities;
  ASSERT_FALSE(skills.empty());
  Play(castles, "tap parentTowerAlly/btnNoSkill");
  battle.RunSeconds(100);
  EXPECT_EQ(skills[0]->useCountRx.Get(), 0);
  // No number, no whole number, and one too large for 32 bits. Each must bring a banner and leave
  // the cooldown alone.
  for (const char* wrong : {"soon", "2.5", "99999999999"}) {
    Play(castles, fmt::format("tap parentTowerAlly/inputSkillTimes\ntype {}\ntap parentTowerAlly/btnApplySkillTimes\n"
                              "until ItemBanner 1\nwait 0.1",
                              wrong));
    EXPECT_GT(skills[0]->cooldown.GetDuration(), 5) << wrong;
    // Typing adds to what is in the field, so the refused text has to go before the next one.
    UIConsoleGameplay::instance->object().FindBelow("parentTowerAlly/inputSkillTimes")->Get<TextInput>()->SetText("");
  }
  Play(castles,
       "tap parentTowerAlly/inputSkillTimes\ntype 5\ntap parentTowerAlly/btnApplySkillTimes\n"
       "tap parentTowerAlly/btnSkillAdd99[0]\ntap parentTowerAlly/btnSkillAdd99[3]");
  EXPECT_EQ(skills[0]->cooldown.GetDuration(), 5);
  // Twelve seconds hold two full cooldowns of 5, at 5 and at 10. Two of the 99 uses are spent,
  // which leaves 97.
  battle.RunSeconds(12);
  EXPECT_EQ(skills[0]->useCountRx.Get(), 97);
}

TEST_F(BattleConsoleTest, SetsSpeedAndWave) {
  Enter(101001, PartType::mode_endless);
  Play(general, "expect txtGameSpeed game speed : normal");
  UIConsoleGameplay::instance->object().FindBelow("sliderGameSpeed")->Get<Slider>()->SetValue(3);
  // The pause changes only what is shown: after it the chosen speed is back, not the normal one.
  Play(general,
       "expect txtGameSpeed game speed : very_fast\ntap btnPause\nuntil PopupPause\nwait 0.5\n"
       "expect txtGameSpeed game speed : no_speed[PAUSED]\nkey back\nwait 0.5\n"
       "expect txtGameSpeed game speed : very_fast");
  // A known value to compare with: after the refused word it must still be 7.
  WaveController::instance->waveClearRx = 7;
  Play(general, "tap inputFieldEndlessWave\ntype many\ntap btnApplyEndlessWave\nuntil ItemBanner 1");
  EXPECT_EQ(WaveController::instance->waveClear(), 7);
  UIConsoleGameplay::instance->object().FindBelow("inputFieldEndlessWave")->Get<TextInput>()->SetText("");
  Play(general, "tap inputFieldEndlessWave\ntype 25\ntap btnApplyEndlessWave");
  EXPECT_EQ(WaveController::instance->waveClear(), 25);
}

TEST_F(BattleConsoleTest, PlacesAUnitThatCanBePaid) {
  Enter(101001);
  TowerStatBase& castle = Castle(TeamType::team);
  const size_t before = AllyController::instance->allies.size();
  // Without food the button must not even begin the placement, otherwise a tap on the field could
  // place a unit nobody paid for.
  castle.SetFood(0);
  Play(general, "tap ButtonTestPlaceAllyPresenter");
  EXPECT_FALSE(AllyController::instance->IsSetPlacement());
  castle.SetFood(100);
  Play(general, "tap ButtonTestPlaceAllyPresenter");
  EXPECT_TRUE(AllyController::instance->IsSetPlacement());
  // A script taps in canvas coordinates, so the place in the battle has to go through the camera
  // first.
  const Vec2 place = CameraController::instance->MainCamera().ToCanvas({3, 0});
  Play(general, fmt::format("tap {} {}", place.x, place.y));
  EXPECT_EQ(AllyController::instance->allies.size(), before + 1);
  EXPECT_LT(castle.food_capacity(), 100);
}
