/*
 * Lets a simulated player live through many days and compares the resulting states as text, with
 * and without restarts and from equal and different seeds.
 */
#include "game/state/TowerModel.h"
#include "game/state/UnitModel.h"
#include "tests/game/meta/SimulatedPlayer.h"

// Whatever was paid for, won or claimed is on the disk at once.
TEST(TwentyDays, AreTheSameForAPlayerWhoRestartsAfterEachHabit) {
  std::vector<std::string> lasting;
  for (bool restarts : {false, true}) {
    SimulatedPlayer player(5);
    size_t habits = 0;
    player.afterHabit = [&](const std::string& habit) {
      if (restarts) player.Restart();
      // The run without restarts records his holdings; the restarting run is compared with them by
      // position, so both must go through the same habits in the same order.
      if (!restarts) lasting.push_back(TestPlayer::Holdings());
      ASSERT_EQ(TestPlayer::Holdings(), lasting[habits++]) << "after " << habit;
    };
    for (int day = 0; day < 20 && !HasFatalFailure(); ++day) player.PlayDay();
  }
}

TEST(SixtyDays, LeaveTheBooksBalancedAndRepeat) {
  std::string first;
  for (uint64_t seed : {5, 5, 6}) {
    SimulatedPlayer player(seed);
    for (int day = 0; day < 60 && !testing::Test::HasFatalFailure(); ++day) player.PlayDay();
    std::string all = TestPlayer::Everything();
    EXPECT_GT(GetPlayerModel<UnitModel>().GetUnitGrowth(200001).Level(), 20) << "he has got somewhere";
    EXPECT_GT(GetPlayerModel<TowerModel>().GetStat("tower_level_ally_hp_max_0001").levelRx.Get(), 7);
    if (first.empty()) first = all;
    // The second run with seed 5 must match the first in everything, and seed 6 must differ, or
    // the seed would have no effect.
    EXPECT_EQ(all == first, seed == 5) << "seed " << seed;
  }
}
