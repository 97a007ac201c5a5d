/*
 * Checks when the automatic battle sends units, saves food or uses the castle's skill. The fixture
 * enters a stage, stops the wave and empties the pot, so that the units on the field are those a
 * test puts there or the automatic battle sends. Tests place units with StandAt(), switch the
 * automatic battle on and then watch the number of allies or the use of the skill.
 */
#include "game/battle/flow/AbilityController.h"
#include "game/battle/flow/Ally.h"
#include "game/battle/flow/AllyController.h"
#include "game/battle/flow/DeckGameController.h"
#include "game/battle/flow/Enemy.h"
#include "game/battle/flow/MonsterController.h"
#include "game/battle/flow/WaveController.h"
#include "game/battle/units/StatBase.h"
#include "game/data/CastleSkillEnums.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/state/DeckModel.h"
#include "game/state/PlayerModel.h"
#include "tests/game/battle/TestBattle.h"

namespace {

/// Nobody comes by himself. The deck's units cost 40, 45, 50 and 65; the castle holds 100.
class AutoBattleTest : public testing::Test {
 protected:
  AutoBattleTest() {
    battle.Enter(101001);
    battle.game().SetGameSpeed(GameSpeedType::normal);
    WaveController::instance->StopWave();
    Castle().SetFood(0);
  }
  // Puts a unit on the ground line at x and has it stand by. A smaller x is nearer to the player's
  // castle.
  static void StandAt(UnitBase& unit, float x) {
    unit.SetCharPosition({x, 0});
    unit.StandBy();
  }
  TowerStatBase& Castle() { return battle.game().GetStatTowerAlly(); }
  static size_t Allies() { return AllyController::instance->GetAlliesAsBase().size(); }

  TestBattle battle;
};

}  // namespace

TEST_F(AutoBattleTest, SendsUnitsOnceSomebodyHasPassedTheMiddle) {
  battle.SetAuto();
  // Half the way between the towers. One step beyond it the goblin is no reason to send anybody,
  // one step before it he is.
  const float middle = static_cast<float>(GameController::stageCfg().enemy_ally_tower_distance) / 2;
  Enemy& goblin = MonsterController::instance->SpawnMonster({.item_index = "item_enemy_goblin_0101"});
  StandAt(goblin, middle + 1);
  battle.RunSeconds(10);
  EXPECT_EQ(Allies(), 0);
  StandAt(goblin, middle - 1);
  battle.RunSeconds(1);
  EXPECT_GT(Allies(), 0);
}

TEST_F(AutoBattleTest, AttacksWithAFullPotWhenNobodyGetsSoFar) {
  battle.SetAuto();
  // No enemy is on the field, so it's the filled pot that has to set off the attack.
  EXPECT_TRUE(battle.RunUntil([] { return Allies() > 0; }, 60));
}

TEST_F(AutoBattleTest, FillsItsPotForABoss) {
  StandAt(AllyController::instance->SpawnAlly({.item_index = "item_unit_unitcard_human_sword_01"}), 12);
  StandAt(MonsterController::instance->SpawnMonster({.item_index = "item_enemy_sergeant_sock_0101"}), 19);
  battle.SetAuto();
  double most = 0;
  ASSERT_TRUE(battle.RunUntil(
      [&] {
        // Taken before the check for a new ally, so the height of the pot is seen before somebody
        // is paid from it.
        most = std::max(most, Castle().food_capacity());
        return Allies() > 1;
      },
      60));
  EXPECT_EQ(most, Castle().food_storage.GetFinalValue());
  EXPECT_TRUE(AllyController::instance->ContainAlly("item_unit_unitcard_elf_archer_01")) << "the dearest";
}

TEST_F(AutoBattleTest, WaitsForTheDearestAlsoWhileItIsInTraining) {
  StandAt(AllyController::instance->SpawnAlly({.item_index = "item_unit_unitcard_human_sword_01"}), 12);
  StandAt(MonsterController::instance->SpawnMonster({.item_index = "item_enemy_sergeant_sock_0101"}), 19);
  // The pot is filled below, so the training alone holds the dearest back. The others could be
  // paid, but the count has to stay at 1 until the training ends.
  AllyController::instance->SetCooldownProduction("item_unit_unitcard_elf_archer_01");
  Castle().SetFood(1000);
  battle.SetAuto();
  battle.RunSeconds(1);
  EXPECT_EQ(Allies(), 1);
  AllyController::instance->GetCooldownProduction("item_unit_unitcard_elf_archer_01").End();
  ASSERT_TRUE(battle.RunUntil([] { return Allies() > 1; }));
  EXPECT_TRUE(AllyController::instance->ContainAlly("item_unit_unitcard_elf_archer_01"));
}

TEST_F(AutoBattleTest, MakesRoomForTheFoodThatItsDeckNeeds) {
  // The whole deck now costs more than the 100 the castle holds, so nobody can be sent until the
  // storage has been enlarged. That takes time, hence the limit of 120.
  for (auto& slot : DeckGameController::instance->GetDeck(0))
    slot = GetRow<ItemConfig>("item_unit_unitcard_hercules_warrior_01").index_num;  // 300
  StandAt(MonsterController::instance->SpawnMonster({.item_index = "item_enemy_goblin_0101"}), 9);
  battle.SetAuto();
  EXPECT_TRUE(battle.RunUntil([] { return Allies() > 0; }, 120));
}

TEST_F(AutoBattleTest, MeetsABossWithTheOnlyOneItCanPay) {
  // Slot 0 keeps its unit, and the nine others get one that costs 300.
  for (int slot = 1; slot < 10; ++slot)
    GetPlayerModel<DeckModel>().GetDeckItem(0, slot) =
        GetRow<ItemConfig>("item_unit_unitcard_hercules_warrior_01").index_num;
  // The change was made in the saved model, so the running battle has to load the deck again.
  DeckGameController::instance->LoadDeck();
  StandAt(AllyController::instance->SpawnAlly({.item_index = "item_unit_unitcard_furry_spear_01"}), 12);
  StandAt(MonsterController::instance->SpawnMonster({.item_index = "item_enemy_sergeant_sock_0101"}), 19);
  battle.SetAuto();
  const double before = battle.game().timeStart;
  battle.RunSeconds(1);
  // Whether somebody is sent isn't asked here: the battle's clock has to go on while the choice is
  // made.
  EXPECT_GT(battle.game().timeStart, before);
}

TEST_F(AutoBattleTest, MeetsABossWithWhomACheaperKitchenCanPay) {
  const std::string dearest = "item_unit_unitcard_hercules_warrior_01";
  GetPlayerModel<DeckModel>().GetDeckItem(0, 1) = GetRow<ItemConfig>(dearest).index_num;
  DeckGameController::instance->LoadDeck();
  // Half of 300 is 150, still more than the 100 the castle holds at first. The unit comes within
  // reach only if the choice counts with the lowered cost and the storage grows.
  Castle().UpdateStat(StatType::stat_tower_unit_production_cost_dec_per, 50);
  StandAt(AllyController::instance->SpawnAlly({.item_index = "item_unit_unitcard_human_sword_01"}), 12);
  StandAt(MonsterController::instance->SpawnMonster({.item_index = "item_enemy_sergeant_sock_0101"}), 19);
  battle.SetAuto();
  ASSERT_TRUE(battle.RunUntil([] { return Allies() > 1; }, 60));
  EXPECT_TRUE(AllyController::instance->ContainAlly(dearest));
}

TEST_F(AutoBattleTest, TheSkillAloneSendsNobody) {
  StandAt(MonsterController::instance->SpawnMonster({.item_index = "item_enemy_goblin_0101"}), 5);
  // SetAuto() isn't called, so the skill acts alone and the units stay at home, though the goblin
  // is close.
  battle.game().isAutoSkillRx = true;
  const auto& arrows = *AbilityController::instance->GetSkill(SkillType::basic_range_attack);
  battle.RunSeconds(10);
  EXPECT_EQ(Allies(), 0);
  // The count goes down with each use.
  EXPECT_LT(arrows.useCountRx.Get(), 0) << "it was shot";
}

TEST_F(AutoBattleTest, ShootsAsFarAsTheCastleWasImproved) {
  StandAt(MonsterController::instance->SpawnMonster({.item_index = "item_enemy_goblin_0101"}), 9);
  battle.game().isAutoSkillRx = true;
  const auto& arrows = *AbilityController::instance->GetSkill(SkillType::basic_range_attack);
  const int before = arrows.useCountRx.Get();
  battle.RunSeconds(10);
  // The goblin at 9 is out of range at first, so nothing is shot in ten seconds. After that only
  // the range changes, and one second is enough.
  EXPECT_EQ(arrows.useCountRx.Get(), before);
  Castle().UpdateStat(StatType::stat_tower_skill_range_distance_inc_per, 50);
  battle.RunSeconds(1);
  EXPECT_LT(arrows.useCountRx.Get(), before);
}
