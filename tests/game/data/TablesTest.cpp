/*
 * Runs the lookups and small calculations of the game's tables on rows made for each test.
 * TestTables takes rows as structs, as CSV text or as single settings, and GetConfig hands out the
 * table that holds them; tests of a single row build it directly and call its methods. Much of it
 * is about choices between candidates: which of several overlapping bands counts, what a hidden
 * row answers, and whether a value that isn't found gives null, a fallback or an exception.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/base/Random.h"
#include "game/data/BuffShopConfig.h"
#include "game/data/GeneralConfig.h"
#include "game/data/GrowthPassConfig.h"
#include "game/data/ItemConfig.h"
#include "game/data/MissionConfig.h"
#include "game/data/ModeEndlessRewardConfig.h"
#include "game/data/ShopConfig.h"
#include "game/data/ShopEnums.h"
#include "game/data/StageChapterConfig.h"
#include "game/data/StageConfig.h"
#include "game/data/StageMonGroupConfig.h"
#include "game/data/StagePartConfig.h"
#include "game/data/StatDetailConfig.h"
#include "game/data/StatEnums.h"
#include "game/data/TowerBaseLevelConfig.h"
#include "game/data/TreasureBuffConfig.h"
#include "game/data/TutorialConfig.h"
#include "game/data/UnitLevelConfig.h"
#include "game/data/UnitPromotionConfig.h"
#include "tests/game/TestTables.h"

using testing::ElementsAre;

TEST(Tables, FindRowsByKeyAndForgetOldOnes) {
  TestTables tables;
  tables.Add(ItemConfigItem{.index_num = 7, .index_name = "a", .output_csv_data = OutputDataType::none});
  tables.Add(ItemConfigItem{.index_num = 8, .index_name = "b"});
  // This reference is used again after the table is read anew, and must then show the new rows.
  const ItemConfig& items = GetConfig<ItemConfig>();
  EXPECT_EQ(items.GetConfig("b")->index_num, 8);
  EXPECT_EQ(items.GetConfig("none"), nullptr);
  EXPECT_EQ(items.GetConfig("a"), nullptr) << "it isn't for the game";
  // Asking for hidden rows finds "a" and makes it known, which the lookup by number below relies
  // on. Keep this order.
  EXPECT_NE(items.GetConfig("a", OutputDataType::none), nullptr);
  EXPECT_NE(items.GetConfig(7), nullptr) << "found once, it is known by name and number";
  // Reading replaces the whole table, and what earlier lookups remembered must go with it: "a" is
  // gone and "b" has its new number.
  tables.Read("ItemConfig", "index_num,index_name\n9,b\n");
  EXPECT_EQ(items.GetConfig("b")->index_num, 9);
  EXPECT_EQ(items.GetConfig("a", OutputDataType::none), nullptr);
}

TEST(Tables, SettingsSayWhichKeyIsWrong) {
  TestTables tables;
  tables.Set("deck_page_unlock_range_01", "2,3,4");
  tables.Set("deck_page_unlock_range_02", "5,6,7");
  tables.Set("deck_page_unlock_item_01", "item_resource_gem");
  tables.Set("deck_page_unlock_item_init_value_01", "100");
  tables.Set("deck_page_unlock_item_add_value_01", "50");
  tables.Set("mode_infinity_setting_enter_recovery", "daily,3");
  tables.Set("mode_infinity_install_archer_tower_position_01", "archer,2.2,0.5");
  tables.Set("mode_infinity_install_cannon_tower_position_02", "cannon,3,-1");
  tables.Set("knockback_power", "much");
  const GeneralConfig& settings = GetConfig<GeneralConfig>();
  // 300 is 100 + 4 * 50, from the settings that end in 01, because 4 is in the first range.
  EXPECT_EQ(settings.GetDeckUnlockItem(4), std::pair(std::string("item_resource_gem"), 300.0));
  EXPECT_EQ(settings.GetEntriesResetValue(PartType::mode_infinite), std::pair(ResetType::daily, 3));
  // A part without a setting gets none and 0 instead of an exception.
  EXPECT_EQ(settings.GetEntriesResetValue(PartType::event_normal), std::pair(ResetType::none, 0));
  // Name and number together make up the key, with the number written in two digits.
  EXPECT_EQ(settings.GetInstallUnitPos("archer", 1), (Vec2{2.2f, 0.5f}));
  EXPECT_EQ(settings.GetInstallUnitPos("cannon", 2), (Vec2{3, -1}));
  // One value isn't a number and the other was never set. Neither disturbs the lookups above, as a
  // setting is only converted when asked for, and each error must name its key.
  for (auto [key, ask] :
       {std::pair<std::string, std::function<void()>>{"knockback_power", [&] { settings.knockback_power(); }},
        {"change_name_cost", [&] { settings.change_name_cost(); }}})
    try {
      ask();
      ADD_FAILURE() << key;
    } catch (const std::exception& error) {
      EXPECT_THAT(error.what(), testing::HasSubstr(key));
    }
}

TEST(Tables, ThePartOfTheStoryLeadsToItsStages) {
  TestTables tables;
  // A line without number and name continues the row above, so "alley" becomes a second chapter of
  // "marsh". The indexes 0 and 2 in the column names leave a gap at 1.
  tables.Read("StagePartConfig",
              "index_num,index_name,part_type,attributes.chapter_ref,attributes.chapterAchievements[0].chapter_achieve_"
              "condition,attributes.chapterAchievements[2].chapter_achieve_condition\n"
              "902,festival,event_normal,fair,,\n"
              "102,marsh,mode_story,landing,chap_star_num,chap_star_num\n"
              ",,,alley,,\n");
  tables.Read("StageChapterConfig", "index_num,index_name,attributes.stage_ref\n1003,landing,jetty\n,,boat\n");
  const StagePartConfig& parts = GetConfig<StagePartConfig>();
  // The part is found through its number: 102 is part 2 of the story, just as 1003 below is
  // chapter 3.
  EXPECT_EQ(parts.GetConfigByPart(PartType::mode_story, 2)->index_name, "marsh");
  EXPECT_EQ(parts.GetConfigByChapterRef("alley")->index_name, "marsh");
  EXPECT_EQ(parts.GetConfigByChapterRef("attic"), nullptr);
  int32_t index = 0;
  const auto& landing = parts.GetConfig("marsh")->attributes[0];
  // The index is an output: the place of the match, or -1 when there is none.
  EXPECT_NE(landing.GetChapterAchievement(ChapterAchieveConditionType::chap_star_num, index), nullptr);
  EXPECT_EQ(index, 2) << "the last one counts";
  EXPECT_EQ(landing.GetChapterAchievement(ChapterAchieveConditionType::wave_clear_num, index), nullptr);
  EXPECT_EQ(index, -1);
  // The answer holds the chapter and the entry within it, here the one from the continued line.
  auto [chapter, stage] = GetConfig<StageChapterConfig>().GetConfigByStageRef("boat");
  EXPECT_EQ(chapter->Chapter(), 3);
  EXPECT_EQ(stage->stage_ref, "boat");
}

TEST(Tables, OfSeveralDetailsForAWaveTheLastCounts) {
  using Detail = StageMonGroupConfigItem::GroupDetail;
  // A maximum of -1 leaves the band open at the top, so it still holds 100. Wave 4 lies in both
  // bands and goes to the later one; wave 0 lies below both.
  StageMonGroupConfigItem group{.groupDetails = {Detail{.unit_group_min = 1, .unit_group_max = 5},
                                                 Detail{.unit_group_min = 3, .unit_group_max = -1}}};
  EXPECT_EQ(group.GetDetail(0), nullptr);
  EXPECT_EQ(group.GetDetail(2), &group.groupDetails[0]);
  EXPECT_EQ(group.GetDetail(4), &group.groupDetails[1]);
  EXPECT_EQ(group.GetDetail(100), &group.groupDetails[1]);
}

TEST(Tables, TheFirstBandThatHoldsALevelCounts) {
  using Band = UnitLevelConfigItem::Attribute;
  using U = UpgradeLevelType;
  // The bands overlap on purpose: level 1 is in the first and third, level 10 in the second and
  // third.
  UnitLevelConfigItem levels{.attributes = {Band{.levelup_type = U::get_unit, .level_min = 1, .level_max = 1},
                                            Band{.levelup_type = U::break_lv, .level_min = 10, .level_max = 10},
                                            Band{.levelup_type = U::normal_lv, .level_min = 1, .level_max = 30}}};
  EXPECT_EQ(levels.MIN_LEVEL(), 10) << "of the first band that isn't for getting the unit";
  EXPECT_EQ(levels.MAX_LEVEL(), 30);
  EXPECT_EQ(levels.MAX_LEVEL_BREAK(), 10);
  // With the level first, the type is the one to leave out. Level 1 therefore skips the get_unit
  // band and lands in the normal one, while level 10 takes the break band because it stands
  // earlier.
  EXPECT_EQ(levels.GetAttribute(1, U::get_unit)->levelup_type, U::normal_lv);
  EXPECT_EQ(levels.GetAttribute(10, U::get_unit)->levelup_type, U::break_lv);
  // With the type first, it is the one to look for, and its band ends at 10.
  EXPECT_EQ(levels.GetAttribute(U::break_lv, 11), nullptr);
  // Without any bands there is no highest level to give, so this throws.
  EXPECT_THROW(UnitLevelConfigItem().MAX_LEVEL(), std::exception);
}

TEST(Tables, PromotionsWithoutBandsAreThereAllTheSame) {
  using Band = UnitPromotionConfigItem::PromotionAttribute;
  auto star = [](int32_t promotion) {
    return Band{.condition_type = ConditionType::promotion_lv, .condition_value = promotion};
  };
  UnitPromotionConfigItem promotions{.attributes = {star(1), star(3), star(1)}};
  // The result has a key for each promotion from 1 to 3. Two bands share 1, and 2 is present with
  // an empty list, so callers can tell it from a promotion that doesn't exist.
  auto all = promotions.GetAttributeFromDictionaryPromotion();
  ASSERT_EQ(all.size(), 3);
  EXPECT_EQ(all.Find(1)->size(), 2);
  EXPECT_TRUE(all.Find(2)->empty());
  EXPECT_TRUE(promotions.IsMaxLevel(3));
  EXPECT_FALSE(promotions.IsMaxLevel(2));
}

TEST(Tables, AStatCannotStandTwiceInARow) {
  StatDetailConfigItem row;
  // The slots between 0 and 3 stay unset and must not turn up in the result.
  row.stats[0] = {.stat_type = StatType::stat_basic_atk_dmg, .stat_init = 10, .stat_add = 2};
  row.stats[3] = {.stat_type = StatType::stat_basic_hp_max, .stat_init = 100, .stat_add = 5};
  // Each stat is its start plus level times its step: 10 + 5 * 2 = 20 and 100 + 5 * 5 = 125.
  EXPECT_EQ(row.GetStats(5),
            (OrderedMap<StatType, double>{{StatType::stat_basic_atk_dmg, 20}, {StatType::stat_basic_hp_max, 125}}));
  EXPECT_EQ(row.GetStats(GroupStatType::hp_max, 0).size(), 1);
  // The same stat in a second slot is refused, not added up or overwritten.
  row.stats[4] = row.stats[0];
  EXPECT_THROW(row.GetStats(0), std::exception);
}

TEST(Tables, ARewardIsRolledWithItsRateAndOnlyWhenEarned) {
  StageConfigItem stage;
  stage.rewards[1] = {
      .reward_condition_type = RewardConditionType::stage_clear, .reward_item_ref = "gold", .reward_rate = 100};
  stage.rewards[2] = {
      .reward_condition_type = RewardConditionType::stage_clear, .reward_item_ref = "gem", .reward_rate = 19};
  stage.rewards[3] = {
      .reward_condition_type = RewardConditionType::boss_kill, .reward_item_ref = "egg", .reward_rate = 100};
  Chance().Seed(1);
  std::map<std::string, int> counts;
  // Only conditions in this list count. "egg" has a rate of 100 and still never comes, as no boss
  // was killed.
  RewardConditionType earned[] = {RewardConditionType::stage_clear};
  for (int i = 0; i < 10000; ++i)
    for (auto* reward : stage.GetRewards(earned)) ++counts[reward->reward_item_ref];
  EXPECT_EQ(counts["gold"], 10000);
  EXPECT_NEAR(counts["gem"], 2000, 150) << "rolls of 0 to 19 win";
  EXPECT_EQ(counts["egg"], 0);
}

TEST(Tables, ABoosterThatIsNeverDrawnStaysOut) {
  // The rates are weights: 3 against 1 gives the first booster 3000 of 4000 draws. A rate of -1
  // takes an entry out.
  BuffShopConfigItem slot{.attributes = {{.buff_random_rate = 3}, {.buff_random_rate = -1}, {.buff_random_rate = 1}}};
  Chance().Seed(1);
  int counts[3] = {};
  for (int i = 0; i < 4000; ++i) ++counts[slot.RandomAttribute().second];
  EXPECT_NEAR(counts[0], 3000, 150);
  EXPECT_EQ(counts[1], 0);
  // When no entry can be drawn, the first is given, so there is always a result.
  BuffShopConfigItem fixed{.attributes = {{.buff_random_rate = -1}, {.buff_random_rate = -1}}};
  EXPECT_EQ(fixed.RandomAttribute().second, 0);
}

TEST(Tables, EndlessRewardsClimbBandByBand) {
  using Band = ModeEndlessRewardConfigItem::RewardAttribute;
  ModeEndlessRewardConfigItem rewards{
      .attributes = {Band{.rank_receive_reward_min = 1, .rank_receive_reward_max = 10},
                     Band{.rank_receive_reward_min = 11, .rank_receive_reward_max = 50}}};
  // Comparing addresses shows that the very bands of the row are returned, not copies.
  const Band *first = &rewards.attributes[0], *second = &rewards.attributes[1];
  EXPECT_EQ(rewards.GetAttributeByRank(51), nullptr);
  // Ranks outside the bands go to the nearest one here, whereas GetAttributeByRank gives null for
  // them.
  EXPECT_EQ(&rewards.GetAttributeInRange(0), first);
  EXPECT_EQ(&rewards.GetAttributeInRange(60), second);
  // Rank 20 has passed only the band that ends at 10; it is still inside the one from 11 to 50.
  EXPECT_EQ(rewards.TotalPassCount(20), 1);
  EXPECT_EQ(rewards.GetReceiveRewardMaxPrevious(*second), 10);
  // An item named twice is added up. The sum of 4000000000 doesn't fit into 32 bits and stops at
  // the largest value instead of wrapping round.
  Band rich{.reward_item_refs = {"gold", "gold"}, .reward_item_values = {2'000'000'000, 2'000'000'000}};
  EXPECT_EQ(*rich.GetRewards().Find("gold"), 2'147'483'647) << "more than anybody can hold";
}

TEST(Tables, ShopEntriesStandInTheirOrder) {
  TestTables tables;
  // Numbers 1 and 3 share order 2. They must follow number 2 and keep the order in which they were
  // added.
  for (auto [number, order] : {std::pair(1, 2), {2, 1}, {3, 2}})
    tables.Add(ShopConfigItem{.index_num = number,
                              .subcategory_type = ShopSubCategoryType::shop_daily,
                              .subcategory_order = order,
                              .purchase_item = ShopPurchaseType::cash,
                              .purchase_price = "product"});
  std::vector<int32_t> numbers;
  for (auto* item : GetConfig<ShopConfig>().GetConfigs(ShopSubCategoryType::shop_daily))
    numbers.push_back(item->index_num);
  EXPECT_THAT(numbers, ElementsAre(2, 1, 3));
  // All three entries are bought for cash with the same product, so a dictionary by product can't
  // hold them.
  EXPECT_THROW(GetConfig<ShopConfig>().GetDicIAPProduct(), std::exception) << "the store knows a product once";
}

TEST(Tables, TheNextMissionIsTheFirstGreaterOne) {
  // The steps aren't sorted: after 1 comes 3, because it stands before 2 in the list. When nothing
  // is greater, the number stays as it is.
  MissionConfigItem mission{.attributes = {{.repeat_num = 3}, {.repeat_num = 1}, {.repeat_num = 2}}};
  EXPECT_EQ(mission.GetNextMissionIndex(1), 3);
  EXPECT_EQ(mission.GetNextMissionIndex(3), 3);
}

TEST(Tables, ATutorialHasAFlagWhenAllItsStepsHaveIt) {
  TestTables tables;
  // One step is for the game and the other is not, so neither lookup finds this tutorial.
  tables.Add(TutorialConfigItem{.index = "half",
                                .attributes = {{.step = 0}, {.step = 1, .output_type = OutputDataType::none}}});
  tables.Add(TutorialConfigItem{.index = "whole", .attributes = {{.step = 1}, {.step = 2}}});
  const TutorialConfig& tutorials = GetConfig<TutorialConfig>();
  EXPECT_EQ(tutorials.GetConfig("half"), nullptr);
  EXPECT_EQ(tutorials.GetConfig("half", OutputDataType::none), nullptr);
  // The steps begin at 1. There is no initial step, yet FirstStep still says where to start.
  EXPECT_EQ(tutorials.GetConfig("whole")->GetInitStep(), nullptr);
  EXPECT_EQ(tutorials.GetConfig("whole")->FirstStep(), 1);
}

TEST(Tables, AChapterWithoutTreasuresShowsTheFirst) {
  TestTables tables;
  tables.Add(TreasureBuffConfigItem{.index_name = "hats",
                                    .buffAttributes = {{.part = 1, .chapter = 1, .page = 3, .buff_index_num = 11}}});
  tables.Add(TreasureBuffConfigItem{.index_name = "cups",
                                    .buffAttributes = {{.part = 1, .chapter = 2, .page = 3, .buff_index_num = 12}}});
  const TreasureBuffConfig& treasures = GetConfig<TreasureBuffConfig>();
  EXPECT_EQ(treasures.GetBuffAttribute(1, 2).buff_index_num, 12);
  // A chapter that no row mentions falls back to the first treasure of the table.
  EXPECT_EQ(treasures.GetBuffAttribute(7, 7).buff_index_num, 11);
  // Both rows use page 3. Asking for one row gives the first, while GetAttributes collects the
  // treasures of both.
  EXPECT_EQ(treasures.GetConfig(3)->index_name, "hats");
  EXPECT_EQ(treasures.GetAttributes(3).size(), 2);
}
