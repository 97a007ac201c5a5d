/*
 * Walks the stage list through story chapters and another mode, and checks that story mode comes
 * back at the chapter where it was left.
 */
#include "game/devtools/list/StageList.h"
#include "tests/game/battle/TestBattle.h"

TEST(StageListTest, GoesWithTheMapAndKeepsItsPlaceWhileAnotherModeIsShown) {
  TestBattle game;
  game.world.Play("until btnStoryMode 10");
  StageList::Open();
  // Going back from part 3, chapter 1 crosses into the part before, to its chapter 5.
  game.world.Play(
      "wait 0.1\ntap StageList/ItemPartTitle[2]\nwait 0.1\nexpect StageList/txtPart Part 3, chapter 1\n"
      "tap StageList/btnPrevious\nwait 0.1\nexpect StageList/txtPart Part 2, chapter 5\n"
      "tap ItemPartMode[4]\nwait 0.1\nexpect StageList/txtChapter Fairground\n"
      "tap StageList/btnNext\nwait 0.1\nexpect StageList/txtChapter Midnight Parade\n"
      "tap ItemPartMode[0]\nwait 0.1\nexpect StageList/txtPart Part 2, chapter 5");
  EXPECT_EQ(MenuController::instance->selectedMapRx().Get(), (MapChapter{PartType::mode_story, 2, 5}));
}
