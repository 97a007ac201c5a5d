/*
 * Checks that a tutorial shown during a battle moves on when the event it waits for comes, and not
 * before. Begin swaps the tutorial table for one made-up tutorial built from a list of events; the
 * tests then drive a TestBattle and look at InTutorial or StepNow. They enter the battle first and
 * call Begin afterwards. One parameterised test goes through the kinds of event, and the rest
 * cover pausing, game speed, winning, leaving and restarting.
 */
#include "game/battle/flow/AbilityController.h"
#include "game/battle/flow/AllyController.h"
#include "game/battle/flow/MercenaryController.h"
#include "game/battle/flow/TowerBase.h"
#include "game/battle/flow/TowerController.h"
#include "game/data/CastleSkillEnums.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/TutorialConfig.h"
#include "game/meta/StageController.h"
#include "game/meta/TutorialController.h"
#include "game/state/TutorialModel.h"
#include "tests/game/battle/TestBattle.h"

namespace {

using Await = TutorialScriptOpenType;

/// What a step of a battle can wait for, and how it comes about.
struct Awaited {
  // The rows of the table below fill these fields by position, so their order counts.
  Await event;
  std::string value = "1";
  std::function<void(TestBattle&)> bring = nullptr;  // nothing to do: it comes at once
  int inStory = 101005;                              // how far the player has come
};

void Feed(TestBattle& battle) { battle.game().GetStatTowerAlly().SetFood(1000); }
// The skill is captured by value, because the returned function runs after this call is over.
// Ending the cooldown spares the test the wait for it.
auto Ready(SkillType skill) {
  return [skill](TestBattle&) { AbilityController::instance->GetSkill(skill)->cooldown.End(); };
}
// Moving the player on to 107001 is what unlocks the skills. The rows that use this start from the
// default 101005, where the event must not have come yet.
void UnlockSkills(TestBattle&) { StageController::SetLocation(PartType::mode_story, 107001); }

// An event may stand here once, since its name becomes the name of the test and googletest refuses
// two alike. A row without a function is an event that already holds in a battle just entered; the
// others must not hold until their function has run.
const Awaited all[] = {
    {Await::enter_stage, "1,1,5"},
    {Await::enter_event_frozen_stage},
    {Await::wait_time, "5", [](TestBattle& battle) { battle.RunSeconds(5); }},
    {Await::user_tower_under_atk, "1", [](TestBattle& battle) { battle.HitTower(TeamType::team, 0.01); }},
    {Await::food_skill_enable, "1", Feed},
    {Await::unit_production_enable, "1", Feed},
    {Await::attack_skill_enable, "1", Ready(SkillType::basic_range_attack)},
    {Await::tornado_skill_enable, "1", Ready(SkillType::range_knockback), 107001},
    {Await::holy_sword_skill_enable, "1", Ready(SkillType::super_range_attack), 107001},
    {Await::holy_shield_skill_enable, "1", Ready(SkillType::defence), 107001},
    {Await::tornado_skill_unlock, "1", UnlockSkills},
    {Await::holy_sword_skill_unlock, "1", UnlockSkills},
    {Await::holy_shield_skill_unlock, "1", UnlockSkills},
    {Await::monster_spawn, "20", [](TestBattle& battle) { battle.Melee(20); }},
    {Await::ally_unit_spawn, "20", [](TestBattle& battle) { battle.Melee(20); }},
    {Await::unit_skill_enable, "1",
     [](TestBattle& battle) {
       AllyController::instance->SpawnAlly({.item_index = "item_unit_unitcard_hercules_warrior_01", .pos = {1, 0}});
       battle.RunSeconds(6);
     }},
    {Await::user_tower_hp_per, "50", [](TestBattle& battle) { battle.HitTower(TeamType::team, 0.6); }},
    {Await::enemy_tower_hp_per, "50", [](TestBattle& battle) { battle.HitTower(TeamType::enemy, 0.6); }},
    {Await::enemy_boss_kill_count, "1",
     [](TestBattle& battle) {
       // The kill is written straight into the count under the boss's index_num, so no boss has to
       // be fought.
       battle.game().cacheMonsterCount[GetRow<ItemConfig>("item_enemy_king_nither_evening").index_num] = 1;
     }},
    {Await::mercenary_enable, "1",
     [](TestBattle&) { MercenaryController::instance->UpdateProgress(MercenaryConditionType::kill_monster, 20); }},
};

/// Begins at once; then it waits for each of them.
void Begin(const std::vector<Awaited>& events) {
  constexpr auto place = TutorialOpenContentType::stage_battle;  // nothing else begins there
  TutorialConfigItem row{.index = "waits",
                         .tutorial_type = TutorialType::contents_tutorial,
                         .attributes = {{.step = 0, .open_content_type = place}}};
  // The number is the size before the push: step 0 is already there, so two events become steps 1
  // and 2.
  for (const Awaited& one : events)
    row.attributes.push_back({.step = static_cast<int>(row.attributes.size()),
                              .open_content_type = place,
                              .script_open_type = one.event,
                              .script_open_value = one.value});
  auto& table = CurrentConfigs().GetConfig<TutorialConfig>();
  // With the other rows gone, no other tutorial can be picked instead of this one.
  table.Clear();
  table.Add(std::move(row));
  // A failed ASSERT leaves Begin alone; the test that called it runs on.
  ASSERT_TRUE(TutorialController::TrySetupTutorial(place));
}

/// -1: none is left.
int StepNow() {
  Keep<TutorialController::Step> step = TutorialController::TryGetCurrentStep();
  return step ? step->main.step : -1;
}

class BattleTutorial : public testing::TestWithParam<Awaited> {};

}  // namespace

TEST_P(BattleTutorial, GoesOnWhenItsEventComes) {
  const Awaited& one = GetParam();
  TestBattle battle;
  StageController::SetLocation(PartType::mode_story, one.inStory);
  battle.Enter(101005);
  // Without this, food already in store could bring the two food events before Feed has run.
  battle.game().GetStatTowerAlly().SetFood(0);
  Begin({one});
  battle.world.RunFrames(3);
  // Both directions are checked: a row with a function must still be waiting after three frames,
  // and a row without one must be over by then.
  EXPECT_EQ(TutorialController::InTutorial(), one.bring != nullptr);
  if (one.bring) one.bring(battle);
  battle.world.RunFrames(2);
  EXPECT_FALSE(TutorialController::InTutorial());
}

INSTANTIATE_TEST_SUITE_P(All, BattleTutorial, testing::ValuesIn(all),
                         [](const auto& one) { return EnumName(one.param.event); });

TEST(BattleTutorialTime, IsThatOfTheBattle) {
  TestBattle battle;
  battle.Enter(101005);
  // The times below fit a speed of roughly 2.8 to 5. At three times, for example, 1.2 seconds
  // count as 3.6 and end the first wait, and one second more makes 6.6, past both waits.
  Begin({{Await::wait_time, "3"}, {Await::wait_time, "3"}});
  // The pause lasts as long as this holds it; Clear lets the battle go on.
  Subscriptions held;
  battle.game().Pause(held);
  battle.RunSeconds(10);
  EXPECT_EQ(StepNow(), 1) << "nothing passes while it is held";
  held.Clear();
  battle.game().SetGameSpeed(GameSpeedType::very_fast);
  battle.RunSeconds(1.2);
  EXPECT_EQ(StepNow(), 2);
  battle.RunSeconds(1);
  EXPECT_FALSE(TutorialController::InTutorial());
}

TEST(BattleTutorialTime, EndsWithTheBattle) {
  TestBattle battle;
  battle.Enter(101005);
  Begin({{Await::mercenary_enable, "1"}});
  // The mercenary event never comes here, so it is the end of the battle that must close the
  // tutorial.
  battle.HitTower(TeamType::enemy);
  EXPECT_FALSE(TutorialController::InTutorial());
}

TEST(BattleTutorialTime, ComesAgainWhenTheBattleWasLeftBeforeItsFirstWord) {
  TestBattle battle;
  // Taken off the completed list, this tutorial may begin again in the battle at 101008.
  GetPlayerModel<TutorialModel>().tutorialCompleted.Remove("skill_sword");
  StageController::SetLocation(PartType::mode_story, 101008);
  // The second round is the real check: had leaving early marked the tutorial as completed, it
  // would not begin again.
  for (const char* attempt : {"first", "second"}) {
    battle.Enter(101008);
    ASSERT_TRUE(battle.RunUntil(TutorialController::InTutorial)) << attempt;
    battle.GoToMenu();
    EXPECT_TRUE(battle.RunUntil([] { return !TutorialController::InTutorial(); })) << "others must not wait behind it";
  }
}

TEST(BattleTutorialTime, GoesOnInABattleThatBeginsAnew) {
  for (bool isLost : {false, true}) {
    TestBattle battle;
    battle.Enter(101005);
    Begin({{Await::mercenary_enable, "1"}});
    if (isLost) {
      battle.HitTower(TeamType::team);
      ASSERT_TRUE(battle.world.Play("until PopupLoseStage\nwait 1\ntap PopupLoseStage/btnRestart\nwait 0.1"));
    } else {
      battle.game().RestartStage().Detach();
    }
    battle.RunUntilLoaded();
    // Step 1 is the wait for the mercenary. A tutorial dropped by the restart would give -1.
    EXPECT_EQ(StepNow(), 1) << isLost;
  }
}
