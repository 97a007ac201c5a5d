/*
 * Pays, buys and grants through the controllers and reads the outcome from the player's models.
 * The player starts with 50 gems and 3000 gold, and Give sets a holding to the amount instead of
 * adding to it, which the sums below rely on. Starting the player again loads what was last saved,
 * so a restart in a test shows whether a call has saved by itself. Waiting times are tested by
 * moving the clock with PassMinutes and PassDays.
 */
#include "game/data/BuffShopConfig.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/GeneralConfig.h"
#include "game/data/ItemConfig.h"
#include "game/data/ShopConfig.h"
#include "game/data/ShopEnums.h"
#include "game/meta/AdManager.h"
#include "game/meta/BuffController.h"
#include "game/meta/GameloopController.h"
#include "game/meta/ItemController.h"
#include "game/meta/RewardController.h"
#include "game/meta/SettingController.h"
#include "game/meta/ShopController.h"
#include "game/meta/SkillController.h"
#include "game/meta/TimeController.h"
#include "game/state/BattleSkillModel.h"
#include "game/state/BuffModel.h"
#include "game/state/MissionModel.h"
#include "game/state/ShopModel.h"
#include "game/state/StatisticModel.h"
#include "game/state/TreasureModel.h"
#include "game/state/UnitModel.h"
#include "tests/game/meta/RulesTest.h"

namespace {
using Money = RulesTest;
constexpr const char *gem = "item_resource_gem", *gold = "item_resource_gold";
}  // namespace

TEST_F(Money, BoughtGemsAreSpentFirstAndNoMoneyIsOwed) {
  auto& statistics = GetPlayerModel<StatisticModel>();
  Give(CurrencyType::gem, 100);
  statistics.AddPaidCurrency(CurrencyType::gem, 20);
  ItemController::Cost(gem, 30, "Summon");
  EXPECT_EQ(Held(CurrencyType::gem), 70);
  // Of the 30 gems spent, the 20 bought ones go first and only the other 10 count as earned ones.
  EXPECT_EQ(statistics.gemPaidSpendRx.Get(), 20);
  EXPECT_EQ(statistics.gemSpendRx.Get(), 10);

  // Only 3000 gold is there, so the holding stops at 0 instead of going below it, while the
  // mission still counts the full 5000.
  ItemController::Cost(gold, 5000, "TowerLevel");
  EXPECT_EQ(Held(CurrencyType::gold), 0);
  EXPECT_EQ(GetPlayerModel<MissionModel>().GetItem("daily_spend_gold").GetProgress(), 5000);
}

TEST_F(Money, AMistakenItemChangesNothing) {
  for (const char* item : {"item_nowhere", "none", "item_resource_food"})
    EXPECT_ANY_THROW(ItemController::Cost(item, 1, "")) << item;
  EXPECT_ANY_THROW(RewardController::Reward("item_nowhere", 1));
  EXPECT_ANY_THROW(ItemController::GetAmountRx("item_treasure_0101_1"));
  // A treasure has no amount that could be compared, so the answer is no even for 0, and unlike
  // the calls above this one doesn't throw.
  EXPECT_FALSE(ItemController::IsEnoughItem("item_treasure_0101_1", 0));
}

TEST_F(Money, ItemsThatPayForEachOtherCountOnceEach) {
  Give(CurrencyType::gem, 40);
  Give(CurrencyType::gold, 5);
  // 40 gems and 5 gold make 45. Gems are listed twice but count once, otherwise 85 would be there,
  // and "none" adds nothing.
  EXPECT_TRUE(ItemController::IsEnoughItem({gem, "none", gold, gem}, 45));
  EXPECT_FALSE(ItemController::IsEnoughItem({gem, "none", gold, gem}, 46));
}

TEST_F(Money, HoldingsAreSeenLive) {
  Subscriptions subs;
  int64_t gems = 0, pieces = 0;
  ItemController::GetAmountRx(gem).Subscribe(subs, [&](int64_t held) { gems = held; });
  ItemController::GetAmountRx("item_share_unitpiece_rare").Subscribe(subs, [&](int64_t held) { pieces = held; });
  // The subscribers are told of each change, so 50 and 7 gems arrive as 57 without asking again.
  RewardController::Reward(Rewards{{gem, 7}, {"item_share_unitpiece_rare", 4}});
  EXPECT_EQ(gems, 57);
  EXPECT_EQ(pieces, 4);
}

TEST_F(Money, EachItemArrivesInItsOwnWay) {
  auto& units = GetPlayerModel<UnitModel>();
  auto& treasures = GetPlayerModel<TreasureModel>();
  Give(CurrencyType::gold, 1'999'999'500);
  // The sum would be 2'000'000'500, and what goes beyond the limit is dropped.
  RewardController::Reward(gold, 1000);
  EXPECT_EQ(Held(CurrencyType::gold), 2'000'000'000) << "no more than the item allows";
  // Amounts may be fractions, and the part after the point is cut off, not rounded.
  RewardController::Reward("item_resource_summon_ticket", 2.9);
  EXPECT_EQ(Held(CurrencyType::summon_ticket), 2);

  const auto* card = GetConfig<ItemConfig>().GetConfigs(ItemType::unitcard).back();
  int cards = units.GetUnitGrowth(card->index_num).amountRx.Get();
  RewardController::Reward(card->index_name, 5);
  // A card counts once here, although five were asked for.
  EXPECT_EQ(units.GetUnitGrowth(card->index_num).amountRx.Get(), cards + 1);
  EXPECT_TRUE(units.notifyNewUnitRx.Get());

  // Neither the amount of 3 nor the second grant makes another entry in the list: a treasure is
  // there once.
  for (int i = 0; i < 2; ++i) RewardController::Reward("item_treasure_0101_1", 3);
  EXPECT_EQ(treasures.listItemTreasure.size(), 1u);
  // As a reward "none" is accepted without a throw, whereas Cost refuses it.
  RewardController::Reward("none", 5);
}

TEST_F(Money, AGrantIsKeptAfterOneSave) {
  RewardController::Reward(gem, 5);
  // Nothing was saved after the first grant, so the restart takes the 5 gems back. The next two
  // share one Save, and 50, 5 and 7 make 62.
  player.Start();
  EXPECT_EQ(Held(CurrencyType::gem), 50);
  RewardController::Reward(gem, 5);
  RewardController::Reward(gem, 7);
  RewardController::Save();
  player.Start();
  EXPECT_EQ(Held(CurrencyType::gem), 62);
}

TEST_F(Money, AShopEntryIsHadForItsPriceOnly) {
  Give(CurrencyType::gem, 15);
  EXPECT_EQ(ShopController::BuyShop(23), (Rewards{{gold, 2000}}));
  // The first purchase took 10 of the 15 gems. The 5 left are too few, and an empty list tells
  // that nothing was bought.
  EXPECT_TRUE(ShopController::BuyShop(23).empty()) << "pressed twice with gems for one";
  EXPECT_EQ(Held(CurrencyType::gem), 5);
  EXPECT_EQ(Held(CurrencyType::gold), 5000);

  for (int hour = 0; hour < 5; ++hour, PassMinutes(60)) ShopController::BuyShop(19);  // free, three times a day
  // Only three of the five tries succeed and bring 10 gems each: 5 + 3 * 10 = 35.
  EXPECT_EQ(Held(CurrencyType::gem), 35);
  EXPECT_EQ(GetPlayerModel<ShopModel>().GetShopItem(19).buyLeftRx.Get(), 0);

  auto row = *GetConfig<ShopConfig>().GetConfig(23);
  // The copy gets a number of its own, so the real entry 23 stays as it is.
  row.index_num = 501;
  row.purchase_item = ShopPurchaseType::item_resource_mileage;
  player.tables.Add(row);
  EXPECT_TRUE(ShopController::BuyShop(501).empty()) << "nobody has mileage";
}

TEST_F(Money, WhatTheStoreHasChargedIsAlwaysGiven) {
  Rewards box = ShopController::GetListReward(*GetConfig<ShopConfig>().GetConfig(1));
  EXPECT_GT(box.size(), 1u);
  int64_t gems = Held(CurrencyType::gem);
  // The id tells that the store has already taken the money, so the box is given both times, even
  // with the same id.
  for (int i = 0; i < 2; ++i) EXPECT_EQ(ShopController::BuyShop(1, "sale"), box);
  EXPECT_EQ(Held(CurrencyType::gem), gems + 2 * *box.Find(gem));
  EXPECT_EQ(GetPlayerModel<StatisticModel>().gemPaidRx.Get(), 2 * *box.Find(gem));
  // The test doesn't save, so the purchase must have done so itself, or the restart would lose
  // what was paid for.
  player.Start();
  EXPECT_EQ(Held(CurrencyType::gem), gems + 2 * *box.Find(gem));
}

TEST_F(Money, AHeroWhomOneHasIsSoldInPieces) {
  const std::string hero = "item_unit_unitcard_tristan_archer_01", piece = "item_unit_unitpiece_tristan_archer_01";
  const ShopConfigItem& row = *GetConfig<ShopConfig>().GetConfig(ShopIndex::shop_hero_01);
  EXPECT_EQ(ShopController::GetListReward(row), (Rewards{{hero, 1}, {piece, 60}}));
  RewardController::Reward(hero, 1);  // by a call meanwhile
  // The list depends on what the player has at the moment, so it is asked for again once the hero
  // is his. The purchase below has to give exactly what this list shows.
  const Rewards promised = ShopController::GetListReward(row);
  ASSERT_FALSE(promised.Contains(hero));
  EXPECT_GT(*promised.Find(piece), 60) << "his card is worth some, too";
  Give(CurrencyType::gem, 900);
  EXPECT_EQ(ShopController::BuyShop(row.index_num), promised);
  EXPECT_EQ(ItemController::GetAmount(piece), *promised.Find(piece));
}

TEST_F(Money, APassThatWasAPresentIsntSoldOnceMore) {
  const ShopConfigItem& row = *GetConfig<ShopConfig>().GetConfig(ShopIndex::attendance_pass);
  EXPECT_FALSE(ShopController::IsSoldOut(row));
  // The pass comes as a reward and not through the shop, so the entry has to look at what the
  // player owns, not only at past purchases.
  RewardController::Reward(row.item_index_ref, 1);
  EXPECT_TRUE(ShopController::IsSoldOut(row));
}

TEST_F(Money, SomeEntriesMakeThePlayerWait) {
  const auto& row = *GetConfig<ShopConfig>().GetConfig(20);  // an advert, an hour apart
  EXPECT_TRUE(ShopController::CanWatchAd(row)) << "never bought";
  EXPECT_FALSE(ShopController::BuyShop(20, "advert").empty());
  PassMinutes(59);
  EXPECT_FALSE(ShopController::CanRecoveryBuyValue(row));
  EXPECT_TRUE(ShopController::BuyShop(20, "advert").empty());
  // 59 and 11 minutes make 70, past the hour. The wait then starts again in full: counted on from
  // the first purchase, only 50 minutes would be left.
  PassMinutes(11);
  EXPECT_TRUE(ShopController::CanRecoveryBuyValue(row));
  EXPECT_FALSE(ShopController::BuyShop(20, "advert").empty());
  EXPECT_EQ(ShopController::GetAdWaitTime(row), 60 * 60) << "counted from the purchase";
}

TEST_F(Money, AnAdvertGrantsAtOnceUnderItsOwnId) {
  std::vector<std::string> ids;
  Action<const std::string&> remember(PlayerModelManager::instance.operator->(),
                                      [&](const std::string& id) { ids.push_back(id); });
  // No frame runs in between, so both calls must have answered before they return. Equal ids would
  // make two adverts look like one.
  for (int i = 0; i < 2; ++i) AdManager::ShowRewarded(WatchAdsLocation::ShopAd, {}, remember);
  ASSERT_EQ(ids.size(), 2u);
  EXPECT_NE(ids[0], ids[1]);
}

TEST_F(Money, BoostersRunLongerTheMoreAreBought) {
  auto row = *GetConfig<BuffShopConfig>().GetConfig(101);
  row.index_num = 105;
  row.attributes[0].start_amount = 1;
  row.attributes[0].add_duration_time = 600;
  row.attributes[0].purchase_item_ref = gem;
  row.attributes[0].purchase_cost_init = 10;
  row.attributes[0].purchase_cost_add = 5;
  player.tables.Add(row);
  // Row 105 was added after the model was loaded, so the model has to go through the table again
  // to know it.
  GetPlayerModel<BuffModel>().OnModelLoaded();
  Give(CurrencyType::gem, 26);
  EXPECT_TRUE(BuffController::IsExpired(105));
  EXPECT_TRUE(BuffController::BuyBooster(105, 0));  // free
  EXPECT_EQ(BuffController::GetBuffTimeLeft(105), 1800);
  PassMinutes(10);
  EXPECT_TRUE(BuffController::BuyBooster(105, 0));
  // Each purchase lasts 600 seconds longer than the one before: 1800, then 2400. Ten minutes have
  // used up 600 of the first, and the rest is added to the second.
  EXPECT_EQ(BuffController::GetBuffTimeLeft(105), 1200 + 2400);
  EXPECT_TRUE(BuffController::BuyBooster(105, 0));
  // After the free one the price starts at 10 and rises by 5, so 1 gem is left of 26.
  EXPECT_EQ(Held(CurrencyType::gem), 26 - 10 - 15);
  EXPECT_FALSE(BuffController::BuyBooster(105, 0)) << "the next one costs 20";
  Give(CurrencyType::gem, 20);
  EXPECT_TRUE(BuffController::CanBuy(105, 0));

  BuffController::Refresh();
  // The price falls back to the first paid step, while the level stays until the time has run out.
  EXPECT_EQ(BuffController::GetPurchaseCost(105, 0), 10);
  EXPECT_EQ(GetPlayerModel<BuffModel>().GetBuff(105).levelRx.Get(), 3) << "it still runs";
  PassDays(1);
  BuffController::Refresh();
  EXPECT_EQ(GetPlayerModel<BuffModel>().GetBuff(105).levelRx.Get(), 0);
}

TEST_F(Money, BoostersAreRenewedSoManyTimesADay) {
  Give(CurrencyType::gem, 100'000);
  // The loop starts the player again before the first purchase, which would lose the gems if they
  // weren't saved here.
  GetPlayerModel<CurrencyModel>().Save();
  const auto& settings = GetConfig<GeneralConfig>();
  const int limit = settings.GetRefreshLimitBoosterCount().second;
  for (int i = 0; i < limit; ++i) {
    // The restart before each purchase shows that the day's count is saved, too, and can't be won
    // back by starting again.
    player.Start();
    EXPECT_TRUE(BuffController::BuyRefreshTime()) << i;
  }
  player.Start();
  EXPECT_FALSE(BuffController::BuyRefreshTime());
  EXPECT_EQ(Held(CurrencyType::gem), 100'000 - limit * settings.buffshop_adshop_refresh_gem_count());
}

TEST_F(Money, ABuffAfterADefeatCostsWhatTheBattleShows) {
  Give(CurrencyType::gem, 95);
  EXPECT_TRUE(BuffController::BuffLose(302, 0, 0));
  EXPECT_TRUE(BuffController::BuffLose(302, 0, 1));
  // The first buff costs 30 and the second 60, so 5 gems are left when the third is refused.
  EXPECT_EQ(Held(CurrencyType::gem), 95 - 30 - 60);
  EXPECT_FALSE(BuffController::BuffLose(302, 0, 2));
}

TEST_F(Money, ASkillSellsOneOptionAfterTheOther) {
  const std::string sword = "battle_skill_sword_01";  // two adverts, then gems: 20, 30, 40
  auto& skill = GetPlayerModel<BattleSkillModel>().GetSkillAttribute(sword);
  int uses = skill.useAmount();
  Give(CurrencyType::gem, 20);
  EXPECT_TRUE(SkillController::BuyBattleSkill(sword));
  EXPECT_TRUE(SkillController::BuyBattleSkill(sword));
  // Both adverts are used up, so the skill moves on to its second option, the one for gems.
  EXPECT_EQ(skill.purchaseIndexRx.Get(), 1);

  Subscriptions subs;
  bool canBuy = false;
  SkillController::GetObservableCanBuyBattleSkill(sword, 1).Subscribe(subs, [&](bool can) { canBuy = can; });
  EXPECT_TRUE(canBuy) << "the next one costs 20";
  EXPECT_TRUE(SkillController::BuyBattleSkill(sword));
  EXPECT_FALSE(canBuy);
  // The price has risen from 20 to 30, so 29 gems are one too few for the subscriber and the
  // purchase alike. The next Give must turn canBuy by itself.
  Give(CurrencyType::gem, 29);
  EXPECT_FALSE(canBuy || SkillController::BuyBattleSkill(sword));
  Give(CurrencyType::gem, 30);
  EXPECT_TRUE(canBuy);
  // Three purchases have brought six uses together, and the refused one has added none.
  EXPECT_EQ(skill.useAmount(), uses + 6);
  EXPECT_FALSE(SkillController::IsSoldOut(sword)) << "gems are always taken";
  EXPECT_TRUE(SkillController::BuyRefreshBattleSkill());
  // The offers start over with the adverts, but the uses already bought stay.
  EXPECT_EQ(skill.purchaseIndexRx.Get(), 0);
  EXPECT_EQ(skill.useAmount(), uses + 6);
  // With 100 gems, a lack of money can't be the reason for the refusal that follows.
  Give(CurrencyType::gem, 100);
  EXPECT_FALSE(SkillController::BuyRefreshBattleSkill()) << "all offers are there";
}

TEST_F(Money, TripleSpeedAddsUp) {
  for (int grant = 0; grant < 6; ++grant) EXPECT_TRUE(SettingController::BuyBattleSpeed()) << "three free, three a day";
  EXPECT_FALSE(SettingController::BuyBattleSpeed());
  // Six grants of an hour each add up to six hours, which end on the minute.
  PassMinutes(6 * 60 - 1);
  EXPECT_TRUE(SettingController::StillHaveBattleSpeed());
  PassMinutes(1);
  EXPECT_FALSE(SettingController::StillHaveBattleSpeed());
}

TEST_F(Money, TripleSpeedLastsItsTimeWhateverTheClockSaid) {
  // The check in the middle shows that the time isn't cut too short, and the returned value
  // whether it runs on too long.
  auto leftOf = [](int64_t minutes) {
    TimeController::ShortenWaits();
    PassMinutes(minutes - 1);
    EXPECT_TRUE(SettingController::StillHaveBattleSpeed());
    PassMinutes(1);
    return SettingController::StillHaveBattleSpeed();
  };
  for (int grant = 0; grant < 6; ++grant) SettingController::BuyBattleSpeed();
  GameloopController::ResetBuyBattleSpeedLeft(ResetType::daily);
  // The daily reset allows three more, so nine hours are rightly his and ShortenWaits must leave
  // them alone.
  for (int grant = 0; grant < 3; ++grant) SettingController::BuyBattleSpeed();
  EXPECT_FALSE(leftOf(9 * 60)) << "on both sides of midnight";

  GameloopController::ResetBuyBattleSpeedLeft(ResetType::daily);
  PassDays(100);
  SettingController::BuyBattleSpeed();
  // The hour was bought with the clock 100 days ahead, so setting it back would leave 100 days and
  // an hour. ShortenWaits has to bring that down to seven hours.
  PassDays(-100);
  EXPECT_FALSE(leftOf(7 * 60)) << "as much as he may have had";
}
