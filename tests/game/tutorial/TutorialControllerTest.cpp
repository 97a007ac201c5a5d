/*
 * Checks the rules by which tutorials begin, advance, end and are remembered. Most tests call
 * TutorialController directly: TrySetupTutorial picks a tutorial for a place, progress calls feed
 * it, and InProgress tells in one short string what it waits for. A tutorial's steps first wait
 * for an event and then go through the lines of their script, if they have one. The last two tests
 * run the real scenes, to see the first battle open and the popup after a win stay.
 */
#include "engine/core/Loop.h"
#include "game/app/Game.h"
#include "game/app/GameReloader.h"
#include "game/app/PopupManager.h"
#include "game/battle/result/PopupCompleteNormalMode.h"
#include "game/data/GuideEnums.h"
#include "game/data/ItemConfig.h"
#include "game/data/TutorialCustomConfig.h"
#include "game/data/TutorialScriptConfig.h"
#include "game/meta/DeckController.h"
#include "game/meta/RewardController.h"
#include "game/meta/StageController.h"
#include "game/meta/TutorialController.h"
#include "game/state/DeckModel.h"
#include "game/state/TutorialModel.h"
#include "tests/game/battle/TestBattle.h"
#include "tests/game/meta/RulesTest.h"

namespace {

using namespace TutorialController;
using Place = TutorialOpenContentType;
using OpenType = TutorialScriptOpenType;

class Tutorials : public RulesTest {
 protected:
  // The shipped tutorials must count as unseen, or the tests that start them by place would find
  // nothing to begin.
  Tutorials() { player.KnowsNoTutorial(); }

  /// At a place of its own: a wait of three seconds, a click and a pointer, then a step that needs nothing.
  void AddTutorial(const std::string& custom = NONE_STR) {
    player.tables.Add(
        TutorialScriptConfigItem{.index_group = "lines",
                                 .attributes = {{.step = 0, .script_action_type = ScriptActionType::none},
                                                {.step = 1, .script_action_type = ScriptActionType::click},
                                                {.step = 2, .script_action_type = ScriptActionType::highlight}}});
    player.tables.Add(TutorialConfigItem{.index = "added",
                                         .custom_ref = custom,
                                         .attributes = {{.step = 0,
                                                         .open_content_type = Place::achievement_popup,
                                                         .script_open_type = OpenType::wait_time,
                                                         .script_open_value = "3",
                                                         .script_ref = "lines"},
                                                        {.step = 1, .script_open_type = OpenType::none}}});
  }

  // Being a member of the derived class, this is destroyed before what RulesTest holds.
  Subscriptions subs;
};

/// What the tutorial waits for: "event 0", "line 1"; nothing when it is over.
std::string InProgress() {
  auto step = TryGetCurrentStep();
  if (!step) return "";
  return fmt::format("{} {}", step->IsCurrentStepAreScript() ? "line" : "event", step->TryGetStepInProgress()->step);
}

TEST_F(Tutorials, OnlyWhatItWaitsForCounts) {
  AddTutorial();
  ASSERT_TRUE(TrySetupTutorial(Place::achievement_popup));
  // It holds while the event is awaited and lets go once the lines have begun.
  EXPECT_TRUE(IsHolding());
  // Set writes the progress and Update adds to it: 2 here and 1 further down make the 3 that the
  // step asks for. The click and the food event between them must count for nothing.
  SetTutorialProgress(OpenType::wait_time, 2);
  UpdateTutorialProgress(ScriptActionType::click, 1);
  UpdateTutorialProgress(OpenType::food_skill_enable, 3);
  EXPECT_EQ(InProgress(), "event 0");
  UpdateTutorialProgress(OpenType::wait_time, 1);
  EXPECT_EQ(InProgress(), "line 1");
  EXPECT_FALSE(IsHolding());
  UpdateTutorialProgress(ScriptActionType::highlight, 1);
  UpdateTutorialProgress(OpenType::user_click, 1);
  EXPECT_EQ(InProgress(), "line 1");
  UpdateTutorialProgress(ScriptActionType::click, 1);
  EXPECT_EQ(InProgress(), "line 2");
  EXPECT_FALSE(IsTutorialComplete());
  // This ends the last line of step 0. Step 1 has neither an event nor a script, so the tutorial
  // is over in the same call.
  UpdateTutorialProgress(ScriptActionType::highlight, 1);
  EXPECT_EQ(InProgress(), "");
  EXPECT_TRUE(IsTutorialComplete());
}

TEST_F(Tutorials, TellOfAnotherPlaceAndOfWhatTheyWaitFor) {
  AddTutorial();
  ASSERT_TRUE(TrySetupTutorial(Place::achievement_popup));
  int told = 0, watched = 0;
  SubscribeTutorialNotify(subs, [&told] { ++told; });
  // Counted from here, because subscribing may itself have called the function.
  const int before = told;
  for (const Place place : {Place::content_upgrade, Place::content_upgrade, Place::first_battle})
    SetCurrentContentType(place);
  // Three calls, but two changes: naming content_upgrade a second time tells nobody.
  EXPECT_EQ(told, before + 2);
  Subscriptions watcher;
  const auto watch = [&watched](Subscriptions&) { ++watched; };
  // The watcher is set up when its event is the one awaited. For user_click it must not even be
  // called, which is why the count ends at 1.
  EXPECT_FALSE(TrySetupProgress(OpenType::user_click, watcher, watch));
  EXPECT_TRUE(TrySetupProgress(OpenType::wait_time, watcher, watch));
  EXPECT_EQ(watched, 1);
}

TEST_F(Tutorials, BeginWhereTheyBelong) {
  struct Case {
    Place place;
    // A location of -1 names no particular stage: stage_battle_story_mode begins the same tutorial
    // with it as with 101001.
    int location;
    std::string begins;
    // Events listed here rule out a tutorial that would otherwise begin, as enter_stage does for
    // the first story battle.
    std::vector<OpenType> ignored = {};
  };
  const Case cases[] = {
      {Place::first_battle, -1, "first_battle"},
      {Place::content_chapter, -1, "first_stage"},
      {Place::stage_battle_story_mode, 101001, "stage_1_1_tutorial_01"},
      {Place::stage_battle_story_mode, 101001, "", {OpenType::enter_stage}},
      {Place::stage_battle_story_mode, -1, "stage_1_1_tutorial_01"},
      {Place::stage_clear_screen, 101004, "first_call"},
      {Place::stage_clear_screen, 101002, ""},
      {Place::stage_battle_event_frozen, 101001, "frost_peak"},
      {Place::stage_battle_event_frozen, 101002, ""},
      {Place::content_endless, -1, ""},
  };
  for (const Case& one : cases) {
    SCOPED_TRACE(fmt::format("{} {}", EnumName(one.place), one.location));
    EXPECT_EQ(TrySetupTutorial(one.place, one.location, one.ignored), !one.begins.empty());
    EXPECT_EQ(tutorialIndexRx.Get(), one.begins);
    // Both are needed between cases: the record would keep a tutorial from coming twice, and one
    // still running would keep out the next.
    GetPlayerModel<TutorialModel>().tutorialCompleted.Clear();
    RemoveTutorial();
  }
  // The record has just been cleared, so it is the place in the story that keeps the first battle
  // from beginning now.
  StageController::SetLocation(PartType::mode_story, 101002);
  EXPECT_FALSE(TrySetupTutorial(Place::first_battle));
}

TEST_F(Tutorials, OneAtATimeAndEachOnce) {
  EXPECT_TRUE(ContainTutorialHere(Place::content_chapter));
  EXPECT_FALSE(InTutorial());
  ASSERT_TRUE(TrySetupTutorial(Place::content_chapter));
  // Refused merely because another one is running; the same call succeeds at the end of the test.
  EXPECT_FALSE(TrySetupTutorial(Place::stage_battle_infinity_mode));

  // The program ends in its middle.
  RemoveTutorial();
  player.Start();
  // It was never finished, yet it doesn't come back after the restart: having begun is enough to
  // be remembered.
  EXPECT_FALSE(ContainTutorialHere(Place::content_chapter));
  EXPECT_FALSE(TrySetupTutorial(Place::content_chapter));
  EXPECT_TRUE(TrySetupTutorial(Place::stage_battle_infinity_mode));
}

TEST_F(Tutorials, ItsDeckIsHandedOutOnce) {
  TutorialCustomConfigItem custom{.index_id = "deck", .tutorialType = TutorialType::deck_setting};
  const std::string knight = "item_unit_unitcard_hercules_warrior_01";
  // Slot 2 gets a unit and the other slots are left as they are by default, so one unit in all is
  // expected afterwards.
  custom.decks[2].deck_unit_id = knight;
  player.tables.Add(custom);
  AddTutorial("deck");
  auto& decks = GetPlayerModel<DeckModel>();
  auto units = [&] { return decks.GetTotalUnitUsed(decks.SelectedDeck()); };

  // Whoever follows it may answer at once.
  SubscribeTutorialNotify(subs, [] {
    SetTutorialProgress(OpenType::wait_time, 3);
    UpdateTutorialProgress(ScriptActionType::click, 1);
    UpdateTutorialProgress(ScriptActionType::highlight, 1);
  });
  // The subscriber answers everything within this call, so the tutorial is already complete when
  // it returns. The deck must have been handed out all the same.
  ASSERT_TRUE(TrySetupTutorial(Place::achievement_popup));
  ASSERT_TRUE(IsTutorialComplete());
  EXPECT_EQ(decks.GetDeckItemValue(decks.SelectedDeck(), 2), GetRow<ItemConfig>(knight).index_num);
  EXPECT_EQ(units(), 1);

  // The deck is emptied by hand. If completing the tutorial handed it out again, the count below
  // would be 1.
  DeckController::UnEquipAllDeck(decks.SelectedDeck(), true);
  UpdateTutorialProgress(OpenType::clear_stage, 101001);
  CompleteTutorial();
  EXPECT_EQ(units(), 0);
}

TEST_F(Tutorials, AStepWaitsForTreasuresThatCanBeClaimed) {
  ASSERT_TRUE(TrySetupTutorial(Place::stage_clear_screen, 101009));
  while (InProgress() != "event 2") ContinueTutorial();
  EXPECT_EQ(TryGetPreviousAttributeStep()->script_open_type, OpenType::notification_enable);
  EXPECT_FALSE(TryAutoUpdateTutorialProgress());
  for (int treasure = 1; treasure <= 3; ++treasure)
    RewardController::Reward(fmt::format("item_treasure_0101_{}", treasure), 1);
  EXPECT_TRUE(TryAutoUpdateTutorialProgress());
  EXPECT_EQ(InProgress(), "line 0");
}

TEST(FirstTutorial, OpensItsBattleAtTheFirstStartOnly) {
  TestPlayer player;
  player.KnowsNoTutorial();
  StartGame();
  player.world.RunUntil([] { return CurrentScene() == "9-tutorial-battle-scene"; });
  // Event 0 has already been passed by the time the battle scene is there.
  EXPECT_EQ(InProgress(), "event 1");

  GameReloader::instance->Reload();
  player.world.RunUntil([] { return CurrentScene() == "4-menu"; });
  // Another tutorial may well be running in the menu, so the test asks just that it isn't this
  // one.
  EXPECT_NE(tutorialIndexRx.Get(), "first_battle");
}

TEST(StageTutorial, HoldsTheWayToTheNextStage) {
  TestBattle battle;
  battle.player.KnowsNoTutorial();
  battle.Enter(101001);
  battle.RunSeconds(5);  // the battle has a tutorial too, which would come first
  // Set before the win, since it is the way on to the next stage that the tutorial has to hold up.
  battle.game().isBreakthroughRx = true;
  battle.HitTower(TeamType::enemy);
  battle.RunUntil(IsTutorialScript, 60);
  EXPECT_EQ(tutorialIndexRx.Get(), "after_first_win");
  // Nobody answers the tutorial during these 15 seconds, so the popup of the win must still be
  // open.
  battle.RunSeconds(15);
  EXPECT_TRUE(PopupManager::instance->GetPopup<PopupCompleteNormalMode>());
}

}  // namespace
