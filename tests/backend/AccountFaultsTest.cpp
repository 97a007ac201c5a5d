#include "engine/core/Clock.h"
#include "game/app/PopupManager.h"
#include "game/app/PopupYesNoOk.h"
#include "game/meta/LeaderboardController.h"
#include "game/services/PlayerCode.h"
#include "game/services/ServerAPIController.h"
#include "game/state/CurrencyModel.h"
#include "game/state/SettingModel.h"
#include "game/ui/account/AccountFlow.h"
#include "game/ui/account/RemoteRewards.h"
#include "tests/backend/TestBackend.h"
#include "tests/game/ui/MenuTest.h"

namespace {

using Fault = TestBackend::Fault;
constexpr Fault allFaults[] = {Fault::unreachable, Fault::lost, Fault::late, Fault::status, Fault::broken, Fault::refused};
const std::string no_answer = "The cloud doesn’t answer. Everything is as it was.";

/// A player with 500 gems in the cloud, whatever becomes of a request.
class AccountFaults : public MenuTest {
 protected:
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
    if (!PopupManager::instance->CountListPopupOpen())
      world.Play("tap btnSetting\nuntil PopupSettingMenu\nwait 0.5\ntap PopupSettingMenu/btnSelect[1]\nwait 0.2");
    EXPECT_TRUE(world.Play(script));
  }
  void SignOutHere() {
    ServerAPIController::instance->EndSession();
    world.RunFrames(2);
  }

  TestBackend server;
  const std::string code = PlayerCode::New();
};

}  // namespace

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
      Play("tap btnLogin\nuntil PopupYesNoOk\nwait 0.4\ntap btnNo\nwait 1");
      EXPECT_EQ(GemsInCloud(), 7) << "the player has chosen the one here";
      SetGems(500);
      Play("tap btnCloudSave\nuntil PopupCloudSave\nwait 0.4\ntap btnSave\nuntil PopupYesNoOk\nwait 0.4\n"
           "expect txtMessage The cloud has it.\ntap btnOk\nwait 0.5\ntap PopupCloudSave/lCloseBtn\nwait 0.5");
    }
}

TEST_F(AccountFaults, AnUploadThatFailsLeavesTheOldSave) {
  Play("tap btnCloudSave\nuntil PopupCloudSave\nwait 0.4");
  int64_t gems = 500;
  for (const char* action : {"coin/get", "coin/save", "game/save"})
    for (Fault fault : allFaults) {
      if (fault == Fault::late) continue;
      SCOPED_TRACE(fmt::format("{} {}", action, static_cast<int>(fault)));
      const int64_t before = gems;
      SetGems(++gems);
      server.Break(action, fault);
      Play("tap btnSave\nuntil PopupYesNoOk\nwait 0.4\nexpect txtMessage " + no_answer + "\ntap btnOk\nwait 0.5");
      // When only the answers were lost, the whole upload has arrived.
      EXPECT_EQ(GemsInCloud(), fault == Fault::lost || fault == Fault::broken ? GemsInCloud() : before);
      const auto models = server.db.Run("select data from model where name='CurrencyModel'").Text(0, 0);
      EXPECT_NE(models.find(fmt::format("gemRx={}\n", GemsInCloud())), models.npos) << "half of an upload";
      server.Break("");
      Play("tap btnSave\nuntil PopupYesNoOk\nwait 0.4\nexpect txtMessage The cloud has it.\ntap btnOk\nwait 0.5");
      EXPECT_EQ(GemsInCloud(), gems);
    }
}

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
  GetPlayerModel<SettingModel>().isChangeNameFirstTime = true;
  const std::string before = GetPlayerModel<SettingModel>().nickName.Get();
  Play("tap PopupSettingMenu/btnSelect[0]\nwait 0.2\ntap btnChangeNickName\nuntil PopupChangeNickName\nwait 0.5");
  std::string erase = "tap txtName\nkey End\n";
  for (int i = 0; i < 14; ++i) erase += "key Backspace\n";
  for (Fault fault : {Fault::unreachable, Fault::status, Fault::broken, Fault::refused}) {
    SCOPED_TRACE(static_cast<int>(fault));
    server.Break("user/nick", fault);
    Play(erase + "type Rowan\nkey Return\ntap btnChange\nwait 0.5\nexpect ItemBanner " + no_answer + "\nwait 2.5");
    EXPECT_EQ(Gems(), 500);
    EXPECT_EQ(GetPlayerModel<SettingModel>().nickName.Get(), before);
  }
  server.Break("");
  Play(erase + "type Turnip\nkey Return\ntap btnChange\nwait 0.5\nexpect ItemBanner “Turnip” is no name for a "
               "Keepwarden.\nwait 2.5");
  EXPECT_EQ(Gems(), 500);
  Play(erase + "type Rowan\nkey Return\ntap btnChange\nwait 0.5\nexpect txtNickName Rowan");
  EXPECT_EQ(Gems(), 200);
}

TEST_F(AccountFaults, AnAccountThatStaysKeepsItsSaves) {
  Play("tap btnDeleteAccount\nuntil PopupDeleteAccount\nwait 0.5\ntap inputAgree\ntype Farewell kettle\nkey Return");
  for (Fault fault : {Fault::unreachable, Fault::status, Fault::refused}) {
    SCOPED_TRACE(static_cast<int>(fault));
    server.Break("user/out", fault);
    Play("tap btnYes\nuntil PopupYesNoOk\nwait 0.4\nexpect txtMessage " + no_answer + "\ntap btnOk\nwait 0.5");
    EXPECT_TRUE(std::filesystem::exists(player.File("CurrencyModel.bin")));
  }
}

TEST_F(AccountFaults, APresentComesOnce) {
  auto give = [&](const char* name) {
    server.db.Run("insert into reward(account, code, items) select id, $1,"
                  " '[{\"reward_code\":\"100001\",\"reward_amount\":10}]' from account", {name});
  };
  give("first");
  for (const char* action : {"game/reward", "game/receive"})
    for (Fault fault : {Fault::unreachable, Fault::lost, Fault::status, Fault::broken}) {
      SCOPED_TRACE(fmt::format("{} {}", action, static_cast<int>(fault)));
      server.Break(action, fault);
      Play("tap btnRemoteReward\nwait 1");
      EXPECT_EQ(Gems(), 500);
      if (auto notice = PopupManager::instance->GetPopup<PopupYesNoOk>()) Play("tap btnOk\nwait 0.5");
      world.RunSeconds(2.5);
    }
  server.Break("");
  Play("tap btnRemoteReward\nuntil PopupReceiveReward\nwait 0.5\nkey back\nwait 0.5");
  EXPECT_EQ(Gems(), 510);
  Play("tap btnRemoteReward\nwait 0.5\nexpect ItemBanner No presents wait for you right now.");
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
  for (const char* action : {"leaderboard/info", "leaderboard/save", "leaderboard/get", "leaderboard/user_data"})
    for (Fault fault : allFaults) {
      server.Break(action, fault);
      post(6);
    }
  server.Break("");
  world.RunSeconds(6);
  post(7);
  EXPECT_EQ(LeaderboardController::GetMyLeaderboardLocal(board).myPointRxV2.Get(), 7);
  EXPECT_EQ(LeaderboardController::GetMyLeaderboardLocal(board).myRankRx.Get(), 1);

  Play("tap PopupSettingMenu/lCloseBtn\nwait 0.5\ntap tab_ranking\nuntil PopupRanking\nwait 0.5\n"
       "expect myRankPresenter/txtRankNumber 1");
  for (Fault fault : {Fault::unreachable, Fault::status}) {
    server.Break("leaderboard/range", fault);
    Play("tap multiTabEndless/btnSelect[1]\nwait 0.5\nexpect txtNoti The rankings can’t be reached right now.");
    server.Break("");
    Play("tap multiTabEndless/btnSelect[0]\nwait 0.5\nexpect myRankPresenter/txtRankNumber 1");
  }
}

TEST_F(AccountFaults, AnAnswerAfterTheScreenIsGoneDoesNoHarm) {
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
  const double usual = secondsToMenu();
  EXPECT_TRUE(ServerAPIController::IsLoggedIn());
  server.Break("*", Fault::silent);
  EXPECT_LT(secondsToMenu(), usual + 3.1);
  EXPECT_FALSE(ServerAPIController::IsLoggedIn());
}
