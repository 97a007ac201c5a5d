/*
 * Checks the dialogue of the tutorials tap by tap: which taps lead on, what it waits for, what
 * skipping leaves behind, and how it shares the screen with other popups. The tests in the menu
 * begin the tutorial themselves through Dialogue::Begin; ResultDialogue begins that of a won stage
 * in the same menu, with a button of its own in place of the result's widgets. The last test runs
 * the real first battle, where the dialogue also has to hold the fight. Progress is read from the
 * target of the current line.
 */
#include "engine/app/Script.h"
#include "engine/draw/Stage.h"
#include "game/app/PopupManager.h"
#include "game/battle/flow/GameController.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/GuideEnums.h"
#include "game/meta/TutorialController.h"
#include "game/tutorial/PopupDialogue.h"
#include "game/ui/guide/PopupGameTip.h"
#include "game/ui/tutorial/TutorialBoxController.h"
#include "game/ui/tutorial/TutorialItemPresenter.h"
#include "tests/game/ui/MenuTest.h"

namespace {

using namespace TutorialController;

class Dialogue : public MenuTest {
 protected:
  // MenuTest is built before this, while the tutorials still count as known. So none is in the
  // way, and a test begins one when it is ready.
  Dialogue() { player.KnowsNoTutorial(); }

  void Begin() {
    EXPECT_TRUE(TrySetupTutorial(TutorialOpenContentType::content_chapter));
    EXPECT_EQ(tutorialIndexRx.Get(), "first_stage");
    world.Play("until PopupDialogue\nwait 1");
  }
  /// In the middle of the screen; it counts its clicks.
  void AddWidget(const std::string& types, const std::string& more = "") {
    // The attributes in more go to the button, those in types to the presenter that lets a
    // tutorial find it. Clicks add up in pressed.
    Object& widget = world.Make(fmt::format(
        R"(<button name="lit" size="200 100" {}><TutorialItemPresenter types="{}"/></button>)", more, types));
    widget.Get<Button>()->onClick.Subscribe(subs, [this] { ++pressed; });
  }
  // Without a line this gives all_screen, so a check that the target is no longer some widget also
  // holds once the tutorial is over.
  static TutorialTargetNameType Target() {
    const auto* line = TryGetCurrentLine();
    return line ? line->target_ui_name_type : TutorialTargetNameType::all_screen;
  }
  static bool IsOpen() { return static_cast<bool>(PopupManager::instance->GetPopup<PopupDialogue>()); }

  int pressed = 0;
};

TEST_F(Dialogue, LeadsThroughTheWidgetsIntoTheFirstStage) {
  Begin();
  EXPECT_TRUE(FindShown("MessageBoxItem").empty());
  ASSERT_TRUE(world.Play("tap btnContinue\nwait 0.5"));
  EXPECT_EQ(Target(), TutorialTargetNameType::button_stage_chap1_stage1);
  // Neither the back key nor the button for going on gets past a line that points at a widget.
  ASSERT_TRUE(world.Play("until MessageBoxItem\nkey back\nwait 0.1\ntap btnContinue\nwait 0.1"));
  EXPECT_EQ(Target(), TutorialTargetNameType::button_stage_chap1_stage1) << "only the widget itself goes on";

  ASSERT_TRUE(world.Play("tap ItemStageStory[0]/btnStage\nwait 0.5"));
  EXPECT_FALSE(IsOpen()) << "nothing to say until a second has passed";
  // Half a second has passed already, so the next line must come within one more.
  ASSERT_TRUE(world.Play("until PopupDialogue 1\nwait 0.2\ntap btnStart\nwait 0.1"));
  EXPECT_TRUE(IsTutorialComplete());
  EXPECT_FALSE(IsOpen());
}

TEST_F(Dialogue, AStepCanWaitForAClick) {
  // It has no types, so no line points at it: it is just some button to click, set aside from the
  // middle.
  AddWidget("", "y=\"400\"");
  // The loaded row is changed in place: its second step then waits for the event of the round,
  // first a click anywhere, then the button of the menu.
  auto& row = const_cast<TutorialConfigItem&>(GetRow<TutorialConfig>("first_stage"));
  for (auto [event, button] :
       {std::pair(TutorialScriptOpenType::user_click, "lit"), {TutorialScriptOpenType::home_button, "tab_battle"}}) {
    row.attributes[1].script_open_type = event;
    // The round before has finished this tutorial, and it wouldn't begin again unless forgotten.
    player.KnowsNoTutorial();
    Begin();
    ASSERT_TRUE(world.Play("tap btnContinue\nuntil MessageBoxItem\ntap ItemStageStory[0]/btnStage\nwait 2"));
    // Two seconds without a dialogue show that the step waits for its event and not for time.
    EXPECT_FALSE(IsOpen()) << EnumName(event);
    ASSERT_TRUE(world.Play(fmt::format("tap {}\nuntil PopupDialogue 1\nwait 1\ntap btnSkip\nwait 0.5", button)));
    ASSERT_TRUE(world.Play("key back\nwait 0.5"));
  }
}

TEST_F(Dialogue, SkippingEndsItAndFreesTheMenu) {
  Begin();
  ASSERT_TRUE(world.Play("tap btnContinue\nwait 0.1\ntap btnSkip\nwait 0.5"));
  EXPECT_TRUE(IsTutorialComplete());
  EXPECT_FALSE(IsOpen());
  EXPECT_EQ(CurrentScene(), "4-menu");
  // A lit widget is drawn at this order, above the dialogue. One that kept it after the skip would
  // go on lying over the menu.
  for (auto* sorting : Menu().object().Parent()->GetBelow<Sorting>())
    EXPECT_NE(sorting->order, TutorialItemPresenter::HIGHLIGHT_ORDER_INTEGER);
  EXPECT_TRUE(world.Play("tap btnSetting\nuntil PopupSettingMenu"));
}

TEST_F(Dialogue, WaitsUntilWhatWasOpenIsClosed) {
  ASSERT_TRUE(world.Play("key back\nuntil PopupQuitGame"));
  TrySetupTutorial(TutorialOpenContentType::content_chapter);
  // Time enough for the dialogue to open if the other popup didn't hold it back.
  ASSERT_TRUE(world.Play("wait 1"));
  EXPECT_FALSE(IsOpen());
  EXPECT_TRUE(world.Play("key back\nuntil PopupDialogue"));
}

TEST_F(Dialogue, StaysAboveWhatOpensLater) {
  Begin();
  // Opened while the dialogue is already up. The taps below must reach the dialogue first, and the
  // popup once the dialogue has been skipped.
  PopupManager::instance->OpenPopup<PopupGameTip>().Detach();
  ASSERT_TRUE(world.Play("until PopupGameTip\nwait 0.5\ntap btnContinue\nwait 0.1"));
  EXPECT_EQ(Target(), TutorialTargetNameType::button_stage_chap1_stage1);
  ASSERT_TRUE(world.Play("tap btnSkip\nwait 0.5\ntap PopupGameTip/lCloseBtn\nwait 0.5"));
  EXPECT_FALSE(PopupManager::instance->GetPopup<PopupGameTip>());
}

// In the result of a battle: a line to look at, then one to press.
class ResultDialogue : public Dialogue {
 protected:
  // Stands in for Begin of the base in the tests of this class. The tutorial is set up for the
  // stage and then told that this stage was cleared, with the same number both times.
  void Begin() {
    EXPECT_TRUE(TrySetupTutorial(TutorialOpenContentType::stage_clear_screen, 101001));
    UpdateTutorialProgress(TutorialScriptOpenType::clear_stage, 101001);
    world.Play("until PopupDialogue\nwait 0.1");
  }
};

TEST_F(ResultDialogue, WhatThePlayerOnlyLooksAtIsntPressed) {
  // One button serves both lines, so the same counter shows that the first line swallows the click
  // and the second lets it through.
  AddWidget("starpiece_reward_icon button_clear_page_home");
  Begin();
  ASSERT_TRUE(world.Play("until MessageBoxItem\ntap MessageBoxItem/btnHighlight\nwait 0.4"));
  EXPECT_EQ(pressed, 0);
  EXPECT_EQ(Target(), TutorialTargetNameType::button_clear_page_home);
  ASSERT_TRUE(world.Play("tap lit\nwait 0.1"));
  EXPECT_EQ(pressed, 1);
  EXPECT_NE(Target(), TutorialTargetNameType::button_clear_page_home);
}

TEST_F(ResultDialogue, ATapAnywherePassesWhatIsntThere) {
  // The first line's widget doesn't exist at all, and the second one's can't be pressed; both must
  // be passable.
  AddWidget("button_clear_page_home", R"(interactable="false")");  // nobody could press it
  Begin();
  ASSERT_TRUE(world.Play("tap 600 200\nwait 0.1"));
  EXPECT_EQ(Target(), TutorialTargetNameType::starpiece_reward_icon) << "it may still come in";
  // Once the line has waited in vain and shows objAlly, the same tap leads on.
  ASSERT_TRUE(world.Play("until objAlly 2\ntap 600 200"));
  EXPECT_EQ(Target(), TutorialTargetNameType::button_clear_page_home);
  // The second line needs its wait too, here 1.1 seconds.
  ASSERT_TRUE(world.Play("wait 1.1\ntap 600 200\nwait 0.1"));
  EXPECT_NE(Target(), TutorialTargetNameType::button_clear_page_home);
}

TEST(BattleDialogue, HoldsTheBattleAndSkippingLeavesIt) {
  TestPlayer player;
  player.KnowsNoTutorial();
  TestWorld& world = player.world;
  StartGame();
  world.RunUntil([] { return CurrentScene() == "9-tutorial-battle-scene" && GameController::instance; });
  world.Play("until PopupDialogue\nwait 1");
  // Refers into the battle's controller, so it mustn't be read after the skip, which leaves the
  // battle.
  const auto& paused = GameController::instance->isGamePausedRx();
  EXPECT_TRUE(paused.Get());
  // Two lines are answered, and the battle runs until the next one comes.
  ASSERT_TRUE(world.Play("tap btnContinue\nwait 0.1\ntap btnContinue"));
  EXPECT_FALSE(paused.Get()) << "all is said for now";
  ASSERT_TRUE(world.Play("until PopupDialogue\nwait 0.3\ntap 786 470\nwait 1"));
  EXPECT_TRUE(InTutorial()) << "a moment ago the battle's speed lay there";
  ASSERT_TRUE(world.Play("tap btnSkip"));
  // Skipping in the first battle leads out to the map and doesn't leave the player in the fight.
  EXPECT_TRUE(world.RunUntil([] { return CurrentScene() == "4-menu"; }));
  EXPECT_FALSE(InTutorial());
}

}  // namespace
