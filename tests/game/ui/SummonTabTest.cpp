/*
 * Checks the tab where units are summoned: prices, tickets, repeated calls, the cards of the
 * result, levels and the table of chances. The fixture opens the tab with gems but no tickets; a
 * test then taps through a script or changes a model, and compares the purse and the count of
 * summons. Some tests build a popup or a card directly, with a result or an amount of their own.
 * Repeats run on world time, so the length of a wait decides how many calls fit in.
 */
#include <set>

#include "engine/app/Script.h"
#include "game/app/LocalizationController.h"
#include "game/app/PopupManager.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/Match.h"
#include "game/meta/RewardController.h"
#include "game/meta/StageController.h"
#include "game/state/CurrencyModel.h"
#include "game/state/SummonModel.h"
#include "game/state/UnitModel.h"
#include "game/ui/attendance/PopupAttendance.h"
#include "game/ui/summon/ItemReceiveRewardSummon.h"
#include "game/ui/summon/PopupReceiveRewardSummon.h"
#include "game/ui/summon/PopupSummonRate.h"
#include "tests/game/ui/MenuTest.h"

namespace {

// In the first offer the advert comes first, then one unit, ten and thirty.
class SummonTab : public MenuTest {
 protected:
  // The purse is filled before the tab is opened. Without tickets, prices are shown and paid in
  // gems.
  SummonTab() {
    StageController::SetLocation(PartType::mode_story, 102001);
    Purse().gemRx = 1000;
    Purse().summonTicketRx = 0;
    Menu().SelectContent(MenuContentType::summon);
    world.RunSeconds(0.5);
  }
  static CurrencyModel& Purse() { return GetPlayerModel<CurrencyModel>(); }
  static int Summons() { return GetPlayerModel<SummonModel>().countRx.Get(); }
  // 1 means that the price can't be paid, 0 that it can.
  static float Grey(const std::string& button) { return FindShown(button).at(0)->Get<Image>()->grey; }
};

/// How many pieces of each unit the player has, of those he has any.
std::map<int, int> Pieces() {
  std::map<int, int> held;
  // Copies the amounts out of the model, so an earlier map stays as it was when more pieces
  // arrive.
  for (const auto& [item, piece] : GetPlayerModel<UnitModel>().unitPieces) held[item] = piece.amountRx.Get();
  return held;
}

// The offer is kept by reference while the popup is awaited, so it has to live at least that long.
// The callers pass rows of the loaded configuration.
Task<> OpenRates(const SummonController::Offer& offer) {
  (co_await PopupManager::instance->OpenPopup<PopupSummonRate>())->Setup(offer);
}

}  // namespace

TEST_F(SummonTab, APriceIsPaidOnceHoweverOftenItIsPressed) {
  // Read before the first tap. The six that follow go to this place, whatever has opened over it
  // by then.
  const Vec2 button = FindShown("ItemSummonButtonPresenter[2]").at(0)->WorldPosition();
  std::string again;
  for (int i = 0; i < 6; ++i) again += fmt::format("tap {} {}\n", button.x, button.y);
  ASSERT_TRUE(world.Play("tap ItemSummonButtonPresenter[2]\n" + again + "wait 3"));
  // Seven taps, one call: 220 gems are gone and ten units came.
  EXPECT_EQ(Purse().gemRx.Get(), 1000 - 220);
  EXPECT_EQ(Summons(), 10);
}

TEST_F(SummonTab, TwoPressesInAMomentAreTwoCalls) {
  // The button inside the window of the result. Two taps there are meant, unlike hasty ones on the
  // tab: with the first call they make 3 x 10 units for 660 gems.
  const std::string ten = "tap PopupReceiveRewardSummon/ItemSummonButtonPresenter[1]\n";
  ASSERT_TRUE(world.Play(
      "tap btnSkipAnimation\ntap ItemSummonButtonPresenter[2]\nuntil ItemReceiveRewardSummon\nwait 1\n" + ten + ten));
  EXPECT_EQ(Summons(), 30);
  EXPECT_EQ(Purse().gemRx.Get(), 1000 - 3 * 220);
}

TEST_F(SummonTab, AnotherLanguageLeavesTheTabAsItStood) {
  // The place of the last offer stands for how far the tab is scrolled.
  auto last = [] { return FindShown("ItemSummonPresenter").back()->WorldPosition(); };
  // Both settings are moved away from how the tab opens, otherwise a tab built anew would pass as
  // well.
  ASSERT_TRUE(world.Play("tap btnSkipAnimation\ndrag 800 0 -900 0 0.2\nwait 1"));
  const Vec2 before = last();
  LocalizationController::instance->LoadLocalizationData(Language::German).Detach();
  world.RunSeconds(0.5);
  EXPECT_EQ(last(), before);
  EXPECT_TRUE(FindShown("btnSkipAnimation").at(0)->Get<Toggle>()->isOn);
}

TEST_F(SummonTab, TheCardsAreWhatThePlayerGot) {
  const auto before = Pieces();
  ASSERT_TRUE(
      world.Play("tap btnSkipAnimation\ntap ItemSummonButtonPresenter[2]\nuntil ItemReceiveRewardSummon\nwait 2"));
  // Multisets, because two units may bring the same number of pieces and the cards needn't come in
  // the order of the items.
  std::multiset<std::string> got, shown;
  // Only what grew counts: 5 before and 8 now gives 3, and a unit without pieces before counts
  // from 0.
  for (auto [item, amount] : Pieces())
    if (int more = amount - (before.contains(item) ? before.at(item) : 0)) got.insert(std::to_string(more));
  // Cards of whole units have their piece part switched off and are left out.
  for (Object* card : FindShown("ItemReceiveRewardSummon"))
    if (const auto& item = *card->Get<ItemReceiveRewardSummon>(); item.objPiece->IsActive())
      shown.insert(item.txtPiece->Text());
  // Two empty sets would be equal too.
  EXPECT_FALSE(got.empty());
  EXPECT_EQ(shown, got);
  EXPECT_EQ(FindShown("objNew").size(), 2u) << "the gifts of the first summons";
}

TEST_F(SummonTab, AGiftMayBeAnything) {
  // Writes into the loaded row, which the summons read. One gift becomes a currency and the other
  // a piece, and the first two cards must show them in this order.
  auto& gifts = const_cast<SummonDetailConfigItem&>(GetRow<SummonDetailConfig>("summon_gem")).fixedRewards;
  gifts[0].first_summon_item_ref = "item_resource_gold";
  gifts[0].first_summon_item_value = 500;
  gifts[1].first_summon_item_ref = "item_unit_unitpiece_joan_paladin_01";
  gifts[1].first_summon_item_value = 3;
  ASSERT_TRUE(
      world.Play("tap btnSkipAnimation\ntap ItemSummonButtonPresenter[2]\nuntil ItemReceiveRewardSummon\nwait 2\n"
                 "expect ItemReceiveRewardSummon[0]/txtPiece 500\nexpect ItemReceiveRewardSummon[1]/txtPiece 3"));
}

TEST_F(SummonTab, AWayToATabLeavesNoPopupOverIt) {
  // Opens a hint over the window of the result and leaves through it. Both have to close, not just
  // the hint on top.
  ASSERT_TRUE(
      world.Play("tap btnSkipAnimation\ntap ItemSummonButtonPresenter[1]\nuntil ItemReceiveRewardSummon\nwait 2\n"
                 "tap PopupReceiveRewardSummon/CurrencyItemPresenter[1]\nuntil PopupTooltip\nwait 0.5\n"
                 "tap TooltipNavigateItemPresenter[2]/btnGo\nwait 0.5"));
  EXPECT_EQ(Menu().selectedContentType(), MenuContentType::battle);
  EXPECT_EQ(PopupManager::instance->countListPopupOpen(), 0);
}

// Calls go on repeating below it.
TEST_F(SummonTab, AnOpenHintTellsWhatIsLeft) {
  ASSERT_TRUE(
      world.Play("tap btnSkipAnimation\ntap btnAutoSummon\ntap ItemSummonButtonPresenter[1]\n"
                 "until ItemReceiveRewardSummon\ntap PopupReceiveRewardSummon/CurrencyItemPresenter[1]\n"
                 "until PopupTooltip\nwait 5"));
  // The repeats must have gone on spending under the hint, otherwise its amount could be right
  // without having followed anything.
  EXPECT_LT(Purse().gemRx.Get(), 950);
  EXPECT_TRUE(world.Play(fmt::format("expect PopupTooltip/txtAmount {}", Purse().gemRx.Get())));
}

TEST_F(SummonTab, AnOfferFollowsTicketsAndGemsAtOnce) {
  const std::string ten = "ItemSummonButtonPresenter[2]";
  EXPECT_TRUE(world.Play("expect " + ten + "/txtCost 220"));
  // One gem less than the price, so the button has to turn grey without a tap.
  Purse().gemRx = 219;
  EXPECT_EQ(Grey(ten), 1);
  // Enough tickets replace the gems as the price, and the button is usable again although the gems
  // still fall short.
  Purse().summonTicketRx = 10;
  EXPECT_TRUE(world.Play("expect " + ten + "/txtCost 10"));
  EXPECT_EQ(Grey(ten), 0);
  // Nine tickets and 219 gems: neither is enough alone, and they aren't added together. The tap
  // must bring a banner and no units.
  Purse().summonTicketRx = 9;
  EXPECT_TRUE(world.Play("tap " + ten + "\nuntil ItemBanner"));
  EXPECT_EQ(Summons(), 0);
}

TEST_F(SummonTab, WhatRepeatsByItselfWithTicketsLeavesTheGems) {
  // Enough for two calls of ten, with 5 left over. The 1000 gems would pay for more, but repeats
  // that began with tickets must stop there.
  Purse().summonTicketRx = 25;
  ASSERT_TRUE(world.Play("tap btnAutoSummon\ntap ItemSummonButtonPresenter[2]\nwait 30"));
  EXPECT_EQ(Purse().summonTicketRx.Get(), 5);
  EXPECT_EQ(Purse().gemRx.Get(), 1000);
  EXPECT_EQ(Summons(), 20);
}

TEST_F(SummonTab, WhatRepeatsOfOneRankDoesntWaitForNewUnits) {
  // One ticket, for the single call that is to follow by itself.
  RewardController::Reward("item_resource_superlegend_summon_ticket", 1);
  const SummonOrder order{&GetRow<SummonDetailConfig>("summon_select_rank"), 3};
  const Keep<SummonSettings> settings(new SummonSettings);
  settings->repeats = true;
  SummonController::SummonResult result;
  // The result is made by hand. No summon took place, so the count is still 0 when the window
  // opens.
  result.rewards["item_unit_unitcard_venus_fairy_01"].value = 1;
  PopupReceiveRewardSummon::Show(order, settings, result).Detach();
  // The next call has to come between 1.8 and 2.2 seconds after the new unit's display appears. It
  // must neither cut the display short nor wait for a tap.
  ASSERT_TRUE(world.Play("until MyNewItemDisplay/skeletonGraphic\nwait 1.8"));
  EXPECT_EQ(Summons(), 0);
  world.RunSeconds(0.4);
  EXPECT_EQ(Summons(), 1);
}

TEST_F(SummonTab, WhatRepeatsByItselfGoesOnWhileSomethingElseIsRead) {
  Purse().summonTicketRx = 1000;
  ASSERT_TRUE(world.Play("tap btnAutoSummon\ntap btnSkipAnimation\ntap ItemSummonButtonPresenter[2]\nwait 3"));
  PopupManager::instance->OpenPopup<PopupAttendance>().Detach();
  // The count is taken a second after the other popup was opened, so that the rise below happens
  // while it lies on top.
  world.RunSeconds(1);
  const int before = Summons();
  world.RunSeconds(5);
  EXPECT_GT(Summons(), before);
  EXPECT_TRUE(FindShown("PopupAttendance").at(0)->Get<PopupAttendance>()->IsTopmost());
}

TEST_F(SummonTab, WhatIsSpecialLastsItsTimeAlsoWhenItIsShownBeforeTheFirstReset) {
  world.RunSeconds(1.5);
  for (const auto* offer : GetConfig<SummonDetailConfig>().GetConfigs()) {
    // Asked first, as a screen would do that shows the unit. This must leave time on the clock and
    // the step at 0.
    const auto* special = SummonController::GetPickupUnitToday(*offer);
    if (!special) continue;
    EXPECT_GT(SummonController::GetRemainingTimePickupResetTime(*offer), 0) << offer->index_name;
    EXPECT_EQ(GetPlayerModel<SummonModel>().GetSummon(offer->index_num).pickUpStepRx.Get(), 0) << offer->index_name;
  }
}

TEST_F(SummonTab, WhoIsInvitedComesAndWhoIsHereBringsPieces) {
  StageController::SetLocation(PartType::mode_story, 107001);
  // One ticket for a unit the player lacks, and one to invite the same unit again.
  Purse().unitSelectTicketRareRx = 2;
  const int bear = GetRow<ItemConfig>("item_unit_unitcard_furry_warrior_01").index_num;
  const int itsPiece = GetRow<ItemConfig>("item_unit_unitpiece_furry_warrior_01").index_num;
  const std::string list = "until PopupSummonSelectUnit\nwait 0.5",
                    invite = "tap ItemSelectUnitPresenter[1]\ntap btnConfirm\n";
  // Three drags to the left bring the seventh offer into reach.
  ASSERT_TRUE(
      world.Play("drag 800 0 -900 0 0.2\nwait 1\ndrag 800 0 -900 0 0.2\nwait 1\ndrag 800 0 -900 0 0.2\nwait 1"));
  ASSERT_TRUE(world.Play(
      "tap ItemSummonPresenter[6]/btnSkipAnimation\ntap ItemSummonPresenter[6]/ItemSummonButtonPresenter[1]\n" + list));
  // Counts the units marked as new. After the first invitation there must be one fewer.
  const size_t strangers = FindShown("ItemSelectUnitPresenter/objNew").size();
  ASSERT_TRUE(world.Play(invite + "until ItemReceiveRewardSummon\nwait 1"));
  EXPECT_TRUE(GetPlayerModel<UnitModel>().IsUnitCollected(bear));
  EXPECT_EQ(Purse().unitSelectTicketRareRx.Get(), 1);
  ASSERT_TRUE(world.Play("tap PopupReceiveRewardSummon/ItemSummonButtonPresenter[1]\n" + list));
  EXPECT_EQ(FindShown("ItemSelectUnitPresenter/objNew").size(), strangers - 1);
  // The same unit again: the game asks first, then gives 6 pieces in place of the unit and takes
  // the last ticket.
  ASSERT_TRUE(world.Play(invite + "until PopupConfirmTakePiece\nwait 0.5\ntap btnYes\nwait 1"));
  EXPECT_EQ(GetPlayerModel<UnitModel>().GetUnitPieceValue(itsPiece), 6);
  EXPECT_EQ(Purse().unitSelectTicketRareRx.Get(), 0);
}

TEST_F(SummonTab, AFreeCallIsFollowedByAWait) {
  // The first button is the advert. Even with repeats switched on, twelve seconds must bring one
  // unit and leave the gems alone.
  ASSERT_TRUE(world.Play("tap btnAutoSummon\ntap ItemSummonButtonPresenter[0]\nwait 12"));
  EXPECT_EQ(Summons(), 1) << "what costs something doesn't follow by itself";
  EXPECT_EQ(Purse().gemRx.Get(), 1000);
  // The free call is waiting now, so pressing it again brings a banner.
  ASSERT_TRUE(world.Play("key back\nwait 0.5\ntap ItemSummonButtonPresenter[0]\nuntil ItemBanner"));
  EXPECT_EQ(Summons(), 1);
}

TEST_F(SummonTab, TheSecondPressTakesTheNextLevelsPresent) {
  GetPlayerModel<SummonModel>().countRx = 30 + 50;  // levels 1 and 2 lie behind
  const std::string take = "tap btnGetReward\nuntil PopupReceiveReward\nwait 0.5\nkey back\nwait 0.5\n";
  ASSERT_TRUE(world.Play(take));
  EXPECT_EQ(Purse().gemRx.Get(), 1000 + 20);
  // Level 1 gave 20 gems and level 2 gives 40, 1060 in all. The third press finds no level left to
  // reward, so no popup may open.
  ASSERT_TRUE(world.Play(take + "tap btnGetReward\nwait 0.5"));
  EXPECT_EQ(Purse().gemRx.Get(), 1000 + 20 + 40);
  EXPECT_TRUE(FindShown("PopupReceiveReward").empty());
}

TEST_F(SummonTab, TheHighestLevelCountsOnBeyondItsLength) {
  const auto& levels = *GetConfig<SummonLevelConfig>().GetConfig(SummonType::summon);
  // Starts where the last level begins and goes 530 further. The text shows 530 of 500, while the
  // bar stops at 1 and not at 1.06.
  GetPlayerModel<SummonModel>().countRx = levels.GetCountPrevLevel(levels.MAX_LEVEL()) + 530;
  ASSERT_TRUE(world.Play("wait 0.1\nexpect ItemSummonProgresBarPresenter/txtProgressLevel 530/500"));
  EXPECT_EQ(FindShown("sldProgressLevel").at(0)->Get<Slider>()->value, 1);
}

TEST_F(SummonTab, TheChancesOfEachLevelAreComplete) {
  ASSERT_TRUE(world.Play("tap btnSummonRate\nuntil PopupSummonRate\nwait 0.5"));
  for (int level : {1, 2}) {
    double all = 0;
    // Adds up the numbers as they are written on the icons. stod reads the leading number and
    // ignores what stands behind it.
    for (Object* icon : FindShown("ItemRankSummonUnitIcon"))
      all += std::stod(icon->Get<ItemRankSummonUnitIcon>()->txtProbability->Text());
    EXPECT_NEAR(all, 200, 0.01) << "100 for units, 100 for pieces, at level " << level;
    // The level is checked before the step to the next one, so the second round reads the icons of
    // level 2.
    EXPECT_TRUE(
        world.Play(fmt::format("expect localizedSummonLevel Call level {}\ntap btnNextLevel\nwait 0.1", level)));
  }
}

TEST_F(SummonTab, TheChancesFollowWhoIsSpecial) {
  const auto& offer = GetRow<SummonDetailConfig>("summon_unit");
  // The mark sits inside the entry of the unit, so the place of its parent tells which entry is
  // special. The half second lets the popup follow first.
  auto special = [this] {
    world.RunSeconds(0.5);
    return FindShown("PopupSummonRate/objSpecial").at(0)->Parent()->WorldPosition();
  };
  OpenRates(offer).Detach();
  const Vec2 before = special();
  // Moves on to the next special unit while the popup is open, which has to move the mark by
  // itself.
  GetPlayerModel<SummonModel>().GetSummon(offer.index_num).pickUpStepRx += 1;
  EXPECT_FALSE(special() == before);
}

TEST_F(SummonTab, WhoComesAtAnotherRankTodayStandsLastInHisOwn) {
  OpenRates(GetRow<SummonDetailConfig>("summon_change")).Detach();
  world.RunSeconds(0.5);
  const Object* changed = FindShown("PopupSummonRate/objSpecial").at(0)->Parent();
  EXPECT_EQ(changed->Parent()->Children().back(), changed);
  // Alone in its rank the unit would be last in any case.
  EXPECT_GT(changed->Parent()->Children().size(), 1u);
}

TEST_F(SummonTab, ACardOfPiecesTellsHowFarTheyGoUntilTheyReach) {
  const std::string piece = "item_unit_unitpiece_elf_wizard_01";
  // Setup needs the pool's entry for this piece, so it is looked up by the piece's name among the
  // legends.
  const auto* entry = FirstWhere(GetRow<SummonItemConfig>("summon_pool_legend").attributes,
                                 [&](const auto& each) { return each.item_unitpiece_index_ref == piece; });
  // Four pieces are too few and 1000 are enough. Each round builds a new card, so nothing is left
  // over from the one before.
  for (const auto& [held, reaches] : {std::pair{4, false}, {1000, true}}) {
    GetPlayerModel<UnitModel>().GetUnitPiece(GetRow<ItemConfig>(piece).index_num).amountRx = held;
    auto& card = Instantiate<ItemReceiveRewardSummon>(LoadTemplate("summon/Card"), world.Root());
    card.Setup(piece, {entry, 4});
    // The bar of progress and the two marks exclude each other: the bar shows only while pieces
    // are missing.
    EXPECT_EQ(card.sliderLockPieceProgress->object().IsActive(), !reaches);
    EXPECT_EQ(card.objHeld->IsActive(), reaches);
    EXPECT_EQ(card.objMax->IsActive(), reaches) << "he can be hired";
  }
}
