/*
 * Checks summoning: which units come and how often, what is paid, and what changes with levels,
 * adverts and the passing of days. Offers are rows of a table and are looked up by number; tests
 * give the player currencies, summon, and then compare the result with his holdings and the model.
 * Statistical tests fix the seed and claim the gifts first, because gifts don't follow the
 * chances. Tests about time move the clock themselves and, where a new day matters, run the game
 * loop afterwards.
 */
#include <cmath>
#include <numeric>

#include "engine/base/Random.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/ShopConfig.h"
#include "game/meta/BuffController.h"
#include "game/meta/GameloopController.h"
#include "game/meta/ItemController.h"
#include "game/meta/ShopController.h"
#include "game/meta/StageController.h"
#include "game/meta/SummonController.h"
#include "game/state/MissionModel.h"
#include "game/state/StatisticModel.h"
#include "game/state/SummonModel.h"
#include "game/state/UnitModel.h"
#include "tests/game/meta/RulesTest.h"

namespace {

using namespace SummonController;

// These are index numbers in SummonDetailConfig. Those below ofChosen are bought with a count; the
// last two need an option, which selects both the pool and the ticket.
constexpr int forGems = 1, forGold = 2, ofUnits = 4, ofRanks = 5, thatChangesRanks = 6, ofChosen = 7, ofOneRank = 8;

struct Summons : RulesTest {
  static const Offer& Row(int number) { return GetRow<SummonDetailConfig>(number); }
  static SummonModel& Model() { return GetPlayerModel<SummonModel>(); }
  // An owned unit's card is worth pieces, so every pull can be counted in pieces.
  static void OwnEveryUnit() {
    for (const auto* card : GetConfig<ItemConfig>().GetConfigs(ContentType::upgrade, ItemType::unitcard))
      GetPlayerModel<UnitModel>().GetUnitGrowth(card->index_num).amountRx = 1;
  }
  // Marks both gifts as claimed. Otherwise the first pulls would be gifts, whose attribute is null
  // and which have no place in a count of chances.
  static void ForgetGifts(int offer) {
    for (int i = 0; i < 2; ++i) Model().GetSummon(offer).ClaimFixedReward(i);
  }
  static void NextDay() {
    PassDays(1);
    GameloopController::Run();
  }
  // Counts entries, not units, since pieces of the same unit are merged into one entry. That is
  // enough to tell nothing from a single pull.
  static int Total(const SummonResult& result) { return static_cast<int>(result.rewards.size()); }
};

/// Summons `times` and compares how often each unit came with what the rules say. All units are owned, so that each
/// pull is worth that unit's pieces.
template <class F>
void ExpectShownChances(const Offer& offer, const std::string& pool, int option, int pulls, F summon) {
  std::map<std::string, double> drawn;
  for (int done = 0; done < pulls;) {
    auto rewards = summon().rewards;
    ASSERT_FALSE(rewards.empty()) << offer.index_name << " after " << done;
    for (const auto& [item, data] : rewards) {
      // Pieces are turned back into pulls: 12 pieces of a unit that gives 4 at a time are three
      // pulls. This needs an attribute, so no gift may be among the rewards.
      double times = static_cast<double>(data.value) / data.attribute->item_unitpiece_index_ref_count;
      drawn[item] += times;
      done += static_cast<int>(times);
    }
  }
  double cards = 0, pieces = 0;
  for (const Entry* entry : GetRow<SummonItemConfig>(pool).GetAttributes()) {
    double card = GetProbabilityPerItem(offer, entry->item_unitcard_index_ref, -1, option);
    double piece = GetProbabilityPerItem(offer, entry->item_unitpiece_index_ref, -1, option);
    cards += card;
    pieces += piece;
    // A unit can be drawn as a card or as pieces, and both end as pieces here. The chances within
    // each group are therefore weighted by the chance of the group and added.
    double chance = GetProbabilityOfGroup(offer, true) * card + GetProbabilityOfGroup(offer, false) * piece;
    // The margin is five times the root of the expected number, plus one for very rare units: 150
    // expected pulls may be off by about 62.
    EXPECT_NEAR(drawn[entry->item_unitpiece_index_ref], pulls * chance, 5 * std::sqrt(pulls * chance) + 1)
        << offer.index_name << ": " << entry->item_unitpiece_index_ref;
  }
  // Cards and pieces each add up to 1 by themselves, because the chances are given within their
  // group.
  EXPECT_NEAR(cards, 1, 1e-5) << offer.index_name;
  EXPECT_NEAR(pieces, 1, 1e-5) << offer.index_name;
}

}  // namespace

TEST_F(Summons, TheChancesShownAreTheChancesDrawn) {
  OwnEveryUnit();
  Chance().Seed(11);
  Model().countRx = 5000;  // long past the highest level
  for (const Offer* offer : GetConfig<SummonDetailConfig>().GetConfigs()) {
    if (offer->index_num >= ofChosen) continue;
    ForgetGifts(offer->index_num);
    ExpectShownChances(*offer, offer->summon_reward_ref, -1, 15000, [&] {
      // Offers differ in what they cost, so each call gets enough of both currencies and the run
      // can't stop for lack of money.
      Give(CurrencyType::gem, 1000);
      Give(CurrencyType::gold, 1'000'000);
      return Summon(*offer, 30, false);
    });
  }
  for (int option = 0; option < 4; ++option)
    ExpectShownChances(Row(ofOneRank), Row(ofOneRank).attribute.summon_select_refs[static_cast<size_t>(option)], option,
                       1000, [&] {
                         // Each option has a ticket of its own, and one ticket pays for one pull.
                         const auto& ticket = Row(ofOneRank).attribute.summon_item_refs[static_cast<size_t>(option)];
                         Give(CurrencyTypeExtension::ToCurrencyType(ticket), 1);
                         return SummonGrade(Row(ofOneRank), option);
                       });
}

TEST_F(Summons, WhoLivesInTheStoryComesOnceItIsThere) {
  const Offer& offer = Row(forGems);
  const auto& pool = GetRow<SummonItemConfig>(offer.summon_reward_ref);
  const Entry* last = nullptr;
  // Of the entries still waiting for the story, this finds the one that waits longest.
  for (const Entry& entry : pool.attributes)
    if (!IsStoryFarEnough(entry) &&
        (!last || entry.FormatConditionValueAsStage().Location() > last->FormatConditionValueAsStage().Location()))
      last = &entry;
  ASSERT_TRUE(last);
  const int place = last->FormatConditionValueAsStage().Location();
  // One below the required location the chance is zero for card and pieces alike. Reaching the
  // stage is enough; it needn't be cleared.
  for (auto [location, comes] : {std::pair(place - 1, false), {place, true}}) {
    StageController::SetLocation(PartType::mode_story, location);
    EXPECT_EQ(GetProbabilityPerItem(offer, last->item_unitcard_index_ref) > 0, comes);
    EXPECT_EQ(GetProbabilityPerItem(offer, last->item_unitpiece_index_ref) > 0, comes);
  }
}

TEST_F(Summons, ALevelKeepsToItsRates) {
  ForgetGifts(forGems);
  Model().countRx = 30 + 50 + 80;  // the fourth: 120 summons
  Give(CurrencyType::gem, 100000);
  // One summon short of the level's end, so that what was drawn can still be read.
  for (int i = 0; i < 119; ++i) Summon(Row(forGems), 1, false);
  auto drawn = [] { return Model().GetListRankSummoned(); };
  std::vector<int> ranks = drawn();
  const auto& rates = GetRow<SummonLevelConfig>(1).GetAttributeLevelByLevel(4)->group_probability.detail_rates;
  // Rates are parts of 10000: a rate of 5000 means 60 of 120. A margin of 2 is much narrower than
  // free chance would keep to, so the draws of a level must be steered towards its rates.
  for (size_t rank = 0; rank < 4; ++rank) EXPECT_NEAR(ranks[rank], rates[rank] / 10000 * 120, 2) << rank;
  EXPECT_EQ(GetSummonLevel(forGems), 4);
  // The 120th summon ends the level, and the memory of what was drawn starts again from zero.
  Summon(Row(forGems), 1, false);
  EXPECT_EQ(GetSummonLevel(forGems), 5);
  EXPECT_EQ(drawn(), (std::vector<int>{0, 0, 0, 0}));
}

TEST_F(Summons, OffersWithTheSameRatesShareWhatALevelDrew) {
  auto remembered = [] {
    const auto ranks = Model().GetListRankSummoned();
    return std::accumulate(ranks.begin(), ranks.end(), 0);
  };
  Model().countRx = 40;  // the second level ends with the 80th
  Give(CurrencyType::gem, 1000);
  Give(CurrencyType::gold, 47500);
  Give(CurrencyType::select_grade_ticket_superlegend, 1);
  // Both offers add to the same memory, ten each. The count goes from 40 to 60 and stays below 80,
  // so no new level clears it in between.
  Summon(Row(forGems), 10, false);
  Summon(Row(ofUnits), 10, false);
  EXPECT_EQ(remembered(), 20);
  for (int other : {forGold, ofRanks}) EXPECT_FALSE(Summon(Row(other), 10, false).rewards.empty());
  EXPECT_FALSE(SummonGrade(Row(ofOneRank), 3).rewards.empty());
  EXPECT_EQ(remembered(), 20) << "what was paid for by itself isn't taken off the calls for gems";
  Model().countRx = 75;
  // The count passes 80 after five of these ten, so at most the other five can be remembered.
  Summon(Row(forGems), 10, false);
  EXPECT_LE(remembered(), 5) << "the new level begins anew";
}

TEST_F(Summons, TicketsGoBeforeGemsAndNothingIsFree) {
  Give(CurrencyType::summon_ticket, 10);
  // The player begins with 50 gems, as the advert test shows, so he holds 294. Ten summons cost
  // 270, which leaves 24, too little even for one.
  Give(CurrencyType::gem, 244);
  Subscriptions subs;
  bool canSummon = false;
  CanSummonRx(forGems, 10, false).Subscribe(subs, [&](bool can) { canSummon = can; });
  SummonResult first = Summon(Row(forGems), 10, false);
  EXPECT_TRUE(first.useTicket && canSummon);
  EXPECT_EQ(Held(CurrencyType::summon_ticket), 0);
  SummonResult second = Summon(Row(forGems), 10, false);
  EXPECT_FALSE(second.useTicket || second.rewards.empty());
  EXPECT_EQ(Held(CurrencyType::gem), 24);
  EXPECT_FALSE(canSummon);
  // Whether the gems are short or the count makes no sense, a refused summon takes nothing and
  // isn't counted: the total stays at 20, ten for tickets and ten for gems.
  for (int count : {1, 10, 7, 0, -1}) EXPECT_EQ(Total(Summon(Row(forGems), count, false)), 0) << count;
  EXPECT_EQ(Held(CurrencyType::gem), 24);
  EXPECT_EQ(Model().countRx.Get(), 20);
  EXPECT_EQ(GetPlayerModel<StatisticModel>().summonCountRx.Get(), 20);
  player.Start();
  EXPECT_EQ(Held(CurrencyType::gem), 24);
  EXPECT_EQ(Model().countRx.Get(), 20);
}

TEST_F(Summons, TheFirstOnesAreGifts) {
  Give(CurrencyType::summon_ticket, 12);
  std::string paladin = "item_unit_unitcard_joan_paladin_01", fairy = "item_unit_unitcard_human_fairy_01";
  SummonResult one = Summon(Row(forGems), 1, false);
  ASSERT_EQ(Total(one), 1);
  EXPECT_TRUE(one.rewards.Contains(paladin));
  // The gifts are claimed in order, one by one. Asking for an index that has no gift answers
  // false.
  EXPECT_TRUE(IsFixedRewardClaimed(forGems, 0) && !IsFixedRewardClaimed(forGems, 1) &&
              !IsFixedRewardClaimed(forGems, 5));
  SummonResult ten = Summon(Row(forGems), 10, false);
  EXPECT_EQ(ten.rewards.begin()->first, fairy);
  // A gift doesn't come from the pool, so it has no attribute. Whoever reads the attribute of a
  // reward must expect null here.
  EXPECT_EQ(ten.rewards.begin()->second.attribute, nullptr);
  SummonResult last = Summon(Row(forGems), 1, false);
  EXPECT_NE(last.rewards.begin()->second.attribute, nullptr);
}

TEST_F(Summons, AGiftThatThePlayerOwnsIsWorthItsPieces) {
  OwnEveryUnit();
  Give(CurrencyType::summon_ticket, 1);
  // For an owned unit the gift turns into four pieces, and those are really added to the player's
  // items.
  EXPECT_EQ(Summon(Row(forGems), 1, false).rewards.begin()->first, "item_unit_unitpiece_joan_paladin_01");
  EXPECT_EQ(ItemController::GetAmount("item_unit_unitpiece_joan_paladin_01"), 4);
}

TEST_F(Summons, ASecondCardIsWorthPieces) {
  // The pool is replaced by a single unit, so ten pulls must repeat it.
  player.tables.Read(
      "SummonItemConfig",
      "index_num,index_name,summon_item_type,attributes.item_unitcard_index_ref,"
      "attributes.item_unitcard_index_ref_count,attributes.item_unitpiece_index_ref,"
      "attributes.item_unitpiece_index_ref_count,attributes.unit_force_chance_rate\n"
      "1,summon_pool,summon_gem,item_unit_unitcard_venus_fairy_01,3,item_unit_unitpiece_venus_fairy_01,5,"
      "chance_rate_04\n");
  ForgetGifts(forGems);
  Give(CurrencyType::summon_ticket, 10);
  // Whatever rank and kind is drawn, the pool has one thing to give.
  SummonResult result = Summon(Row(forGems), 10, false);
  int cards = 0;
  for (const auto& [item, data] : result.rewards)
    if (item == "item_unit_unitcard_venus_fairy_01") cards += static_cast<int>(data.value);
  // The first card makes the unit owned within the same call, so any later one becomes pieces.
  // There may also be no card at all, if only pieces were drawn.
  EXPECT_LE(cards, 1);
  // What the result tells must equal what the player received.
  EXPECT_EQ(result.rewards.Find("item_unit_unitpiece_venus_fairy_01")->value,
            ItemController::GetAmount("item_unit_unitpiece_venus_fairy_01"));
}

TEST_F(Summons, AChosenUnitIsPaidOnce) {
  const auto& offer = Row(ofChosen);
  const Entry& chosen = GetRow<SummonItemConfig>(offer.attribute.summon_select_refs[3]).attributes[0];
  int unit = GetRow<ItemConfig>(chosen.item_unitcard_index_ref).index_num;
  Give(CurrencyType::unitcard_select_ticket_superlegend, 2);
  // The first ticket brings the card, the second the unit's pieces, and the third call finds no
  // ticket left.
  EXPECT_TRUE(SummonSelected(offer, 3, chosen).rewards.Contains(chosen.item_unitcard_index_ref));
  EXPECT_TRUE(GetPlayerModel<UnitModel>().IsUnitCollected(unit));
  EXPECT_EQ(SummonSelected(offer, 3, chosen).rewards.begin()->second.value, chosen.item_unitpiece_index_ref_count);
  EXPECT_EQ(Total(SummonSelected(offer, 3, chosen)), 0);
  Give(CurrencyType::unitcard_select_ticket_common, 1);
  // The chosen unit must belong to the pool of the option that pays for it. Otherwise nothing is
  // given and the ticket stays.
  EXPECT_EQ(Total(SummonSelected(offer, 0, chosen)), 0) << "that price has other units";
  EXPECT_EQ(Held(CurrencyType::unitcard_select_ticket_common), 1);
}

TEST_F(Summons, AdvertsComeBackAfterTheirPeriod) {
  // Makes the adverts available at the start, so that the waits below are counted from the first
  // one watched.
  for (const Offer* offer : GetSummonsCanResetPeriodAdvertisement()) ResetPeriodAdvertisement(*offer);
  for (int i = 0; i < 3; ++i) {
    EXPECT_EQ(Total(Summon(Row(forGems), 10, true)), 0) << "an advert gives one";
    EXPECT_EQ(Total(Summon(Row(forGems), 1, true)), 1);
    EXPECT_EQ(Total(Summon(Row(forGems), 1, true)), 0) << "ten minutes apart";
    // After the first two adverts the wait is ten minutes. After the third it is the rest of the
    // day, counted from the first advert, which was 1200 seconds ago.
    EXPECT_EQ(GetRemaniningTimeResetAdvertisement(Row(forGems)), i < 2 ? 600 : 24 * 3600 - 1200);
    PassMinutes(10);
  }
  EXPECT_FALSE(CanSummon(forGems, 1, true));
  // Thirty minutes have passed in the loop; with these 1409 it is 1439, one minute short of a full
  // day.
  PassMinutes(24 * 60 - 31);
  EXPECT_TRUE(GetSummonsCanResetPeriodAdvertisement().empty());
  PassMinutes(1);
  ASSERT_EQ(GetSummonsCanResetPeriodAdvertisement(), std::vector{&Row(forGems)});
  ResetPeriodAdvertisement(Row(forGems));
  EXPECT_TRUE(CanSummon(forGems, 1, true));
  // Adverts cost nothing: the gems are those the player began with.
  EXPECT_EQ(Held(CurrencyType::gem), 50);
}

TEST_F(Summons, EachLevelHasARewardOnce) {
  EXPECT_TRUE(TakeLevelReward(1).empty());
  Model().countRx = 30;
  EXPECT_EQ(TakeLevelReward(1), (Rewards{{"item_resource_gem", 20}}));
  EXPECT_TRUE(TakeLevelReward(1).empty());
  EXPECT_EQ(Held(CurrencyType::gem), 70);
  // The lengths of all ten levels make 2380 summons. One fewer leaves the tenth level unfinished,
  // so rewards can be taken for nine.
  int all = 30 + 50 + 80 + 120 + 170 + 230 + 300 + 400 + 500 + 500;
  Model().countRx = all - 1;
  // The first reward was taken above. Each call gives the reward of one level, so eight more
  // follow.
  int taken = 1;
  while (!TakeLevelReward(1).empty()) ++taken;
  EXPECT_EQ(taken, 9);
  Model().countRx = all;
  EXPECT_EQ(*TakeLevelReward(1).Find("item_resource_gem"), 200);
  EXPECT_FALSE(IsCanTakeReward(1));
}

TEST_F(Summons, WhatIsSpecialChangesAtMidnight) {
  GameloopController::Run();
  auto rank = [] { return GetProbabilityGradeToday(Row(ofRanks)).rank; };
  std::vector<RankType> ranks;
  std::vector<int> units;
  // The results are dropped on purpose: the calls are made for the reset time that they leave with
  // the offers.
  for (int offer : {ofRanks, ofUnits}) GetRemainingTimePickupResetTime(Row(offer));
  for (int day = 0; day < 15; ++day, NextDay()) {
    ranks.push_back(rank());
    units.push_back(GetPickupUnitToday(Row(ofUnits))->pickup_step);
    int64_t left = GetRemainingTimePickupResetTime(Row(ofRanks));
    // The special rank changes daily, so the time left is never more than a day, nor zero right
    // after a change.
    EXPECT_TRUE(left > 0 && left <= 24 * 3600) << left << " on day " << day;
  }
  using enum RankType;
  // Three ranks take turns, one a day, so the fourth day repeats the first.
  EXPECT_EQ(std::vector(ranks.begin(), ranks.begin() + 4), (std::vector{rare, legend, superlegend, rare}));
  EXPECT_EQ(units.front(), 0);
  // Days 0 to 6 show step 0, days 7 to 13 step 1, and day 14, the last one looked at, step 2.
  EXPECT_EQ(units.back(), 2) << "a week each";
  EXPECT_EQ(GetProbabilityGradeToday(Row(forGems)).rank, none);
  EXPECT_EQ(GetGradeChange(Row(thatChangesRanks), UnitForceChanceRateType::chance_rate_01),
            UnitForceChanceRateType::chance_rate_02);
}

TEST_F(Summons, WhatIsSpecialChangesWhenThePosterSaysSo) {
  for (const int offer : {ofUnits, thatChangesRanks}) {
    player.Start();
    GameloopController::Run();
    for (int day = 0; day < 35; ++day) {
      const Entry* before = GetPickupUnitToday(Row(offer));
      // Read before the day passes: if no more than a day is left, the coming midnight must bring
      // another unit, and on any other day the unit must stay.
      const bool isLastDay = GetRemainingTimePickupResetTime(Row(offer)) <= 24 * 3600;
      const bool staysOnce = offer == thatChangesRanks && day == 0;  // its steps begin with 1
      NextDay();
      EXPECT_EQ(GetPickupUnitToday(Row(offer)) != before, isLastDay && !staysOnce)
          << Row(offer).index_name << " on day " << day;
    }
    // The saved files go, so that the next offer starts with a new player and not with the steps
    // and times of this one.
    std::filesystem::remove_all(player.File(""));
  }
}

TEST_F(Summons, WhatIsSpecialStaysItsTimeAfterAnAbsence) {
  constexpr int64_t day = 24 * 3600;
  GameloopController::Run();
  GetRemainingTimePickupResetTime(Row(ofUnits));
  PassDays(12);
  GameloopController::Run();
  // Twelve days away move the offer on by one step, however much time has passed.
  EXPECT_EQ(GetPickupUnitToday(Row(ofUnits))->pickup_step, 1);
  // The new step gets its full week from the day of return, not the two days that an unbroken
  // calendar would have left.
  EXPECT_EQ(GetRemainingTimePickupResetTime(Row(ofUnits)), 7 * day);
  NextDay();
  EXPECT_EQ(GetPickupUnitToday(Row(ofUnits))->pickup_step, 1);
}

TEST_F(Summons, AClockThatWasAheadLeavesNoLongWaits) {
  const auto& gems =
      *std::ranges::find_if(GetConfig<ShopConfig>(), [](const auto& row) { return row.purchase_waiting_time > 0; });
  constexpr int booster = 101;
  // Purchases add up, so the time measured here is that of two boosters.
  for (int i = 0; i < 2; ++i) BuffController::BuyBooster(booster, 0);
  const int64_t boosted = BuffController::GetBuffTimeLeft(booster);
  TimeController::ShortenWaits();
  EXPECT_EQ(BuffController::GetBuffTimeLeft(booster), boosted) << "what is right stays";
  PassDays(100);
  for (const Offer* offer : GetSummonsCanResetPeriodAdvertisement()) ResetPeriodAdvertisement(*offer);
  EXPECT_FALSE(Summon(Row(forGems), 1, true).rewards.empty());
  EXPECT_FALSE(ShopController::BuyShop(gems.index_num).empty());
  GetRemainingTimePickupResetTime(Row(ofUnits));
  BuffController::BuyBooster(booster, 0);
  // The waits were begun with the clock 100 days ahead, so after the way back they would last 100
  // days too long. ShortenWaits has to bring each of them down to a length that its own rule
  // allows.
  PassDays(-100);
  TimeController::ShortenWaits();
  EXPECT_EQ(GetRemainingTimePickupResetTime(Row(ofUnits)), 7 * 24 * 3600);
  // Half of the time measured above belongs to one booster, so this is the time of three.
  EXPECT_EQ(BuffController::GetBuffTimeLeft(booster), 3 * boosted / 2);
  EXPECT_EQ(ShopController::GetAdWaitTime(gems), 60 * gems.purchase_waiting_time);
  EXPECT_EQ(GetRemaniningTimeResetAdvertisement(Row(forGems)), 600);
  // The shortened waits must also run out: a day later the adverts can be reset again.
  PassDays(1);
  EXPECT_FALSE(GetSummonsCanResetPeriodAdvertisement().empty());
}
