/*
 * Plays purchases through the shop's own popups against a backend inside the test, lets a request
 * go wrong or the game die, and compares the player's gems with the rows of the purchase table. A
 * row appears once something is paid, and turns from done=0 to done=1 when the game has confirmed
 * that it handed the goods out. The balance must therefore match the paid rows whatever failed,
 * and open rows must be settled later. Most tests open the shop, call Break, play a script, end
 * the fault and give the game time to recover.
 */
#include <random>

#include "engine/app/Script.h"
#include "engine/base/Files.h"
#include "game/app/PopupYesNoOk.h"
#include "game/meta/RemoteRewards.h"
#include "game/meta/StageController.h"
#include "game/services/PlayerCode.h"
#include "game/services/ServerAPIController.h"
#include "game/state/CurrencyModel.h"
#include "game/state/PlayerModelManager.h"
#include "game/state/SettingModel.h"
#include "game/ui/account/AccountFlow.h"
#include "game/ui/shop/IAPImplementation_server.h"
#include "game/ui/shop/PopupPayment.h"
#include "tests/backend/TestBackend.h"
#include "tests/game/ui/MenuTest.h"

namespace {

using Fault = TestBackend::Fault;
// Ends right after the tap on the pay button and with a line break, so that each test can append
// how long it waits before it looks or kills the game.
const std::string buyGems = "tap ItemShopPresenter[0]/btnBuy\nuntil PopupPayment\nwait 0.9\ntap btnPay\n";

/// A player with an account, whose game can be killed at any moment.
class StoreTest : public MenuTest {
 protected:
  // The settings and the player's code have to be there before the game starts. Being logged in
  // isn't enough to begin: while uploads are held, a purchase couldn't bring its save to the
  // cloud.
  StoreTest() {
    server.WriteSettings();
    PlayerCode::Keep(PlayerCode::New());
    StartAgain();
    AccountFlow::SignIn().Detach();
    world.RunUntil([] { return ServerAPIController::IsLoggedIn() && !PlayerModelManager::instance->AreUploadsHeld(); });
    world.RunSeconds(1);
    SetLogSink({});  // errors of what nobody waits for are logged; here they are wanted
  }

  /// Nothing is saved at its end.
  void StartAgain() {
    EndEverything();
    StartGame();
    world.RunUntil([] { return MenuController::instance && UIMainGeneral::isStoryMapInitialized; }, 20);
    player.KnowsTheNews();
    world.RunSeconds(0.5);
  }
  void OpenGems() {
    StageController::SetLocation(PartType::mode_story, 102001);
    Menu().OnNavigate(TooltipShortcutType::shop_gem);
    world.RunSeconds(0.5);
  }
  static int64_t Gems() { return GetPlayerModel<CurrencyModel>().Get(CurrencyType::gem); }
  // The condition goes into the SQL as it stands: "true" counts all purchases, "done=0" those not
  // yet confirmed.
  int64_t Count(const std::string& where) {
    return server.db.Run("select count(*) from purchase where " + where).Int(0, 0);
  }

  // Made anew for each test, so the purchase table is empty at first and absolute counts are fine
  // there.
  TestBackend server;
};

}  // namespace

TEST_F(StoreTest, WhatWasPaidComesOnceWheneverTheGameDies) {
  // Both faults leave the game without an answer, but with silent the backend never hears of the
  // request, while with lost it has already acted on it.
  for (const char* action : {"store/open", "store/buy", "store/check", "coin/get", "game/save", "store/done"})
    for (Fault fault : {Fault::silent, Fault::lost}) {
      SCOPED_TRACE(fmt::format("{} {}", action, static_cast<int>(fault)));
      OpenGems();
      // All twelve rounds share one player and one database, so only the differences to these two
      // numbers count.
      const int64_t gems = Gems(), paid = Count("true");
      server.Break(action, fault);
      ASSERT_TRUE(world.Play(buyGems + "wait 1"));
      // Has to be asked before StartAgain, which ends the game and its popups.
      const bool wasShown = !FindShown("PopupReceiveReward").empty();
      server.Break("");
      StartAgain();
      world.RunSeconds(2);
      const int64_t bought = Count("true") - paid;
      EXPECT_EQ(Gems(), gems + 80 * bought);
      EXPECT_EQ(Count("done=0"), 0);
      // The goods are announced once: after the restart only if something was bought and the popup
      // hadn't been seen before the game died.
      EXPECT_EQ(FindShown("PopupReceiveReward").size(), bought == 1 && !wasShown ? 1u : 0u);
      // A failure in the first two actions may stop the purchase before it is paid, so there 0 and
      // 1 are both right. The other four must not prevent it.
      if (std::string(action) != "store/open" && std::string(action) != "store/buy") EXPECT_EQ(bought, 1);
    }
}

TEST_F(StoreTest, WhatWasPaidComesOnceWhateverBecomesOfARequest) {
  OpenGems();
  for (const char* action : {"store/open", "store/buy", "store/check", "game/save", "store/done"})
    for (Fault fault :
         {Fault::unreachable, Fault::lost, Fault::late, Fault::twice, Fault::status, Fault::broken, Fault::refused}) {
      SCOPED_TRACE(fmt::format("{} {}", action, static_cast<int>(fault)));
      const int64_t gems = Gems(), paid = Count("true");
      server.Break(action, fault);
      ASSERT_TRUE(world.Play(buyGems + "wait 20"));
      server.Break("");
      // Nothing restarts the game here, so it has to try again by itself once requests get
      // through.
      world.RunSeconds(40);
      EXPECT_EQ(Gems(), gems + 80 * (Count("true") - paid));
      EXPECT_EQ(Count("done=0"), 0);
      while (PopupManager::instance->countListPopupOpen()) ASSERT_TRUE(world.Play("key back\nwait 0.5"));
    }
  // With no purchases at all the checks above would hold too; of the 35 rounds more than 15 must
  // really have been paid.
  EXPECT_GT(Count("true"), 15);
}

TEST_F(StoreTest, WhatCantBeSavedHereStaysOpenInTheStore) {
  OpenGems();
  // A folder under the name of the file to be written makes the save fail, and the one inside
  // keeps it from being removed like an empty one.
  const auto inTheWay = player.File("gathering/SettingModel.bin.new");
  std::filesystem::create_directories(inTheWay / "a folder");
  GetPlayerModel<SettingModel>().Save();
  ASSERT_TRUE(world.Play(buyGems + "wait 10"));
  // Paid but not confirmed: the store must keep the purchase open as long as its goods aren't on
  // the disk.
  EXPECT_EQ(Count("done=0"), 1);
  std::filesystem::remove_all(inTheWay);
  world.RunSeconds(10);
  EXPECT_EQ(Count("done=1"), 1);
}

TEST_F(StoreTest, WhoGoesBackInsteadOfPayingIsToldThatNothingWasBought) {
  OpenGems();
  ASSERT_TRUE(
      world.Play("tap ItemShopPresenter[0]/btnBuy\nuntil PopupPayment\nwait 0.9\nkey back\nuntil PopupYesNoOk\n"
                 "expect txtMessage The purchase did not go through."));
  EXPECT_EQ(Count("true"), 0);
}

/// The store takes its time.
TEST_F(StoreTest, WhatAPassHoldsCanBeCollectedOnceItIsPaid) {
  // Runs before and after paying. The first run takes what is free, so the second finds a reward
  // only if the purchase has opened more.
  const std::string collect = "tap btnClaimAll\nuntil PopupReceiveReward 1\nwait 0.5\nkey back\nwait 0.5\n";
  ASSERT_TRUE(world.Play("tap btnPass\nuntil PopupBattlePass\nwait 0.5\n" + collect));
  ASSERT_TRUE(
      world.Play("tap btnPurchasePass\nuntil PopupPayment\nwait 0.9\ntap btnPay\n"
                 "until PopupReceiveRewardBattlePass\nwait 0.5\nkey back\nwait 0.5"));
  EXPECT_TRUE(world.Play(collect));
}

TEST_F(StoreTest, ASubscriptionIsPaidForEachMonthUntilItIsCancelled) {
  auto let = [this](int days) {
    // Moves the next payment back instead of the clock forward. 65 days are 5,616,000,000 ms, too
    // many for 32 bits.
    server.db.Run("update subscription set next=next-$1", {int64_t{days} * 86'400'000});
    StartAgain();
    world.RunSeconds(2);
  };
  const std::string monthly = "keepwarden.monthly_gems";
  const int64_t gems = Gems();
  IAPController::instance->Purchase(monthly);
  ASSERT_TRUE(world.Play("until PopupPayment\nwait 0.9\ntap btnPay\nuntil PopupReceiveReward"));
  EXPECT_EQ(Gems(), gems + 1500);
  let(65);
  // Two more months, at most 62 days, fit into the 65 and a third doesn't: 3 * 1500 with the first
  // payment.
  EXPECT_EQ(Gems(), gems + 3 * 1500);
  while (PopupManager::instance->countListPopupOpen()) ASSERT_TRUE(world.Play("key back\nwait 0.5"));

  EXPECT_TRUE(IAPController::instance->IsSubscribed(monthly));
  // Purchasing what is already subscribed leads to the question whether to cancel it.
  IAPController::instance->Purchase(monthly);
  ASSERT_TRUE(
      world.Play("until PopupYesNoOk\nwait 1.1\ntap btnYes\nwait 1\n"
                 "expect txtMessage Cancelled. What you have paid for stays yours."));
  EXPECT_FALSE(IAPController::instance->IsSubscribed(monthly));
  let(65);
  EXPECT_EQ(Gems(), gems + 3 * 1500);
}

TEST_F(StoreTest, WithoutAnAnswerNothingHasAPriceAndNothingIsPaid) {
  server.Break("*");
  // A new start, so that no prices from before the fault are left to show.
  StartAgain();
  OpenGems();
  ASSERT_TRUE(
      world.Play("expect ItemShopPresenter[0]/txtPriceBuy Buy\ntap ItemShopPresenter[0]/btnBuy\n"
                 "until PopupYesNoOk\nwait 0.5\nexpect PopupYesNoOk/txtMessage The purchase did not go through."));
  EXPECT_EQ(Count("true"), 0);

  // It comes late, with the shop open.
  server.Break("");
  EXPECT_TRUE(world.Play("wait 31\nexpect ItemShopPresenter[0]/txtPriceBuy USD 0.99"));
}

/// The cloud has the goods, the store hasn't heard of it yet, and he goes on there with the cloud's save.
TEST_F(StoreTest, WhatWasPaidHereDoesntComeOnceMoreAtAnotherComputer) {
  OpenGems();
  const int64_t gems = Gems();
  server.Break("store/done");
  ASSERT_TRUE(world.Play(buyGems + "wait 5"));
  EXPECT_EQ(Gems(), gems + 80);
  server.Break("");
  EndEverything();
  // Removed while no game runs that could write them again. services.json stays, so the next start
  // still finds the backend.
  for (const char* of : {"PlayerModels", "device"}) std::filesystem::remove_all(Files::Data() / of);
  StartAgain();
  AccountFlow::SignIn().Detach();
  ASSERT_TRUE(world.Play("until PopupYesNoOk\nwait 1.1\ntap btnYes\nwait 1\nuntil btnStoryMode 20\nwait 40"));
  // The purchase was still open in the store at the start; handing it out again would make this
  // gems + 160.
  EXPECT_EQ(Gems(), gems + 80);
  EXPECT_EQ(Count("done=0"), 0);
}

TEST_F(StoreTest, TheStoreRemembersWhatTheCloudHasRefused) {
  OpenGems();
  server.Break("game/save", Fault::refused);
  ASSERT_TRUE(world.Play(buyGems + "wait 5"));
  // The store is told only after the cloud has taken the save, so a refused one leaves the
  // purchase open.
  EXPECT_EQ(Count("done=0"), 1);
}

/// He goes from one to the other whenever he likes, with the cloud's save, and the game dies each time.
TEST_F(StoreTest, BetweenTwoComputersEverythingComesOnceWhateverFails) {
  constexpr const char* actions[] = {"store/open", "store/buy", "store/check", "store/done", "coin/get",
                                     "coin/save",  "game/save", "game/get",    "user/info",  "game/receive"};
  constexpr Fault faults[] = {Fault::none, Fault::unreachable, Fault::lost, Fault::late, Fault::twice, Fault::silent};
  auto closeAll = [this] {
    PopupManager::instance->CloseAllPopup();
    world.RunSeconds(0.5);
  };
  auto start = [&] {
    StartAgain();
    world.RunSeconds(3);
    if (!ServerAPIController::IsLoggedIn()) AccountFlow::SignIn().Detach();
    world.RunSeconds(3);
    if (PopupManager::instance->GetPopup<PopupYesNoOk>())
      ASSERT_TRUE(world.Play("tap btnYes\nwait 2\nuntil btnStoryMode 20\nwait 2"));
    closeAll();
  };

  // A fixed seed and plain remainders give the same evenings on every platform, which the standard
  // distributions wouldn't promise. Each evening throws five times; one throw more or less changes
  // all that follow.
  std::mt19937 dice(6);
  const int64_t gems = Gems();
  int presents = 0;
  for (int evening = 0; evening < 50; ++evening) {
    const char* action = actions[dice() % std::size(actions)];
    const Fault fault = faults[dice() % std::size(faults)];
    if (dice() % 2) server.ChangeComputer();
    // Before Break, so that the fault hits the purchase or the present and not the start.
    start();
    server.Break(action, fault);
    if (dice() % 3 == 0) {
      // The running number serves as the code too, so each present has its own; each is worth one
      // gem in the sum at the end.
      server.db.Run("insert into reward(account, code, items) select id, $1, $2 from account",
                    {std::to_string(++presents), R"([{"reward_code":"100001","reward_amount":1}])"});
      RemoteRewards::Claim().Detach();
    } else if (ServerAPIController::IsLoggedIn()) {
      IAPController::instance->Purchase("keepwarden.gem_package_1");
      world.RunSeconds(1);
      // With a fault in the way the popup may not have come, and then there is nothing to pay.
      if (PopupManager::instance->GetPopup<PopupPayment>()) ASSERT_TRUE(world.Play("tap btnPay"));
    }
    // Between 0 and 4.9 seconds, after which the next start kills the game wherever it is.
    world.RunSeconds(static_cast<double>(dice() % 50) / 10);
    server.Break("");
  }
  for (int computer = 0; computer < 3; ++computer) {
    server.ChangeComputer();
    start();
    world.RunSeconds(40);
    closeAll();
    RemoteRewards::Claim().Detach();
    world.RunSeconds(5);
    // Both computers must arrive at the same sum: 12 purchases and 17 presents make gems + 960 +
    // 17.
    EXPECT_EQ(Gems(), gems + 80 * Count("true") + presents);
  }
  EXPECT_GT(Count("true"), 10);
}
