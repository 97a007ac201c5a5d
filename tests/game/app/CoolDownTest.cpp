/*
 * Checks the cooldown timers against a Clock that is stepped by hand, so a test takes no real
 * time. Pass() moves the clock on, and the tests compare the time left, the progress and the
 * finished state with values worked out beforehand. The clock is shared, so it is reset before a
 * timer that runs on it is made.
 */
#include <gtest/gtest.h>

#include "engine/core/Clock.h"
#include "game/app/CoolDown.h"

namespace {

// Goes in steps of at most 0.1 seconds. The limit of 1e-9 keeps the rounding left by the
// subtractions from adding one more tiny step.
void Pass(double seconds) {
  for (; seconds > 1e-9; seconds -= 0.1) Clock::Step(std::min(seconds, 0.1));
}

}  // namespace

TEST(CoolDown, KeepsItsShareThroughSpeedsAndPauses) {
  // The late start would show a time kept as float: near 100000 its steps are 1/128 second, far
  // coarser than the tolerance of 1e-5.
  for (double start : {0.0, 100000.0})
    for (float duration : {0.0f, 0.5f, 10.0f}) {
      SCOPED_TRACE(testing::Message() << duration << " s, clock at " << start);
      Clock::Reset(start);
      CoolDown timer(duration);
      float share = 0;
      for (int speed : {0, 1, 2, 3, 0, 1}) {
        timer.SpeedupCooldown(static_cast<float>(speed));
        EXPECT_NEAR(timer.Progress(), duration > 0 ? share : 1, 1e-5) << "a new speed changes nothing yet";
        // Each round lasts a twentieth of the duration. The speeds add up to 7, so the share ends
        // at 0.35, and a timer of 10 seconds has 6.5 left.
        Pass(duration / 20);
        share += static_cast<float>(speed) / 20;
        timer.PauseCooldown();
        Pass(30);
        EXPECT_EQ(timer.IsFinished(), duration == 0);
        timer.ResumeCooldown();
      }
      EXPECT_NEAR(timer.remain(), duration * (1 - share), 1e-5);
      Pass(duration);
      EXPECT_TRUE(timer.IsFinished());
      EXPECT_EQ(timer.Progress(), 1);
    }
}

TEST(CoolDown, CanBeShortenedAndEnded) {
  Clock::Reset();
  CoolDown timer(10);
  Pass(2);
  timer.ReduceCooldown(3);
  EXPECT_NEAR(timer.remain(), 5, 1e-5);
  // The percentage is of the whole 10 seconds, not of the 5 that are left: 5 - 2 = 3.
  timer.ReduceCooldownByPercent(0.2f);
  EXPECT_NEAR(timer.remain(), 3, 1e-5);
  timer.SpeedupCooldown(2);
  EXPECT_NEAR(timer.remain(), 1.5, 1e-5);
  EXPECT_NEAR(timer.GetDuration(), 5, 1e-5);
  timer.PauseCooldown();
  timer.ReduceCooldown(1);  // bought while the battle stands still
  timer.ResumeCooldown();
  EXPECT_NEAR(timer.remain(), 0.5, 1e-5);
  timer.End();
  EXPECT_TRUE(timer.IsFinished());
  timer.PauseCooldown();
  // The double speed outlasts the restart: 4 seconds become 2, and 1 of them passes.
  timer.Restart(4);
  Pass(1);
  EXPECT_NEAR(timer.remain(), 1, 1e-5) << "one that was over isn't paused";
}

TEST(CoolDown, OvercapCountsOnAfterItsEnd) {
  Clock::Reset();
  CooldownOvercap timer(10);
  Pass(12);
  EXPECT_TRUE(timer.IsFinished());
  EXPECT_NEAR(timer.remain(), -2, 1e-5);
  EXPECT_NEAR(timer.Progress(), 1.2, 1e-5);
  timer.PauseCooldown();
  Pass(5);
  // While paused it counts as cooling, although its time is long over.
  EXPECT_TRUE(timer.IsCooling());
  timer.ResumeCooldown();
  EXPECT_NEAR(timer.remain(), -2, 1e-5);
}

TEST(CoolDown, ManualMovesOnlyByHand) {
  CoolDownManual timer(0.75f);
  timer.ReduceCooldown(0.5f);
  EXPECT_TRUE(timer.IsCooling());
  // 0.25 - 0.3 would be below zero, but this kind stops at 0, unlike the overcap one.
  timer.ReduceCooldown(0.3f);
  EXPECT_TRUE(timer.IsFinished());
  EXPECT_EQ(timer.remain(), 0);
  EXPECT_THROW(timer.PauseCooldown(), std::exception);
}
