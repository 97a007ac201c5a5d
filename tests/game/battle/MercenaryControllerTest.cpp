/*
 * Checks when the player may call a mercenary in a story battle and what uses the call up. A
 * TestBattle enters a stage, the tests feed progress to the controller by hand or by hitting the
 * castle, and then spawn directly or tap the button through a script. Progress counts for the
 * mission whose turn it is, so the order of the updates matters. The later tests start the stage
 * over or revive it, to see which summons outlast that.
 */
#include "game/battle/flow/Ally.h"
#include "game/battle/flow/AllyController.h"
#include "game/battle/flow/MercenaryController.h"
#include "game/battle/view/hud/ButtonMercenaryItem.h"
#include "game/data/ConfigManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/StageMercenaryConfig.h"
#include "game/meta/StageController.h"
#include "tests/game/battle/TestBattle.h"

using Condition = MercenaryConditionType;

// The stage asks for 20 kills, then for an advert, which counts as watched, then for 30 gems. Each brings one summon.
TEST(MercenaryControllerTest, EachMissionAllowsItsSummons) {
  TestBattle battle;
  battle.Enter(101005);
  auto& mercenary = *MercenaryController::instance;
  int changes = 0;
  Subscriptions button;
  mercenary.CanSpawnMercenaryRx().Subscribe(button, [&] { ++changes; });

  mercenary.UpdateProgress(Condition::gem, 30);  // not its turn
  mercenary.UpdateProgress(Condition::kill_monster, 19);
  EXPECT_FALSE(mercenary.CanSpawnMercenary());
  // The string tells what is missing, the number what is done: 19 of 20 kills leave 1 and give
  // 0.95.
  EXPECT_EQ(mercenary.GetProgressByString(), "1");
  EXPECT_FLOAT_EQ(mercenary.GetProgress(), 0.95f);
  mercenary.UpdateProgress(Condition::kill_monster, 1);
  ASSERT_TRUE(mercenary.CanSpawnMercenary());
  EXPECT_GT(changes, 2);
  // The first summon moves on to the advert, which is fulfilled at once, so a second one is
  // allowed without an update. After it the gems have their turn.
  mercenary.SpawnMercenary();
  ASSERT_TRUE(mercenary.CanSpawnMercenary());
  mercenary.SpawnMercenary();
  EXPECT_FALSE(mercenary.CanSpawnMercenary());
  mercenary.UpdateProgress(Condition::gem, 30);
  EXPECT_TRUE(mercenary.CanSpawnMercenary());
  mercenary.SpawnMercenary();
  EXPECT_FALSE(mercenary.CanSpawnMercenary());
  EXPECT_EQ(AllyController::instance->GetAlliesAsBase().size(), 3);

  battle.game().LoadStage(true).Detach();
  EXPECT_FALSE(mercenary.CanSpawnMercenary()) << "a stage starts over";
}

TEST(MercenaryControllerTest, OneComesForEachCallOfThePlayer) {
  TestBattle battle;
  battle.Enter(101005);
  auto& mercenary = *MercenaryController::instance;
  auto& allies = *AllyController::instance;
  auto called = [&](const char* call) {
    battle.world.Play(call);
    return allies.GetAlliesAsBase().size();
  };
  EXPECT_EQ(called("wait 3\ntap btnMecernaryItem\nwait 0.1"), 0u) << "he isn't earned yet";
  mercenary.UpdateProgress(Condition::kill_monster, 20);
  // A limit that is used up refuses the tap but doesn't use up the call: once it is put back, the
  // next two taps bring one unit each.
  const int taken = allies.unitLimitRx.Get();
  allies.unitLimitRx = allies.GetUnitMaxLimit();
  EXPECT_EQ(called("tap btnMecernaryItem\nwait 0.1"), 0u) << "there is no bed for him";
  allies.unitLimitRx = taken;
  EXPECT_EQ(called("tap btnMecernaryItem\nwait 0.1"), 1u);
  EXPECT_EQ(called("tap btnMecernaryItem\nwait 0.1"), 2u);

  const auto& hero = GetRow<ItemConfig>(mercenary.GetCurrentMercenaryConfig()->item_unit_unitcard_ref);
  ASSERT_TRUE(battle.RunUntil([&] { return allies.CanCastSkill(hero); }, 60));
  battle.world.Play("tap ButtonMercenaryItem/btnSkill\nwait 0.1");
  EXPECT_FALSE(allies.CanCastSkill(hero));
}

TEST(MercenaryControllerTest, AWeakCastleCallsForHelp) {
  TestBattle battle;
  battle.Enter(101010);
  auto& mercenary = *MercenaryController::instance;
  // A hit of 0.2 fills 0.4 of the mission, so it asks for a loss of 0.5. The button shows the
  // missing 60%, and the second hit goes past the half.
  battle.HitTower(TeamType::team, 0.2);
  EXPECT_FLOAT_EQ(mercenary.GetProgress(), 0.4f);
  EXPECT_EQ(mercenary.GetProgressByString(), "60%");
  EXPECT_EQ(World::Root(Lifetime::scene).GetBelow<ButtonMercenaryItem>().front()->txtProgress->Text(), "60%");
  EXPECT_FALSE(mercenary.CanSpawnMercenary());
  battle.HitTower(TeamType::team, 0.4);
  EXPECT_TRUE(mercenary.CanSpawnMercenary());
  StageController::SetLocation(PartType::mode_story, 102001);
  EXPECT_FALSE(mercenary.CanSpawnMercenary()) << "the stage was won before";
}

TEST(MercenaryControllerTest, WhoWasPaidForWaitsOnWhenTheStageStartsOver) {
  TestBattle battle;
  battle.Enter(101010);
  auto& mercenary = *MercenaryController::instance;
  battle.HitTower(TeamType::team, 0.6);
  auto restart = [&] {
    battle.game().RestartStage().Detach();
    return mercenary.CanSpawnMercenary();
  };
  EXPECT_FALSE(restart()) << "he was only earned";
  battle.HitTower(TeamType::team, 0.6);
  mercenary.SpawnMercenary();
  // The mission after the castle's is paid in gold. A summon that was paid for survives both
  // restarts and is used up by spawning.
  mercenary.UpdateProgress(Condition::gold, 5500);
  EXPECT_TRUE(restart());
  EXPECT_TRUE(restart());
  mercenary.SpawnMercenary();
  EXPECT_FALSE(mercenary.CanSpawnMercenary());
  battle.HitTower(TeamType::team, 0.6);
  EXPECT_TRUE(mercenary.CanSpawnMercenary()) << "after him the missions begin";
}

TEST(MercenaryControllerTest, WhoWasPaidForComesAfterARevivalToo) {
  TestBattle battle;
  battle.Enter(101010);
  auto& mercenary = *MercenaryController::instance;
  battle.HitTower(TeamType::team, 0.6);
  mercenary.SpawnMercenary();
  mercenary.UpdateProgress(Condition::gold, 5500);
  // Without a share the hit fells the castle. LoadStage gets false for the revival, where a stage
  // that starts over gets true.
  battle.HitTower(TeamType::team);
  battle.game().LoadStage(false).Detach();
  EXPECT_TRUE(mercenary.CanSpawnMercenary());
}
