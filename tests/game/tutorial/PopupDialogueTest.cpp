#include "engine/draw/Stage.h"
#include "game/app/PopupManager.h"
#include "game/battle/flow/GameController.h"
#include "game/data/GuideEnums.h"
#include "game/meta/TutorialController.h"
#include "game/tutorial/PopupDialogue.h"
#include "game/ui/tutorial/TutorialBoxController.h"
#include "tests/game/ui/MenuTest.h"

namespace {

class Dialogue : public MenuTest {
 protected:
  Dialogue() {
    player.KnowsNoTutorial();
    TutorialController::canSpeak = true;
    EXPECT_TRUE(TutorialController::TrySetupTutorial(TutorialOpenContentType::content_chapter));
    EXPECT_EQ(TutorialController::tutorialIndexRx.Get(), "first_stage");
    PopupDialogue::Open();
    world.Play("until PopupDialogue\nwait 0.5");
  }
  ~Dialogue() override { TutorialController::canSpeak = false; }

  static TutorialTargetNameType Target() {
    const auto* line = TutorialController::TryGetCurrentLine();
    return line ? line->target_ui_name_type : TutorialTargetNameType::all_screen;
  }
  static bool IsOpen() { return static_cast<bool>(PopupManager::instance->GetPopup<PopupDialogue>()); }
};

TEST_F(Dialogue, LeadsThroughTheWidgetsIntoTheFirstStage) {
  EXPECT_FALSE(TutorialBoxController::instance->ContainMessageBox());
  ASSERT_TRUE(world.Play("tap btnContinue\nwait 0.5"));
  EXPECT_EQ(Target(), TutorialTargetNameType::button_stage_chap1_stage1);
  EXPECT_TRUE(TutorialBoxController::instance->ContainMessageBox());
  ASSERT_TRUE(world.Play("key back\nwait 0.1\ntap btnContinue\nwait 0.1"));
  EXPECT_EQ(Target(), TutorialTargetNameType::button_stage_chap1_stage1) << "only the widget itself goes on";

  ASSERT_TRUE(world.Play("tap ItemStageStory[0]/btnStage\nwait 1"));
  EXPECT_FALSE(IsOpen()) << "nothing to say until a second has passed";
  EXPECT_FALSE(TutorialController::enableDialogue);
  TutorialController::UpdateTutorialProgress(TutorialScriptOpenType::wait_time, 1);
  PopupDialogue::Open();
  ASSERT_TRUE(world.Play("until PopupDialogue\nwait 0.5\ntap btnStart\nwait 0.1"));
  EXPECT_TRUE(TutorialController::IsTutorialComplete());
  EXPECT_FALSE(IsOpen());
}

TEST_F(Dialogue, SkippingEndsItAndFreesTheMenu) {
  ASSERT_TRUE(world.Play("tap btnContinue\nwait 0.1\ntap btnSkip\nwait 0.5"));
  EXPECT_TRUE(TutorialController::IsTutorialComplete());
  EXPECT_FALSE(IsOpen());
  EXPECT_EQ(CurrentScene(), "4-menu");
  for (auto* sorting : Menu().object().Parent()->GetBelow<Sorting>()) EXPECT_LT(sorting->order, 8000);
  EXPECT_TRUE(world.Play("tap btnSetting\nuntil PopupSettingMenu"));
}

TEST_F(MenuTest, WhatThePlayerOnlyLooksAtIsntPressed) {
  using namespace TutorialController;
  canSpeak = true;
  player.KnowsNoTutorial();
  int pressed = 0;
  Object& widget = world.Make(R"(<button name="won" size="200 100"><TutorialItemPresenter btnHighlight="."
      types="starpiece_reward_icon button_clear_page_home"/></button>)");
  widget.Get<Button>()->onClick.Subscribe(subs, [&] { ++pressed; });
  EXPECT_TRUE(TrySetupTutorial(TutorialOpenContentType::stage_clear_screen, 101001));
  UpdateTutorialProgress(TutorialScriptOpenType::clear_stage, 101001);
  PopupDialogue::Open();
  ASSERT_TRUE(world.Play("until PopupDialogue\nwait 0.5\ntap won/btnHighlight\nwait 0.1"));
  EXPECT_EQ(pressed, 0);
  EXPECT_EQ(TryGetCurrentLine()->target_ui_name_type, TutorialTargetNameType::button_clear_page_home);
  ASSERT_TRUE(world.Play("tap won\nwait 0.1"));
  EXPECT_EQ(pressed, 1);
  EXPECT_FALSE(IsTutorialScript());
  canSpeak = false;
}

TEST(BattleDialogue, HoldsTheBattleAndSkippingLeavesIt) {
  using namespace TutorialController;
  canSpeak = true;
  TestPlayer player;
  player.KnowsNoTutorial();
  TestWorld& world = player.world;
  StartGame();
  world.RunUntil([] { return CurrentScene() == "9-tutorial-battle-scene" && GameController::instance; });
  world.RunSeconds(3);
  const auto& paused = GameController::instance->isGamePausedRx();
  EXPECT_FALSE(paused.Get());
  UpdateTutorialProgress(TutorialScriptOpenType::wait_time, 2);
  PopupDialogue::Open();
  ASSERT_TRUE(world.Play("until PopupDialogue\nwait 0.5"));
  EXPECT_TRUE(paused.Get());
  ASSERT_TRUE(world.Play("tap btnContinue\nwait 0.1\ntap btnContinue\nwait 0.1"));
  EXPECT_FALSE(paused.Get()) << "all is said for now";

  UpdateTutorialProgress(TutorialScriptOpenType::unit_production_enable, 1);
  PopupDialogue::Open();
  ASSERT_TRUE(world.Play("until PopupDialogue\nwait 0.5\ntap btnSkip"));
  EXPECT_TRUE(world.RunUntil([] { return CurrentScene() == "4-menu"; }));
  EXPECT_FALSE(InTutorial());
  canSpeak = false;
}

}  // namespace
