/*
 * Buys buffs and boosters and reads what they change in the stats of units and castles. Use does
 * as a purchase does: it raises the quantity of the cached buff and then lets CombatBuffController
 * apply the row. A buff with a time that is bought in battle follows the battle's clock, while a
 * booster is bought in the menu before the stage is entered and runs down even in a pause. Further
 * tests follow them through a restart, the next stage, a fallen castle and the end of a battle.
 */
#include "engine/app/Script.h"
#include "engine/ui/Slider.h"
#include "game/app/PopupManager.h"
#include "game/battle/units/CombatBuffController.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/meta/BuffController.h"
#include "game/state/BuffModel.h"
#include "game/state/PlayerModel.h"
#include "tests/game/battle/TestField.h"

namespace {

constexpr int haste = 102, soup = 201, wind = 202, stove = 203, revival = 301, readyRevival = 302;  // rows of the shop

struct CombatBuffTest : TestField {
  /// As after a purchase.
  CombatBuff& Use(int row) {
    CombatBuff& buff = buffs().GetCacheCombatBuff(row);
    buff.AddQuantity();
    buffs().Buff(GetRow<BuffShopConfig>(row)).Detach();
    return buff;
  }
  static CombatBuffController& buffs() { return *CombatBuffController::instance; }
  static double Attack(const UnitBase& unit) { return unit.stat.atk_power.GetFinalValue(); }
};

}  // namespace

TEST_F(CombatBuffTest, StrengthensThoseWhoAreThereAndThoseWhoComeForItsTime) {
  // The loaded config is changed for this test: the soup now holds for 60 seconds.
  auto& option = const_cast<BuffShopConfigItem::Attribute&>(GetRow<BuffShopConfig>(soup).GetAttribute(0));
  option.duration_type = DurationType::time;
  option.duration_time = 60;
  UnitBase& ally = Ally(5);
  const double before = Attack(ally);
  CombatBuff& buff = Use(soup);
  EXPECT_NEAR(Attack(ally), before * 1.3, 1e-6);
  EXPECT_NEAR(Attack(Ally(5)), before * 1.3, 1e-6);
  EXPECT_EQ(buffs().GetUnitsHaveBuff().size(), 2u);

  battle.game().SetGameSpeed(GameSpeedType::fast);
  battle.RunSeconds(10);
  {
    Subscriptions pause;
    battle.game().Pause(pause);
    battle.RunSeconds(100);
  }
  // At double speed 10 seconds take 20 from the 60, and the pause takes none. The second soup adds
  // its 60 to the 40 left and raises the strength from 1.3 to 1.45; 52 seconds then use up 104,
  // more than the 100 there are.
  EXPECT_NEAR(buff.duration(), 40, 2);
  Use(soup);
  EXPECT_NEAR(buff.duration(), 100, 2);
  EXPECT_NEAR(Attack(ally), before * 1.45, 1e-6);
  battle.RunSeconds(52);
  EXPECT_FALSE(buff.IsBuffRunning());
  EXPECT_NEAR(Attack(ally), before, 1e-6);
  EXPECT_TRUE(buff.CanBuy());
  // The third purchase is the last one that CanBuy allows.
  Use(soup);
  EXPECT_FALSE(buff.CanBuy());
}

TEST_F(CombatBuffTest, ReachesBossesAndInstalledArchersOnlyWhenTheyAreThere) {
  auto boss = []() -> UnitBase& {
    return MonsterController::instance->SpawnMonster(
        {.item_index = "item_enemy_sergeant_sock_0101", .posTower = {18, 0}});
  };
  auto archer = []() -> UnitBase& {
    return AllyController::instance->SpawnAlly({.item_index = "item_unitcard_install_archer_01", .isGateKeeper = true});
  };
  UnitBase &firstBoss = boss(), &firstArcher = archer();
  const double speed = firstBoss.stat.walkSpeed(), attack = Attack(firstArcher);
  Use(wind);
  Use(soup);
  EXPECT_NEAR(firstBoss.stat.walkSpeed(), speed * 0.7, 1e-6);
  // A boss or an installed archer who comes after the purchase stays as he was, unlike the common
  // ally of the test before.
  EXPECT_NEAR(boss().stat.walkSpeed(), speed, 1e-6);
  EXPECT_NEAR(Attack(firstArcher), attack * 1.3, 1e-6);
  EXPECT_NEAR(Attack(archer()), attack, 1e-6);
}

TEST_F(CombatBuffTest, GoesOnWithTheSameStageAndEndsWithTheNext) {
  auto production = [this] { return battle.game().GetStatTowerAlly().food_production.GetFinalValue(); };
  auto load = [&](Task<> task) {
    task.Detach();
    // The task was detached and nobody waits for it, so the battle has to run until the load has
    // lifted its pause.
    battle.RunUntil([&] { return !battle.game().isGamePausedRx().Get(); });
  };
  const double before = production();
  Use(stove);
  EXPECT_NEAR(production(), before * 1.5, 1e-6);
  load(battle.game().RestartStage());
  EXPECT_NEAR(production(), before * 1.5, 1e-6);
  load(battle.game().LoadNextStage());
  EXPECT_NEAR(production(), before, 1e-6);
}

TEST_F(CombatBuffTest, AFallenCastleStandsUpAndTheBattleGoesOn) {
  battle.RunSeconds(1);
  battle.HitTower(TeamType::team);
  // The enemy's castle is merely hurt, to show that the revival fills up both.
  battle.HitTower(TeamType::enemy, 0.5);
  const double clock = battle.game().timeStart;
  // Some progress to begin with, so that the 0 at the end shows that it was wiped.
  battle.game().UpdateProgressAchievement(StageAchieveConditionType::stage_use_food_less, 7);
  ASSERT_EQ(battle.game().endRx.Get(), BattleEnd::lost);
  Use(revival);
  ASSERT_TRUE(battle.RunUntil([&] { return !battle.game().IsOver() && !battle.game().isGamePausedRx().Get(); }));
  battle.RunSeconds(0.1);
  auto share = [](TeamType team) {
    const TowerStatBase& stat = TowerController::instance->TowerOf(team)->stat;
    return stat.hp() / stat.hp_max.GetFinalValue();
  };
  EXPECT_NEAR(share(TeamType::team), 1, 0.01);
  EXPECT_NEAR(share(TeamType::enemy), 1, 0.01);
  EXPECT_TRUE(battle.game().GetStatTowerAlly().IsCapacityFull());
  EXPECT_LT(battle.game().timeStart, clock) << "its stars are counted anew";
  EXPECT_EQ(battle.game().GetAchieveProgress(2), 0);
}

TEST_F(CombatBuffTest, TheSkillsOfACastleThatStandsUpForGemsAreReady) {
  battle.HitTower(TeamType::team);
  Use(readyRevival);
  ASSERT_TRUE(battle.RunUntil([&] { return !battle.game().IsOver() && !battle.game().isGamePausedRx().Get(); }));
  battle.RunSeconds(0.1);
  // The first use of a skill has to wait in a battle, so it is the purchase that made them ready
  // this early.
  for (const auto& skill : AbilityController::instance->allySkillAbilities)
    EXPECT_TRUE(skill->cooldown.IsFinished()) << skill->cfg->index_name;
}

TEST_F(CombatBuffTest, BoostersOfTheShopRunInTheStoryInFrameTime) {
  battle.GoToMenu();
  ASSERT_TRUE(BuffController::BuyBooster(haste, 0));
  battle.Enter(101001);
  const BoosterBuff* booster = buffs().GetCacheBoosterBuff(haste);
  ASSERT_TRUE(booster);
  UnitBase& ally = Ally(5);
  const double fast = ally.stat.mov_spd.GetFinalValue();
  const float left = booster->duration();
  Subscriptions pause;
  battle.game().Pause(pause);
  // The battle stands still, yet the booster loses these 10 seconds; the next run outlasts what is
  // left of it.
  battle.RunSeconds(10);
  EXPECT_NEAR(booster->duration(), left - 10, 1);
  battle.RunSeconds(left);
  EXPECT_FALSE(booster->IsBuffRunning());
  EXPECT_LT(ally.stat.mov_spd.GetFinalValue(), fast);
}

TEST_F(CombatBuffTest, ABoosterWeakensABossBeforeTheFirstBlow) {
  constexpr int against = 104, bossHealth = 1;  // its row, and which of its options
  battle.GoToMenu();
  GetPlayerModel<BuffModel>().GetBuff(against).SetGroupIndex(bossHealth);
  ASSERT_TRUE(BuffController::BuyBooster(against, bossHealth));
  battle.Enter(101001);
  const Enemy& boss = MonsterController::instance->SpawnMonster({.item_index = "item_enemy_sergeant_sock_0101"});
  ASSERT_GT(boss.stat.max_hp.GetDebuffStat(), 0);
  battle.RunSeconds(0.6);
  // The boss has full health by his lowered maximum, so his bar is full before anyone has struck
  // him.
  EXPECT_EQ(boss.stat.hp(), boss.stat.hpMax());
  EXPECT_EQ(FindShown("BossHP/slider").at(0)->Get<Slider>()->Share(), 1);

  battle.GoToMenu();
  GetPlayerModel<BuffModel>().GetBuff(against).SetLevel(90);  // bought for days, and never run out
  battle.Enter(101001);
  const Enemy& weak = MonsterController::instance->SpawnMonster({.item_index = "item_enemy_sergeant_sock_0101"});
  battle.RunSeconds(0.6);
  // Even at level 90 the weakening must leave the boss alive.
  EXPECT_GT(weak.stat.hp(), 0);
}

TEST_F(CombatBuffTest, ABattleWithABoosterEnds) {
  battle.GoToMenu();
  ASSERT_TRUE(BuffController::BuyBooster(haste, 0));
  battle.Enter(101001);
  battle.HitTower(TeamType::enemy);  // the statistics hear of the booster
  EXPECT_TRUE(battle.RunUntil([] { return PopupManager::instance->countListPopupOpen() > 0; }));
}
