#include "tests/game/meta/SimulatedPlayer.h"

TEST(SixtyDays, LeaveTheBooksBalancedAndRepeat) {
  std::string first;
  for (uint64_t seed : {5, 5, 6}) {
    SimulatedPlayer player(seed);
    for (int day = 0; day < 60 && !testing::Test::HasFatalFailure(); ++day) player.PlayDay();
    std::string all = player.Everything();
    if (first.empty()) first = all;
    EXPECT_EQ(all == first, seed == 5) << "seed " << seed;
  }
}
