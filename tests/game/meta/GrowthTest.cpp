/*
 * Checks how units, the castle and decks grow: what a step costs, when it is refused and whether
 * the badges agree with the buttons. Most tests set levels, pieces and currencies directly, take a
 * step through the controllers and look at what is left. Give sets a currency to an amount, while
 * RewardController::Reward adds to what is there; the numbers below rest on that difference. The
 * longest test brings the units to their top and adds up their stats a second way, and the last
 * ones cover the decks and the castle's health.
 */
#include "engine/core/Subscriptions.h"
#include "game/app/LocalizedText.h"
#include "game/data/BuffShopConfig.h"
#include "game/data/GeneralConfig.h"
#include "game/data/ItemConfig.h"
#include "game/data/Match.h"
#include "game/data/StatEnums.h"
#include "game/data/StatTypeExtensions.h"
#include "game/data/TowerBaseLevelConfig.h"
#include "game/data/UnitPromotionConfig.h"
#include "game/meta/BuffController.h"
#include "game/meta/DeckController.h"
#include "game/meta/DeckMenuController.h"
#include "game/meta/ItemController.h"
#include "game/meta/RewardController.h"
#include "game/meta/StatController.h"
#include "game/meta/TreasureController.h"
#include "game/meta/UnitController.h"
#include "game/meta/UpgradeController.h"
#include "game/state/DeckModel.h"
#include "game/state/TowerModel.h"
#include "game/state/UnitModel.h"
#include "tests/game/meta/RulesTest.h"

namespace {

class Growth : public RulesTest {
 protected:
  static constexpr int squire = 200001, squirePiece = 210001;
  static constexpr const char* health = "tower_level_ally_hp_max_0001";
  static constexpr const char* shared = "item_share_unitpiece_common";

  static UnitModel& Units() { return GetPlayerModel<UnitModel>(); }
  // Writes the level directly: nothing is paid, and no breakthrough is marked on the way. The
  // promotion test relies on that.
  static void SetLevel(int unit, int level) { Units().GetUnitGrowth(unit).levelRx = level; }
  // Sets both stocks that can pay for the squire: his own pieces and the shared ones for common
  // units.
  static void SetPieces(int own, int ofAll) {
    Units().GetUnitPiece(squirePiece).amountRx = own;
    *Units().GetShareUnitPiece(RankType::common) = ofAll;
  }
  static std::vector<const ItemConfigItem*> Cards() { return UnitController::GetSortUnit(FilterType::all_unit); }
};

}  // namespace

TEST_F(Growth, AUnitIsHiredOnceForItsPieces) {
  const auto cards = Cards();
  // A start amount of 0 picks a card that the player doesn't have from the beginning.
  const auto& card = **std::ranges::find_if(cards, [](auto* each) { return each->start_amount == 0; });
  int unit = card.index_num, price = UnitController::GetTotalPieceCost(unit);
  Rx<int>& pieces = Units().GetUnitPiece(*UnitController::TryGetUpgradeItemIndex(unit, ItemType::unitpiece)).amountRx;
  Subscriptions subs;
  // Both begin as the opposite of what is expected first, so a subscription that never calls would
  // be noticed.
  bool badge = true, heard = false;
  UnitController::GetCanUnlockRx(unit).Subscribe(subs, [&](bool can) { badge = can; });
  UnitController::GetNotifyNewUnitChangedRx(subs).OnChange(subs, [&] { heard = true; });
  // One piece short: neither the badge nor the hiring may work.
  pieces = price - 1;
  EXPECT_FALSE(badge || UnitController::UnlockUnit(unit));
  pieces = price + 3;
  EXPECT_TRUE(badge);
  EXPECT_TRUE(UnitController::UnlockUnit(unit));
  EXPECT_FALSE(badge || UnitController::UnlockUnit(unit));
  // Only the price is taken, so 3 of price + 3 are left, and the second attempt above took
  // nothing.
  EXPECT_EQ(pieces.Get(), 3);
  EXPECT_TRUE(heard);

  heard = false;
  SetLevel(unit, 5);
  EXPECT_TRUE(heard) << "the new unit is among those that are watched";
  player.Start();
  EXPECT_TRUE(UnitController::IsUnitUnlock(unit));
}

TEST_F(Growth, TheBadgeIsOnExactlyWhenTheButtonWorks) {
  // Counted outside the block, so that the subscriptions made within it have to be gone at the
  // end.
  int before = LiveSubscriptions();
  {
    Subscriptions subs;
    bool badge = false;
    UnitController::GetCanUpgradeRx(squire).Subscribe(subs, [&](bool can) { badge = can; });
    Give(CurrencyType::gold, 0);
    SetPieces(0, 0);
    // Begins with nothing and adds a little after each refusal, so the badge is compared both just
    // below and just above a price. The loop ends after 25 rises, and breakthroughs count among
    // them.
    for (int risen = 0; risen < 25;) {
      // Read before the upgrade, because afterwards the attribute belongs to the next level.
      bool isBreak = UnitController::GetAttribute(squire).levelup_type == UpgradeLevelType::break_lv;
      ASSERT_EQ(badge, UnitController::CanUpgrade(squire));
      int level = Units().GetUnitGrowth(squire).Level();
      bool rose = UnitController::UpgradeUnit(squire);
      // rose counts as 0 or 1: a success lifts the level by exactly one, a refusal leaves it.
      ASSERT_EQ(Units().GetUnitGrowth(squire).Level(), level + rose) << level;
      if (rose) {
        ++risen;
        // Asks about the level that was left: it is marked as broken through just when that step
        // was a breakthrough.
        EXPECT_EQ(Units().GetUnitGrowth(squire).IsLevelBreak(level), isBreak);
        EXPECT_EQ(UnitController::GetLackingResourceOnUpgrade(squire).empty(), UnitController::CanUpgrade(squire));
      } else if (isBreak) {
        // Own pieces grow by 5 each time while the shared ones are set back to 1, so both stocks
        // take part in the payment.
        SetPieces(Units().GetUnitPieceValue(squirePiece) + 5, 1);
      } else {
        Give(CurrencyType::gold, Held(CurrencyType::gold) + 700);
      }
    }
    // At the top even plenty of gold must not light the badge.
    SetLevel(squire, 100);
    Give(CurrencyType::gold, 2'000'000'000);
    EXPECT_FALSE(badge) << "there is no level above";
  }
  EXPECT_EQ(LiveSubscriptions(), before);
}

TEST_F(Growth, OwnPiecesGoFirstAndSharedOnesHelpOut) {
  SetLevel(squire, 20);  // breaks through for 12 pieces
  ASSERT_EQ(UnitController::GetTotalPieceCost(squire), 12);
  struct Case {
    int own, ofAll;
    PieceNeed need;
    int ownLeft, ofAllLeft;
  };
  // PieceNeed lists what is missing, what own pieces pay and what shared ones pay. With 9 and 5
  // against a price of 12, all 9 go and 3 shared ones help, leaving 0 and 2. With 4 and 7 there
  // are only 11, so one is missing and both stocks stay whole.
  for (const Case& c :
       {Case{9, 5, {0, 9, 3}, 0, 2}, {15, 5, {0, 12, 0}, 3, 5}, {0, 12, {0, 0, 12}, 0, 0}, {4, 7, {1, 4, 7}, 4, 7}}) {
    SCOPED_TRACE(fmt::format("{} and {}", c.own, c.ofAll));
    // Set again for each case, since a successful upgrade has moved the squire on from level 20.
    SetLevel(squire, 20);
    SetPieces(c.own, c.ofAll);
    EXPECT_EQ(UnitController::GetRemainingPieceToUpgrade(squire), c.need);
    EXPECT_EQ(UnitController::GetCostPieceWhenPromote(squirePiece, 12).first, c.need.piece);
    EXPECT_EQ(UnitController::UpgradeUnit(squire), c.need.missing == 0);
    EXPECT_EQ(ItemController::GetAmount("item_unit_unitpiece_human_sword_01"), c.ownLeft);
    EXPECT_EQ(ItemController::GetAmount(shared), c.ofAllLeft);
  }
}

TEST_F(Growth, GemsBuyMissingPiecesForTheirWholePrice) {
  SetLevel(squire, 20);
  // The breakthrough takes 12 pieces, so 10 are missing, and at 2 gems each they cost 20.
  SetPieces(2, 0);
  Subscriptions subs;
  bool badge = false;
  UnitController::GetCanExchangeOnUpgradeRx(squire).Subscribe(subs, [&](bool can) { badge = can; });
  Give(CurrencyType::gem, 1);
  EXPECT_FALSE(badge) << "a piece costs 2";
  Give(CurrencyType::gem, 19);
  // The badge needs gems for a single piece only, so 19 light it although all ten can't be paid.
  EXPECT_TRUE(badge);
  EXPECT_FALSE(UnitController::ExchangeOnUpgrade(squire, 10));
  // A negative number must be refused; it would otherwise turn the price into a gain.
  EXPECT_FALSE(UnitController::ExchangeOnUpgrade(squire, -1));
  Give(CurrencyType::gem, 21);
  EXPECT_TRUE(UnitController::ExchangeOnUpgrade(squire, 10));
  EXPECT_EQ(Held(CurrencyType::gem), 1);
  // The bought pieces arrive as shared ones: 2 own and 10 shared make the 12 that are needed.
  EXPECT_EQ(ItemController::GetAmount(shared), 10);
  EXPECT_FALSE(badge) << "nothing is missing any more";
}

TEST_F(Growth, APromotionAsksForABrokenLevelAndOpensStars) {
  GiveEverything();
  auto& promotion = Units().GetUnitPromotion(squire);
  // Level 15 lies above the break at 10, but it was set directly, so the breakthrough itself is
  // lacking.
  SetLevel(squire, 15);
  EXPECT_FALSE(UnitController::PromoteUnit(squire)) << "nobody broke through at 10";
  EXPECT_FALSE(UnitController::UpgradePromoStar(squire, 1, 0));
  SetLevel(squire, 10);
  UnitController::UpgradeUnit(squire);
  const std::string star = "item_resource_star_promotion_01";  // the first promotion takes 10
  // One short of the price of 10, so the refusal must name the stars. With 11 the promotion goes
  // through and leaves 1.
  Give(CurrencyTypeExtension::ToCurrencyType(star), 9);
  EXPECT_FALSE(UnitController::PromoteUnit(squire));
  EXPECT_EQ(UnitController::GetLackingResourceOnPromoUnit(squire), star);
  Give(CurrencyTypeExtension::ToCurrencyType(star), 11);
  EXPECT_TRUE(UnitController::PromoteUnit(squire));
  EXPECT_EQ(ItemController::GetAmount(star), 1);
  EXPECT_EQ(promotion.promoLevelRx.Get(), 1);

  // Counts until the upgrade is refused: a star that opens at 1 and ends at 5 can rise four times.
  int stars = 0;
  while (UnitController::UpgradePromoStar(squire, 1, 0)) ++stars;
  EXPECT_EQ(stars, 4) << "from 1 to 5";
  EXPECT_FALSE(UnitController::UpgradePromoStar(squire, 2, 0)) << "opens with the next promotion";
}

/// And at the top, with every treasure and booster, the unit's page shows the numbers that fight: battles add up what
/// each source gives.
TEST_F(Growth, EveryUnitCanReachTheTop) {
  const StatController::Targets targets{ApplyTargetType::all_ally_unit, ApplyTargetType::all_ally};
  GiveEverything();
  for (const auto* treasure : GetConfig<ItemConfig>().GetConfigs(ItemType::treasure_item))
    RewardController::Reward(treasure->index_name, 1);
  for (const auto* booster : GetConfig<BuffShopConfig>().GetConfigs(BuffType::buy_buff_adshop))
    ASSERT_TRUE(BuffController::BuyBooster(booster->index_num, 0));
  // What treasures and boosters give is the same for the units, so it is added up once and copied
  // for each card below.
  StatController::Stats shared = TreasureController::GetAllStatValue(TreasureApplyTargetType::unit);
  ASSERT_FALSE(shared.empty());
  ASSERT_FALSE(StatController::GetBoosterBuff(targets).empty());
  for (const auto& [type, value] : StatController::GetBoosterBuff(targets)) shared[type] += value;
  for (const ItemConfigItem* card : Cards()) {
    SCOPED_TRACE(card->index_name);
    int unit = card->index_num;
    // The unit before has spent a good part, so the stocks are filled again.
    GiveEverything();
    // The answer isn't checked, because it is false for units that the player already has.
    UnitController::UnlockUnit(unit);
    auto& growth = Units().GetUnitGrowth(unit);
    auto& promotion = Units().GetUnitPromotion(unit);
    // Levels come before promotions, since a promotion asks for a breakthrough. Both loops assert
    // each step, so a refusal ends the test instead of repeating for ever.
    const auto& row = PromotionsOf(card->index_name);
    while (!UnitController::IsUnitMaxLevel(unit)) ASSERT_TRUE(UnitController::UpgradeUnit(unit)) << growth.Level();
    while (!row.IsMaxLevel(promotion.promoLevelRx.Get())) ASSERT_TRUE(UnitController::PromoteUnit(unit));
    // Raises the stars of each slot as far as they go and fills the stocks after each one, so only
    // the star's own limit can stop it.
    for (const auto& [slot, bands] : row.GetAttributeFromDictionaryPromotion())
      for (int stat = 0; stat < static_cast<int>(bands.size()); ++stat)
        while (UnitController::UpgradePromoStar(unit, slot, stat)) GiveEverything();

    StatController::Stats fighting = shared;
    for (const auto& [type, value] : StatController::GetBaseUnitStat(*card, -1, true)) fighting[type] += value;
    for (const auto& [type, value] : StatController::GetPromotionUnitStat(*card)) fighting[type] += value;
    for (const auto& [group, shown] : StatController::GetAllStat(*card, TreasureApplyTargetType::unit, targets)) {
      StatParam param(group);
      for (const auto& [type, value] : fighting) param.AddOrUpdateStat(type, value, false);
      // The sum is worked out only after all sources have been put in.
      param.UpdateStat();
      EXPECT_DOUBLE_EQ(shown.GetFinalValue(), param.GetFinalValue()) << EnumName(group);
      // The stat asked for alone must agree with the one from the whole list, since they are two
      // ways to the same number.
      EXPECT_DOUBLE_EQ(StatController::GetStat(*card, group, TreasureApplyTargetType::unit, targets).GetFinalValue(),
                       param.GetFinalValue())
          << EnumName(group);
    }
  }
}

TEST_F(Growth, ListsOfUnitsAreFilteredAndSorted) {
  auto numbers = [](FilterType filter) {
    std::vector<int> found;
    for (const auto* card : UnitController::GetSortUnit(filter)) found.push_back(card->index_num);
    return found;
  };
  std::vector<int> all = numbers(FilterType::all_unit);
  SetLevel(all[7], 9);
  SetLevel(all[2], 5);
  SetLevel(all[4], 5);
  // Levels 9, 5 and 5: the highest comes first, and the two equal ones keep the order they had in
  // the full list. Only these three are compared, as the others weren't set here.
  std::vector<int> sorted = numbers(FilterType::unit_level);
  sorted.resize(3);
  EXPECT_EQ(sorted, (std::vector{all[7], all[2], all[4]}));
  EXPECT_EQ(numbers(FilterType::available).size(), static_cast<size_t>(Units().TotalUnitOwned()));
  size_t melee = numbers(FilterType::unit_melee).size(), range = numbers(FilterType::unit_range).size();
  EXPECT_GT(melee, 0u);
  // The sum may be larger than the list, so a card may appear under both filters.
  EXPECT_GE(melee + range, all.size());
  EXPECT_EQ(
      UnitController::GetSortUnit(FilterType::all_unit, [&](auto& card) { return card.index_num == all[3]; }).size(),
      1u);
}

TEST_F(Growth, ASkillTellsWhatTheNextLevelBrings) {
  int described = 0;
  for (const auto& skill : GetConfig<UnitSkillConfig>()) {
    if (!skill.index_name.starts_with("skill_level_unit_active_")) continue;
    EXPECT_NO_THROW(UnitController::GetKeySkillDescription(skill, 100, 1)) << skill.index_name;
    // Counted so that the test fails if no skill bears this prefix any more and the loop checks
    // nothing.
    ++described;
  }
  EXPECT_GT(described, 0);
  const auto& nobodyHome = GetRow<UnitSkillConfig>("skill_level_unit_active_caesar_shield_01");  // 20 % and 0.3 a level
  // At level 10 the value is 20 + 10 * 0.3 = 23, followed by 23.3 for the next level. At level 20,
  // the top passed here, it is 26 and nothing follows.
  auto text = [&](int level) {
    return UnitController::GetKeySkillDescription(nobodyHome, 20, level).parameters[1].Text();
  };
  EXPECT_TRUE(text(10).starts_with("23% ")) << text(10);
  EXPECT_TRUE(text(10).ends_with("<color=#00FFFF>23.3%</color>")) << text(10);
  EXPECT_EQ(text(20), "26%");
}

TEST_F(Growth, TheCastleRisesToItsTopAndSavesFood) {
  GiveEverything();
  for (const auto& row : GetConfig<TowerBaseLevelConfig>()) {
    SCOPED_TRACE(row.index_name);
    // Lives for one row only, so the badge of a finished stat no longer writes into the variable.
    Subscriptions subs;
    bool badge = false;
    UpgradeController::GetCanUpgradeTowerRx(row.index_name).Subscribe(subs, [&](bool can) { badge = can; });
    while (!UpgradeController::IsTowerMaxLevel(row.index_name)) {
      GiveEverything();
      // The badge is checked before each step, and the assertion ends the test if a step is
      // refused, as the loop would otherwise not end.
      ASSERT_TRUE(badge && UpgradeController::UpgradeTower(row.index_name))
          << GetPlayerModel<TowerModel>().GetStat(row.index_name).levelRx.Get();
    }
    EXPECT_FALSE(badge || UpgradeController::UpgradeTower(row.index_name));
  }
  EXPECT_EQ(UpgradeController::GetResourceTowerAlly(), "skin_5");
  // Fully raised, the castle has to reach exactly the limit that the general settings name.
  EXPECT_EQ(StatController::GetBaseStatTower(GroupStatType::unit_production_limit),
            GetConfig<GeneralConfig>().story_battle_setting_maximum_unit_limit());
  double saved = UnitController::GetFoodTowerBuff();
  EXPECT_GT(saved, 1);
  // The saving is a percentage of the unit's 40 food: a saving of 25, for example, would leave 40
  // * 75 / 100 = 30.
  EXPECT_DOUBLE_EQ(UnitController::GetFoodCost("item_unit_unitcard_human_sword_01"), 40 * (100 - saved) / 100);
}

TEST_F(Growth, ACastleLevelThatLacksBricksCostsNothing) {
  auto& level = GetPlayerModel<TowerModel>().GetStat(health).levelRx;
  level = 19;  // also costs 5 bricks
  Give(CurrencyType::gold, 1'000'000);
  RewardController::Reward("item_towerpiece_brick_01", 4);
  // 4 of the 5 bricks are there, so one is missing and no shared pieces come into it.
  EXPECT_EQ(UpgradeController::GetRemainingPieceToUpgrade(health), (PieceNeed{1, 4, 0}));
  EXPECT_FALSE(UpgradeController::UpgradeTower(health));
  // The gold would have been enough, so the bricks must be checked before any gold is taken.
  EXPECT_EQ(Held(CurrencyType::gold), 1'000'000);
  // Rewards add up: 4 and 4 make 8, and the 5 that are paid leave 3.
  RewardController::Reward("item_towerpiece_brick_01", 4);
  EXPECT_TRUE(UpgradeController::UpgradeTower(health));
  EXPECT_EQ(ItemController::GetAmount("item_towerpiece_brick_01"), 3);
  EXPECT_EQ(level.Get(), 20);
}

TEST_F(Growth, AUnitStandsInADeckOnceAtMost) {
  // Reads the model at each call, so it also shows the deck as it is after the restart.
  auto units = [] { return GetPlayerModel<DeckModel>().GetDeck(0).GetDecksValue(); };
  const std::vector<int> first = units();
  // Moves the unit from slot 2 to slot 0. Its old slot becomes empty, which is written as 0, and
  // the unit that stood in slot 0 leaves the deck.
  DeckController::EquipDeck(first[2], 0, 0, true);
  EXPECT_EQ(units()[0], first[2]);
  EXPECT_EQ(units()[2], 0);
  EXPECT_FALSE(DeckController::IsContain(0, first[0]));
  // Unit 0 stands for an empty place, so this finds the first free slot. A slot beyond the deck
  // gives no value instead of failing.
  EXPECT_EQ(DeckController::TryGetSlotByIndexUnit(0, 0), 2);
  EXPECT_EQ(DeckController::TryGetIndexUnitBySlot(0, 99), std::nullopt);
  DeckController::UnEquipAllDeck(0, true);
  EXPECT_EQ(DeckController::TryGetSlotRepresentativeUnit(0), std::nullopt);
  DeckController::EquipDeck(first[1], 3, 0, true);
  EXPECT_EQ(DeckController::TryGetSlotRepresentativeUnit(0), 3);
  EXPECT_TRUE(DeckController::IsDeckContainSingleUnit(0));

  DeckController::UnlockDeck();
  player.Start();
  auto& decks = GetPlayerModel<DeckModel>();
  // The newly unlocked deck holds the units the first deck began with, although that one has been
  // changed since.
  EXPECT_EQ(decks.GetDeck(decks.TotalDeckUnlocked() - 1).GetDecksValue(), first);
  EXPECT_EQ(units()[3], first[1]);
}

TEST_F(Growth, TheDeckEditorSwapsAndCopies) {
  auto& editor = player.world.Add<DeckMenuController>();
  auto units = [](int deck) { return GetPlayerModel<DeckModel>().GetDeck(deck).GetDecksValue(); };
  const std::vector<int> first = units(0);
  editor.sCurrentDeckSlotRx = 1;
  // Swaps the chosen slot 1 of deck 0 with slot 9. Slot 9 was empty, so slot 1 ends as 0, and the
  // choice moves along with the unit.
  editor.SwapDeck(9, 0);
  EXPECT_EQ(units(0)[1], 0);
  EXPECT_EQ(units(0)[9], first[1]);
  EXPECT_EQ(editor.sCurrentDeckSlotRx.Get(), 9);
  // Copying takes the deck that is selected now; pasting goes to the one selected by then, so the
  // index changes in between.
  editor.CopyDeck();
  editor.selectedDeckIndexRx() = 2;
  editor.PasteDeck();
  EXPECT_EQ(units(2), units(0));
  // Deck 1 lies between the two and must stay as it was.
  EXPECT_EQ(units(1), first);
}

TEST_F(Growth, TheCastlesHealthIsAWholeNumberAtEveryLevel) {
  for (int level = 1; level <= GetRow<TowerBaseLevelConfig>(health).MAX_LEVEL(); ++level) {
    const double value = StatController::GetBaseStatTower(GroupStatType::hp_max, level);
    EXPECT_GE(value, 6000);
    // An exact comparison on purpose: a value such as 6000.5, or one a rounding error away from a
    // whole number, fails.
    EXPECT_EQ(value, std::round(value)) << "level " << level;
  }
}
