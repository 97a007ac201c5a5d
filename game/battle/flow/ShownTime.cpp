/*
 * Runs waits and animations on the clock's frame time, but holds them while a battle is paused:
 * Delta then gives 0, and Seconds pushes its end further away.
 */
#include "game/battle/flow/ShownTime.h"

#include "engine/core/Clock.h"
#include "game/battle/flow/GameController.h"

/// What comes up at its end pauses it too, and whoever fell last still goes.
bool ShownTime::StandsStill() {
  // Without a GameController nothing can pause, so time runs on.
  const auto game = GameController::instance;
  return game && !game->IsOver() && game->StandsStill();
}

float ShownTime::Delta() { return StandsStill() ? 0 : Clock::Delta(); }

Task<> ShownTime::Seconds(double seconds) {
  co_await Until([end = Clock::Now() + seconds]() mutable {
    // A wait of 3 seconds with a pause of 2 in it ends after 5.
    if (StandsStill()) end += Clock::Delta();
    return Clock::Now() >= end;
  });
}

static Task<> Run(double seconds, Ease ease, std::function<void(float)> set, std::function<void()> done) {
  // With a length of 0 the loop is skipped, so nothing is divided by 0, and set(1) and done()
  // follow at once.
  for (double passed = 0; passed < seconds; passed += ShownTime::Delta()) {
    set(Eased(ease, static_cast<float>(passed / seconds)));
    co_await Frames(1);
  }
  set(1);
  if (done) done();
}

void ShownTime::Animate(Subscriptions& group, double seconds, Ease ease, std::function<void(float)> set,
                        std::function<void()> done) {
  Bound(group, Run(seconds, ease, std::move(set), std::move(done)));
}
