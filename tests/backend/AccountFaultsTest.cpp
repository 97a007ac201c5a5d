/*
 * Plays the game against a test backend that can be told to fail a named request in a chosen way,
 * and checks that gems, saves and presents are neither lost nor doubled. The fixture signs in a
 * player with 500 gems. Its tests press through the menu with scripts, and compare Gems() here
 * with GemsInCloud() there. Break(action, fault) sets a fault and Break("") ends it; Start runs
 * the game anew. Many calls are detached, so time has to pass in the world before their outcome
 * can be checked.
 */
#include "engine/base/Files.h"
#include "engine/core/Clock.h"
#include "game/app/PopupManager.h"
#include "game/app/PopupYesNoOk.h"
#include "game/base/StaticUtilsTime.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/SummonItemConfig.h"
#include "game/meta/ItemController.h"
#include "game/meta/LeaderboardController.h"
#include "game/meta/MissionController.h"
#include "game/meta/RemoteRewards.h"
#include "game/meta/RewardController.h"
#include "game/meta/SettingController.h"
#include "game/meta/StageController.h"
#include "game/meta/TimeController.h"
#include "game/services/AttributionController.h"
#include "game/services/EventOutbox.h"
#include "game/services/PlayerCode.h"
#include "game/services/ServerAPIController.h"
#include "game/services/TrustedClock.h"
#include "game/state/CurrencyModel.h"
#include "game/state/MissionModel.h"
#include "game/state/PlayerModelManager.h"
#include "game/state/SettingModel.h"
#include "game/state/ShopModel.h"
#include "game/state/TimeModel.h"
#include "game/ui/account/AccountFlow.h"
#include "game/ui/account/PopupDeletedAccount.h"
#include "game/ui/rewards/PopupReceiveReward.h"
#include "tests/backend/TestBackend.h"
#include "tests/game/ui/MenuTest.h"

namespace {

using Fault = TestBackend::Fault;
// `none` and `silent` aren't in the list; tests that want them name them.
constexpr Fault allFaults[] = {Fault::unreachable, Fault::lost,   Fault::late,
                               Fault::status,      Fault::broken, Fault::refused};
// Makes the call a plain Task<>, which the table of actions below can detach.
Task<> ReadGameData() { co_await ServerAPIController::instance->GetGameData(); }
// Compared with the text on the screen, so it has to match the game's wording down to the curly
// apostrophe.
const std::string no_answer = "The cloud doesn’t answer. Everything is as it was.";

/// A player with 500 gems in the cloud, whatever becomes of a request.
class AccountFaults : public MenuTest {
 protected:
  // Code and gems come before the sign-in, so that it brings this very save into the cloud. Many
  // tests below count on those 500.
  AccountFaults() {
    PlayerCode::Keep(code);
    SetGems(500);
    Play("tap btnLogin\nuntil btnLogout\nwait 1");
    EXPECT_EQ(GemsInCloud(), 500);
    // Errors of what nobody waits for are logged; here they are wanted.
    SetLogSink({});
  }

  static void SetGems(int64_t gems) {
    GetPlayerModel<CurrencyModel>().Set(CurrencyType::gem, gems);
    GetPlayerModel<CurrencyModel>().Save();
  }
  static int64_t Gems() { return GetPlayerModel<CurrencyModel>().Get(CurrencyType::gem); }
  int64_t GemsInCloud() {
    const auto found = server.db.Run("select amount from coin where code='gem'");
    return found ? found.Int(0, 0) : 0;
  }
  /// On the tab for accounts, which is opened first.
  void Play(const std::string& script) {
    // The settings menu is opened only when nothing else is open. A script can so go on in the
    // popup where the last one stopped, and after CloseAllPopup it begins at the tab for accounts
    // again.
    if (!PopupManager::instance->countListPopupOpen())
      world.Play("tap btnSetting\nuntil PopupSettingMenu\nwait 0.5\ntap PopupSettingMenu/btnSelect[1]\nwait 0.2");
    EXPECT_TRUE(world.Play(script));
  }
  /// The game, once more.
  void Start(const std::string& until) {
    server.WriteSettings();
    EndEverything();
    StartGame();
    EXPECT_TRUE(world.Play("until " + until + " 20\nwait 1.1"));
  }
  /// Whose save is here nobody knows then.
  void SignOutHere() {
    GetPlayerModel<SettingModel>().needToLogin = false;
    EndSession();
  }
  void EndSession() {
    ServerAPIController::instance->EndSession();
    // Scripts tap btnLogin right after this, so the menu gets two frames to follow.
    world.RunFrames(2);
  }
  /// The first name was free: this one costs gems.
  void OpenNameChange() {
    GetPlayerModel<SettingModel>().isChangeNameFirstTime = true;
    Play("tap PopupSettingMenu/btnSelect[0]\nwait 0.2\ntap btnChangeNickName\nuntil PopupChangeNickName\nwait 0.5");
  }
  static std::string ChangeTo(const std::string& name) {
    std::string steps = "tap txtName\nkey End\n";
    // From the end backwards, which empties a field of up to 14 characters. A longer name would
    // leave its beginning in front of the new one.
    for (int i = 0; i < 14; ++i) steps += "key Backspace\n";
    return steps + "type " + name + "\nkey Return\ntap btnChange\n";
  }
  void GivePresent(const std::string& name, const char* item = "100001") {
    // One row for each account. Doubled braces are fmt's way to write single ones. The default
    // item raises the gems, hence the many expectations of ten more.
    server.db.Run("insert into reward(account, code, items) select id, $1, $2 from account",
                  {name, fmt::format(R"([{{"reward_code":"{}","reward_amount":10}}])", item)});
  }
  /// The account goes in thirty days.
  void WantDeletion() {
    // `now` counts milliseconds. Thirty days are 2,592,000,000 of them, more than a 32-bit int
    // holds, so the product has to begin with an int64_t.
    server.db.Run("update account set out_asked=$1, out_time=$2", {server.now, server.now + int64_t{30} * 86'400'000});
    EndSession();
  }
  /// Every button works, and neither save is lost.
  void ExpectAllIsWell(int64_t gems) {
    PopupManager::instance->CloseAllPopup();
    world.RunSeconds(2.5);  // banners go
    // Takes back a deletion that the round before may have asked for; otherwise the next sign-in
    // would meet its notice.
    server.db.Run("update account set out_time=0");
    const int64_t inCloud = GemsInCloud();
    // An upload that failed may leave the cloud one step of ten behind, but no further.
    EXPECT_TRUE(inCloud == gems || inCloud == gems - 10) << inCloud;
    const auto model = server.db.Run("select data from model where name='CurrencyModel'").Text(0, 0);
    // The amount is stored twice, in the coin table and in the text of the model. Both have to
    // come from the same upload.
    EXPECT_NE(model.find(fmt::format("gemRx={}\n", inCloud)), model.npos) << "half of an upload";
    if (ServerAPIController::IsLoggedIn()) Play("tap btnRemoteReward\nwait 0.5");
    // A second look instead of an else, for a session that is over after the tap above. Signing in
    // with btnNo keeps the save here, and a present that still waits is fetched.
    if (!ServerAPIController::IsLoggedIn()) {
      if (PopupManager::instance->GetPopup<PopupYesNoOk>()) Play("tap btnOk\nwait 0.5");
      SignOutHere();
      Play("tap btnLogin\nuntil PopupYesNoOk\nwait 1.1\ntap btnNo\nwait 0.5\ntap btnRemoteReward\nwait 0.5");
    }
    if (PopupManager::instance->GetPopup<PopupReceiveReward>()) Play("wait 0.5\nkey back\nwait 0.5");
    // By now a present that was under way has arrived, so the amount must be exact, and the upload
    // that follows brings the cloud level with it.
    EXPECT_EQ(Gems(), gems);
    Play(
        "tap btnCloudSave\nuntil PopupCloudSave\nwait 0.4\ntap btnSave\nuntil PopupYesNoOk\nwait 0.4\n"
        "expect txtMessage The cloud has it.");
    EXPECT_EQ(GemsInCloud(), gems);
    PopupManager::instance->CloseAllPopup();
    world.RunSeconds(0.1);
  }

  TestBackend server;
  const std::string code = PlayerCode::New();
};

}  // namespace

// Three requests of the sign-in fail in five ways each. After a failure the 7 gems here and the
// 500 in the cloud both stand. The second try reaches the question, in which btnYes takes the
// cloud's save and btnNo keeps the one here, as in the tests below.
TEST_F(AccountFaults, ASignInThatFailsCanBeTriedAgain) {
  for (const char* action : {"user/info", "game/get", "coin/get"})
    for (Fault fault : allFaults) {
      if (fault == Fault::late) continue;  // that is no fault here: the player waits
      SCOPED_TRACE(fmt::format("{} {}", action, static_cast<int>(fault)));
      SignOutHere();
      SetGems(7);
      server.Break(action, fault);
      Play("tap btnLogin\nuntil PopupYesNoOk\nwait 0.4\ntap btnOk\nwait 0.5");
      EXPECT_FALSE(ServerAPIController::IsLoggedIn());
      EXPECT_EQ(Gems(), 7);
      EXPECT_EQ(GemsInCloud(), 500);

      server.Break("");
      Play("tap btnLogin\nuntil PopupYesNoOk\nwait 1.1\ntap btnNo\nwait 1");
      EXPECT_EQ(GemsInCloud(), 7) << "the player has chosen the one here";
      // The cloud has 7 now; the next round expects 500 there again.
      SetGems(500);
      Play(
          "tap btnCloudSave\nuntil PopupCloudSave\nwait 0.4\ntap btnSave\nuntil PopupYesNoOk\nwait 0.4\n"
          "expect txtMessage The cloud has it.\ntap btnOk\nwait 0.5\ntap PopupCloudSave/lCloseBtn\nwait 0.5");
    }
}

// Two taps, 0.3 and 0.5 seconds after the question has appeared, choose nothing. That is why other
// tests wait 1.1 seconds before they answer it.
TEST_F(AccountFaults, ASecondTapAtTheSignInChoosesNoSave) {
  SignOutHere();
  SetGems(7);
  Play("tap btnLogin\nuntil PopupYesNoOk\nwait 0.3\ntap 196 -244\nwait 0.2\ntap -196 -244\nwait 1");
  EXPECT_EQ(Gems(), 7);
  EXPECT_EQ(GemsInCloud(), 500);
  Play("tap btnYes\nwait 1\nuntil btnStoryMode 20\nwait 0.5");
  EXPECT_EQ(Gems(), 500);
}

// A single model with version 99 makes the whole save unreadable. The player is told so, keeps his
// 7 gems and stays signed in.
TEST_F(AccountFaults, ASaveThatCantBeReadIsNoSilence) {
  server.db.Run("update model set data='version=99' where name='UnitModel'");
  SetGems(7);
  Play(
      "tap btnCloudSave\nuntil PopupCloudSave\nwait 0.4\ntap btnLoad\nuntil PopupYesNoOk\nwait 0.4\ntap btnYes\n"
      "wait 1\nexpect txtMessage This game can’t read the save in the cloud. Is there a newer version?");
  EXPECT_EQ(Gems(), 7);
  EXPECT_TRUE(ServerAPIController::IsLoggedIn());
}

TEST_F(AccountFaults, ADownloadBesideAnUploadMixesNoSaves) {
  Play("tap btnCloudSave\nuntil PopupCloudSave\nwait 0.4\ntap btnLoad\nuntil PopupYesNoOk\nwait 0.4");
  // The download hangs while gems and name change here and are uploaded. Its answer falls into the
  // 15 seconds below and must replace neither of them.
  server.Break("game/get", Fault::late);
  Play("tap btnYes\nwait 0.1");
  SetGems(77);
  GetPlayerModel<SettingModel>().nickName = "Rowan";
  PlayerModelManager::instance->UploadPlayerData().Detach();
  world.RunSeconds(15);
  EXPECT_EQ(Gems(), 77);
  EXPECT_EQ(GetPlayerModel<SettingModel>().nickName.Get(), "Rowan");
}

// Three requests of an upload, five faults each. Afterwards the cloud has the old save or the new
// one, never parts of both, and a second press succeeds.
TEST_F(AccountFaults, AnUploadThatFailsLeavesTheOldSave) {
  Play("tap btnCloudSave\nuntil PopupCloudSave\nwait 0.4");
  int64_t gems = 500;
  for (const char* action : {"coin/get", "coin/save", "game/save"})
    for (Fault fault : allFaults) {
      if (fault == Fault::late) continue;
      SCOPED_TRACE(fmt::format("{} {}", action, static_cast<int>(fault)));
      const int64_t before = gems;
      // One more gem in each round, so that the save before and the save after can be told apart.
      SetGems(++gems);
      server.Break(action, fault);
      Play("tap btnSave\nuntil PopupYesNoOk\nwait 0.4\nexpect txtMessage " + no_answer + "\ntap btnOk\nwait 0.5");
      // When only the answers were lost, the whole upload has arrived.
      EXPECT_EQ(GemsInCloud(), fault == Fault::lost || fault == Fault::broken ? GemsInCloud() : before);
      // After `lost` and `broken` the check above accepts either amount. What counts is that the
      // model names the same one as the coin table.
      const auto models = server.db.Run("select data from model where name='CurrencyModel'").Text(0, 0);
      EXPECT_NE(models.find(fmt::format("gemRx={}\n", GemsInCloud())), models.npos) << "half of an upload";
      server.Break("");
      Play("tap btnSave\nuntil PopupYesNoOk\nwait 0.4\nexpect txtMessage The cloud has it.\ntap btnOk\nwait 0.5");
      EXPECT_EQ(GemsInCloud(), gems);
    }
}

TEST_F(AccountFaults, AnUploadBringsWhateverHasChanged) {
  for (auto type : {CurrencyType::gem, CurrencyType::gold, CurrencyType::sweep_ticket})
    GetPlayerModel<CurrencyModel>().Set(type, 7);
  StageController::SetLocation(PartType::mode_story, 102001);
  PlayerModelManager& manager = *PlayerModelManager::instance;
  // The text of each model is taken before the upload and compared with its row afterwards. A
  // model whose change the upload overlooks would differ there.
  OrderedMap<std::string, std::string> here;
  for (const std::string& name : manager.GetListModelNames())
    here.Add(name, PlayerModelManager::ModelToString(manager.GetPlayerModel(name)));
  manager.UploadPlayerData().Detach();
  world.RunSeconds(1);
  for (const auto& [name, text] : here)
    EXPECT_EQ(server.db.Run("select data from model where name=$1", {name}).Text(0, 0), text);
}

// The save here has 7 gems and the cloud's 500, so a download that is taken over in part would
// show. Once nothing is broken, the same buttons bring the 500.
TEST_F(AccountFaults, ADownloadThatFailsLeavesTheSaveHere) {
  Play("tap btnCloudSave\nuntil PopupCloudSave\nwait 0.4");
  SetGems(7);
  for (const char* action : {"game/get", "coin/get"})
    for (Fault fault : allFaults) {
      if (fault == Fault::late) continue;
      SCOPED_TRACE(fmt::format("{} {}", action, static_cast<int>(fault)));
      server.Break(action, fault);
      Play("tap btnLoad\nuntil PopupYesNoOk\nwait 0.4\ntap btnYes\nwait 1\nexpect txtMessage " + no_answer +
           "\ntap btnOk\nwait 0.5");
      EXPECT_EQ(Gems(), 7);
    }
  server.Break("");
  Play("tap btnLoad\nuntil PopupYesNoOk\nwait 0.4\ntap btnYes\nwait 1\nuntil btnStoryMode\nwait 1");
  EXPECT_EQ(Gems(), 500);
  EXPECT_TRUE(ServerAPIController::IsLoggedIn());
}

TEST_F(AccountFaults, ARefusedNameCostsNothing) {
  const std::string before = GetPlayerModel<SettingModel>().nickName.Get();
  OpenNameChange();
  // `lost` and `late` aren't among them: ANameIsPaidWhenItIsTaken has the late answer.
  for (Fault fault : {Fault::unreachable, Fault::status, Fault::broken, Fault::refused}) {
    SCOPED_TRACE(static_cast<int>(fault));
    server.Break("user/nick", fault);
    // The 2.5 seconds let the banner go, so that the next round doesn't find the old one.
    Play(ChangeTo("Rowan") + "wait 0.5\nexpect ItemBanner " + no_answer + "\nwait 2.5");
    EXPECT_EQ(Gems(), 500);
    EXPECT_EQ(GetPlayerModel<SettingModel>().nickName.Get(), before);
  }
  server.Break("");
  // The backend works again, and this name is turned down all the same, at no cost.
  Play(ChangeTo("Turnip") + "wait 0.5\nexpect ItemBanner “Turnip” is no name for a Keepwarden.\nwait 2.5");
  EXPECT_EQ(Gems(), 500);
  Play(ChangeTo("Rowan") + "wait 0.5\nexpect txtNickName Rowan");
  // A name that is taken costs 300: 500 become 200.
  EXPECT_EQ(Gems(), 200);
}

/// He plays without the backend this evening.
TEST_F(AccountFaults, AnotherNameReachesTheBoardsWithTheNextSignIn) {
  LeaderboardController::SetMyLeaderboard(LeaderboardType::endless_mode, 7).Detach();
  world.RunSeconds(1);
  EndSession();
  // Changed without a session, so the board still has the old name. `isNamePostDue` keeps that in
  // mind over the restart, and the sign-in there sends the name and clears it.
  SettingController::ChangeNickName("Rowan");
  Start("btnStoryMode");
  world.RunSeconds(2);
  EXPECT_NE(server.db.Run("select extra from score").Text(0, 0).find("Rowan"), std::string::npos);
  EXPECT_FALSE(GetPlayerModel<SettingModel>().isNamePostDue);
}

/// He has changed it at both computers, and goes on with the save here.
TEST_F(AccountFaults, TheBoardsShowTheNameOfTheSaveThatHeChooses) {
  SettingController::ChangeNickName("Rowan");
  LeaderboardController::SetMyLeaderboard(LeaderboardType::endless_mode, 7).Detach();
  world.RunSeconds(1);
  // Makes the account and the board look as if another computer had saved last under the name
  // Sorrel. The start then asks, and with the save here its name goes back to the board.
  server.db.Run("update account set saver='another computer'");
  server.db.Run("update score set extra=replace(extra, 'Rowan', 'Sorrel')");
  Start("PopupYesNoOk");
  EXPECT_TRUE(world.Play("tap btnNo\nwait 2"));
  EXPECT_NE(server.db.Run("select extra from score").Text(0, 0).find("Rowan"), std::string::npos);
}

TEST_F(AccountFaults, ANameIsPaidWhenItIsTaken) {
  OpenNameChange();
  // The price is at hand when he presses, but gone when the answer comes. Without the gems he
  // mustn't get the name.
  server.Break("user/nick", Fault::late);
  Play(ChangeTo("Rowan") + "wait 0.2");
  SetGems(0);  // spent elsewhere meanwhile
  world.RunSeconds(10);
  EXPECT_NE(GetPlayerModel<SettingModel>().nickName.Get(), "Rowan");
}

TEST_F(AccountFaults, AnAccountThatStaysKeepsItsSaves) {
  Play("tap btnDeleteAccount\nuntil PopupDeleteAccount\nwait 0.5\ntap inputAgree\ntype Farewell kettle\nkey Return");
  // `lost` is left to ADeletionWhoseAnswerIsLostTakesNothing, where the backend has accepted the
  // deletion.
  for (Fault fault : {Fault::unreachable, Fault::status, Fault::refused}) {
    SCOPED_TRACE(static_cast<int>(fault));
    server.Break("user/out", fault);
    Play("tap btnYes\nuntil PopupYesNoOk\nwait 0.4\nexpect txtMessage " + no_answer + "\ntap btnOk\nwait 0.5");
    // The files here may go only after the backend has agreed.
    EXPECT_TRUE(std::filesystem::exists(player.File("CurrencyModel.bin")));
  }
}

// Two requests fail in four ways each, with the same present waiting all the while. None of the
// eight presses may bring the ten gems early, and the first that works brings them once.
TEST_F(AccountFaults, APresentComesOnce) {
  GivePresent("first");
  for (const char* action : {"game/reward", "game/receive"})
    for (Fault fault : {Fault::unreachable, Fault::lost, Fault::status, Fault::broken}) {
      SCOPED_TRACE(fmt::format("{} {}", action, static_cast<int>(fault)));
      server.Break(action, fault);
      Play("tap btnRemoteReward\nwait 1");
      EXPECT_EQ(Gems(), 500);
      // Not each of these failures opens a notice, so it is closed only if it is there.
      if (auto notice = PopupManager::instance->GetPopup<PopupYesNoOk>()) Play("tap btnOk\nwait 0.5");
      world.RunSeconds(2.5);
    }
  server.Break("");
  Play("tap btnRemoteReward\nuntil PopupReceiveReward\nwait 0.5\nkey back\nwait 0.5");
  EXPECT_EQ(Gems(), 510);
  Play("tap btnRemoteReward\nwait 0.5\nexpect ItemBanner No presents wait for you right now.");
  EXPECT_EQ(Gems(), 510);
}

TEST_F(AccountFaults, APresentForANewerGameWaitsForIt) {
  // This game has no item 999999. The present stays with the backend and doesn't light the button,
  // as nothing can be fetched yet.
  GivePresent("newer", "999999");
  RemoteRewards::Look().Detach();
  Play("wait 0.5\ntap btnRemoteReward\nwait 0.5\nexpect ItemBanner One present needs a newer version of the game.");
  EXPECT_FALSE(MenuController::IsRemoteRewardAvaiRx.Get());
  GivePresent("first");
  RemoteRewards::Look().Detach();
  world.RunSeconds(2.5);
  EXPECT_TRUE(MenuController::IsRemoteRewardAvaiRx.Get());
  Play("tap btnRemoteReward\nuntil PopupReceiveReward\nwait 0.5\nkey back\nwait 0.5");
  EXPECT_EQ(Gems(), 510);
  EXPECT_FALSE(MenuController::IsRemoteRewardAvaiRx.Get());
  // Only the present that was received is noted in the save; the newer one can still come after an
  // update.
  EXPECT_EQ(GetPlayerModel<ShopModel>().presents, std::vector<std::string>{"first"});
}

TEST_F(AccountFaults, APresentOfAHeroWhomHeHasIsWorthHisPieces) {
  const auto& squire = GetRow<ItemConfig>(200001);
  // The item whose amount rises when he gets a hero whom he has already.
  const std::string& pieces =
      GetConfig<SummonItemConfig>().GetAttributeOfCard(squire.index_name)->item_unitpiece_index_ref;
  const int64_t before = ItemController::GetAmount(pieces);
  GivePresent("hero", "200001");
  GivePresent("box", "400001");
  Play("tap btnRemoteReward\nuntil PopupReceiveReward\nwait 0.5\nkey back\nwait 0.5");
  // Ten heroes are worth at least one piece each, hence the lower bound. The box isn't among the
  // presents received.
  EXPECT_GE(ItemController::GetAmount(pieces), before + 10);
  EXPECT_EQ(GetPlayerModel<ShopModel>().presents, std::vector<std::string>{"hero"}) << "he can't open the box";
}

TEST_F(AccountFaults, AHeroWhoJoinsHimBeforeHisPresentArrivesIsntLost) {
  const auto& hero = GetRow<ItemConfig>(200004);
  const auto& worth = *GetConfig<SummonItemConfig>().GetAttributeOfCard(hero.index_name);
  GivePresent("hero", "200004");
  server.Break("game/receive", Fault::late);
  Play("tap btnRemoteReward\nwait 1");
  // He gets the hero after the request has gone out and before its answer. What the present is
  // worth has to be settled when it arrives: ten times the pieces of one hero.
  RewardController::Reward(hero.index_name, 1);
  Play("until PopupReceiveReward\nwait 0.5\nkey back\nwait 0.5");
  EXPECT_EQ(ItemController::GetAmount(worth.item_unitpiece_index_ref), 10 * worth.item_unitpiece_index_ref_count);
}

/// The backend has handed it over, but he hasn't heard of it, and takes the cloud's save or signs in anew.
TEST_F(AccountFaults, APresentOutlivesTheSaveThatAskedForIt) {
  int64_t gems = 500;
  // Two values of `unknown`, two faults and two ways to go on make eight rounds, which take the
  // gems from 500 to 580.
  for (const char* unknown : {"", "in_save"})
    for (Fault fault : {Fault::lost, Fault::late})
      for (const char* way :
           {"tap btnCloudSave\nuntil PopupCloudSave\nwait 0.4\ntap btnLoad\nuntil PopupYesNoOk\nwait 0.4\n"
            "tap btnYes\nwait 1\nuntil btnStoryMode 20\nwait 0.5",
            "tap btnLogout\nuntil PopupYesNoOk\nwait 1.1\ntap btnYes\nwait 1"}) {
        SCOPED_TRACE(way);
        server.unknown = unknown;
        // Named after the present amount of gems, which differs in each round, so no name comes
        // twice.
        GivePresent(std::to_string(gems));
        server.Break("game/receive", fault);
        Play("tap btnRemoteReward\nwait 0.3");
        server.Break("");
        if (PopupManager::instance->GetPopup<PopupYesNoOk>()) Play("tap btnOk\nwait 0.5");
        Play(way);
        if (!ServerAPIController::IsLoggedIn()) {
          EXPECT_TRUE(world.Play("until btnStoryMode 20\nwait 1"));
          // After signing out he needs the same code again to reach the account that the present
          // belongs to.
          PlayerCode::Keep(code);
          Play("tap btnLogin\nuntil PopupYesNoOk\nwait 1.1\ntap btnYes\nwait 1\nuntil btnStoryMode 20\nwait 0.5");
        }
        EXPECT_EQ(Gems(), gems);
        Play("tap btnRemoteReward\nuntil PopupReceiveReward\nwait 0.5\nkey back\nwait 0.5");
        // Checks the ten gems of this round and raises the expectation for the next one.
        EXPECT_EQ(Gems(), gems += 10);
      }
}

/// The connection broke behind it, and he goes on at another computer. Newer saves say themselves what they have.
TEST_F(AccountFaults, APresentThatTheCloudsSaveLacksWaitsAgainForOlderGamesToo) {
  server.unknown = "in_save";
  GivePresent("first");
  // The present arrives here, but the upload behind it fails: 510 here, 500 in the cloud.
  server.Break("game/save");
  Play("tap btnRemoteReward\nuntil PopupReceiveReward\nwait 1");
  EXPECT_EQ(Gems(), 510);
  EndEverything();
  server.Break("");
  // Without its saves and the device's data the game starts as on another computer. It takes the
  // cloud's 500, and the present has to be offered once more.
  for (const char* of : {"PlayerModels", "device"}) std::filesystem::remove_all(Files::Data() / of);
  Start("btnStoryMode");
  player.KnowsTheNews();
  Play("tap btnLogin\nuntil PopupYesNoOk\nwait 1.1\ntap btnYes\nwait 1\nuntil btnStoryMode 20\nwait 2");
  EXPECT_EQ(Gems(), 500);
  Play("tap btnRemoteReward\nuntil PopupReceiveReward\nwait 0.5");
  EXPECT_EQ(Gems(), 510);
}

/// Its answer is lost here; the next one's upload fails there. Each time he goes on with the save that lacks it, and
/// then with the one that has it.
TEST_F(AccountFaults, APresentComesOnceAtWhicheverComputerHeGoesOn) {
  auto take = [this] {
    Play("tap btnRemoteReward\nwait 1");
    // Whatever the press has opened, a present, a notice or nothing, is closed, as `take` is used
    // for all of these.
    PopupManager::instance->CloseAllPopup();
    world.RunSeconds(2.5);
  };
  auto upload = [this] {
    PlayerModelManager::instance->UploadPlayerData().Detach();
    world.RunSeconds(1);
  };
  auto goOnWith = [this](const char* save) {
    // The computers take turns, and each keeps its own save. The button given answers which save
    // he goes on with.
    server.ChangeComputer();
    Start("btnStoryMode");
    player.KnowsTheNews();
    if (!ServerAPIController::IsLoggedIn()) Play("tap btnLogin");
    EXPECT_TRUE(
        world.Play(fmt::format("until PopupYesNoOk\nwait 1.1\ntap {}\nwait 2\nuntil btnStoryMode 20\nwait 1", save)));
    PopupManager::instance->CloseAllPopup();
    world.RunSeconds(0.5);
  };
  const char *const cloud = "btnYes", *const here = "btnNo";

  GivePresent("first");
  // The backend has handed the present over, but this computer knows nothing of it, and its upload
  // says so. On the other computer it can then be fetched: 500 become 510.
  server.Break("game/receive", Fault::lost);
  take();
  server.Break("");
  upload();
  goOnWith(cloud);
  EXPECT_EQ(Gems(), 500);
  take();
  EXPECT_EQ(Gems(), 510);

  GivePresent("second");
  // Now 520 are here and 510 in the cloud, because the upload failed.
  server.Break("game/save");
  take();
  EXPECT_EQ(Gems(), 520);
  server.Break("");
  goOnWith(cloud);
  EXPECT_EQ(Gems(), 510);
  upload();
  // Back to the save with 520, which has the second present already. Fetching again must leave it
  // at 520 and not make 530.
  goOnWith(here);
  take();
  EXPECT_EQ(Gems(), 520);
  // The other computer takes over the 520 from the cloud, and there the present must not come
  // again either.
  goOnWith(cloud);
  take();
  EXPECT_EQ(Gems(), 520);
}

// Nobody presses btnSave: receiving a present uploads the save by itself. The restart shows that
// it was written here as well.
TEST_F(AccountFaults, APresentIsKeptHereAndInTheCloud) {
  GivePresent("first");
  Play("tap btnRemoteReward\nuntil PopupReceiveReward\nwait 1");
  EXPECT_EQ(GemsInCloud(), 510);
  Start("btnStoryMode");
  EXPECT_EQ(Gems(), 510);
}

/// The cloud's save takes a while, and he is quicker.
TEST_F(AccountFaults, APresentStaysWithTheSaveThatHeChooses) {
  GivePresent("first");
  SignOutHere();
  SetGems(7);
  // The sign-in is still waiting for the cloud's save when he asks for the present. He then
  // chooses that save, so the ten gems belong to its 500 and not to the 7 that are given up.
  server.Break("game/get", Fault::late);
  Play(
      "tap btnLogin\nuntil btnRemoteReward\nwait 0.1\ntap btnRemoteReward\nuntil PopupYesNoOk\nwait 1.1\n"
      "tap btnYes\nwait 1");
  server.Break("");
  // The late answer sets the time here, so the test waits for the gems of the cloud's save before
  // it goes on.
  ASSERT_TRUE(world.RunUntil([] { return Gems() == 500; }, 20));
  world.RunSeconds(3);
  Play("tap btnRemoteReward\nuntil PopupReceiveReward\nwait 0.5");
  EXPECT_EQ(Gems(), 510);
}

TEST_F(AccountFaults, AScoreThatFailsLeavesTheOldOne) {
  const auto board = LeaderboardType::endless_mode;
  auto post = [&](int64_t score) {
    LeaderboardController::SetMyLeaderboard(board, score).Detach();
    LeaderboardController::ChangeNickNameSever().Detach();
    world.RunSeconds(1);
  };
  post(5);
  // Four requests and six faults make 24 rounds with posts of 6. Whatever they leave behind, the
  // post of 7 afterwards must count and rank first.
  for (const char* action : {"leaderboard/info", "leaderboard/save", "leaderboard/get", "leaderboard/user_data"})
    for (Fault fault : allFaults) {
      server.Break(action, fault);
      post(6);
    }
  server.Break("");
  // Gives late answers time to come in before the last post.
  world.RunSeconds(6);
  post(7);
  EXPECT_EQ(LeaderboardController::GetMyLeaderboardLocal(board).myPointRxV2.Get(), 7);
  EXPECT_EQ(LeaderboardController::GetMyLeaderboardLocal(board).myRankRx.Get(), 1);

  Play(
      "tap PopupSettingMenu/lCloseBtn\nwait 0.5\ntap tab_ranking\nuntil PopupRanking\nwait 0.5\n"
      "expect parentMine/txtRankNumber 1");
  // A board that can't be read says that it has nothing to show. Going back to the first tab asks
  // anew and finds the rank again.
  for (Fault fault : {Fault::unreachable, Fault::status}) {
    server.Break("leaderboard/range", fault);
    Play("tap multiTabEndless/btnSelect[1]\nwait 0.5\nexpect txtNoti There are no rankings to show.");
    server.Break("");
    Play("tap multiTabEndless/btnSelect[0]\nwait 0.5\nexpect parentMine/txtRankNumber 1");
  }
}

/// The best one of the week may be worth a thousand gems.
TEST_F(AccountFaults, AScoreThatDidntArriveComesLater) {
  constexpr auto board = LeaderboardType::endless_mode;
  int64_t score = 1000;
  auto onBoard = [&] { return server.db.Run("select max(score) from score").Int(0, 0); };
  // `none` is the control: there the score arrives at once, with the others after the restart.
  for (const Fault fault : {Fault::none, Fault::unreachable, Fault::refused}) {
    server.Break("*", fault);
    LeaderboardController::SetMyLeaderboard(board, ++score).Detach();
    // A worse result right behind the good one. It must not take the place of the score that still
    // has to be sent.
    LeaderboardController::SetMyLeaderboard(board, 5).Detach();
    world.RunSeconds(1);
    EXPECT_EQ(onBoard() == score, fault == Fault::none);
    server.Break("");
    Start("btnStoryMode");
    world.RunSeconds(1);
    EXPECT_EQ(onBoard(), score);
  }
  server.Break("leaderboard/save");
  LeaderboardController::SetMyLeaderboard(board, ++score).Detach();
  world.RunSeconds(1);
  server.Break("");
  // Opening the ranking sends what is due as well, without a restart.
  EXPECT_TRUE(world.Play("tap tab_ranking\nuntil PopupRanking\nwait 1"));
  EXPECT_EQ(onBoard(), score) << "he looks for it";

  server.Break("leaderboard/save");
  // Two boards have a score waiting when the week ends. If 1004 was the best before, these are
  // 1005 and 1006, and the check for less than `score - 1` shows that neither was sent into the
  // new week.
  for (const auto one : {board, LeaderboardType::infinite_mode})
    LeaderboardController::SetMyLeaderboard(one, ++score).Detach();
  world.RunSeconds(1);
  server.Break("");
  server.now += int64_t{7} * 86'400'000;
  Start("btnStoryMode");
  world.RunSeconds(1);
  EXPECT_LT(onBoard(), score - 1) << "its week is over";
}

/// The backend's clock is a little behind.
TEST_F(AccountFaults, AnOpenBoardGoesOnWithTheNextRound) {
  LeaderboardController::SetMyLeaderboard(LeaderboardType::endless_mode, 5).Detach();
  Play(
      "tap PopupSettingMenu/lCloseBtn\nwait 0.5\ntap tab_ranking\nuntil PopupRanking\nwait 0.5\n"
      "expect parentMine/txtRankNumber 1");
  const int64_t untilMonday = StaticUtils::NextWeek(TimeController::UtcNow()) - TimeController::UtcNow();
  // Rounded up to whole minutes, so that the game is surely past the end of the week: 61 seconds
  // become 2 minutes.
  GetPlayerModel<TimeModel>().cheatMinuteRx += (untilMonday + 59) / 60;
  // The game is in the new week and the backend still in the old one, whose ranks stay on show.
  // Only when the backend has moved on does the board become empty.
  Play("wait 20\nexpect parentMine/txtRankNumber 1");
  server.now += int64_t{7} * 86'400'000;
  Play("wait 60\nexpect txtNoti There are no rankings to show.");
}

TEST_F(AccountFaults, AnAnswerAfterTheScreenIsGoneDoesNoHarm) {
  // For each action three requests are under way when the screens that asked are closed. The 12
  // seconds let the late answer come in with nobody there to show it.
  for (const char* action : {"game/get", "coin/get", "game/save", "leaderboard/range", "game/reward"}) {
    SCOPED_TRACE(action);
    server.Break(action, Fault::late);
    Play("tap btnRemoteReward\ntap btnCloudSave\nuntil PopupCloudSave\nwait 0.4\ntap btnSave\nwait 0.1");
    PopupManager::instance->CloseAllPopup();
    world.Play("wait 0.5\ntap tab_ranking\nuntil PopupRanking\nwait 0.4");
    PopupManager::instance->CloseAllPopup();
    world.RunSeconds(12);
    PopupManager::instance->CloseAllPopup();
    world.RunSeconds(0.5);
  }
  EXPECT_EQ(Gems(), 500);
  EXPECT_EQ(GemsInCloud(), 500);
}

/// For each action how it comes about. The player waits for the answer, or he has closed everything when it comes.
TEST_F(AccountFaults, EveryActionMayFailInEveryWay) {
  std::string log;
  // Collects the log of all rounds, to be searched for secrets at the end.
  SetLogSink([&log](LogLevel, const std::string& line) { log += line + "\n"; });
  int64_t gems = 500, score = 0;
  auto post = [&] { LeaderboardController::SetMyLeaderboard(LeaderboardType::endless_mode, ++score).Detach(); };
  post();
  auto save = [&] {
    // Ten more each time, the same step as a present, which is what ExpectAllIsWell allows the
    // cloud to be behind.
    SetGems(gems += 10);
    Play("tap btnCloudSave\nuntil PopupCloudSave\nwait 0.4\ntap btnSave");
  };
  const std::pair<const char*, std::function<void()>> occasions[] = {
      {"user/info", [&] { SignOutHere(), Play("tap btnLogin"); }},
      {"user/cancel",
       [&] {
         WantDeletion();
         GetPlayerModel<SettingModel>().needToLogin = false;
         Play("tap btnLogin\nuntil PopupDeletedAccount\nwait 1\ntap btnCancelDel");
       }},
      {"user/nick",
       [&] {
         auto& settings = GetPlayerModel<SettingModel>();
         settings.nickName = "Somebody";
         settings.isChangeNameFirstTime = false;
         Play(
             "tap PopupSettingMenu/btnSelect[0]\nwait 0.2\ntap btnChangeNickName\nuntil PopupChangeNickName\n"
             "wait 0.4\ntap txtName\ntype 7\nkey Return\ntap btnFree");
       }},
      {"user/out",
       [&] {
         Play(
             "tap btnDeleteAccount\nuntil PopupDeleteAccount\nwait 0.4\ntap inputAgree\ntype Farewell kettle\n"
             "key Return\ntap btnYes");
       }},
      {"game/save", save},
      {"game/get",
       [&] {
         Play(
             "tap btnCloudSave\nuntil PopupCloudSave\nwait 0.4\ntap btnLoad\nuntil PopupYesNoOk\n"
             "wait 0.4\ntap btnYes");
       }},
      {"coin/get", save},
      {"coin/save", save},
      {"leaderboard/info", post},
      {"leaderboard/save", post},
      {"leaderboard/get", post},
      {"leaderboard/range", [&] { Play("tap PopupSettingMenu/lCloseBtn\nwait 0.5\ntap tab_ranking"); }},
      {"leaderboard/user_data", [&] { LeaderboardController::ChangeNickNameSever().Detach(); }},
      {"game/reward", [&] { Play("tap btnRemoteReward"); }},
      {"game/receive",
       [&] {
         GivePresent(std::to_string(gems += 10));
         Play("tap btnRemoteReward");
       }},
      {"game/data", [] { ReadGameData().Detach(); }},
  };
  // An action gets seven rounds: five faults with the screen open, and `late` with it open and
  // closed. "user/out" gets the five.
  for (const auto& [action, happens] : occasions)
    for (Fault fault : allFaults)
      for (bool isScreenGone : {false, true}) {
        const bool isLate = fault == Fault::late;
        if (isScreenGone && !isLate) continue;
        if (isLate && std::string_view(action) == "user/out") continue;  // that is no failure: the account goes
        SCOPED_TRACE(fmt::format("{} {}{}", action, static_cast<int>(fault), isScreenGone ? " gone" : ""));
        // Counted before and after, for a round in which the action was never asked for would
        // prove nothing.
        const int before = server.Asked(action);
        server.Break(action, fault);
        happens();
        world.RunSeconds(0.2);
        if (isScreenGone) PopupManager::instance->CloseAllPopup();
        world.RunSeconds(isLate ? 12 : 0.5);
        EXPECT_GT(server.Asked(action), before);
        server.Break("");
        ExpectAllIsWell(gems);
      }
  SetLogSink({});
  EXPECT_EQ(log.find("\"user_token"), log.npos) << "secrets are in no log";
  EXPECT_EQ(log.find(code), log.npos);
}

TEST_F(AccountFaults, AnAccountThatWaitsForItsEndTakesOnlyItsOwnSaveAlong) {
  // Somebody else plays here, and types that account's code.
  GetPlayerModel<SettingModel>().needToLogin = false;
  // The 7 gems belong to whoever plays here, the 500 to the account that waits for its end. The
  // notice alone mustn't touch the files here.
  SetGems(7);
  WantDeletion();
  Play("tap btnLogin\nuntil PopupDeletedAccount\nwait 1");
  PopupDeletedAccount& notice = *PopupManager::instance->GetPopup<PopupDeletedAccount>();
  notice.UpdateContentText();  // a minute may have ended since it opened
  // Whole minutes until the account goes. One second after the request 43,199 are left, which the
  // text below writes as 29 days, 23h and 59m.
  const int64_t left = (server.now / 1000 + 30 * 86'400 - TrustedClock::UtcNow().unixSeconds) / 60;
  const std::string text = notice.txtDesc->label().Text();
  EXPECT_NE(text.find(fmt::format(": {} {}h {}m", left / 1440, left / 60 % 24, left % 60)), text.npos) << text;
  EXPECT_TRUE(std::filesystem::exists(player.File("CurrencyModel.bin")));
  // The deletion is taken back, and he keeps the save here, so the cloud gets the 7.
  Play("tap btnCancelDel\nuntil PopupYesNoOk\nwait 1.1\ntap btnNo\nwait 1");
  EXPECT_EQ(Gems(), 7);
  EXPECT_EQ(GemsInCloud(), 7);

  WantDeletion();
  // 0.4 seconds after the notice has opened, a tap doesn't count yet. The same choice made later
  // through btnCloses removes the save.
  Play("tap btnLogin\nuntil PopupDeletedAccount\nwait 0.4\ntap -208 -192\nwait 0.6");
  EXPECT_TRUE(std::filesystem::exists(player.File("CurrencyModel.bin"))) << "that tap was meant for what lay there";
  Play("tap btnCloses");
  EXPECT_FALSE(std::filesystem::exists(player.File("CurrencyModel.bin"))) << "he has left";
}

/// "Everything is as it was", he reads, and plays on.
TEST_F(AccountFaults, ADeletionWhoseAnswerIsLostTakesNothing) {
  // The backend has noted the deletion, but the game reads it as a failure and leaves the save
  // alone.
  server.Break("user/out", Fault::lost);
  Play(
      "tap btnDeleteAccount\nuntil PopupDeleteAccount\nwait 0.5\ntap inputAgree\ntype Farewell kettle\nkey Return\n"
      "tap btnYes\nuntil PopupYesNoOk\nwait 0.4\nexpect txtMessage " +
      no_answer);
  server.Break("");
  SetGems(900);
  TimeController::UpdateMinutePlayTime(30);
  Start("PopupDeletedAccount");
  // After the deletion is taken back, the save here goes on without a question, and its 900 gems
  // reach the cloud.
  EXPECT_TRUE(world.Play("tap btnCancelDel\nwait 2"));
  EXPECT_FALSE(PopupManager::instance->GetPopup<PopupDeletedAccount>());
  EXPECT_EQ(Gems(), 900);
  EXPECT_EQ(GemsInCloud(), 900);
}

/// He cancels the deletion, but the answer is lost, and he starts the game again.
TEST_F(AccountFaults, WhoKeepsHisAccountAfterAllFindsHisSave) {
  // In the second round a start without a network lies between the lost answer and the next
  // sign-in, so a new game begins here first.
  for (bool isOffFirst : {false, true}) {
    SCOPED_TRACE(isOffFirst);
    WantDeletion();
    AccountFlow::ClearPlayerData();  // as whoever asks for it has it
    Start("PopupDeletedAccount");
    // The backend has cancelled the deletion, and he doesn't know. Then nothing answers any more.
    server.Break("user/cancel", Fault::lost);
    EXPECT_TRUE(world.Play("tap btnCancelDel\nuntil PopupYesNoOk"));
    server.Break("*");
    if (isOffFirst) Start("btnStoryMode");
    server.Break("");
    Start("PopupYesNoOk");
    // Nothing is left here but a new beginning, so he must be asked and can take his 500 back.
    EXPECT_TRUE(world.Play("tap btnYes\nwait 1\nuntil btnStoryMode 20"));
    EXPECT_EQ(Gems(), 500);
  }
}

TEST_F(AccountFaults, WhoseAccountIsGoneBeginsLikeAnybody) {
  player.KnowsNoTutorial();
  WantDeletion();
  AccountFlow::ClearPlayerData();
  server.Break("*");
  // Nothing can be asked here, neither about the account nor about its save, and the tutorial has
  // to begin all the same.
  Start("PopupDialogue");  // without a network, too, he is taught
  server.Break("");
  // From here on the account is really gone. The start must neither sign in nor keep a code.
  server.db.Run("delete from account");
  AccountFlow::ClearPlayerData();
  Start("PopupDialogue");
  EXPECT_FALSE(ServerAPIController::IsLoggedIn());
  EXPECT_FALSE(PlayerCode::Known()) << "another one would begin by itself";
}

/// Somebody begins anew on the same computer before the old account is gone.
TEST_F(AccountFaults, WhatIsPlayedAfterADeletionStays) {
  WantDeletion();
  AccountFlow::ClearPlayerData();
  server.Break("*");
  Start("btnStoryMode");
  // Won after the old save was cleared, so these gems have nothing to do with the account that is
  // going.
  SetGems(77);
  TimeController::UpdateMinutePlayTime(30);
  server.Break("");
  Start("PopupDeletedAccount");
  // Elsewhere this button removes the files here. Now they hold a game that began after the
  // deletion, which must outlast the notice and the account.
  Play("tap btnCloses");
  server.db.Run("delete from account");
  Start("btnStoryMode");
  EXPECT_EQ(Gems(), 77);
}

TEST_F(AccountFaults, HeSeesWhichSaveIsWhich) {
  // The first round finds a readable save in the cloud. At its end a model gets version 99, and
  // the second expects the other text in its place.
  for (const char* inCloud : {"> 500 ", "This game can’t read"}) {
    SignOutHere();
    SetGems(7);
    Play("tap btnLogin\nuntil PopupYesNoOk\nwait 0.5");
    const std::string text = PopupManager::instance->GetPopup<PopupYesNoOk>()->txtMessage->label().Text();
    const size_t cloud = text.find(inCloud), here = text.find("> 7 ");
    EXPECT_NE(here, text.npos) << text;
    // The cloud's save is named first. A text that isn't found gives npos, the largest size_t, so
    // that fails here too.
    EXPECT_LT(cloud, here) << text;
    server.db.Run("update model set data='version=99' where name='TimeModel'");
    PopupManager::instance->CloseAllPopup();
  }
}

/// The backend was away for a while.
TEST_F(AccountFaults, WhoSignsInAgainChoosesToo) {
  // Unlike SignOutHere this leaves `needToLogin` as it is. Because the saves differ, 510 here and
  // 500 in the cloud, he is asked even so, and the cloud waits for his answer.
  EndSession();
  SetGems(510);
  Play("tap btnLogin\nuntil PopupYesNoOk\nwait 1.1");
  EXPECT_EQ(GemsInCloud(), 500);
  Play("tap btnNo\nwait 1");
  EXPECT_EQ(GemsInCloud(), 510);
}

/// The cloud answers when he has begun a battle already.
TEST_F(AccountFaults, NoBattleRunsOnBelowAQuestion) {
  SignOutHere();
  server.Break("user/info", Fault::late);
  AccountFlow::SignIn().Detach();
  // The battle begins while the sign-in waits for its answer. The sign-in succeeds during the
  // battle, but its question must wait until the menu is back.
  BattleChoice::StartBattle(PartType::mode_story, 101001);
  world.RunSeconds(8);
  EXPECT_TRUE(ServerAPIController::IsLoggedIn());
  EXPECT_FALSE(PopupManager::instance->GetPopup<PopupYesNoOk>());
  LoadScene("4-menu");
  EXPECT_TRUE(world.Play("until PopupYesNoOk"));
}

/// A battle would run on below.
TEST_F(AccountFaults, WhatComesLateOpensInTheMenu) {
  GivePresent("first");
  const std::tuple<const char*, const char*, const char*> cases[] = {
      {"game/receive", "tap btnRemoteReward", "PopupReceiveReward"},
      {"coin/get", "tap btnLogout", "PopupYesNoOk"},
      {"game/get",
       "tap btnCloudSave\nuntil PopupCloudSave\nwait 0.5\ntap btnLoad\nuntil PopupYesNoOk\nwait 0.5\ntap btnYes",
       "PopupYesNoOk"},
  };
  for (const auto& [action, pressed, opened] : cases) {
    SCOPED_TRACE(pressed);
    // The download gets `silent` and the others `late`; the 20 seconds below are meant to outlast
    // both.
    server.Break(action, std::string_view(action) == "game/get" ? Fault::silent : Fault::late);
    Play(std::string(pressed) + "\nwait 0.1");
    BattleChoice::StartBattle(PartType::mode_story, 101001);
    world.RunSeconds(20);
    // Nothing may have opened above the battle. The popup has to come by itself when the menu is
    // loaded.
    EXPECT_EQ(PopupManager::instance->countListPopupOpen(), 0);
    LoadScene("4-menu");
    EXPECT_TRUE(world.Play(std::string("until ") + opened));
    PopupManager::instance->CloseAllPopup();
    world.RunSeconds(1);
  }
  EXPECT_EQ(Gems(), 510);
}

TEST_F(AccountFaults, ASignInFromTheRankingAsksWhichSaveStays) {
  for (const auto& [answer, gems] : {std::pair("btnNo", 7), {"btnYes", 500}}) {
    // The first round leaves 7 in the cloud, and the second expects 500.
    server.db.Run("update coin set amount=500 where code='gem'");
    SignOutHere();
    SetGems(7);
    LeaderboardController::GetMyLeaderboardLocal(LeaderboardType::endless_mode).myPointRxV2 = 5;
    // Whichever save he chooses, his score has to be sent after the sign-in, so the requests are
    // counted from here.
    const int posted = server.Asked("leaderboard/save");
    AccountFlow::SignInFromRanking().Detach();
    EXPECT_TRUE(world.Play(fmt::format("until PopupYesNoOk\nwait 1.1\ntap {}\nwait 2\nuntil btnStoryMode", answer)));
    world.RunSeconds(2);
    EXPECT_EQ(Gems(), gems);
    EXPECT_GT(server.Asked("leaderboard/save"), posted);
  }
}

/// The saves would keep it, and no start could read them.
TEST_F(AccountFaults, ATimeThatCantBeIsIgnored) {
  TrustedClock::UseRealTime();
  const DateTime before = TrustedClock::UtcNow();
  // One time lies millions of years ahead, the other in the first seconds of 1970. With either,
  // the clock must stay within a minute of where it was.
  for (const int64_t seconds : {int64_t{99'999'999'999'999}, int64_t{5}}) {
    server.now = seconds * 1000;
    Start("btnStoryMode");
    EXPECT_LT(std::abs(TrustedClock::UtcNow() - before), 60);
  }
  TrustedClock::UseRealTime(false);
}

/// The machine has just started, a day ahead, and the backend takes its time.
TEST_F(AccountFaults, AWrongClockThatTheBackendPutsRightEndsNoDay) {
  const char* mission = "daily_kill_monster";
  constexpr std::time_t noon = 1'775'044'800;  // 1 April 2026
  server.now = int64_t{noon} * 1000;
  // The plus turns both lambdas into the same kind of function pointer, which one list can hold.
  // The first clock is right, the second a day ahead.
  for (std::time_t (*clock)(std::time_t*) :
       {+[](std::time_t*) { return noon; }, +[](std::time_t*) { return noon + 86'400; }}) {
    // Without the file from the start before, the game has just the machine's clock to go by until
    // the backend answers.
    std::filesystem::remove(Files::Data() / "clock");
    TrustedClock::machine = clock;
    TrustedClock::UseRealTime();
    Start("btnStoryMode");
    EXPECT_LT(std::abs(TrustedClock::UtcNow() - DateTime::Unix(noon)), 60);
    // Progress is made in the first round only. In the second the wrong day reigns until the late
    // answer, and the daily mission must still have its 5 afterwards.
    if (clock(nullptr) == noon) MissionController::UpdateProgress(MissionType::kill_monster, 5, true);
    server.Break("config/get", Fault::late);
  }
  EXPECT_EQ(GetPlayerModel<MissionModel>().GetItem(mission).GetProgress(), 5);
  TrustedClock::machine = std::time;
  TrustedClock::UseRealTime(false);
}

TEST_F(AccountFaults, AWrongClockThatIsPutRightMeanwhileKeepsNobodyOut) {
  // The clock is two days ahead at the start and right again before the second sign-in. That step
  // back mustn't stop him, and as both saves are alike, no question comes.
  TrustedClock::machine = [](std::time_t*) { return std::time(nullptr) + 2 * 86'400; };
  Start("btnStoryMode");
  EXPECT_TRUE(ServerAPIController::IsLoggedIn());
  TrustedClock::machine = std::time;
  EndSession();
  Play("tap btnLogin\nuntil btnLogout");
}

TEST_F(AccountFaults, TheCloudsSaveStaysUntilHeHasChosen) {
  SignOutHere();
  SetGems(7);
  Play("tap btnLogin\nuntil PopupYesNoOk\nwait 0.4");
  // An upload that begins while the question is open must leave the cloud alone, or there would be
  // nothing left to choose.
  PlayerModelManager::instance->UploadPlayerData().Detach();
  world.RunSeconds(1);
  EXPECT_EQ(GemsInCloud(), 500);
}

/// The game here stays open meanwhile. From then on the cloud takes nothing from it.
TEST_F(AccountFaults, WhoSignsInElsewhereIsToldHere) {
  const std::string over = "wait 0.4\nexpect txtMessage You are no longer signed in here. Please sign in again.\n";
  for (const char* deed :
       {"key back\nwait 0.5\ntap btnAttendance\nuntil PopupAttendance\nwait 0.5\ntap ItemAttendance[0]",
        "tap btnCloudSave\nuntil PopupCloudSave\nwait 0.4\ntap btnSave", "tap btnLogout"}) {
    SCOPED_TRACE(deed);
    // A foreign token makes the backend turn down the session here. Three deeds find that out in
    // different ways, and each has to lead to the same single notice.
    server.db.Run("update account set token='of another computer', saver='another computer'");
    Play(fmt::format("{}\nuntil PopupYesNoOk\n{}tap btnOk\nwait 1", deed, over));
    EXPECT_FALSE(PopupManager::instance->GetPopup<PopupYesNoOk>()) << "once is enough";
    EXPECT_FALSE(ServerAPIController::IsLoggedIn());
    PopupManager::instance->CloseAllPopup();
    world.RunSeconds(0.1);
    // Signs in again and keeps the save here, so that the next deed starts from a working session.
    Play("tap btnLogin\nuntil PopupYesNoOk\nwait 1.1\ntap btnNo\nwait 1");
  }
}

TEST_F(AccountFaults, WhoSignsOutLosesNothing) {
  SetGems(77);
  // The 77 gems were never uploaded by hand: signing out does it before the session ends.
  Play("tap btnLogout\nuntil PopupYesNoOk\nwait 1.1\ntap btnYes\nwait 1");
  EXPECT_EQ(GemsInCloud(), 77);
}

/// The network comes up while the game starts: the first request fails, and the sign-in takes a moment.
TEST_F(AccountFaults, AStartAsksOnceWhichSaveStays) {
  server.db.Run("update account set saver='another computer'");
  // Just the first request fails, so both the start and the later try could ask about the saves.
  // The question must be there once.
  server.Break("config/get");
  Start("PopupYesNoOk");
  world.RunSeconds(2);
  EXPECT_EQ(PopupManager::instance->countListPopupOpen(), 1);
}

/// The computer has just woken up.
TEST_F(AccountFaults, AStartWithoutANetworkSignsInOnceThereIsOne) {
  server.Break("*");
  Start("btnStoryMode");
  SetGems(77);
  // A little over a minute, enough for a try that comes once a minute. While nothing answers, it
  // stays signed out; after the same time with a backend it has signed in without a tap and
  // uploaded the 77.
  world.RunSeconds(62);
  EXPECT_FALSE(ServerAPIController::IsLoggedIn());
  server.Break("");
  world.RunSeconds(62);
  EXPECT_TRUE(ServerAPIController::IsLoggedIn());
  EXPECT_EQ(GemsInCloud(), 77);
}

/// Otherwise nobody knows who has paid on that evening.
TEST_F(AccountFaults, ASignInThatComesLateNamesThePlayerInHisPurchases) {
  // The start fails to read the settings, so the sign-in happens later than the setup of the
  // services that report purchases. They have to learn the player's id even then.
  server.Break("config/get");
  Start("btnStoryMode");
  world.RunSeconds(1);
  ASSERT_TRUE(ServerAPIController::IsLoggedIn());
  AttributionController::instance->LogIAP("gem_package_1", 1200, 1200, 101001, 90, 0);
  const std::string told = Files::Read(Files::Data() / EventOutbox::fileName).value_or("");
  // Takes the last line. The search starts before the final line break: in "a\nb\n" it begins at
  // index 2, finds the break at 1 and leaves "b". With a single line npos + 1 is 0, the beginning.
  const Json purchase = Json::parse(told.substr(told.rfind('\n', told.size() - 2) + 1));
  EXPECT_EQ(purchase.at("name"), "attribution_purchase");
  EXPECT_EQ(purchase.at("user_id"), ServerAPIController::instance->UID());
}

/// He has moved to a new machine with a copy of his folder, or his disk died and he had one of last week.
TEST_F(AccountFaults, AnOlderCopyOfTheFolderDoesntReplaceTheCloudsSave) {
  const std::filesystem::path here = Files::Data(), copy = here.string() + "-copy";
  // The copy is made at 500 gems. After it the cloud moves on to 900, so the folder put in its
  // place below is older than the cloud's save.
  std::filesystem::copy(here, copy, std::filesystem::copy_options::recursive);
  Start("btnStoryMode");
  SetGems(900);
  PlayerModelManager::instance->UploadPlayerData().Detach();
  world.RunSeconds(1);
  EndEverything();
  std::filesystem::remove_all(here);
  std::filesystem::rename(copy, here);
  Start("PopupYesNoOk");
  // The old folder alone must not upload its 500; the cloud keeps its 900 until he has answered.
  EXPECT_EQ(GemsInCloud(), 900);
  EXPECT_TRUE(world.Play("tap btnYes\nwait 1\nuntil btnStoryMode 20\nwait 1"));
  EXPECT_EQ(Gems(), 900);
}

/// The cloud doesn't have what he has won since, and the game has died. Then he opens the copy.
TEST_F(AccountFaults, AnOlderCopyOfTheFolderDoesntPassForTheOneThatHasSignedInSince) {
  const std::filesystem::path here = Files::Data(), copy = here.string() + "-copy", newer = here.string() + "-newer";
  std::filesystem::copy(here, copy, std::filesystem::copy_options::recursive);
  // The sign-in succeeds, but the upload can't, so the 900 gems exist only in this folder while
  // the cloud stays at 500.
  server.Break("coin/get");
  Start("btnStoryMode");
  EXPECT_TRUE(ServerAPIController::IsLoggedIn());
  SetGems(900);
  EndEverything();
  server.Break("");
  std::filesystem::rename(here, newer);
  std::filesystem::rename(copy, here);
  // Copy and cloud both have 500, yet he is asked: another state of this folder has signed in
  // since the copy was made.
  Start("PopupYesNoOk");
  EXPECT_EQ(GemsInCloud(), 500);
  EXPECT_TRUE(world.Play("tap btnYes\nwait 1\nuntil btnStoryMode 20\nwait 1"));

  EndEverything();
  std::filesystem::remove_all(here);
  std::filesystem::rename(newer, here);
  // The newer folder is back, and now the copy was the last to sign in. He is asked again, and
  // with btnNo the 900 gems reach the cloud at last.
  Start("PopupYesNoOk");
  EXPECT_TRUE(world.Play("tap btnNo\nwait 1"));
  EXPECT_EQ(Gems(), 900);
  EXPECT_EQ(GemsInCloud(), 900);
}

/// He needs a newer game, and is banned too: one notice is enough.
TEST_F(AccountFaults, AnOutdatedGameDoesntSignIn) {
  server.db.Run("insert into setting values('config.game_version', '99.0')");
  // The ban ends far in the future. A sign-in would bring a second notice, which the unchanged
  // count of "user/info" and the single popup rule out.
  server.db.Run("update account set ban_end=$1", {server.now * 2});
  const int before = server.Asked("user/info");
  Start("PopupForceUpdate");
  world.RunSeconds(5);
  EXPECT_EQ(server.Asked("user/info"), before);
  EXPECT_EQ(PopupManager::instance->countListPopupOpen(), 1);
}

TEST(StartWithABackend, WaitsThreeSecondsForItAtMost) {
  TestPlayer player;
  TestBackend server;
  server.WriteSettings();
  PlayerCode::Keep(PlayerCode::New());
  player.tables.ReadShipped();
  player.Start();
  GetPlayerModel<SettingModel>().needToLogin = true;
  GetPlayerModel<SettingModel>().Save();
  auto secondsToMenu = [&] {
    EndEverything();
    StartGame();
    const double begin = Clock::Now();
    player.world.RunUntil([] { return CurrentScene() == "4-menu"; }, 20);
    return Clock::Now() - begin;
  };
  // Measured with a backend that answers, so that the limit below covers the waiting alone and not
  // the time that a start takes anyway.
  const double usual = secondsToMenu();
  EXPECT_TRUE(ServerAPIController::IsLoggedIn());
  server.Break("*", Fault::silent);
  // Three seconds of waiting and a tenth for the frames around it. The menu then opens without a
  // session.
  EXPECT_LT(secondsToMenu(), usual + 3.1);
  EXPECT_FALSE(ServerAPIController::IsLoggedIn());
}
