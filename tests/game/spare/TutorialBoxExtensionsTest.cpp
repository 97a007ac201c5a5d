/*
 * Checks when a tutorial's message box counts as present and when the box of a next step is
 * skipped. The first test plays the tutorial by script, the second compares pairs of targets.
 */
#include "engine/app/Script.h"
#include "game/meta/TutorialController.h"
#include "game/spare/TutorialBoxExtensions.h"
#include "tests/game/ui/MenuTest.h"

using namespace TutorialBoxExtensions;

TEST_F(MenuTest, TheTutorialsBoxIsThereOnceItWasNeeded) {
  player.KnowsNoTutorial();
  ASSERT_TRUE(TutorialController::TrySetupTutorial(TutorialOpenContentType::content_chapter));
  ASSERT_TRUE(world.Play("until PopupDialogue\nwait 1"));
  EXPECT_FALSE(ContainMessageBox());
  ASSERT_TRUE(world.Play("tap btnContinue\nuntil MessageBoxItem\ntap btnSkip\nwait 0.5"));
  // Still true after btnSkip was tapped.
  EXPECT_TRUE(ContainMessageBox());
}

TEST(TutorialBoxExtensionsTest, OnlyUnitsInBattleAreNotPointedAtTwice) {
  using Target = TutorialTargetNameType;
  auto skips = [](Target last, Target next) { return SkipShowingBox(last, {.target_ui_name_type = next}); };
  // Skipping takes both: the same target twice, and a unit slot in battle.
  EXPECT_TRUE(skips(Target::button_battle_unit_slot, Target::button_battle_unit_slot));
  EXPECT_FALSE(skips(Target::all_screen, Target::button_battle_unit_slot));
  EXPECT_FALSE(skips(Target::button_deck_slot, Target::button_deck_slot));
}
