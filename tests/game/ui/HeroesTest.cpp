/*
 * Drives the upgrade screen for one unit, the swordsman, and checks what levels, breaks, hiring,
 * promotions and polished stars cost and show. The fixture opens that screen with the unit
 * selected and plenty of gold; a test then writes the state it needs directly into the player
 * models and presses buttons by script. Since labels follow the models, most tests let some frames
 * pass between writing a value and reading the screen. Results are checked both in the models and
 * in the texts shown. The last test needs no menu and covers only the formatting of a stat and its
 * next value.
 */
#include "engine/app/Script.h"
#include "engine/base/Files.h"
#include "engine/skeleton/SkeletonView.h"
#include "game/app/LocalizationConfig.h"
#include "game/app/LocalizationController.h"
#include "game/app/PopupConfirm.h"
#include "game/app/PopupManager.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/StatEnums.h"
#include "game/meta/BuffController.h"
#include "game/meta/StageController.h"
#include "game/meta/UnitController.h"
#include "game/state/CurrencyModel.h"
#include "game/state/TimeModel.h"
#include "game/state/TowerModel.h"
#include "game/state/UnitModel.h"
#include "game/ui/units/ContentUpgrade.h"
#include "game/ui/units/LackingResource.h"
#include "game/ui/units/UpgradeStatInfo.h"
#include "tests/game/ui/MenuTest.h"
#include "tools/looks/Looks.h"

namespace {

const std::string swordsman = "item_unit_unitcard_human_sword_01";
const std::string swordsmansPiece = "item_unit_unitpiece_human_sword_01";

// Turns an item's name into the number that the models and the menu use as key.
int Number(const std::string& item) { return GetRow<ItemConfig>(item).index_num; }

class Heroes : public MenuTest {
 protected:
  // The order matters: the story location comes first, then the tab, its inner tab and the unit in
  // it. The frames at the end let the screen build itself before a test looks at it.
  Heroes() {
    StageController::SetLocation(PartType::mode_story, 102001);
    GetPlayerModel<CurrencyModel>().goldRx = 1'000'000;
    Menu().SelectContent(MenuContentType::upgrade_and_deck);
    Menu().GotoSubTabOfUpgradeAndDeck(SubTabUpgradeAndDeck::upgrade);
    Menu().selectedUpgradeIndexNumRx = unit;
    world.RunFrames(3);
  }

  static UnitModel& Units() { return GetPlayerModel<UnitModel>(); }
  UnitModel::UnitGrowth& Growth() const { return Units().GetUnitGrowth(unit); }
  // Sets both stocks a price can draw on: the pieces of the swordsman himself and the common ones
  // shared between units.
  void SetPieces(int own, int shared) const {
    Units().GetUnitPiece(Number(swordsmansPiece)).amountRx = own;
    Units().shareUnitPieceCommonRx = shared;
  }
  static bool IsShown(const std::string& name) { return !FindShown(name).empty(); }

  // Initialised after MenuTest is constructed and before the constructor's body runs, which
  // already selects this unit.
  const int unit = Number(swordsman);
};

}  // namespace

TEST_F(Heroes, EachFitsIntoThePanelInEveryLanguage) {
  world.RunSeconds(3);  // a hint lies above it first
  for (Language language : LocalizationConfig::GetSupportedLanguages()) {
    // Nothing waits for the load to end, so a few frames are run before the texts are judged.
    LocalizationController::instance->LoadLocalizationData(language).Detach();
    world.RunFrames(3);
    for (const auto* hero : GetConfig<ItemConfig>().GetConfigs(ContentType::upgrade, ItemType::unitcard)) {
      Menu().selectedUpgradeIndexNumRx = hero->index_num;
      world.RunFrames(2);
      // Faults are added one by one instead of asserted, so a single run names each language and
      // hero that doesn't fit.
      for (const LookFault& fault : FindLookFaults())
        ADD_FAILURE() << EnumName(language) << ", " << hero->index_name << ": " << fault.what;
    }
  }
}

TEST_F(Heroes, ALevelIsPaidAndSeenAtOnceAndSavedAfterAWhile) {
  world.RunSeconds(0.5);  // the first second of the game saves, too
  Growth().amountRx = 1;
  auto gold = GetPlayerModel<CurrencyModel>().goldRx.Get();
  // Writes everything now, so the file holds the state from before the first upgrade and a later
  // difference can only come from a new save.
  PlayerModelManager::instance->WriteAllModel();
  auto saved = [&] {
    return Files::Read(Files::Data() / PlayerModelManager::instance->GetModelFilePath(Units())).value();
  };
  std::string before = saved();
  ASSERT_TRUE(world.Play("tap btnUpgrade\nwait 0.1\nexpect localizedLevel Lv. 2\ntap btnUpgrade\nwait 4"));
  EXPECT_EQ(Growth().Level(), 3);
  // The two levels cost 1420 + 180 = 1600 and 1420 + 360 = 1780, 3380 in all. The gold is gone
  // from the model at once, though the file is still the old one.
  EXPECT_EQ(GetPlayerModel<CurrencyModel>().goldRx.Get(), gold - (1420 + 180) - (1420 + 360));
  // Compared inside EXPECT_TRUE because EXPECT_EQ would print both files in full on a failure.
  // About 4 seconds after the last press nothing is written yet; 1.2 seconds later it must be.
  EXPECT_TRUE(saved() == before);
  world.RunSeconds(1.2);
  EXPECT_TRUE(saved() != before);

  before = saved();
  // Only 0.1 seconds pass here, far less than the usual delay, so it is the change of tab that
  // must write the file.
  ASSERT_TRUE(world.Play("tap btnUpgrade\ntap tab_battle\nwait 0.1"));
  EXPECT_TRUE(saved() != before) << "leaving doesn't wait";
}

TEST_F(Heroes, HoldingTheButtonRaisesUpToTheNextBreak) {
  Growth().amountRx = 1;
  Growth().levelRx = 5;
  // Three seconds would be time for more than five levels if nothing stopped the button; at 10 it
  // has to give way to the one for the break.
  ASSERT_TRUE(world.Play("hold btnUpgrade 3"));
  EXPECT_EQ(Growth().Level(), 10);
  EXPECT_FALSE(IsShown("btnUpgrade"));
  EXPECT_TRUE(IsShown("btnLevelBreak"));

  Growth().levelRx = 5;
  // Gold for exactly one level. The level is set back to 5 first, since the price asked for is
  // that of the current level.
  GetPlayerModel<CurrencyModel>().goldRx = static_cast<int64_t>(UnitController::GetLevelCost(unit));
  ASSERT_TRUE(world.Play("wait 0.1\nhold btnUpgrade 2\nwait 0.5"));
  EXPECT_EQ(Growth().Level(), 6);
  // When the gold runs out during a hold, the raising just stops. Only a new press opens the
  // popup, as the next hold shows.
  EXPECT_EQ(PopupManager::instance->countListPopupOpen(), 0);
  EXPECT_TRUE(world.Play("hold btnUpgrade 2\nuntil PopupConfirm")) << "it says what is missing";
}

TEST_F(Heroes, SharedPiecesAreTakenWithThePlayersConsentOnly) {
  Growth().amountRx = 1;
  Growth().levelRx = 20;  // the break costs 12 pieces
  SetPieces(5, 20);
  // With 5 of 12 pieces the press must ask first, and the level stays at 20 until the player
  // confirms.
  ASSERT_TRUE(world.Play("wait 0.1\nexpect txtCostLevelBreak 5/12\ntap btnLevelBreak\nuntil PopupConfirm\nwait 0.5"));
  EXPECT_EQ(Growth().Level(), 20);
  ASSERT_TRUE(world.Play("tap btnConfirm\nwait 0.5"));
  EXPECT_EQ(Growth().Level(), 21);
  EXPECT_TRUE(Growth().IsLevelBreak(20));
  // His own 5 pieces go first and the remaining 7 come from the shared stock: 20 - 7 = 13.
  EXPECT_EQ(Units().shareUnitPieceCommonRx.Get(), 13);

  Growth().levelRx = 20;
  EXPECT_FALSE(IsShown("imgSharePieceLevelBreak")) << "the price has their sign only while they count";
  // No pieces of his own are left, so once the box is ticked the 13 shared ones alone cover the
  // price of 12. The consent is given by the tick, and the press works without a popup.
  ASSERT_TRUE(world.Play("tap tgUseSharePiece\nwait 0.1\nexpect txtCostLevelBreak 13/12"));
  EXPECT_TRUE(IsShown("imgSharePieceLevelBreak"));
  EXPECT_TRUE(IsShown("objTooltipCheckbox"));
  ASSERT_TRUE(world.Play("tap btnLevelBreak\nwait 0.1"));
  EXPECT_EQ(Growth().Level(), 21);
  EXPECT_FALSE(IsShown("objTooltipCheckbox")) << "a level that costs none switches them off";
  Growth().levelRx = 30;
  ASSERT_TRUE(world.Play("wait 0.1\ntap btnLevelBreak\nuntil PopupConfirm"));
  EXPECT_EQ(Growth().Level(), 30) << "it says what is missing";
}

TEST_F(Heroes, AUnitIsHiredForItsPieces) {
  Growth().amountRx = 0;
  SetPieces(9, 50);
  world.RunFrames(2);
  // 9 pieces are one short, and the 50 shared ones must not fill the gap: hiring takes a unit's
  // own pieces only.
  EXPECT_TRUE(IsShown("btnSummon") && !IsShown("btnUnlock") && !IsShown("btnUpgrade"));
  SetPieces(10, 50);
  ASSERT_TRUE(world.Play("wait 0.1\ntap btnUnlock\nwait 0.1"));
  EXPECT_TRUE(Units().IsUnitCollected(unit));
  EXPECT_EQ(Menu().selectedUpgradeIndexNumRx.Get(), unit) << "whoever else waits";
  // All 10 were spent, which makes 10 the price of hiring.
  EXPECT_EQ(Units().GetUnitPieceValue(Number(swordsmansPiece)), 0);
  EXPECT_TRUE(IsShown("btnUpgrade") && !IsShown("btnUnlock"));
}

TEST_F(Heroes, WhoLivesAtTheFestivalIsNotLookedForInCalls) {
  StageController::SetLocation(PartType::mode_story, 302001);
  // The first entry spells out its type so that the second can be written in bare braces. The
  // festival's unit has to stay last, because the check after the loop looks at the panel its
  // button opened.
  for (const auto& [hero, way, tab] :
       {std::tuple("item_unit_unitcard_venus_fairy_01", "Go and call", MenuContentType::summon),
        {"item_unitcard_event_range_mole_01", "To the Festival", MenuContentType::battle}}) {
    Menu().SelectContent(MenuContentType::upgrade_and_deck);
    Menu().selectedUpgradeIndexNumRx = Number(hero);
    ASSERT_TRUE(world.Play(fmt::format("wait 0.1\nexpect txtSummon {}\ntap btnSummon\nwait 0.1", way)));
    EXPECT_EQ(Menu().selectedContentType(), tab);
  }
  EXPECT_TRUE(IsShown("ContentBattleEvent"));
}

TEST_F(Heroes, ALongPriceHasALineOfItsOwn) {
  Growth().amountRx = 1;
  GetPlayerModel<CurrencyModel>().goldRx = 12'345;
  // 12'345 is shortened to 12.3K, while the price of 1600 is written in full.
  ASSERT_TRUE(world.Play("wait 0.1\nexpect txtCostUpgrade 12.3K/1600"));
  Growth().levelRx = 95;
  world.RunSeconds(0.1);
  // At level 95 the price is long enough to be moved below the gold. Finding the text at position
  // 0 means that the label begins with the amount, the slash and the line break.
  EXPECT_EQ(FindShown("txtCostUpgrade").at(0)->Get<Label>()->Text().find("12.3K/\n"), 0u);
}

TEST_F(Heroes, APromotionWaitsForItsBreak) {
  Growth().amountRx = 1;
  Growth().levelRx = 11;
  GetPlayerModel<CurrencyModel>().starPieceCommonRx = 15;
  // 15 pieces would pay the price of 10, so the missing break at level 10 is the only thing in the
  // way. The level was written directly, which records no break.
  ASSERT_TRUE(world.Play("wait 0.1\nexpect txtCostPromote 15/10\ntap btnPromotion\nuntil ItemBanner"));
  EXPECT_EQ(Units().GetUnitPromotion(unit).promoLevelRx.Get(), 0);
  Growth().AddLevelBreak(10);
  // 15 - 10 leaves 5, and the label already names 20 as the price of the next promotion.
  ASSERT_TRUE(world.Play("tap btnPromotion\nwait 0.1\nexpect txtCostPromote 5/20"));
  EXPECT_EQ(Units().GetUnitPromotion(unit).promoLevelRx.Get(), 1);
}

TEST_F(Heroes, WhatIsMissingIsCalledByItsNameAndFoundWhereThePopupLeads) {
  StageController::SetLocation(PartType::mode_story, 302001);
  struct Case {
    std::string item, text;
    MenuContentType tab;
  };
  for (const auto& [item, text, tab] :
       {Case{"item_resource_gold", "Not enough in the purse", MenuContentType::shop},
        {"item_resource_star_promotion_01", "Not enough common star shards", MenuContentType::battle},
        {"item_resource_powerstone_def", "Not enough powerstones", MenuContentType::battle},
        {"item_towerpiece_brick_01", "Not enough old bricks", MenuContentType::battle},
        {"item_unit_unitpiece_event_range_mole_01", "Some pieces are missing. Wins at the Fest",
         MenuContentType::battle},
        {swordsmansPiece, "Some pieces are missing", MenuContentType::summon}}) {
    // Confirming leads to another tab, so each round has to come back before the next popup is
    // opened.
    Menu().SelectContent(MenuContentType::upgrade_and_deck);
    ShowPopupLackingResource(item);
    ASSERT_TRUE(world.Play("until PopupConfirm\nwait 0.5"));
    const std::string shown = FindShown("PopupConfirm/localizedDesc").at(0)->Get<Label>()->Text();
    // Only the beginning is compared, and the two kinds of unit pieces differ just in how their
    // text goes on.
    EXPECT_TRUE(shown.starts_with(text)) << shown;
    ASSERT_TRUE(world.Play("tap btnConfirm\nwait 0.5"));
    EXPECT_EQ(Menu().selectedContentType(), tab) << item;
  }
}

TEST_F(Heroes, TheListBeginsWithWhoIsHere) {
  auto all = ContentUpgrade::GetUnitCfgs(RankType::all, FilterType::all_unit, false, {});
  auto own = ContentUpgrade::GetUnitCfgs(RankType::all, FilterType::all_unit, true, {});
  ASSERT_FALSE(own.empty());
  // Besides being a claim of its own, this keeps std::equal in bounds: it walks through all for as
  // many steps as own has.
  ASSERT_LT(own.size(), all.size());
  EXPECT_TRUE(std::equal(own.begin(), own.end(), all.begin()));
  for (const auto* card : ContentUpgrade::GetUnitCfgs(RankType::rare, FilterType::unit_range, false, {}))
    EXPECT_EQ(card->rank, RankType::rare);
  EXPECT_LT(ContentUpgrade::GetUnitCfgs(RankType::all, FilterType::all_unit, false, {ElementalType::fire}).size(),
            all.size());
}

TEST_F(Heroes, AnotherScreenLeadsToAUnit) {
  const std::string fairy = "item_unit_unitcard_venus_fairy_01";
  const auto& card = GetRow<ItemConfig>(fairy);
  ContentUpgrade::SetFilter(RankType::superlegend, FilterType::all_unit, {}, card.index_num);
  // Time for the list to be filtered and scrolled; the mark checked last is seen only if the
  // unit's card is on show.
  world.RunSeconds(0.5);
  EXPECT_EQ(Menu().selectedUpgradeIndexNumRx.Get(), card.index_num);
  EXPECT_EQ(Menu().uRankTypeFilterRx.Get(), RankType::superlegend);
  EXPECT_TRUE(IsShown("imgSelect")) << "the list has scrolled to it";
}

TEST_F(Heroes, ACastlesStatLooksAheadWhileItIsSelected) {
  const std::string health = "tower_level_ally_hp_max_0001";
  auto& row = Instantiate<StatInfoItemUpgradeTowerPresenter>(LoadTemplate("units/TowerStatRow"), world.Root());
  // Setup needs to know which stat the row stands for, so index_stat is set before it. Another
  // stat is selected at first, to get the value without the look ahead.
  row.index_stat = health;
  Menu().selectedStatTowerIndexRx = "tower_level_ally_range_0001";
  row.Setup(GroupStatType::hp_max);
  const std::string now = row.txtValue->Text();
  EXPECT_EQ(now.find("stat_arrow"), std::string::npos);
  // Setup isn't called again: the row has to notice by itself that its stat was selected, and
  // below that the level rose.
  Menu().selectedStatTowerIndexRx = health;
  EXPECT_TRUE(row.txtValue->Text().starts_with(now + " <sprite")) << row.txtValue->Text();
  GetPlayerModel<TowerModel>().GetStat(health).levelRx += 1;
  // The space after the old value matters. Without it a new value that merely begins with the same
  // digits, such as 1000 after 100, would pass for the old one.
  EXPECT_FALSE(row.txtValue->Text().starts_with(now + " "));
}

TEST_F(Heroes, ACastlesStatTellsHalfABed) {
  const std::string beds = "tower_level_ally_unit_limit_0001";  // half a bed a level
  auto& row = Instantiate<StatInfoItemUpgradeTowerPresenter>(LoadTemplate("units/TowerStatRow"), world.Root());
  row.index_stat = beds;
  Menu().selectedStatTowerIndexRx = beds;
  GetPlayerModel<TowerModel>().GetStat(beds).levelRx = 2;
  row.Setup(GroupStatType::unit_production_limit);
  // At level 2 the present value is whole and has no decimals, while the next level adds a half:
  // 25, then 25.5.
  EXPECT_EQ(row.txtValue->Text(), "25 <sprite name=\"stat_arrow\" > <color=#00FFFF> 25.5");
}

TEST_F(Heroes, TheDetailsTellWhichSourceGivesWhat) {
  Growth().amountRx = 1;
  Growth().levelRx = 2;
  // A source outside the unit is needed to fill a percent column; this stat of the castle makes up
  // the -2.00% below.
  GetPlayerModel<TowerModel>().GetStat("tower_level_ally_unit_cost_0001").levelRx = 5;
  ASSERT_TRUE(world.Play("tap btnStatDetail\nuntil PopupUnitStatDetail\nwait 0.5"));
  // Joins the labels of one line in order with a space after each, which is why the expected texts
  // end in a space.
  auto line = [](int index) {
    std::string texts;
    for (Ref<Label> label : FindShown(fmt::format("StatSourcesPresenter[{}]", index)).at(0)->GetBelow<Label>())
      texts += label->Text() + " ";
    return texts;
  };
  // The first number is the result of the others: 40 less 2% is 39.2, and for the damage 75 + 4.6
  // = 79.6.
  EXPECT_EQ(line(0), "Food cost 39.2 40 0 -2.00% 0.00% 0.00% ");
  EXPECT_EQ(line(3), "Damage 79.6 75 4.6 0.00% 0.00% 0.00% ");
  ASSERT_TRUE(world.Play("key back\nwait 0.5\nexpect UnitDescriptionPresenter/txtFood 39.2"));
}

// Goes through both inner tabs that show the speed. The booster is bought while another tab is
// open, so its effect must be there on coming back, whereas its end must be noticed with the
// screen left open.
TEST_F(Heroes, ABoosterIsSeenByWhoeverComesBackAndItsEndByWhoeverStays) {
  Growth().amountRx = 1;
  for (const auto& [tab, speed] :
       {std::pair(SubTabUpgradeAndDeck::deck, "StatInfoDeckCharacterPresenter[3]/txtValue"),
        {SubTabUpgradeAndDeck::upgrade, "UnitDescriptionPresenter/StatItemPresenter[5]/txtValue"}}) {
    auto expect = [&](const char* value) { EXPECT_TRUE(world.Play(fmt::format("expect {} {}", speed, value))); };
    Menu().GotoSubTabOfUpgradeAndDeck(tab);
    world.RunFrames(2);
    expect("1");
    Menu().SelectContent(MenuContentType::battle);
    ASSERT_TRUE(BuffController::BuyBooster(101, 0));
    Menu().SelectContent(MenuContentType::upgrade_and_deck);
    world.RunSeconds(1.5);
    expect("1.2");
    // Moves the game's clock an hour on, past the booster's end. The second round depends on this
    // too, as it starts by expecting 1 again.
    GetPlayerModel<TimeModel>().cheatMinuteRx += 60;
    world.RunSeconds(1.5);
    expect("1");
  }
}

TEST_F(Heroes, TheNextLooksCanBeSeenBeforehand) {
  Growth().amountRx = 1;
  ASSERT_TRUE(
      world.Play("wait 0.1\ntap btnViewGrowthAppearance\nuntil PopupViewGrowthAppearance\nwait 0.5\n"
                 "expect PopupViewGrowthAppearance/localizedLevel Lv. 30"));
  const auto& view = *FindShown("PopupViewGrowthAppearance/skeletonGraphic").at(0)->Get<SkeletonView>();
  EXPECT_EQ(view.skin, "skin_2");
  const float blow = view.skeleton.Length("attack");
  auto strike = [&] { return world.Play("tap PopupViewGrowthAppearance/btnPreviewAnimation"); };
  ASSERT_TRUE(strike());
  // With a blow of length 1, the second press comes at 0.7 and the check at 1.4. The first blow
  // would have ended at 1.0, so only one started anew still runs; it ends at 1.7, and at 1.9 the
  // figure stands idle.
  world.RunSeconds(blow * 0.7f);
  ASSERT_TRUE(strike());
  world.RunSeconds(blow * 0.7f);
  EXPECT_EQ(view.Current(), "attack") << "the second blow is struck in full";
  world.RunSeconds(blow * 0.5f);
  EXPECT_EQ(view.Current(), "idle");

  ASSERT_TRUE(world.Play("key back\nwait 0.5"));
  // The button is there as long as another look lies ahead, and the one previewed comes at level
  // 30.
  Growth().levelRx = 29;
  EXPECT_TRUE(IsShown("btnViewGrowthAppearance"));
  Growth().levelRx = 30;
  EXPECT_FALSE(IsShown("btnViewGrowthAppearance"));
}

TEST_F(Heroes, AStarIsPolishedForPowerstones) {
  Growth().amountRx = 1;
  Growth().levelRx = 25;
  // Writing the level skips the breaks on the way, so those at 10 and 20 are added by hand.
  for (int level : {10, 20}) Growth().AddLevelBreak(level);
  auto& promotion = Units().GetUnitPromotion(unit);
  promotion.promoLevelRx = 1;
  auto& stones = GetPlayerModel<CurrencyModel>().powerstone_hp_maxRx;
  stones = 30;
  ASSERT_TRUE(world.Play("wait 0.1\ntap btnStarLevel\nuntil PopupStarLevel\nwait 0.5"));
  // Finds the label afresh at each call and returns a copy of its text, so the values before and
  // after can be compared.
  auto health = [] { return FindShown("PopupStarLevel/StatItemPresenter[3]/txtValue").at(0)->Get<Label>()->Text(); };
  const std::string before = health();
  ASSERT_TRUE(world.Play("tap ItemStarStatPresenter[0]/btnLevelUp\nwait 0.1"));
  EXPECT_EQ(promotion.GetPromoStar(1).GetLevel(0), 2);
  // 30 - 20 = 10, too few for the next step, which costs 20 again and must end in a banner.
  EXPECT_EQ(stones.Get(), 10);
  EXPECT_NE(health(), before);
  ASSERT_TRUE(world.Play("tap ItemStarStatPresenter[0]/btnLevelUp\nuntil ItemBanner"));
  EXPECT_EQ(promotion.GetPromoStar(1).GetLevel(0), 2) << "20 stones are needed, 10 are there";
  stones = 1000;
  // Item 3 belongs to the second star, but only one promotion is done. With 1000 stones at hand
  // the price can't be the reason for the refusal.
  ASSERT_TRUE(world.Play("tap ItemStarStatPresenter[3]/btnLevelUp\nwait 0.1"));
  EXPECT_EQ(promotion.GetPromoStar(2).GetLevel(0), 1) << "that promotion is still to come";
}

TEST_F(Heroes, AStarOfANewPromotionStrengthensWhoIsSeenBehindIt) {
  Growth().amountRx = 1;
  Growth().levelRx = 11;
  Growth().AddLevelBreak(10);
  // Exactly the price of the first promotion, and the 20 stones exactly that of one step on its
  // star.
  GetPlayerModel<CurrencyModel>().starPieceCommonRx = 10;
  GetPlayerModel<CurrencyModel>().powerstone_hp_maxRx = 20;
  ASSERT_TRUE(world.Play("wait 0.1\ntap btnPromotion\nwait 0.1"));
  // The label itself is kept, not its text, and read again while the popup lies above it. The
  // screen behind must therefore update in place.
  const auto& health = *FindShown("UnitDescriptionPresenter/StatItemPresenter[3]/txtValue").at(0)->Get<Label>();
  const std::string before = health.Text();
  ASSERT_TRUE(world.Play(
      "tap btnStarLevel\nuntil PopupStarLevel\nwait 0.5\ntap ItemStarStatPresenter[0]/btnLevelUp\nwait 0.1"));
  EXPECT_EQ(Units().GetUnitPromotion(unit).GetPromoStar(1).GetLevel(0), 2);
  EXPECT_NE(health.Text(), before);
}

TEST(StatTexts, ShowTheNextValueWhenItDiffers) {
  struct Case {
    GroupStatType stat;
    double now, next;
    std::string text;
  };
  const std::string arrow = " <sprite name=\"stat_arrow\" > <color=#00FFFF> ";
  // Equal values show no arrow, and neither does a next value of 0. Otherwise both are formatted
  // alike: 20.25 becomes 20.3, while 31 stays without decimals.
  for (const auto& [stat, now, next, text] : {Case{GroupStatType::crit_rate, 5, 5, "5.00%"},
                                              {GroupStatType::attack_power, 120, 0, "120"},
                                              {GroupStatType::attack_power, 20.25, 31, "20.3" + arrow + "31"},
                                              {GroupStatType::food_unit_looting, 1.5, 1.5, "1.50"}})
    EXPECT_EQ(StatItemPresenter::GetFormatStat(stat, now, next, true), text);
}
