/*
 * Tests the draws of a summon: first the rank and the kind of item, then the entry from the pool.
 * A level compares what has been drawn with what its rates make due, so callers hand the counts so
 * far back in with every draw. The pool then picks among the entries that fit the kind, the rank
 * and a condition, with a pickup that raises the weight of an entry or moves it to another rank.
 * Draws come from the shared Chance(), which is seeded so that the counts repeat.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/base/Random.h"
#include "game/data/ItemConfig.h"
#include "game/data/SummonItemConfig.h"
#include "game/data/SummonLevelConfig.h"
#include "tests/game/TestTables.h"

using testing::ElementsAre;
using testing::FloatEq;
using Level = SummonLevelConfigItem::AttributeLevel;
using Drawn = SummonLevelConfigItem::Drawn;

namespace {

// Cards and pieces stand at 1 to 3. The rank rates are relative and need not add up to 100; the
// first belongs to common and the third to legend.
Level LevelWith(std::array<float, 4> rates) {
  return {.level = 1,
          .group_probability = {.unitcard_group_rate = 1, .unitpiece_group_rate = 3, .detail_rates = rates}};
}

}  // namespace

TEST(SummonDraws, RanksFollowTheirRatesOverTheLevel) {
  Level level = LevelWith({60, 30, 8, 2});
  const auto& rates = level.group_probability;
  // What is still due is the share of the level less what was drawn: 60 of 100 over 10 summons
  // makes 6, and after 6 draws nothing is left.
  EXPECT_THAT(rates.GetProbabilities(10, {}), ElementsAre(FloatEq(6), FloatEq(3), FloatEq(0.8f), FloatEq(0.2f)));
  EXPECT_THAT(rates.GetProbabilities(10, {6, 0, 0, 0}), ElementsAre(0, FloatEq(3), FloatEq(0.8f), FloatEq(0.2f)));

  // Whatever the chance, a level of 100 summons gives each rank what it is due.
  for (uint64_t seed = 1; seed <= 50; ++seed) {
    // The shares of 100 summons are whole numbers here, so any order of draws must end at exactly
    // 60, 30, 8 and 2.
    Chance().Seed(seed);
    Drawn drawn{};
    for (int i = 0; i < 100; ++i)
      ++drawn[static_cast<size_t>(Level::GetIndexByRank(level.GetRankByChance(100, drawn)))];
    EXPECT_THAT(drawn, ElementsAre(60, 30, 8, 2));
  }
  // With a single rate set, legend has to come even when its 10 are already drawn, or when every
  // rank is past its due. A draw must not end without a rank.
  Level legends = LevelWith({0, 0, 5, 0});
  for (Drawn drawn : {Drawn{0, 0, 10, 0}, {10, 10, 10, 10}})
    EXPECT_EQ(legends.GetRankByChance(10, drawn), RankType::legend) << "also when no more of them are due";
}

TEST(SummonDraws, ARareRankComesAsOftenAsItsRateSaysAtAShortLevelToo) {
  // The rates add up to 10000, so 50 summons owe the rarest rank 15 / 10000 * 50 = 0.075. Rounding
  // that down in each level would mean it never came.
  Level level = LevelWith({7250, 2355, 380, 15});
  Chance().Seed(8);
  std::array<int, 4> all{};
  constexpr int levels = 8000, summons = 50;
  for (int i = 0; i < levels; ++i) {
    Drawn drawn{};
    for (int k = 0; k < summons; ++k)
      ++drawn[static_cast<size_t>(Level::GetIndexByRank(level.GetRankByChance(summons, drawn)))];
    for (size_t rank = 0; rank < 4; ++rank) {
      // Within one level a rank may stray from its share by one at most: 36.25 commons may be 36
      // or 37, for example.
      ASSERT_NEAR(drawn[rank], level.group_probability.detail_rates[rank] / 10000 * summons, 1);
      all[rank] += drawn[rank];
    }
  }
  for (size_t rank = 0; rank < 4; ++rank) {
    // Over all 400000 summons the rarest rank is due 600 times. Four square roots of that, about
    // 98, is the room left for chance.
    double expected = level.group_probability.detail_rates[rank] / 10000.0 * levels * summons;
    EXPECT_NEAR(all[rank], expected, 4 * std::sqrt(expected)) << rank;
  }
}

TEST(SummonDraws, CardsAndPiecesFollowTheirRatesToo) {
  Level level = LevelWith({1, 0, 0, 0});
  Chance().Seed(3);
  OrderedMap<ItemType, int32_t> drawn;
  // Like the ranks, the kinds are steered by the counts handed in, so 80 draws at 1 to 3 give
  // exactly 20 and 60.
  for (int i = 0; i < 80; ++i) ++drawn[level.GetItemTypeByChance(80, drawn)];
  EXPECT_EQ(drawn[ItemType::unitcard], 20);
  EXPECT_EQ(drawn[ItemType::unitpiece], 60);
}

TEST(SummonDraws, AFavouredRankIsPaidForByTheCommonOne) {
  const auto rates = LevelWith({60, 30, 8, 2}).group_probability;
  // Half of legend's 8 is 4, which is added there and taken from common: 60 becomes 56 and 8
  // becomes 12. Favouring common itself changes nothing.
  EXPECT_THAT(rates.GetBaseProbabilitiesWithPickupGradeChanges({RankType::legend, 50}), ElementsAre(56, 30, 12, 2));
  EXPECT_THAT(rates.GetBaseProbabilitiesWithPickupGradeChanges({RankType::common, 50}), ElementsAre(60, 30, 8, 2));
  EXPECT_THAT(rates.GetBaseProbabilitiesWithPickupGradeChanges({}), ElementsAre(60, 30, 8, 2));
}

TEST(SummonDraws, LevelsComeWithTheSummonsMade) {
  // Level 2 starts at 10 summons and level 3 at 10 + 20 = 30. The row of level 9 isn't for the
  // game, so it neither raises the highest level nor shifts these sums, and a negative amount
  // counts as level 1.
  SummonLevelConfigItem table{._attributes = {{.level = 1, .level_upgrade_count = 10},
                                              {.level = 9, .output_csv_data = OutputDataType::none},
                                              {.level = 2, .level_upgrade_count = 20},
                                              {.level = 3, .level_upgrade_count = 5}}};
  EXPECT_EQ(table.MAX_LEVEL(), 3);
  for (auto [amount, level] : {std::pair(-1, 1), {0, 1}, {9, 1}, {10, 2}, {29, 2}, {30, 3}, {1000, 3}})
    EXPECT_EQ(table.GetAttributeLevelByCount(amount).level, level) << amount;
  EXPECT_EQ(table.GetCountPrevLevel(3), 30);
}

namespace {

/// A pool with cards, pieces and a rotation; "ghost" is no item.
class SummonPool : public testing::Test {
 protected:
  SummonPool() {
    for (const char* card : {"squire", "archer", "pepper", "basil"})
      tables.Add(ItemConfigItem{.index_num = ++number, .index_name = card, .item_type = ItemType::unitcard});
    tables.Add(ItemConfigItem{.index_num = ++number, .index_name = "piece", .item_type = ItemType::unitpiece});
    using U = UnitForceChanceRateType;
    // In the tests below chance_rate_01 answers to common, 02 to rare and 03 to legend. "pepper"
    // is a legend that its pickup turns into a rare.
    pool.attributes = {
        {.item_unitcard_index_ref = "squire",
         .item_unitpiece_index_ref = "piece",
         .unit_force_chance_rate = U::chance_rate_01},
        {.item_unitcard_index_ref = "ghost",
         .item_unitpiece_index_ref = "piece",
         .unit_force_chance_rate = U::chance_rate_01},
        {.item_unitpiece_index_ref = "piece", .unit_force_chance_rate = U::chance_rate_01},
        {.conditionType = SummonConditionType::mode_story_clear,
         .item_unitcard_index_ref = "archer",
         .unit_force_chance_rate = U::chance_rate_01},
        {.item_unitcard_index_ref = "pepper",
         .unit_force_chance_rate = U::chance_rate_03,
         .pickup_group_type = PickupGroupType::unit,
         .pickup_step = 1,
         .unit_pickup_rate_per = 300,
         .unit_pickup_change_grade = U::chance_rate_02},
        {.item_unitcard_index_ref = "basil", .unit_force_chance_rate = U::chance_rate_03},
    };
    Chance().Seed(5);
  }
  /// How often each entry came, by its card.
  template <class Draw>
  std::map<std::string, int> Sample(Draw draw) {
    // A draw that returns null is counted as "nothing", so an empty choice shows up in the result.
    std::map<std::string, int> counts;
    for (int i = 0; i < 6000; ++i) {
      const auto* entry = draw();
      ++counts[entry ? entry->item_unitcard_index_ref : "nothing"];
    }
    return counts;
  }

  TestTables tables;
  SummonItemConfigItem pool;
  int32_t number = 0;
};

}  // namespace

TEST_F(SummonPool, GivesWhatIsAnItemAndMayComeNow) {
  bool storyIsOver = false;
  auto mayCome = [&](const auto& entry) { return storyIsOver || entry.conditionType == SummonConditionType::none; };
  auto draw = [&](ItemType type, RankType rank) {
    // The returned lambda outlives the parameters type and rank, so it must copy them. The copied
    // mayCome still refers to storyIsOver.
    return [=, this] { return pool.GetRandomItem(type, rank, mayCome); };
  };
  EXPECT_THAT(Sample(draw(ItemType::unitcard, RankType::common)), ElementsAre(testing::Pair("squire", 6000)));
  // The entry of "ghost" is out for pieces too, although its piece exists. That leaves two entries
  // with half the draws each; the one without a card shows up as "none".
  auto pieces = Sample(draw(ItemType::unitpiece, RankType::common));
  EXPECT_NEAR(pieces["squire"], 3000, 200);
  EXPECT_NEAR(pieces["none"], 3000, 200);
  // Without a pickup no entry of the pool is rare, so the draw returns null.
  EXPECT_THAT(Sample(draw(ItemType::unitcard, RankType::rare)), ElementsAre(testing::Pair("nothing", 6000)));

  storyIsOver = true;
  EXPECT_NEAR(Sample([&] { return pool.GetRandomItem(ItemType::unitcard, RankType::common, mayCome); })["archer"], 3000,
              200)
      << "from now on, not after the next start";
}

TEST_F(SummonPool, TodaysPickupComesMoreOftenOrAtAnotherRank) {
  // A rate of 300 adds three times the usual weight: "pepper" has 4 against 1 for "basil", or 4800
  // of 6000.
  auto favoured = Sample([&] { return pool.GetRandomItemPickup(ItemType::unitcard, RankType::legend, 1); });
  EXPECT_NEAR(favoured["pepper"], 4800, 200);
  EXPECT_NEAR(favoured["basil"], 1200, 200);

  const auto& today = *pool.GetPickup(1);
  auto changed = [&](RankType rank) {
    return Sample([&, rank] { return pool.GetRandomItemGradeChange(today, ItemType::unitcard, rank); });
  };
  // With the changed rank "pepper" leaves the legends to "basil" and is the only rare.
  EXPECT_THAT(changed(RankType::legend), ElementsAre(testing::Pair("basil", 6000)));
  EXPECT_THAT(changed(RankType::rare), ElementsAre(testing::Pair("pepper", 6000)));
  EXPECT_EQ(pool.GetCountOfItemsByGradeChange(today, true, RankType::rare), 1);
  EXPECT_EQ(pool.GetCountOfItemsByGradeChange(today, true, RankType::legend), 1);
  // The plain count ignores the pickup, so both are still legends.
  EXPECT_EQ(pool.GetCountOfItems(true, RankType::legend), 2);
}
