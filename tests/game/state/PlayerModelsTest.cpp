/*
 * Checks how the player's models take their first values from config tables, keep amounts within
 * bounds and survive saves and tables that change between loads. Many tests put small CSV tables,
 * or the shipped ones, into a TestPlayer and then load single models by hand or start the whole
 * player; others work on a bare model. Tables have to be in place before a load, because that is
 * when the models read them. Several tests then change a table and load or expand again, to see
 * what becomes of records that already exist.
 */
#include <gmock/gmock.h>

#include <limits>

#include "game/data/ItemConfig.h"
#include "game/meta/StageController.h"
#include "game/meta/UpgradeController.h"
#include "game/serialization/FileStreamBinary.h"
#include "game/state/AttendanceModel.h"
#include "game/state/BattleSkillModel.h"
#include "game/state/BuffModel.h"
#include "game/state/CollectionModel.h"
#include "game/state/CurrencyModel.h"
#include "game/state/DeckModel.h"
#include "game/state/GameModeEndlessModel.h"
#include "game/state/GameModeModel.h"
#include "game/state/LeaderboardModel.h"
#include "game/state/MissionModel.h"
#include "game/state/ShopModel.h"
#include "game/state/StatisticModel.h"
#include "game/state/SummonModel.h"
#include "game/state/TowerModel.h"
#include "game/state/UnitModel.h"
#include "tests/game/state/TestPlayer.h"

namespace {

/// Runs the steps of a load on one model alone.
template <class T>
T& Begin(TestPlayer& player, bool isNew = true) {
  // The model is handed out by reference from the player's manager, so a test must keep its player
  // alive while it uses the model.
  T& model = player.NewManager().GetPlayerModel<T>();
  // Initializing stands for a player without a save and has to come first, since the load works on
  // the values it leaves behind.
  if (isNew) model.OnModelInitializing();
  model.OnModelLoaded();
  return model;
}

}  // namespace

TEST(CurrencyModel, HoldsAmountsBetweenNothingAndWhatTheItemAllows) {
  TestPlayer player;
  // gem starts at 2000 with a maximum of 1000, so the start amount has to be cut as well. gold
  // starts at 0, which makes it the one currency listed as not yet collected.
  player.tables.Read("ItemConfig",
                     "index_num,index_name,item_type,start_amount,amount_max\n1,item_resource_gem,resource,2000,1000\n"
                     "2,item_resource_gold,resource,0,1000\n3,item_resource_food,resource,9,1000\n");
  auto& model = Begin<CurrencyModel>(player);
  EXPECT_EQ(model.Get(CurrencyType::gem), 1000);
  EXPECT_EQ(model.typeNotCollected.Get(), std::vector{CurrencyType::gold});
  // A plain sum of 1000 and this number would overflow int64, so the limit has to hold without
  // ever forming that sum.
  model.Add(CurrencyType::gem, std::numeric_limits<int64_t>::max());
  EXPECT_EQ(model.Get(CurrencyType::gem), 1000);
  // 5000 is above the maximum; after one more Add the amount is 1000, not 5001.
  model.Set(CurrencyType::gem, 5000);
  model.Add(CurrencyType::gem, 1);
  EXPECT_EQ(model.Get(CurrencyType::gem), 1000);
  model.Add(CurrencyType::gold, 900);
  EXPECT_TRUE(model.IsCollected(CurrencyType::gold));
  // Taking 901 from 900 stops at 0 and doesn't throw, so a caller who must not sell on credit has
  // to compare the amounts beforehand.
  model.Subtract(CurrencyType::gold, 901);
  EXPECT_EQ(model.Get(CurrencyType::gold), 0);

  // The dictionary has 35 names although the table has three rows. food answers -1 in spite of its
  // row's 9, and still does after a value was set for it, so -1 must not be taken for a balance.
  auto all = model.GetDicCurrency();
  EXPECT_EQ(all.size(), 35u);
  EXPECT_EQ(*all.Find("food"), -1);
  model.SetDicCurrency({{"food", 5}, {"endless_wave_point", 6}});
  EXPECT_EQ(model.Get(CurrencyType::food), -1);
  EXPECT_EQ(model.endlessWavePointRx.Get(), 6);
  EXPECT_THROW(model.SetDicCurrency({{"pebbles", 5}}), std::exception);
}

TEST(StatisticModel, SpendsWhatWasBoughtFirst) {
  StatisticModel model;
  model.AddPaidCurrency(CurrencyType::gem, 50);
  // The pair is the free part, then the bought part: of 80 gems, the 50 bought ones go first and
  // 30 free ones make up the rest.
  EXPECT_EQ(model.GetCurrencyUse(CurrencyType::gem, 80), (std::pair<int64_t, int64_t>(30, 50)));
  // The first call uses up all 50 bought gems and 30 free ones. The second finds nothing bought,
  // so its 20 are free too, and free spending comes to 30 + 20 = 50.
  model.SubtractCurrency(CurrencyType::gem, 80);
  model.SubtractCurrency(CurrencyType::gem, 20);
  EXPECT_EQ(model.gemPaidRx.Get(), 0);
  EXPECT_EQ(model.gemPaidSpendRx.Get(), 50);
  EXPECT_EQ(model.gemSpendRx.Get(), 50);
  // The second round would overflow the sum, so the total has to stay at the largest int64.
  for (int i = 0; i < 2; ++i) model.AddPaidCurrency(CurrencyType::gold, std::numeric_limits<int64_t>::max());
  EXPECT_EQ(model.goldPaidRx.Get(), std::numeric_limits<int64_t>::max());
  // Bought tickets aren't kept apart: right after 5 were added as paid, all 5 still count as free.
  model.AddPaidCurrency(CurrencyType::summon_ticket, 5);
  EXPECT_EQ(model.GetCurrencyUse(CurrencyType::summon_ticket, 5).first, 5);
}

TEST(UnitModel, GrantsStartingUnitsAlsoWhenTheyWereAddedLater) {
  TestPlayer player;
  // Only sword is granted at the start: bow has a start amount of 0, and castle, though a unitcard
  // with amount 1, is left out because its subcontent is tower.
  player.tables.Read("ItemConfig",
                     "index_num,index_name,item_type,content_type,subcontent_type,start_amount,amount_max,rank\n"
                     "1,sword,unitcard,upgrade,none,1,1,\n2,bow,unitcard,upgrade,none,0,1,\n"
                     "3,castle,unitcard,upgrade,tower,1,1,\n4,piece,unitpiece,none,none,3,10,\n"
                     "5,item_share_unitpiece_rare,share_unitpiece,none,none,2,5,rare\n");
  player.tables.Read("ItemStatGroupConfig",
                     "index_name,item_ref,level_growth_axis_refs[0],level_growth_axis_refs[1]\n"
                     "a,sword,levels,promotions\nb,bow,levels,promotions\n");
  // A row without a name continues the one above, so levels has three stretches. The get_unit
  // stretch is why a new sword begins at level 2, and 10 and 20 are the levels where a break is
  // due.
  player.tables.Read("UnitLevelConfig",
                     "index_name,attributes.levelup_type,attributes.level_min,attributes.level_max\n"
                     "levels,get_unit,2,2\n,break_lv,10,10\n,break_lv,20,20\n");
  player.tables.Read("UnitPromotionConfig",
                     "index_name,attributes.levelup_type,attributes.level_min\npromotions,promotion_lv,3\n");
  auto& model = Begin<UnitModel>(player);
  EXPECT_EQ(model.units.size(), 1u);
  EXPECT_EQ(model.GetUnitGrowth(1).Level(), 2);
  EXPECT_FALSE(model.IsUnitCollected(2));
  model.UnlockUnit(2);
  EXPECT_EQ(model.TotalUnitOwned(), 2);

  model.AddUnitPiece(4, 100);
  EXPECT_EQ(model.GetUnitPieceValue(4), 10);
  // Writing the field directly goes past the maximum of 10. The next AddUnitPiece brings the
  // amount down to 10 instead of making it 51.
  model.GetUnitPiece(4).amountRx = 50;
  model.AddUnitPiece(4, 1);
  EXPECT_EQ(model.GetUnitPieceValue(4), 10);
  // The pool for rare pieces began with 2 from its row. A rank without a pool throws, so a wrong
  // rank can't lose pieces silently.
  model.AddSharedUnitPiece(RankType::rare, 1);
  EXPECT_EQ(model.shareUnitPieceRareRx.Get(), 3);
  EXPECT_THROW(model.AddSharedUnitPiece(RankType::none, 1), std::exception);
  EXPECT_EQ(model.GetUnitPromotion(1).GetPromoStar(1).GetLevel(0), 1) << "a star level that was never raised";

  // This makes the model look like a save from before sword was a starting unit. The load has to
  // grant it again, as initializing won't run for such a player.
  model.units.Remove(1);
  model.units[99].levelRx = 4;  // its row has left the tables
  // Level 20 is a break level, and the break is recorded as done, so the load moves the unit on to
  // 21 instead of leaving it stuck there.
  model.GetUnitGrowth(2).levelRx = 20;
  model.GetUnitGrowth(2).AddLevelBreak(20);
  model.OnModelLoaded();
  EXPECT_TRUE(model.IsUnitCollected(1));
  EXPECT_EQ(model.GetUnitGrowth(2).Level(), 21) << "it stood at a break that was paid for";
  EXPECT_EQ(model.GetUnitGrowth(99).Level(), 4);
}

TEST(TowerModel, OpensStatsWhoseItemAnotherModelHolds) {
  TestPlayer player;
  player.tables.Set("tower_ally_index_num_init", "70");
  // Item 70 is the tower named by the setting above. Its start amount of 2 gives card 71 exactly
  // what the food stat asks for.
  player.tables.Read("ItemConfig",
                     "index_num,index_name,item_type,start_amount\n70,castle,tower,1\n71,card,towercard,2\n"
                     "72,brick,towerpiece,3\n73,piece,unitpiece,0\n");
  player.tables.Read("ItemStatGroupConfig",
                     "index_name,item_ref,level_growth_axis_refs[0],level_growth_axis_refs[1]\na,castle,hp,food\n");
  // hp has no get_unit stretch and therefore no price for opening. food asks for 2 cards and range
  // for 5 pieces. range isn't among the castle's growth axes, so initializing makes two stats
  // only.
  player.tables.Read("TowerBaseLevelConfig",
                     "index_name,attributes.levelup_type,attributes.level_min,attributes.level_max,"
                     "attributes.levelup_item_ref,attributes.levelup_cost_init\n"
                     "hp,normal_lv,1,9,,\nfood,get_unit,0,0,card,2\n,normal_lv,1,9,,\nrange,get_unit,0,0,piece,5\n"
                     ",normal_lv,1,9,,\n");
  auto& manager = player.NewManager();
  // Unit pieces are kept by UnitModel, not by TowerModel, so the unlocking has to look there for
  // the price of range. 5 is exactly enough.
  manager.GetPlayerModel<UnitModel>().GetUnitPiece(73).amountRx = 5;
  auto& model = manager.GetPlayerModel<TowerModel>();
  model.OnModelInitializing();
  EXPECT_EQ(model.stat.size(), 2u);
  EXPECT_FALSE(model.GetStat("hp").unlockedRx.Get());
  model.OnModelLoaded();
  // The controller gets no model as an argument; it finds both models through the player's current
  // manager. Owning the price is enough to open a stat.
  UpgradeController::TryUnlockAutomaticallyAnyTowerStat();
  for (const char* name : {"hp", "food", "range"}) EXPECT_TRUE(model.GetStat(name).unlockedRx.Get()) << name;
  // An opened stat stands at 1, where its normal_lv stretch begins, not at the 0 of its get_unit
  // stretch.
  EXPECT_EQ(model.GetStat("food").levelRx.Get(), 1);
  EXPECT_EQ(model.GetAmountTowerCard(71), 2) << "nothing was spent";
  EXPECT_EQ(model.GetAmountTowerPieceValue(72), 3);
}

TEST(DeckModel, HoldsTheSameUnitsForEver) {
  TestPlayer player;
  player.tables.ReadShipped();
  std::filesystem::create_directories(player.File(""));
  // The save must lie in the player's folder before Start, which reads it. The path is relative,
  // so the tests have to run from the top of the source tree.
  std::filesystem::copy("tests/game/state/old-deck.bin", player.File("DeckModel.bin"));
  player.Start();
  std::vector<std::string> icons;
  // A deck stores bare item numbers. Comparing the icons shows whether a number still means the
  // same unit in the shipped tables; comparing the numbers would miss a row that was given to
  // another unit.
  for (int unit : GetPlayerModel<DeckModel>().GetDeck(0).GetDecksValue())
    icons.push_back(GetConfig<ItemConfig>().GetConfig(unit)->resource_icon);
  EXPECT_THAT(icons, testing::ElementsAre("human_sword", "dwarf_shield", "elf_archer", "furry_gunner",
                                          "event_range_mole", "dwarf_cannon", "hashashin_assassin", "joan_paladin",
                                          "valkyrie_sword", "hercules_warrior"));
}

TEST(DeckModel, FillsEveryOpenDeckAndTellsOfItsChanges) {
  TestPlayer player;
  player.tables.Set("deck_page_start_open_count", "2");
  player.tables.Set("default_deck_slot_count", "3");
  player.tables.Read("ItemConfig", "index_num,index_name\n7,sword\n3,bow\n");
  // The language takes the element type from the first entry, which is why that one alone spells
  // out std::pair. The unit none leaves its slot empty, stored as 0, so the slots after it don't
  // move up.
  for (auto [key, unit] :
       {std::pair("basic_unit_deck_01", "sword"), {"basic_unit_deck_02", "none"}, {"basic_unit_deck_03", "bow"}})
    player.tables.Set(key, unit);
  auto& model = Begin<DeckModel>(player);
  ASSERT_EQ(model.decks.size(), 2u);
  EXPECT_EQ(model.GetDeck(1).GetDecksValue(), (std::vector{7, 0, 3}));
  EXPECT_FALSE(model.GetDeck(1).IsEquippedAll());
  // Slots count from 0, so bow, the third entry, is in slot 2. A unit that isn't in the deck
  // throws instead of giving -1.
  EXPECT_EQ(model.GetDeck(0).GetIndexSlot(3), 2);
  EXPECT_THROW(model.GetDeck(0).GetIndexSlot(8), std::exception);

  Subscriptions subs;
  int changes = 0;
  model.notifyDeckRx.OnChange(subs, [&] { ++changes; });
  // A changed slot and a change of the deck in use each notify once, which makes two.
  model.GetDeck(0).Set(1, 9);
  model.deckUseRx = 1;
  EXPECT_EQ(changes, 2);
  // Asking for a deck beyond the open ones creates those in between as well: index 4 takes the
  // list from 2 decks to 5. The new deck holds only this one unit.
  model.GetDeckItem(4, 2) = 5;
  EXPECT_EQ(model.decks.size(), 5u);
  EXPECT_EQ(model.GetTotalUnitUsed(4), 1);

  player.tables.Read("ItemConfig", "index_num,index_name\n7,sword\n");
  // Loading again selects deck 0, though deck 1 was in use, and empties slots whose unit has no
  // row.
  model.OnModelLoaded();
  EXPECT_EQ(model.SelectedDeck(), 0);
  EXPECT_EQ(model.GetDeck(1).GetDecksValue(), (std::vector{7, 0, 0})) << "the bow has left the tables";
}

TEST(PlayerModels, GiveRowsThatWereAddedLaterTheirFirstValues) {
  TestPlayer player;
  player.tables.Set("buffshop_adshop_refresh_limit", "daily,6");
  // Each call replaces the whole table, so a row that isn't passed again is gone.
  auto missions = [&](const char* more) {
    player.tables.Read("MissionConfig", fmt::format("index,attributes.mission_type,attributes.repeat_num\n{}", more));
  };
  missions("login,login_daily,2\n");
  player.tables.Read("AttendanceConfig", "index_num,attributes.day\n1,3\n,2\n");
  // Buff 1 has two options, one with rate -1 and 8 uses, one with rate 5 and 4 uses. The load
  // offers the second, index 1, and its free uses are therefore 4.
  player.tables.Read("BuffShopConfig",
                     "index_num,index_name,attributes.buff_random_rate,attributes.start_amount\n1,a,-1,8\n,,5,4\n");
  auto& manager = player.NewManager();
  auto& mission = manager.GetPlayerModel<MissionModel>();
  auto& attendance = manager.GetPlayerModel<AttendanceModel>();
  auto& buffs = manager.GetPlayerModel<BuffModel>();
  auto& shop = manager.GetPlayerModel<ShopModel>();
  auto& tower = manager.GetPlayerModel<TowerModel>();
  // Initializing is left out on purpose: a player with a save gets new rows through the load
  // alone, so the first values have to come from there.
  auto load = [&] {
    shop.OnModelLoaded();
    tower.OnModelLoaded();
    mission.OnModelLoaded();
    attendance.OnModelLoaded();
    buffs.OnModelLoaded();
  };
  load();
  EXPECT_EQ(mission.GetItem("login").GetNumIndex(), 2);
  EXPECT_EQ(mission.GetItem("login").GetProgress(), 1) << "the player is here";
  EXPECT_EQ(attendance.GetAttendance(1).dayRx.Get(), 2);
  EXPECT_EQ(buffs.GetBuff(1).groupIndexRx.Get(), 1);
  EXPECT_EQ(buffs.GetBuff(1).freeUseRx.Get(), 4);
  EXPECT_EQ(buffs.repeatCountRx.Get(), 6);

  mission.GetItem("login").SetProgress(9);
  // kills now comes before login. If progress were matched by position, the 9 set above would end
  // up with the wrong mission.
  missions("kills,kill_monster,1\nlogin,login_daily,2\n");
  player.tables.Read("AttendanceConfig", "index_num,attributes.day\n1,1\n2,1\n");
  // Buff 1 is missing from this table, and buff 2 is new with 3 free uses.
  player.tables.Read("BuffShopConfig", "index_num,index_name,attributes.start_amount\n2,b,3\n");
  player.tables.Read("ShopConfig", "index_num,index_name,buy_limit_count\n8,1,4\n");
  player.tables.Read("ItemConfig", "index_num,index_name,item_type,start_amount\n72,brick,towerpiece,3\n");
  load();
  EXPECT_EQ(shop.dicShopItem.Find(8)->buyLeftRx.Get(), 4);
  EXPECT_EQ(tower.towerPiece_V2.Find(72)->amountRx.Get(), 3);
  EXPECT_EQ(mission.GetItem("login").GetProgress(), 9);
  EXPECT_EQ(mission.GetItem("kills").GetProgress(), 0);
  EXPECT_EQ(attendance.GetAttendance(2).dayRx.Get(), 1);
  EXPECT_EQ(buffs.GetBuff(2).freeUseRx.Get(), 3);
  EXPECT_EQ(buffs.GetBuff(1).freeUseRx.Get(), 4) << "its row has gone, its record stays";
  // Buff 1 returns with a single option, so its saved index 1 points past the end. The load has to
  // go back to index 0 and take the 7 uses of that option.
  player.tables.Read("BuffShopConfig",
                     "index_num,index_name,attributes.buff_random_rate,attributes.start_amount\n1,a,5,7\n");
  load();
  EXPECT_EQ(buffs.GetBuff(1).groupIndexRx.Get(), 0) << "the row is back without the option that was on offer";
  EXPECT_EQ(buffs.GetBuff(1).freeUseRx.Get(), 7);
  // The tables have no buff 5, so raising its level must do nothing rather than fail or store a
  // level without a row.
  buffs.GetBuff(5).AddLevel(3);
  EXPECT_EQ(buffs.GetBuff(5).levelRx.Get(), 0);
}

TEST(SummonModel, GivesNewKindsTheirAdverts) {
  TestPlayer player;
  player.tables.Read("SummonDetailConfig",
                     "index_num,index_name,summon_level_ref,summon_ad_limit_count\n1,gem,levels,3\n2,gold,levels,5\n");
  player.tables.Read("SummonLevelConfig", "index_num,index_name,_attributes.level\n1,levels,4\n,,2\n");
  auto& model = Begin<SummonModel>(player);
  EXPECT_EQ(model.GetAdSummonLeft(2).Get(), 5);
  EXPECT_EQ(model.rewardReceiveRx.Get(), 2);
  // The four cards count towards the total and towards their rank, legend being the third place in
  // the list. Clearing brings the total below 1.
  model.AddSummonned(ItemType::unitcard, RankType::legend, 4);
  EXPECT_TRUE(model.IsReachCount(4));
  EXPECT_EQ(model.GetListRankSummoned(), (std::vector{0, 0, 4, 0}));
  model.ClearSummonData();
  EXPECT_FALSE(model.IsReachCount(1));
}

TEST(GameModeModel, KeepsRecordsByStageAndChapter) {
  GameModeStoryModel model;
  // A location is part * 100000 + chapter * 1000 + stage, so 102003 is part 1, chapter 2, stage 3.
  // The last digit serves as a star index, which lets the check below tell the stages apart.
  for (int location : {102003, 103001, 102007}) model.GetModeData(location).SetStageAchievementIndex(location % 10);
  auto stars = model.GetStageAchievementItems(1, 2);
  ASSERT_EQ(stars.size(), 2u);
  EXPECT_EQ(stars[1]->Get(), std::vector{7});
  EXPECT_EQ(model.modeData.size(), 3u);
  // Rewards of a chapter are stored under its location with stage 0: 1 * 100000 + 2 * 1000 =
  // 102000.
  model.GetChapterAchievementReward(1, 2).Claim(4);
  model.GetChapterAchievementReward(101, 102).Claim(4);
  EXPECT_EQ(model.chapterAchievementRewards.Find(102000)->TotalRewardClaimed(), 1);
}

/// He has won the last stage in a game where it brought less.
TEST(GameModeModel, KnowsWhichPresentsOfAStageWereTaken) {
  TestPlayer player;
  player.tables.ReadShipped();
  std::filesystem::create_directories(player.File(""));
  std::filesystem::copy("tests/game/state/old-story.bin", player.File("GameModeStoryModel.bin"));
  player.Start();
  constexpr PartType story = PartType::mode_story;
  const int last = StageController::GetStages(story).back();
  std::vector<std::string> waiting;
  // Only rewards bound to reward_num are looked at, and each is asked for by its own index.
  // Presents recorded as taken must not be offered again, while the one added since must still be
  // waiting.
  for (const auto& reward : StageController::GetBattleRewards(story, last))
    if (reward.rewardAtt->reward_condition_type == RewardConditionType::reward_num &&
        !StageController::IsStageSpecialRewardClaimed(story, last, reward.index))
      waiting.push_back(reward.rewardAtt->reward_item_ref);
  EXPECT_THAT(waiting, testing::ElementsAre("item_unit_unitpiece_joan_paladin_01"));
}

TEST(GameModeModel, MovesAFinishedEventOnWhenItGetsANewStage) {
  TestPlayer player;
  auto stages = [&](const char* more) {
    // Stages are numbered by their order within the chapter, so an extra row with empty names
    // appends the stage 201002.
    player.tables.Read("StageChapterConfig",
                       fmt::format("index_num,index_name,attributes.stage_ref\n1,chapter,one\n{}", more));
  };
  player.tables.Read("StageConfig", "index_num,index_name\n1,one\n2,two\n");
  player.tables.Read("StagePartConfig",
                     "index_num,index_name,part_type,attributes.chapter_ref\n2,e,event_normal,chapter\n");
  stages("");
  auto& model = Begin<GameModeNormalEventModel>(player);
  EXPECT_EQ(model.eventNormalLocationRx.Get(), 201001);
  // All three stars are what makes the stage count as finished. With no stage after it, expanding
  // leaves the player where he is.
  for (int star : {0, 1, 2}) model.GetModeData(201001).SetStageAchievementIndex(star);
  StageController::DoExpandStageEvent(PartType::event_normal);
  EXPECT_EQ(model.eventNormalLocationRx.Get(), 201001);
  // The location doesn't move when the table changes, but when the event is expanded again.
  stages(",,two\n");
  StageController::DoExpandStageEvent(PartType::event_normal);
  EXPECT_EQ(model.eventNormalLocationRx.Get(), 201002);
  EXPECT_EQ(StageController::TryGetNextStage(PartType::event_normal, 201002), std::nullopt);
}

TEST(GameModeModel, StandsWhereTheTablesHaveAStage) {
  TestPlayer player;
  player.tables.ReadShipped();
  player.Start();
  for (PartType mode : {PartType::event_normal, PartType::mode_endless}) {
    const std::vector<int> stages = StageController::GetStages(mode);
    // -1 lies before the first stage and moves to it, a location that exists is kept, and one 5
    // past the end falls back to the last stage.
    for (auto [saved, place] :
         {std::pair(-1, stages.front()), {stages[2], stages[2]}, {stages.back() + 5, stages.back()}}) {
      // The location goes through a real save and a new start, because it is the loading that has
      // to correct it.
      StageController::SetLocation(mode, saved);
      StageController::SaveGameModeModel(mode);
      player.Start();
      EXPECT_EQ(StageController::GetLocationValue(mode), place) << EnumName(mode) << saved;
    }
  }
}

TEST(GameModeEndlessModel, KeepsTheBestOfEachElement) {
  GameModeEndlessModel model;
  model.SetEndMode(ElementalType::fire, 12, 300);
  // The second run is worse, 8 waves and 200 points. It replaces the current wave, but neither the
  // highest wave 12 nor the 300 points.
  model.SetEndMode(ElementalType::fire, 8, 200);
  auto& progress = model.GetWaveProgression(ElementalType::fire);
  EXPECT_EQ(progress.currentWave, 8);
  EXPECT_EQ(progress.highestWaveRx.Get(), 12);
  EXPECT_EQ(progress.pointRx.Get(), 300);
  model.endlessModeScoreReward.isClaimedRx = true;
  // The reset clears the points of the running round and makes the reward claimable again, while
  // the record of 300 stays.
  model.ResetScorePoint();
  EXPECT_EQ(progress.pointRx.Get(), 0);
  EXPECT_EQ(progress.highestPointRx.Get(), 300);
  EXPECT_FALSE(model.endlessModeScoreReward.isClaimedRx.Get());
}

TEST(CollectionModel, TellsOfSingleClaimsOnly) {
  CollectionModel model;
  Subscriptions subs;
  int heard = 0;
  model.notifyMonsterRx.OnChange(subs, [&] { ++heard; });
  // The second 5 is already claimed and must neither notify nor be stored twice, so three calls
  // are heard as two. Monster 6 is claimed with true, which stores it without a notification.
  for (int monster : {4, 5, 5}) model.ClaimMonsterCollection(monster, false);
  model.ClaimMonsterCollection(6, true);
  EXPECT_EQ(heard, 2);
  EXPECT_TRUE(model.notifyMonsterRx.Get());
  EXPECT_EQ(model.monsterClaimed.Get(), (std::vector{4, 5, 6}));
}

/// Records inside the models have versions of their own.
TEST(PlayerModels, ReadOlderRecords) {
  std::string bytes;
  FileStream_binaryWriter writer(bytes);
  // The numbers are written one by one in the order the old records had, so their order here is
  // the format itself and must not be tidied up.
  auto ints = [&](std::initializer_list<int> numbers) {
    for (int number : numbers) writer.ReadOrWriteInt(number);
  };
  std::string skill = "holy_sword";
  ints({1, 1, 10, 25, 2});  // one unit with a record of version 1: level and cards
  ints({1, 1});             // one skill of version 1
  writer.ReadOrWriteString(skill);
  ints({9});
  ints({3, 1, static_cast<int>(LeaderboardType::endless_mode), 4, 5, 1, 77, 6, 8});  // a leaderboard of version 3

  FileStream_binaryReader reader(bytes);
  UnitModel units;
  BattleSkillModel skills;
  LeaderboardModel boards;
  // The three models read from one stream, in the order written above. A model that took one
  // number too many or too few would spoil the next, and the check for an empty rest catches the
  // last one.
  units.ReadOrWrite(reader, 1);
  skills.ReadOrWrite(reader, 1);
  boards.ReadOrWrite(reader, 1);
  EXPECT_TRUE(reader.Rest().empty());
  EXPECT_EQ(units.units.Find(10)->Level(), 25);
  // The old record knows no level breaks, so the list stays empty even at level 25.
  EXPECT_TRUE(units.units.Find(10)->levelBroke.empty());
  EXPECT_EQ(skills.skills[0].useAmountRx.Get(), 9);
  EXPECT_EQ(skills.skills[0].useAmount(), 0) << "uses of that time don't count any more";
  auto& board = boards.GetItem(LeaderboardType::endless_mode);
  EXPECT_EQ(board.lastRankRx.Get(), 8);
  EXPECT_EQ(board.decks, std::vector{77});
  // A record of version 3 has no such field, so it keeps its default of -1.
  EXPECT_EQ(board.roundRewardId, -1);
  board.ResetProgress();
  // The one saved deck entry, 77, gives way to ten empty places.
  EXPECT_EQ(board.decks, std::vector<int>(10));
}
