/*
 * Plays whole battles from the menu and back by scripted taps, to show that repeated rounds leave
 * no objects, subscriptions, tasks or tweens over and that hasty presses start no additional
 * battle. A battle is entered from the menu, so each way out waits until the menu is back before
 * the next one begins. The leak counts are taken in the menu too, after whole rounds, so that
 * equal states are compared.
 */
#include "engine/app/Script.h"
#include "engine/core/Clock.h"
#include "engine/core/Task.h"
#include "engine/core/Tween.h"
#include "game/battle/flow/GameController.h"
#include "tests/game/ui/MenuTest.h"

namespace {

class RoundsTest : public MenuTest {
 protected:
  void Enter() {
    ASSERT_TRUE(world.Play("tap ItemStageStory[0]/btnStage\nwait 0.5\ntap btnStart\nuntil btnPause\nwait 6"));
  }
  /// One battle is left by the pause popup, one is lost, one is won.
  void FightThrice() {
    Enter();
    ASSERT_TRUE(world.Play("tap btnPause\nwait 0.5\ntap btnBackToHome\nuntil btnStoryMode\nwait 2"));
    Enter();
    GameController::instance->LoseStage();
    ASSERT_TRUE(world.Play("until PopupLoseStage\nwait 1\ntap btnHome\nuntil btnStoryMode\nwait 3"));
    Enter();
    GameController::instance->WinStage();
    auto isShown = [](const char* name) { return !FindShown(name).empty(); };
    // The box popup doesn't come after every win, so whichever of the two shows first decides
    // whether something must be closed before going on.
    world.RunUntil([&] { return isShown("PopupBoxSelection") || isShown("btnNextStage"); });
    if (isShown("PopupBoxSelection")) world.Play("wait 1\ntap PopupBoxSelection/lCloseBtn");  // with new stars
    ASSERT_TRUE(world.Play(
        "until btnNextStage\nwait 2\ntap btnHome\nuntil ContentSelectStagePresenter\nwait 1\nkey back\nwait 3"));
  }

  /// Presses there again and again, whatever lies there by then.
  void PressOnAndOn(const std::string& button, double seconds) {
    Object& object = *FindShown(button).at(0);
    // The place is worked out once, because the button may be gone after the first tap; later taps
    // still land on this point.
    const Vec2 at = object.ToWorld() * object.Area().Center();
    const std::string press = fmt::format("tap {} {}\n", at.x, at.y);
    // Play has to move the clock on, or this loop would not end.
    for (double end = Clock::Now() + seconds; Clock::Now() < end;) world.Play(press);
  }
};

TEST_F(RoundsTest, TenOfThemLeaveNothingBehind) {
  struct Living {
    int objects, subscriptions, tasks, tweens;
  };
  auto count = [] { return Living{World::LiveObjects(), LiveSubscriptions(), LiveTasks(), LiveTweens()}; };
  for (int round = 0; round < 2; ++round) FightThrice();  // the first win is another than all later ones
  const Living before = count();
  for (int round = 0; round < 10; ++round) FightThrice();
  const Living after = count();
  // Equality is asked for, not just an upper bound: ten rounds with three battles each must change
  // none of the counts.
  EXPECT_EQ(after.objects, before.objects);
  EXPECT_EQ(after.subscriptions, before.subscriptions);
  EXPECT_EQ(after.tasks, before.tasks);
  EXPECT_EQ(after.tweens, before.tweens);
}

TEST_F(RoundsTest, WhoPressesOnWhileItLoadsChangesNothing) {
  int battles = 0;
  GameController::OnEventLoadStage.Subscribe(subs, [&] { ++battles; });
  world.Play("tap ItemStageStory[0]/btnStage\nwait 0.5");
  PressOnAndOn("btnStart", 2);
  world.Play("until btnPause\nwait 1");
  EXPECT_EQ(battles, 1);
  world.Play("tap btnPause\nwait 0.5");
  // However many taps fall within the 0.4 seconds, one more load is expected, from 1 to 2.
  PressOnAndOn("btnRestart", 0.4);
  world.Play("until btnPause\nwait 1");
  EXPECT_EQ(battles, 2);
  world.Play("tap btnPause\nwait 0.5");
  PressOnAndOn("btnBackToHome", 0.5);
  world.Play("until btnStoryMode\nwait 2");
  EXPECT_EQ(battles, 2);
  EXPECT_EQ(CurrentScene(), "4-menu");
}

}  // namespace
