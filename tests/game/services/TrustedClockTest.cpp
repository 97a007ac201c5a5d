#include <ctime>

#include "engine/base/Files.h"
#include "game/services/TrustedClock.h"
#include "game/state/PlayerModel.h"
#include "game/state/TimeModel.h"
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

// Else a week's progress would end twice: once in the year in which such a machine begins, and once today.
TEST(TrustedClock, GoesOnWhereTheGameEndedUntilTheMachineKnowsTheTime) {
  TestPlayer player;
  player.tables.ReadShipped();
  player.Start();
  const DateTime lastPlayed = DateTime::Of(2026, 3, 4, 12);
  GetPlayerModel<TimeModel>().nextMinuteReset = lastPlayed;
  GetPlayerModel<TimeModel>().Save();
  TrustedClock::machine = [](std::time_t*) { return std::time_t{946'684'800}; };  // 2000
  for (int run = 0; run < 2; ++run) {
    TrustedClock::UseRealTime();
    player.Start();
    EXPECT_LE(std::abs(TrustedClock::UtcNow() - lastPlayed), 2);
  }
  TrustedClock::machine = std::time;
  EXPECT_LE(std::abs(TrustedClock::UtcNow().unixSeconds - std::time(nullptr)), 2);
  TrustedClock::UseRealTime(false);
}
