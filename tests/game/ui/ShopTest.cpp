/*
 * Plays the shop through scripted taps and then reads the purse, the goods and the marks on them.
 * The fixture sets up a store, a place in the story and a purse with known amounts; a test opens
 * some part of the shop, acts, and compares. World time advances only while the world runs or
 * plays a script, so checks that follow a tap come after a wait. Rows of the configuration and the
 * store are changed before the shop is opened.
 */
#include <gtest/gtest.h>

#include "engine/app/Script.h"
#include "engine/draw/Stage.h"
#include "game/app/LocalizationController.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/ShopConfig.h"
#include "game/meta/GameloopController.h"
#include "game/meta/IAPImplementation_editor.h"
#include "game/meta/ShopController.h"
#include "game/meta/StageController.h"
#include "game/state/CurrencyModel.h"
#include "game/state/StatisticModel.h"
#include "game/state/TimeModel.h"
#include "game/state/UnitModel.h"
#include "game/ui/menu/RedDotController.h"
#include "game/ui/shop/ContentShop.h"
#include "game/ui/shop/ItemShopRewardPresenter.h"
#include "tests/game/ui/MenuTest.h"

namespace {

// Starts with 1000 gems and no gold, so the sums below can be written as 1000 plus or minus what a
// test does.
class ShopTab : public MenuTest {
 protected:
  ShopTab() {
    // Purchases for money go through this one until a test empties impl, as two of them do.
    IAPController::instance->Use<IAPImplementation_editor>();
    StageController::SetLocation(PartType::mode_story, 102001);
    Purse().gemRx = 1000;
    Purse().goldRx = 0;
  }
  void Open(TooltipShortcutType place) {
    Menu().OnNavigate(place);
    world.RunSeconds(0.5);
  }
  /// Where it is, whatever lies over it by then.
  void PressManyTimes(const std::string& button) {
    // The place is read once and the taps go to coordinates. If the first tap opens something over
    // the button, the other five land on that, as a player's hasty fingers would.
    const Vec2 at = FindShown(button).at(0)->WorldPosition();
    std::string again;
    for (int i = 0; i < 6; ++i) again += fmt::format("tap {} {}\n", at.x, at.y);
    // ASSERT leaves only this helper. The test that called it is marked as failed but goes on.
    ASSERT_TRUE(world.Play(again + "wait 1"));
  }
  static CurrencyModel& Purse() { return GetPlayerModel<CurrencyModel>(); }
};

// The buttons count from 0, so this is the fourth tab. It ends with a line break because further
// steps are appended to it.
const std::string gold = "tap ContentShop/tabPresenter/btnSelect[3]\nwait 0.5\n";

}  // namespace

TEST_F(ShopTab, APriceIsPaidOnceHoweverOftenItIsPressed) {
  Open(TooltipShortcutType::shop);
  ASSERT_TRUE(world.Play(gold));
  // Six taps may take the price of 50 only once: 950 gems stay and 11000 gold comes. A second
  // payment would leave 900.
  PressManyTimes("ItemShopPresenter[1]/btnBuy");
  EXPECT_EQ(Purse().gemRx.Get(), 1000 - 50);
  EXPECT_EQ(Purse().goldRx.Get(), 11000);
}

TEST_F(ShopTab, EveryPurseIsSeenAtOnceInEachWindow) {
  Open(TooltipShortcutType::shop);
  ASSERT_TRUE(world.Play(gold));
  const ContentShop& shop = *world.Root().GetBelow<ContentShop>().at(0);
  // From 4:3 to wider than 21:9, since a layout that fits one shape may overflow in another.
  for (const auto& [width, height] : {std::pair{1920, 1080}, {1280, 800}, {1024, 768}, {2560, 1080}}) {
    Stage::SetWindowSize(width, height);
    // The new size gets three frames to reach the layout. A range below 1 then counts as nothing
    // left to scroll to sideways.
    world.RunFrames(3);
    EXPECT_LT(shop.view->Range().x, 1) << width << " x " << height;
  }
  // The size was set through a static call, so it is put back for whatever runs next.
  Stage::SetWindowSize(1920, 1080);
}

TEST_F(ShopTab, StaysAtItsCategoryInAnotherLanguage) {
  Open(TooltipShortcutType::shop);
  ASSERT_TRUE(world.Play(gold));
  // German first and then English, so the way back is checked too. The chosen tab has to survive
  // both loads.
  for (const Language language : {Language::German, Language::English}) {
    LocalizationController::instance->LoadLocalizationData(language).Detach();
    world.RunSeconds(0.5);
    EXPECT_EQ(ContentShop::subtabIndexRx.Get(), static_cast<int>(ShopCategoryType::gold));
  }
}

TEST_F(ShopTab, WhatCannotBePaidSaysSoAndCostsNothing) {
  Open(TooltipShortcutType::shop);
  // One gem less than the price of 50. The tap must end in a banner, with both amounts as they
  // were.
  Purse().gemRx = 49;
  ASSERT_TRUE(world.Play(gold + "tap ItemShopPresenter[1]/btnBuy\nuntil ItemBanner"));
  EXPECT_EQ(Purse().gemRx.Get(), 49);
  EXPECT_EQ(Purse().goldRx.Get(), 0);
}

// The offer gives 10 gems, three times a day, with a wait after each. The purse goes from 1000 to
// 1010, then to 1030 after two more, and to 1040 after the daily reset.
TEST_F(ShopTab, WhatIsFreeKeepsItsWaitAndItsLimitUntilTheyEnd) {
  Open(TooltipShortcutType::shop_ad);
  auto let = [this](int minutes) {
    // Moves the game's clock by minutes without playing them. The second and a half afterwards
    // lets the goods and the red dot take notice.
    GetPlayerModel<TimeModel>().cheatMinuteRx += minutes;
    world.RunSeconds(1.5);
  };
  const std::string buy = "tap ItemShopPresenter[0]/btnBuy\nuntil PopupReceiveReward\nwait 0.5\nkey back\nwait 1\n";
  world.RunSeconds(1.5);
  EXPECT_TRUE(RedDotController::instance->shopState.Get());
  ASSERT_TRUE(world.Play(buy + "expect ItemShopPresenter[0]/localizedLimitPurchase 2 of 3 left today"));
  EXPECT_FALSE(RedDotController::instance->shopState.Get());
  // The wait is still on, so this tap brings only a banner, and the purse stays at 1010.
  ASSERT_TRUE(world.Play("tap ItemShopPresenter[0]/btnBuy\nuntil ItemBanner\nwait 3"));
  EXPECT_EQ(Purse().gemRx.Get(), 1000 + 10);
  for (int i = 0; i < 2; ++i) {
    let(60);
    EXPECT_TRUE(RedDotController::instance->shopState.Get());
    ASSERT_TRUE(world.Play(buy));
  }
  // The hour is over, but the third of three has been taken. The offer has to say sold out now,
  // and pressing it has to give nothing.
  let(60);
  EXPECT_EQ(FindShown("objSoldOut").size(), 1u);
  PressManyTimes("ItemShopPresenter[0]/btnBuy");
  EXPECT_EQ(Purse().gemRx.Get(), 1000 + 3 * 10);
  GameloopController::ResetDaily();
  EXPECT_TRUE(FindShown("objSoldOut").empty());
  ASSERT_TRUE(world.Play(buy));
  EXPECT_EQ(Purse().gemRx.Get(), 1000 + 4 * 10);
  // No minutes were added since the last purchase. The reset renews the limit of three but must
  // leave the running wait alone.
  GameloopController::ResetDaily();
  EXPECT_EQ(FindShown("objWaitingTime").size(), 1u) << "the wait goes on after midnight";
}

TEST_F(ShopTab, WithoutAStoreNothingForMoneyShows) {
  // Emptied before the shop is first opened, so that it is shown without a store from the start.
  IAPController::instance->impl = {};
  for (auto place : {TooltipShortcutType::shop, TooltipShortcutType::shop_gem, TooltipShortcutType::shop_gold}) {
    Open(place);
    EXPECT_EQ(FindShown("ContentShop/tabPresenter/btnSelect").size(), 3u) << "presents, gold and a hero for gems";
    // Gems have no tab of their own here, yet asking for them must still leave one tab chosen,
    // with four goods in it.
    EXPECT_EQ(FindShown("objSelect").size(), 1u);
    EXPECT_EQ(FindShown("ItemShopPresenter").size(), place == TooltipShortcutType::shop_gold ? 6u : 4u);
  }
  const std::string plusOfSweepTickets = "tap CurrencyItemPresenter[2]/btnMoveTo\nwait 0.5\n";
  EXPECT_TRUE(world.Play(plusOfSweepTickets + "expect ItemShopPresenter[2]/localizedName Sweep tickets"));
  ASSERT_TRUE(world.Play("tap btnPass\nuntil PopupBattlePass\nwait 0.5"));
  EXPECT_TRUE(FindShown("btnPurchasePass").empty());
  EXPECT_TRUE(FindShown("ItemSlotPass[0]/paidReward").empty());
  EXPECT_FALSE(FindShown("itemLastSlot/paidReward").empty()) << "it is there for an advert";
}

TEST_F(ShopTab, AHeroIsShownAndSoldForGems) {
  IAPController::instance->impl = {};
  // Exactly the price, so the purse ends at 0 and a check that asked for more than the price would
  // fail here.
  Purse().gemRx = 900;
  Open(TooltipShortcutType::shop_gold);
  ASSERT_TRUE(
      world.Play("tap ContentShop/tabPresenter/btnSelect[2]\nwait 0.5\ntap ItemShopPresenter[0]/btnSelect\n"
                 "until PopupInfoUnit\nwait 0.5\nexpect PopupInfoUnit/txtName Fennel\nkey back\nwait 0.5\n"
                 "tap ItemShopPresenter[0]/btnBuy\nuntil PopupReceiveReward"));
  EXPECT_EQ(Purse().gemRx.Get(), 0);
  // The name on the screen and the name of the row differ, and the collection is asked by the
  // number of the row.
  const int fennel = GetRow<ItemConfig>("item_unit_unitcard_tristan_archer_01").index_num;
  EXPECT_TRUE(GetPlayerModel<UnitModel>().IsUnitCollected(fennel));
}

TEST_F(ShopTab, WhatWasPaidComesAtOnceAndNotMoreOftenThanAllowed) {
  Open(TooltipShortcutType::shop_package);
  const int64_t gems = Purse().gemRx.Get();
  // Row 1 is taken to be the package in the first cell, because its product id is used below to
  // buy the same thing again.
  const ShopConfigItem& package = *GetConfig<ShopConfig>().GetConfig(1);
  ASSERT_TRUE(world.Play("tap ItemShopPresenter[0]/btnBuy\nuntil PopupReceiveReward\nwait 0.5\nkey back\nwait 0.5"));
  EXPECT_EQ(FindShown("objSoldOut").size(), 1u);
  const int64_t after = Purse().gemRx.Get();
  EXPECT_GT(after, gems);
  // The cell is sold out by now, so the purchase goes straight to the controller. The limit has to
  // hold there as well: a message comes, and the gems stay as they were.
  IAPController::instance->Purchase(package.productId());
  ASSERT_TRUE(world.Play("until PopupYesNoOk\nwait 0.5\nkey back\nwait 0.5"));
  EXPECT_EQ(Purse().gemRx.Get(), after);

  Open(TooltipShortcutType::shop_gem);
  ASSERT_TRUE(
      world.Play("tap ItemShopPresenter[0]/btnBuy\nuntil PopupReceiveReward\nwait 0.5\nkey back\nwait 0.5\n"
                 "tap ItemShopPresenter[0]/btnBuy\nuntil PopupReceiveReward\nwait 0.5"));
  // Unlike the package, these can be bought twice in a row, 80 gems each time.
  EXPECT_EQ(Purse().gemRx.Get(), after + 2 * 80);
  const auto& statistics = GetPlayerModel<StatisticModel>();
  // One package and two lots of gems make 3. The refused purchase must count neither here nor in
  // the 3600 that were paid.
  EXPECT_EQ(statistics.iapPurchased.Get(), 3);
  EXPECT_EQ(statistics.iapPaidKRW.Get(), 3 * 1200);
}

TEST_F(ShopTab, ASubscriptionSaysWhatItBringsBeforeItIsBought) {
  Open(TooltipShortcutType::shop_package);
  // Two drags to the left bring the seventh cell into reach. Its button only opens the
  // description, and the purchase starts from the button in there.
  ASSERT_TRUE(
      world.Play("drag 800 0 -900 0 0.2\nwait 1\ndrag 800 0 -900 0 0.2\nwait 1\ntap ItemShopPresenter[6]/btnBuy\n"
                 "until PopupSubscriptionPayment\nwait 0.5\nexpect txtTitle Monthly gems\n"
                 "tap PopupSubscriptionPayment/btnBuy\nuntil PopupReceiveReward"));
  EXPECT_EQ(Purse().gemRx.Get(), 1000 + 1500);
}

TEST_F(ShopTab, APassThatComesAsAPresentIsSoldOutAtOnce) {
  Open(TooltipShortcutType::shop);
  ASSERT_TRUE(world.Play("tap ContentShop/tabPresenter/btnSelect[5]\nwait 0.5"));
  // Kept by reference, so the two checks read the same live button before and after the ticket
  // arrives.
  const auto& buy = *FindShown("ItemShopPresenter[0]/btnBuy").at(0)->Get<Button>();
  EXPECT_TRUE(buy.interactable);
  // No frame runs between this and the check, so the button has to react to the change of the
  // purse itself.
  Purse().attendancePassTicketRx = 1;
  EXPECT_FALSE(buy.interactable);
}

// Designers may lock any of the goods.
TEST_F(ShopTab, WhatWaitsForAStageOpensWithIt) {
  // The loaded row is handed out as const and is shared, so the cast changes what the shop reads.
  // This has to come before the shop is opened.
  auto& row = const_cast<ShopConfigItem&>(*GetConfig<ShopConfig>().GetConfig(23));
  row.buy_stage = "1,2,3";
  Open(TooltipShortcutType::shop);
  ASSERT_TRUE(world.Play(gold + "expect localizedUnlockDescription Opens when you reach stage 1-2-3."));
  PressManyTimes("ItemShopPresenter[0]/btnBuy");
  // The button is one way to buy and this call is another. Both must refuse while the stage isn't
  // reached.
  EXPECT_TRUE(ShopController::BuyShop(row.index_num).empty());
  EXPECT_EQ(Purse().gemRx.Get(), 1000);
  const size_t locked = FindShown("objLock").size();
  // The condition 1,2,3 is met at 102003: chapter 2, stage 3. The fixture began at 102001, two
  // stages short of it.
  StageController::SetLocation(PartType::mode_story, 102003);
  EXPECT_EQ(FindShown("objLock").size(), locked - 1);
}

TEST_F(ShopTab, MileageShowsWhereGoodsBringAny) {
  // Both rows get the same selling type but only the first gets mileage, so a mark that followed
  // the type alone would be counted twice.
  for (int number : {1, 2})
    const_cast<ShopConfigItem&>(GetRow<ShopConfig>(number)).selling_type = ShopSellingType::middle;
  const_cast<ShopConfigItem&>(GetRow<ShopConfig>(1)).mileage = 1500;
  Open(TooltipShortcutType::shop_package);
  EXPECT_TRUE(world.Play("expect ItemShopPresenter[0]/txtAmountMileage 1500"));
  EXPECT_EQ(FindShown("objMileageReward").size(), 1u);
}

TEST_F(ShopTab, UnitsInAPackageCanBeLookedAt) {
  std::vector<const ItemConfigItem*> units;
  for (const char* name : {"human_sword", "venus_fairy"})
    units.push_back(&GetRow<ItemConfig>(fmt::format("item_unit_unitcard_{}_01", name)));
  // The cell hangs right below the root, without a shop around it, so the test depends only on the
  // cell and the popup it opens.
  auto& cell = Instantiate<ItemShopRewardPresenter>(LoadTemplate("shop/reward"), world.Root());
  cell.Setup(units[1]->index_name, 1, units);
  ASSERT_TRUE(
      world.Play("wait 0.1\ntap ItemShopRewardPresenter/btnSelect\nuntil PopupInfoUnit\nwait 0.5\n"
                 "expect PopupInfoUnit/txtName Squire\nexpect PopupInfoUnit/txtLevel Lv. 100\n"
                 "tap ItemInfoUnitSelectPresenter[1]\nwait 0.1\nexpect PopupInfoUnit/txtRank Superlegend"));
  // One entry is chosen and the others wear the cover, so the covers are one fewer than the
  // entries.
  EXPECT_EQ(FindShown("PopupInfoUnit/imgNotSelect").size() + 1, FindShown("ItemInfoUnitSelectPresenter").size());
}

TEST_F(ShopTab, ACellThatShowsSomethingElseLosesTheFrameOfARank) {
  auto& cell = Instantiate<ItemShopRewardPresenter>(LoadTemplate("shop/reward"), world.Root());
  const Image& frame = *cell.object().Get<Image>();
  // A copy, because frame refers to the live image, whose picture Show replaces.
  const Picture own = frame.picture;
  cell.Show("item_unit_unitcard_venus_fairy_01", 1);
  EXPECT_FALSE(frame.picture == own);
  // Gems have no rank. The cell must return to the picture of its template and not keep the unit's
  // frame.
  cell.Show("item_resource_gem", 1);
  EXPECT_TRUE(frame.picture == own);
}
