/*
 * Checks what it takes to send units and to use their skills: food, cooldown and room, placement
 * by a tap, casting by card, and what stays behind when a unit falls or the stage starts again.
 * Most tests share a fixture that enters a stage and stops its waves, so that the field holds just
 * the units a test sends. They set food, room or cooldowns directly, change one condition at a
 * time and then ask the controllers, or tap the screen as a player would.
 */
#include <set>

#include "engine/app/Script.h"
#include "engine/particle/Emitter.h"
#include "game/battle/flow/Ally.h"
#include "game/battle/flow/AllyController.h"
#include "game/battle/flow/DeckGameController.h"
#include "game/battle/flow/Enemy.h"
#include "game/battle/flow/MonsterController.h"
#include "game/battle/flow/TowerController.h"
#include "game/battle/flow/WaveController.h"
#include "game/battle/view/CameraController.h"
#include "game/battle/view/CombatVFXController.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/EffectEnums.h"
#include "game/data/ItemSkillGroupConfig.h"
#include "game/data/StatEnums.h"
#include "game/data/UnitAllyConfig.h"
#include "game/state/DeckModel.h"
#include "tests/game/battle/TestBattle.h"

namespace {

/// A battle in which nobody comes but whom the test sends.
struct ForcesTest : testing::Test {
  // The order matters: a stage has to be entered before its waves can be stopped and its speed
  // set. At normal speed a second of RunSeconds is a second of battle, which the waiting times in
  // the tests count on.
  ForcesTest() {
    battle.Enter(101001);
    WaveController::instance->StopWave();
    battle.game().SetGameSpeed(GameSpeedType::normal);
  }
  AllyController& allies() { return *AllyController::instance; }
  MonsterController& monsters() { return *MonsterController::instance; }
  TowerStatBase& castle() { return battle.game().GetStatTowerAlly(); }
  static const ItemConfigItem& Card(const std::string& unit) {
    return GetRow<ItemConfig>("item_unit_unitcard_" + unit + "_01");
  }
  Ally& Send(const std::string& unit, float x) {
    return static_cast<Ally&>(allies().SpawnAlly({.item_index = Card(unit).index_name, .pos = {x, 0}}));
  }
  Enemy& SendEnemy(float x) {
    return monsters().SpawnMonster({.item_index = "item_enemy_goblin_0101", .posTower = {x, 0}});
  }

  // Built before the constructor's body runs, which already enters a stage with it. Each test gets
  // a battle of its own.
  TestBattle battle;
};

}  // namespace

TEST_F(ForcesTest, AUnitTakesFoodTimeAndRoom) {
  const ItemConfigItem& sword = Card("human_sword");
  const auto& row = GetRow<UnitAllyConfig>(sword.ally_unit_detail_ref);
  const double price = allies().GetProductionCost(sword);
  castle().SetFood(price - 1);
  EXPECT_FALSE(allies().CanSpawnAlly(&sword));
  castle().SetFood(price);
  ASSERT_TRUE(allies().CanSpawnAlly(&sword));
  allies().CostAlly(sword);
  EXPECT_EQ(castle().food_capacity(), 0);
  Ally& unit = Send("human_sword", 0);
  EXPECT_EQ(allies().GetCurrentUnitLimitValue(), row.unit_limit_cost);

  castle().SetFood(price);
  // The food is there again, so only the cooldown can refuse him. With true as the second argument
  // the cooldown is left out of account, and he may come.
  EXPECT_FALSE(allies().CanSpawnAlly(&sword));
  EXPECT_TRUE(allies().CanSpawnAlly(&sword, true));
  EXPECT_NEAR(allies().GetCooldownProduction(sword.index_name).remain(), row.production_time, 0.01);
  // The remaining time is told in seconds of the player, not of the battle: at double speed 10
  // seconds become 5.
  battle.game().SetGameSpeed(GameSpeedType::fast);
  EXPECT_NEAR(allies().GetCooldownProduction(sword.index_name).remain(), row.production_time / 2, 0.01);

  // The limit itself may be reached but not passed. With a maximum of 20 and a unit that takes 2,
  // 18 taken beds still let him in and 19 don't. The third value, 21, is already above the maximum
  // and must still read as a lack of room.
  allies().unitLimitRx = allies().GetUnitMaxLimit() - row.unit_limit_cost;
  EXPECT_TRUE(allies().CanSpawnAlly(&sword, true));
  allies().unitLimitRx += 1;
  EXPECT_FALSE(allies().CanSpawnAlly(&sword, true));
  allies().unitLimitRx = allies().GetUnitMaxLimit() + 1;
  EXPECT_EQ(allies().WhyNotSpawnAlly(&sword).key, AllyController::noRoom) << "a hired hero took the last beds";

  // The count was set by hand to one above the maximum, so the fall has to subtract the unit's own
  // cost from it. That happens about one second after his health is gone: not yet at 0.9, but at
  // 1.1.
  const int taken = allies().GetCurrentUnitLimitValue();
  unit.stat.SetHP(0);
  battle.RunSeconds(0.9);
  EXPECT_EQ(allies().GetCurrentUnitLimitValue(), taken) << "it still lies there";
  battle.RunSeconds(0.2);
  EXPECT_EQ(allies().GetCurrentUnitLimitValue(), taken - row.unit_limit_cost);
  EXPECT_TRUE(allies().allies.empty());
}

TEST_F(ForcesTest, WhoCannotBeSentIsToldWhatHelps) {
  const ItemConfigItem& sword = Card("human_sword");
  auto why = [&](const ItemConfigItem& card) { return allies().WhyNotSpawnAlly(&card).key; };
  // Without production the food stays at what the test sets, however long the questions take.
  castle().UpdateStat(StatType::stat_basic_food_production, 0);
  castle().SetFood(0);
  EXPECT_EQ(why(sword), "name_text_common_not_enough_food_notice_banner");
  EXPECT_EQ(why(Card("hercules_warrior")), "uitext_battle_pot_too_small") << "a full pot wouldn't do";

  // A full pot takes the food away as a reason, so that room and then cooldown can be asked for
  // one by one.
  castle().SetFood(castle().food_storage.GetFinalValue());
  EXPECT_EQ(why(sword), "");
  allies().unitLimitRx = allies().GetUnitMaxLimit() - 1;
  EXPECT_EQ(why(sword), AllyController::noRoom) << "one bed is free, but he takes two";
  // The beds are free again before the cooldown starts, otherwise the lack of room could be the
  // answer once more.
  allies().unitLimitRx = 0;
  allies().SetCooldownProduction(sword.index_name);
  EXPECT_EQ(why(sword), "name_text_common_character_not_ready_notice_banner");
}

TEST(Forces, ACopyThatASkillMakesCountsAsSent) {
  TestBattle battle;
  battle.Enter(101004);  // a star asks for few units
  constexpr int star = 2;
  auto& allies = *AllyController::instance;
  UnitBase& assassin = allies.SpawnAlly({.item_index = "item_unit_unitcard_hashashin_assassin_01", .pos = {5, 0}});
  ASSERT_EQ(battle.game().GetAchieveProgress(star), 1);
  assassin.stat.UpdateStat(StatType::stat_unit_hp_max, 1e5);
  ASSERT_TRUE(battle.RunUntil([&] { return allies.CanCastSkill(*assassin.itemCfg); }, 60));
  allies.CastSkill(assassin.itemCfg->index_num);
  ASSERT_TRUE(battle.RunUntil([&] { return allies.allies.size() == 2; }));
  EXPECT_EQ(battle.game().GetAchieveProgress(star), 2);

  assassin.sk->GetActiveSkill()->cooldown->End();
  // The skill has to be ready again before the enemy castle falls. Only then does the refusal
  // below come from the end of the battle and not from the cooldown.
  ASSERT_TRUE(battle.RunUntil([&] { return allies.CanCastSkill(*assassin.itemCfg); }));
  battle.HitTower(TeamType::enemy);
  EXPECT_FALSE(allies.CanCastSkill(*assassin.itemCfg)) << "another copy would take back the star";
}

TEST_F(ForcesTest, ACardThatIsTappedTakesTheFoodThatItShows) {
  const ItemConfigItem& card = Card("human_sword");
  // Food that grew during the tap would make the difference smaller than the price, and the
  // comparison is exact.
  castle().UpdateStat(StatType::stat_basic_food_production, 0);
  castle().SetFood(castle().food_storage.GetFinalValue());
  const double before = castle().food_capacity();
  battle.world.Play("tap btnSpawn[0]");
  ASSERT_EQ(allies().allies.size(), 1u);
  EXPECT_EQ(before - castle().food_capacity(), allies().GetProductionCost(card));
}

TEST_F(ForcesTest, AnotherStageFindsAnEmptyFieldAndNothingToWaitFor) {
  Send("human_sword", 3);
  Ally& dying = Send("furry_spear", 3);
  dying.stat.SetHP(0);  // would leave the field within the new stage
  battle.RunSeconds(0.5);
  battle.game().RestartStage().Detach();
  EXPECT_TRUE(battle.RunUntil([&] { return !battle.game().isGamePausedRx().Get(); }));
  EXPECT_TRUE(allies().allies.empty());
  EXPECT_TRUE(allies().GetCooldownProduction(Card("human_sword").index_name).IsFinished());
  Ally& next = Send("human_sword", 3);
  // The dying unit had half a second left when the stage began again. One second takes the new
  // battle past the moment at which he would have gone; were his leaving still pending, it could
  // take a unit or beds away from the new count.
  battle.RunSeconds(1);
  EXPECT_TRUE(next.isAlive());
  EXPECT_EQ(allies().allies.size(), 1u);
  EXPECT_EQ(allies().GetCurrentUnitLimitValue(), allies().GetUnitLimitCost(*next.itemCfg));
}

TEST_F(ForcesTest, TheFieldTakesAUnitWhereItIsTapped) {
  const ItemConfigItem& cannon = Card("dwarf_cannon");
  auto tap = [&](float x, float y) {
    Vec2 at = CameraController::instance->MainCamera().ToCanvas({x, y});
    battle.world.Play(fmt::format("tap {} {}", at.x, at.y));
    return allies().allies.size();
  };
  castle().UpdateStat(StatType::stat_basic_food_storage_max, 1000);
  castle().SetFood(1000);
  // GetDeckItem gives a reference to the slot, so this puts the cannon behind the first button,
  // the one tapped below.
  DeckGameController::instance->GetDeckItem(GetPlayerModel<DeckModel>().SelectedDeck(), 0) = cannon.index_num;
  battle.world.Play("tap btnSpawn[0]\ntap btnSpawn[0]");
  EXPECT_TRUE(allies().IsSetPlacement()) << "a second tap begins anew";
  castle().SetFood(0);
  battle.world.Play("tap btnSpawn[0]");
  EXPECT_FALSE(allies().IsSetPlacement()) << "as long as he can be paid for";
  castle().SetFood(1000);
  battle.world.Play("tap btnSpawn[0]");
  ASSERT_EQ(allies().index_unit_placement, cannon.index_name);
  EXPECT_EQ(tap(5, 4), 0u) << "above the field";
  EXPECT_EQ(tap(12, 0), 0u) << "too far from the castle";
  {
    // The pause lasts as long as this object. The closing brace ends it, so the taps that follow
    // meet a running battle again.
    Subscriptions pause;
    battle.game().Pause(pause);
    EXPECT_EQ(tap(5, 0), 0u);
  }
  double food = castle().food_capacity();
  // A tap that can't be paid for must place nobody and yet keep the placement going, so that the
  // same tap works once the food is back.
  castle().SetFood(0);
  EXPECT_EQ(tap(5, 0), 0u);
  battle.world.Play("wait 0.2\nexpect ItemBanner Not enough food yet. The kettle is working on it.");
  ASSERT_TRUE(allies().IsSetPlacement());
  castle().SetFood(food);
  ASSERT_EQ(tap(5, 0), 1u);
  EXPECT_NEAR(allies().allies[0]->GetCharPosition().x, 5, 0.1);
  EXPECT_LT(castle().food_capacity(), food);
  EXPECT_FALSE(allies().IsSetPlacement());
  EXPECT_EQ(tap(6, 0), 1u);

  // Cooldown and food are put right first, so that the fallen castle is the one thing left to stop
  // the tap.
  allies().GetCooldownProduction(cannon.index_name).End();
  castle().SetFood(food);
  battle.world.Play("tap btnSpawn[0]");
  ASSERT_TRUE(allies().IsSetPlacement());
  battle.HitTower(TeamType::team);
  EXPECT_EQ(tap(5, 0), 1u) << "the castle has fallen";
}

TEST_F(ForcesTest, AllUnitsOfACardCastTheirSkillTogether) {
  const std::string hero = "artemis_archer";  // her skill needs somebody to hit
  Ally& first = Send(hero, 2);
  Ally& second = Send(hero, 3);
  allies().StandbyAllies();
  EXPECT_FALSE(allies().CanCastSkill(Card(hero)));
  battle.RunSeconds(5.1);
  EXPECT_FALSE(allies().CanCastSkill(Card(hero))) << "nobody is there";
  Enemy& enemy = SendEnemy(6);
  monsters().StandbyEnemies();
  ASSERT_TRUE(allies().CanCastSkill(Card(hero)));

  // Set before the cast, and for the first archer only. The second one gives the full cooldown to
  // compare with: if hers is 10 seconds, the first has 10 * 0.8 = 8. That both are running shows
  // that one cast reached both.
  first.stat.UpdateStat(StatType::stat_unit_skill_cooldown_time_dec_per, 20);
  allies().CastSkill(Card(hero).index_num);
  float wait = second.sk->GetActiveSkill()->cooldown->remain();
  EXPECT_NEAR(first.sk->GetActiveSkill()->cooldown->remain(), wait * 0.8, 0.01);
  EXPECT_FALSE(allies().CanCastSkill(Card(hero)));
  battle.RunSeconds(3);
  EXPECT_LT(enemy.stat.hp(), enemy.stat.hpMax());
}

TEST_F(ForcesTest, WhoIsHeldKeepsHisSkillUntilHeIsFree) {
  const std::string hero = "knut_warrior";
  Ally& held = Send(hero, 2);
  battle.RunSeconds(5.1);
  held.hit.ccStun.CrowdControl(3);
  EXPECT_FALSE(allies().CanCastSkill(Card(hero)));

  Ally& free = Send(hero, 4);
  battle.RunSeconds(0.1);
  // The newcomer would still have to wait for his skill, so his cooldown is ended by hand. The
  // held one has about 2.9 of his 3 seconds left and can't take part in the cast.
  free.sk->GetActiveSkill()->cooldown->End();
  EXPECT_TRUE(allies().CanCastSkill(Card(hero)));
  allies().CastSkill(Card(hero).index_num);
  EXPECT_EQ(free.stateType, MachineStateType::attack);
  EXPECT_FALSE(allies().CanCastSkill(Card(hero))) << "a second time";
  battle.RunSeconds(3);
  EXPECT_TRUE(allies().CanCastSkill(Card(hero))) << "he hasn't lost it";
}

TEST_F(ForcesTest, InTheEndlessModeTooACastGoesOffOnceAndHealersWalkOn) {
  // This leaves the stage that the fixture entered, so the waves have to be stopped and the speed
  // set once more.
  battle.Enter(101001, PartType::mode_endless);
  WaveController::instance->StopWave();
  battle.game().SetGameSpeed(GameSpeedType::normal);
  for (const ItemConfigItem& card : GetConfig<ItemConfig>()) {
    const auto* skills = GetConfig<ItemSkillGroupConfig>().GetConfig(card.index_name);
    if (card.ally_unit_detail_ref == NONE_STR || !skills || skills->GetUnitActiveSkill() == NONE_STR) continue;
    allies().LoadAlly();
    MonsterController::instance->LoadMonster();
    UnitBase& hero = allies().SpawnAlly({.item_index = card.index_name, .pos = {4, 0}});
    for (int i = 0; i < 3; ++i) {
      Enemy& enemy = SendEnemy(5 + static_cast<float>(i));
      // With so much health the three outlast the ten seconds, so that a skill that went off again
      // would still find somebody to hit.
      enemy.stat.UpdateStat(StatType::stat_buff_hp_max, 1e9);
      enemy.stat.SetHP(1e9);
      enemy.StandBy();
    }
    allies().CastSkill(card.index_num);
    battle.RunSeconds(4);
    // One cast may count several blows, so the number itself is free. It only has to be above 0
    // after 4 seconds and unchanged after 6 more.
    const int blows = hero.sk->GetActiveSkill()->useCount;
    EXPECT_GT(blows, 0) << card.index_name;
    battle.RunSeconds(6);
    EXPECT_EQ(hero.sk->GetActiveSkill()->useCount, blows) << card.index_name;
  }
  allies().LoadAlly();
  MonsterController::instance->LoadMonster();
  SendEnemy(20).StandBy();
  Ally& healer = Send("human_fairy", 4);
  battle.RunSeconds(5);
  EXPECT_GT(healer.GetCharPosition().x, 6);
}

TEST_F(ForcesTest, ACrowdOnOneSpotShowsFourOfItsKind) {
  std::vector<Enemy*> crowd;
  for (int i = 0; i < 6; ++i) crowd.push_back(&SendEnemy(10));
  auto hidden = [&] {
    return std::count_if(crowd.begin(), crowd.end(), [](Enemy* one) { return !one->isSkeletonActive; });
  };
  Subscriptions dizzy;
  for (Enemy* enemy : crowd)
    CombatVFXController::ShowAura("", VFXCategoryType::se_stun,
                                  &enemy->GetTransformCharacter(CharacterPartType::above_head), dizzy);
  monsters().StandbyEnemies();
  battle.RunSeconds(0.1);
  EXPECT_EQ(hidden(), 0) << "they don't fight";
  EXPECT_EQ(FindShown("se_stun").size(), 6u);
  // The state is set directly, without a real fight, because thinning out a crowd depends on it:
  // the same six on the same spot were fully shown while they stood by.
  for (Enemy* enemy : crowd) enemy->stateType = MachineStateType::attack;
  battle.RunSeconds(0.1);
  EXPECT_EQ(hidden(), 2);
  EXPECT_FALSE(crowd[0]->isSkeletonActive);
  EXPECT_FALSE(crowd[0]->shadowPlayer->object().IsActive());
  EXPECT_EQ(FindShown("se_stun").size(), 4u) << "nobody sees stars over nobody";
  crowd[0]->SetCharPosition({2, 0});
  battle.RunSeconds(0.1);
  EXPECT_TRUE(crowd[0]->isSkeletonActive);
  EXPECT_TRUE(crowd[0]->aboveHPTransform->Children().front()->Get<Emitter>()->IsAlive());
  EXPECT_EQ(hidden(), 2);
}

TEST_F(ForcesTest, WhoComesTogetherWalksSideBySideAtAnySpeed) {
  battle.game().SetGameSpeed(GameSpeedType::very_fast);
  std::vector<Ally*> sent;
  for (int i = 0; i < 5; ++i) sent.push_back(&Send("human_sword", 0));
  // One single frame has to be enough to spread them. At the highest speed it is worth three times
  // as much, 0.15 seconds of battle, so they would be well on their way if the files were given
  // out later.
  battle.world.Frame(0.05);
  std::set<int> files;
  for (const Ally* unit : sent) files.insert(unit->file);
  EXPECT_GT(files.size(), 1u);
}
