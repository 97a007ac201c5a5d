#include "game/data/Match.h"
#include "game/state/TowerModel.h"
#include "game/state/UnitModel.h"
#include "tests/game/meta/SimulatedPlayer.h"

namespace {

/// What he has, without the records that come of looking: all in them is at its beginning.
std::string Holdings(const SimulatedPlayer& player) {
  std::vector<std::string> lines;
  std::stringstream all(player.Everything());
  for (std::string line; std::getline(all, line);) lines.push_back(line);
  std::string held;
  size_t below = 0;  // how deep the last line is that was kept
  for (auto line = lines.rbegin(); line != lines.rend(); ++line) {
    const size_t depth = line->find_first_not_of('\t'), equals = line->find('=');
    const std::string value = equals == line->npos ? "" : line->substr(equals + 1);
    const bool isEmpty = IsOneOf<std::string>(value, {"0", "1", "False", "[]"}) || line->find("version=") != line->npos;
    if (isEmpty || (value.empty() && below <= depth)) continue;
    below = depth;
    held += line->substr(0, line->find('{')) + "\n";  // its number of records doesn't matter
  }
  return held;
}

}  // namespace

// Whatever was paid for, won or claimed is on the disk at once.
TEST(TwentyDays, AreTheSameForAPlayerWhoRestartsAfterEachHabit) {
  std::vector<std::string> lasting;
  for (bool restarts : {false, true}) {
    SimulatedPlayer player(5);
    size_t habits = 0;
    player.afterHabit = [&](const std::string& habit) {
      if (restarts) player.Restart();
      if (!restarts) lasting.push_back(Holdings(player));
      ASSERT_EQ(Holdings(player), lasting[habits++]) << "after " << habit;
    };
    for (int day = 0; day < 20 && !HasFatalFailure(); ++day) player.PlayDay();
  }
}

TEST(SixtyDays, LeaveTheBooksBalancedAndRepeat) {
  std::string first;
  for (uint64_t seed : {5, 5, 6}) {
    SimulatedPlayer player(seed);
    for (int day = 0; day < 60 && !testing::Test::HasFatalFailure(); ++day) player.PlayDay();
    std::string all = player.Everything();
    EXPECT_GT(GetPlayerModel<UnitModel>().GetUnitGrowth(200001).Level(), 20) << "he has got somewhere";
    EXPECT_GT(GetPlayerModel<TowerModel>().GetStat("tower_level_ally_hp_max_0001").levelRx.Get(), 10);
    if (first.empty()) first = all;
    EXPECT_EQ(all == first, seed == 5) << "seed " << seed;
  }
}
