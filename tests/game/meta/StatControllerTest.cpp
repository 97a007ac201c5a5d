/*
 * Checks how a unit's stats are put together from its card, its level and its promotions. The
 * constructor fills small tables by hand, in which each source gives a figure of its own, so a
 * wrong sum shows which source was missed or misread. The test then sets the unit's growth and
 * promotion and compares complete stat lists, so a stat too many fails as well.
 */
#include "game/data/ItemConfig.h"
#include "game/data/StatEnums.h"
#include "game/meta/StatController.h"
#include "game/state/UnitModel.h"
#include "tests/game/state/TestPlayer.h"

namespace {

/// One unit with a single stat for each source.
struct StatControllerTest : testing::Test {
  StatControllerTest() {
    player.tables.Read("ItemConfig",
                       "index_num,index_name,item_type,content_type,start_amount\n7,bear,unitcard,upgrade,1\n");
    // This row ties the tables together: item bear leads to the basic stats and to the two growth
    // axes, levels and promotions, whose rows name the stats below by index_name.
    player.tables.Read("ItemStatGroupConfig",
                       "index_name,item_ref,stat_basic_ref,level_growth_axis_refs[0],level_growth_axis_refs[1]\n"
                       "g,bear,basic,levels,promotions\n");
    player.tables.Read("StatDetailConfig",
                       "index_num,index_name,stats[0].stat_type,stats[0].stat_init,stats[0].stat_add\n"
                       "1,basic,stat_basic_hp_max,100,0\n"
                       "2,young,stat_unit_atk_dmg,10,2\n"
                       "3,old,stat_unit_atk_dmg,50,5\n"
                       "4,star,stat_unit_defence,1,1\n"
                       "5,broken,stat_unit_hp_max,30,0\n");
    player.tables.Read("UnitLevelConfig",
                       "index_name,attributes.levelup_type,attributes.level_min,attributes.level_max,"
                       "attributes.stat_ref\n"
                       "levels,normal_lv,1,10,young\n,normal_lv,11,20,old\n");
    player.tables.Read("UnitPromotionConfig",
                       "index_name,attributes.condition_type,attributes.condition_value,attributes.levelup_type,"
                       "attributes.stat_ref\n"
                       "promotions,promotion_lv,1,promotion_lv,star\n,unit_level,10,break_lv,broken\n");
    player.NewManager();
  }
  TestPlayer player;
};

}  // namespace

TEST_F(StatControllerTest, AUnitsStatsComeFromItsCardItsLevelAndItsPromotions) {
  const auto& bear = GetRow<ItemConfig>(7);
  auto& units = GetPlayerModel<UnitModel>();
  units.GetUnitGrowth(7).levelRx = 10;
  using StatController::Stats;
  auto stats = [](double atk) { return Stats{{StatType::stat_basic_hp_max, 100}, {StatType::stat_unit_atk_dmg, atk}}; };
  // With -1 the player's own level counts: 10 + 2 * 10 = 30. A given level replaces it: 5 makes 10
  // + 2 * 5 = 20, and 11 falls into the second row, 50 + 5 * 11 = 105. The whole level is
  // multiplied, not the steps since the row began.
  EXPECT_EQ(StatController::GetBaseUnitStat(bear, -1, true), stats(30));
  for (int own : {1, 10, 20}) {  // a hired hero's level has nothing to do with the player's own
    units.GetUnitGrowth(7).levelRx = own;
    EXPECT_EQ(StatController::GetBaseUnitStat(bear, 5, true), stats(20)) << own;
    EXPECT_EQ(StatController::GetBaseUnitStat(bear, 11, true), stats(105)) << own;
  }

  EXPECT_TRUE(StatController::GetPromotionUnitStat(bear).empty());
  units.GetUnitPromotion(7).promoLevelRx = 1;
  // Four levels on the star make 1 + 1 * 4 = 5 defence. The break at level 10 matches the row with
  // that condition and adds its 30 hp.
  units.GetUnitPromotion(7).GetPromoStar(1).SetLevel(0, 4);
  units.GetUnitGrowth(7).AddLevelBreak(10);
  EXPECT_EQ(StatController::GetPromotionUnitStat(bear),
            (Stats{{StatType::stat_unit_defence, 5}, {StatType::stat_unit_hp_max, 30}}));
}
