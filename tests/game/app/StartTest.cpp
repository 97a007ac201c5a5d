/*
 * Plays the start of the game from the scene "loading" up to the menu, and the ways it can be
 * stopped, retried or reloaded. Start() starts the game and then swaps the cloud and the backend
 * for fakes, whose public fields a test sets before it lets the world run. What an earlier run
 * left behind comes from SaveSettings() before Start(), or from EndEverything() and a second
 * Start() over the same player's files.
 */
#include "engine/app/Script.h"
#include "engine/base/Files.h"
#include "engine/core/Loop.h"
#include "engine/test/Variable.h"
#include "game/app/Game.h"
#include "game/app/GameReloader.h"
#include "game/app/PopupManager.h"
#include "game/meta/TimeController.h"
#include "game/services/CloudServicesController.h"
#include "game/services/Platform.h"
#include "game/services/PlayerCode.h"
#include "game/services/ServerAPIController.h"
#include "game/state/PlayerModelManager.h"
#include "game/state/SettingModel.h"
#include "game/state/TimeModel.h"
#include "game/ui/account/PopupForceUpdate.h"
#include "game/ui/shell/LoadingMenu.h"
#include "tests/game/app/ContentFolder.h"
#include "tests/game/state/TestPlayer.h"

namespace {

class FakeCloud : public CloudServicesController {
 public:
  Task<std::string> GetRemoteConfig(std::string) override { co_return version; }
  Task<> DeleteUser() override {
    ++deleted;
    co_return;
  }
  std::string version;
  int deleted = 0;
};
COMPONENT(FakeCloud);

class FakeBackend : public ServerAPIController {
 public:
  // The token changes at once and the answer follows two frames later, so there are frames in
  // which he has a token but the caller still waits.
  Task<LoginResult> Login(bool) override {
    ++logins;
    userTokenRx = answer.loginSuccess ? "token" : "";
    co_await Frames(2);
    co_return answer;
  }
  Task<> Logout() override {
    userTokenRx = "";
    co_return;
  }
  LoginResult answer;
  int logins = 0;
};
COMPONENT(FakeBackend);

class PaymentDesk : public Component {
 public:
  // Writes to paid only after the answer has come, so paid has to outlive the wait, and it stays
  // untouched if the wait is dropped.
  Task<> Buy(Completion<bool> answer, bool* paid) { *paid = co_await answer; }
};
COMPONENT(PaymentDesk);

class StartTest : public testing::Test {
 protected:
  // Both pointers are set anew by each call, so a test has to fill in the fakes after Start(), and
  // again after the next one.
  void Start() {
    StartGame();
    cloud = &Replace<FakeCloud, CloudServicesController>();
    backend = &Replace<FakeBackend, ServerAPIController>();
  }
  bool ReachesMenu() {
    return world.RunUntil([] { return CurrentScene() == "4-menu"; }, 5);
  }
  /// The choices of an earlier run.
  void SaveSettings(const std::function<void(SettingModel&)>& change) {
    // Brings up the models without the game. The manager is destroyed at the end, so that the
    // Start() that follows reads the choices from the saved files and not from memory.
    player.tables.ReadShipped();
    player.Start();
    change(GetPlayerModel<SettingModel>());
    GetPlayerModel<SettingModel>().Save();
    PlayerModelManager::instance->object().Destroy();
  }

  TestPlayer player;
  TestWorld& world = player.world;
  FakeCloud* cloud = nullptr;
  FakeBackend* backend = nullptr;
};

}  // namespace

TEST_F(StartTest, OnlyANewerRemoteVersionStopsTheStart) {
  for (const char* version : {"", Platform::version, "0.9.10", "soon"}) {
    Start();
    cloud->version = version;
    EXPECT_TRUE(ReachesMenu()) << version;
    EndEverything();
  }
  Start();
  // Parts are compared as numbers: 10 is more than 9, while as text "1.0.10" would come before
  // "1.0.9".
  cloud->version = "1.0.10";  // newer than 1.0.9 too
  world.Play(
      "until PopupForceUpdate\nwait 0.5\nexpect txtDesc Version 1.0.10 is here, and this one can’t go on without it.");
  EXPECT_EQ(CurrentScene(), "loading");
}

TEST_F(StartTest, ALanguageThatIsNotThereBecomesEnglish) {
  // Puts a bare number into the save, which the start has to replace before the menu opens.
  SaveSettings([](SettingModel& settings) { settings.language = Language{1}; });
  Start();
  EXPECT_TRUE(ReachesMenu());
  EXPECT_EQ(GetPlayerModel<SettingModel>().language.Get(), Language::English);
}

TEST_F(StartTest, PlayersInKoreaAgreeToTheTermsOnce) {
  // Lives until the end of the test, so all three starts below see the Korean locale.
  const Variable korea("LANG", "ko_KR.UTF-8");
  player.KnowsNoTutorial();
  // Without the tutorial he needn't land in "4-menu", so any scene whose name begins with a digit
  // counts as having come in; "loading" doesn't.
  auto begins = [&] { return world.RunUntil([] { return std::isdigit(CurrentScene()[0]); }, 5); };  // "4-menu"
  const std::string shown = "until TermAndConditionView\nwait 0.3\n";
  Start();
  // Taps the start button with nothing ticked, and again after the notice popup was left with the
  // back key. Neither may let him in.
  world.Play(shown +
             "tap btnStartGame\nwait 0.5\ntap toggleNotice\nuntil PopupPushNotification\nwait 0.3\n"
             "key back\nwait 0.5\ntap btnStartGame\nwait 0.5\nkey back\nwait 0.5");
  EXPECT_EQ(CurrentScene(), "loading") << "nobody comes in without agreeing";
  EndEverything();

  Start();  // he left without an answer
  // The two boxes ticked here are enough. The notice is left alone, so both notice settings have
  // to stay off.
  world.Play(shown + "tap toggleTerm\ntap togglePersonalInfo\ntap btnStartGame");
  EXPECT_TRUE(begins());
  EXPECT_FALSE(GetPlayerModel<SettingModel>().notice.Get() || GetPlayerModel<SettingModel>().noticeNight.Get());
  EndEverything();

  Start();
  // Nothing is tapped in this run, so it can get in only if the consent was saved by the run
  // before.
  EXPECT_TRUE(begins()) << "he was asked again";
}

TEST_F(StartTest, TheMenuOpensOnTheNewDay) {
  SaveSettings([](SettingModel&) {
    auto& time = GetPlayerModel<TimeModel>();
    // The reset was due an hour ago, so this start falls on a new day and the count has to stand
    // at 2 when the menu is open.
    time.nextDayReset = TimeController::UtcNow().AddSeconds(-3600);
    time.Save();
  });
  Start();
  cloud->isRemoteConfigAvailable = true;
  ASSERT_TRUE(ReachesMenu());
  EXPECT_EQ(GetPlayerModel<TimeModel>().dayLoggedInRx.Get(), 2);
}

TEST_F(StartTest, SignsInOnlyWhenTheSettingsAsk) {
  Start();
  EXPECT_TRUE(ReachesMenu());
  EXPECT_EQ(backend->logins, 0);
}

TEST_F(StartTest, AsksNobodyWhoHeIs) {
  // At another backend than last time, or without one.
  SaveSettings([](SettingModel& settings) { settings.needToLogin = true; });
  Start();
  EXPECT_TRUE(ReachesMenu());
  // Unlike the test below, this one keeps no player code, and needToLogin alone doesn't lead to a
  // Login().
  EXPECT_EQ(backend->logins, 0);
}

TEST_F(StartTest, ADeletedAccountThatSignsInAgainIsSignedOut) {
  SaveSettings([](SettingModel& settings) {
    settings.needToLogin = true;
    settings.lastLoginStatus = ServerAPIResponseStatus::deleted_user;
  });
  // With a code kept and needToLogin set, the start has somebody to sign in.
  PlayerCode::Keep(PlayerCode::New());
  Start();
  EXPECT_TRUE(ReachesMenu()) << "there is no network yet";
  backend->answer = {.loginSuccess = true, .loginStatusCode = ServerAPIResponseStatus::new_login};
  // Long enough for another Login() while the menu is open, which now gets the new answer. The
  // deletion and the sign-out follow from it.
  world.RunSeconds(62);
  auto& settings = GetPlayerModel<SettingModel>();
  EXPECT_FALSE(settings.needToLogin || backend->LoggedInRx().Get());
  EXPECT_EQ(settings.lastLoginStatus, ServerAPIResponseStatus::new_login);
  EXPECT_EQ(cloud->deleted, 1);
}

TEST_F(StartTest, ANoticeAboutTheAccountCoversTheMenu) {
  Start();
  // Opened before the menu exists, so it has to outlast the change of scene, and the back key
  // below mustn't close it either.
  PopupManager::instance->OpenPopup<PopupForceUpdate>().Detach();  // as the backend's client does with a ban
  EXPECT_TRUE(ReachesMenu());
  world.Play("until ContentBattleStoryMode\nwait 0.3\nkey back\nwait 0.3");
  EXPECT_TRUE(PopupManager::instance->GetPopup<PopupForceUpdate>());
  EXPECT_ANY_THROW(Script("tap tab_shop").Step()) << "it lies below the notice";
}

TEST_F(StartTest, AFailingStepTellsThePlayerAndCanBeTriedAgain) {
  Start();
  world.ExpectError("the game can't start");
  // Without the model manager a step of the start fails. The retry has to reach the menu from this
  // state, in the same world and without a second Start().
  PlayerModelManager::instance->object().Remove(*PlayerModelManager::instance);
  world.Play("until panelError\nwait 0.1\ntap btnRetry");
  EXPECT_TRUE(ReachesMenu());
}

TEST_F(StartTest, AMenuThatCannotOpenTellsThePlayerToo) {
  Start();
  world.ExpectError("the scene gone can't be opened");
  world.ExpectError("the game can't start");
  // LoadingMenu has to exist before its nextScene can be changed, and the change has to come
  // before the menu is loaded.
  world.RunUntil([] { return !World::Root(Lifetime::scene).GetBelow<LoadingMenu>().empty(); });
  World::Root(Lifetime::scene).GetBelow<LoadingMenu>()[0]->nextScene = "gone";
  world.Play("until panelError");
}

TEST(SceneChange, KeepsTheOldSceneWhenTheNewOneCannotBeMade) {
  ContentFolder content;
  content.Write("scenes/loading.xml", "<scene><node name='hall'/></scene>");
  // Nothing takes the attribute siez, so this scene can be read but not built.
  content.Write("scenes/menu.xml", "<scene><node siez='1 1'/></scene>");
  TestWorld world;
  LoadScene("loading");
  world.RunFrames(2);
  world.ExpectError("the scene menu can't be opened: scenes/menu.xml:1 <node>: nothing takes \"siez\"");
  LoadScene("menu");
  world.RunFrames(2);
  EXPECT_EQ(CurrentScene(), "loading");
  // Looks for the node as well as the name: the old scene's objects must still be there and shown.
  EXPECT_EQ(FindShown("hall").size(), 1u);
}

TEST_F(StartTest, ADamagedSaveStartsAndIsMentioned) {
  // Changes nothing, but still writes the file that the next line spoils.
  SaveSettings([](SettingModel&) {});
  Files::Write(player.File("SettingModel.bin"), "no save");
  world.ExpectError("a save file is damaged");
  Start();
  EXPECT_TRUE(ReachesMenu());
  world.Play("until PopupYesNoOk\nwait 0.3\ntap btnOk");
}

TEST_F(StartTest, NothingOfTheOldPlayerIsLeftAfterASignOut) {
  Start();
  ASSERT_TRUE(ReachesMenu());
  GetPlayerModel<SettingModel>().nickName = "Rowan";
  GetPlayerModel<SettingModel>().Save();
  // A Ref doesn't keep its object alive; it turns false once the old manager is destroyed.
  Ref<PlayerModelManager> old = PlayerModelManager::instance;

  // The models are cleared before the reload. The old ones can still be reached until the next
  // frame, and if their Save() wrote, the next start would read "Rowan" again.
  PlayerModelManager::instance->ClearAllModels();
  GameReloader::instance->Reload();
  GetPlayerModel<SettingModel>().Save();  // whoever still works in this frame writes nothing back
  world.RunFrames(1);
  EXPECT_FALSE(old);
  EXPECT_EQ(CurrentScene(), "loading");
  ASSERT_TRUE(ReachesMenu());
  EXPECT_NE(GetPlayerModel<SettingModel>().nickName.Get(), "Rowan");
}

TEST_F(StartTest, AReloadEndsWhatWaits) {
  Start();
  ASSERT_TRUE(ReachesMenu());
  world.RunFrames(2);
  bool paid = false;
  Completion<bool> store;
  auto& desk = Object::Make(world.Root()).Add<PaymentDesk>();
  // The task and this test share one completion, so store.End() below would reach Buy() if it
  // still waited.
  desk.Buy(store, &paid).Detach();
  desk.object().Destroy();  // a started payment goes on without its widget
  world.RunFrames(2);
  GameReloader::instance->Reload();
  world.RunFrames(1);
  // The reload has dropped the waiting task, so this resumes nobody.
  store.End(true);
  EXPECT_FALSE(paid) << "it would have been granted to another player";
}

TEST_F(StartTest, AVisitToTheMenuLeavesNothingBehind) {
  Start();
  ASSERT_TRUE(ReachesMenu());
  auto visit = [&] {
    LoadScene("4-menu");
    world.RunSeconds(0.5);
    return std::pair(LiveSubscriptions(), World::LiveObjects());
  };
  // The first visit gives the measure, as whatever is made once exists after it. The next three
  // must match it exactly in subscriptions and objects.
  auto first = visit();
  for (int i = 0; i < 3; ++i) EXPECT_EQ(visit(), first);  // and no second instance of a manager
}

TEST_F(StartTest, EveryPopupMayEndBeforeItHasStarted) {
  Start();
  ASSERT_TRUE(ReachesMenu());
  world.RunFrames(2);
  int popups = 0;
  for (const std::string& name : TemplateNames()) {
    if (!name.starts_with(PopupManager::instance->pathPopupFolder + "/")) continue;
    if (name.find("PopupLose") != name.npos) continue;  // pauses a battle
    SCOPED_TRACE(name);
    // Made and destroyed within one frame, so a popup must cope with its end before its first
    // update.
    Instantiate(LoadTemplate(name), *PopupManager::instance->parentPopup).Destroy();
    ++popups;
  }
  // Keeps the test from passing with an empty loop, for example if no template name begins with
  // the folder.
  EXPECT_GT(popups, 10);
  // Gives whatever the popups put off a chance to run after their end.
  world.RunFrames(2);
}
