#include <ctime>

#include "engine/base/Files.h"
#include "game/services/TrustedClock.h"
#include "tests/game/state/TestPlayer.h"

TEST(TrustedClock, OnlyBelievesTheMachinesClockOnceAStart) {
  TestPlayer player;
  auto file = Files::Data() / "clock";
  TrustedClock::UseRealTime();
  EXPECT_LE(std::abs(TrustedClock::UtcNow().unixSeconds - std::time(nullptr)), 2);

  // As if the clock had stood elsewhere when the game first ran.
  std::string known = *Files::Read(file), start = known.substr(0, known.find(' ') + 1);
  Files::Write(file, start + "1000000000");
  TrustedClock::UseRealTime();
  EXPECT_LT(TrustedClock::UtcNow(), DateTime::Of(2011, 1, 1));

  Files::Write(file, "another-start 1000000000");
  TrustedClock::UseRealTime();
  EXPECT_LE(std::abs(TrustedClock::UtcNow().unixSeconds - std::time(nullptr)), 2);
  TrustedClock::UseRealTime(false);
}
