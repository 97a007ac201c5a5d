/*
 * Checks which web addresses the game opens, and when it offers to open them. A script named
 * xdg-open, in a folder put first in PATH, stands in for the browser and leaves the address in a
 * file, which Asked waits for, reads and removes. Tests set the sites with ServerAPIConfig::Use,
 * then either open a page directly or tap through the menu and its popups. That configuration is
 * shared by the whole process, so the fixture empties it at the end.
 */
#include "engine/app/Script.h"
#include "engine/base/Files.h"
#include "engine/test/Variable.h"
#include "game/app/GameReloader.h"
#include "game/app/LocalizationController.h"
#include "game/app/PopupManager.h"
#include "game/meta/StageController.h"
#include "game/services/Pages.h"
#include "game/services/ServerAPIConfig.h"
#include "game/state/SettingModel.h"
#include "game/ui/account/PopupForceUpdate.h"
#include "game/ui/account/ReviewManager.h"
#include "tests/game/ui/MenuTest.h"

namespace fs = std::filesystem;

namespace {

/// A desktop whose browser only writes down what it is asked for.
class PagesTest : public MenuTest {
 protected:
  PagesTest() {
    fs::create_directories(folder_);
    // The address is written under another name and then moved, so that Asked never reads half of
    // it. $0 is the script's own path, which puts both files into folder_.
    Files::Write(folder_ / "xdg-open", "#!/bin/sh\nprintf %s \"$1\" > \"$0.new\" && mv \"$0.new\" \"$0.asked\"\n");
    fs::permissions(folder_ / "xdg-open", fs::perms::owner_all);
  }
  ~PagesTest() override {
    ServerAPIConfig::Use({});
    fs::remove_all(folder_);
  }

  /// Empty when he was asked for nothing.
  std::string Asked(Page page) {
    Pages::Open(page);
    // Without a page there is no file to wait for, and waiting would cost the full ten seconds.
    return Pages::Has(page) ? Asked() : "";
  }
  /// The last address.
  std::string Asked() {
    const fs::path asked = folder_ / "xdg-open.asked";
    // The browser is a process of its own, so this waits in real time and not in the world's: at
    // most 1000 times 10 ms, ten seconds. After that the address is empty.
    for (int i = 0; i < 1000 && !fs::exists(asked); ++i) usleep(10'000);
    const std::string address = Files::Read(asked).value_or("");
    // Else the next call would find this address at once and take it for its own.
    fs::remove(asked);
    return address;
  }
  void Speak(Language language) {
    // Nobody awaits the detached loading; the frames after it give it time to finish.
    LocalizationController::instance->LoadLocalizationData(language).Detach();
    world.RunFrames(5);
  }

  void OpenTab(MenuContentType tab) {
    StageController::SetLocation(PartType::mode_story, 102001);
    Menu().SelectContent(tab);
    world.RunSeconds(0.5);
  }

  // The process number keeps test runs that go on side by side out of each other's folder. path_
  // is built from this field and has to stay below it.
  fs::path folder_ = fs::path(testing::TempDir()) / fmt::format("browser-{}", getpid());
  Variable path_{"PATH", folder_.string() + ":" + std::getenv("PATH")};
};

}  // namespace

TEST_F(PagesTest, OpenInTheBrowserInALanguageThatTheSiteSpeaks) {
  ServerAPIConfig::Use({.helpSite = "https://help.example", .policySite = "https://policy.example", .ccGameId = 7});
  Speak(Language::German);
  // German falls back to en, while Korean below keeps its ko. The 7 of ccGameId comes back as
  // game_idx.
  EXPECT_EQ(Asked(Page::customerService), "https://help.example/en/game/?game_idx=7");
  Speak(Language::Korean);
  EXPECT_EQ(Asked(Page::customerService), "https://help.example/ko/game/?game_idx=7");
  EXPECT_EQ(Asked(Page::summonChances), "https://help.example/lang/game/view?notice_idx=569&game_idx=7");
  EXPECT_EQ(Asked(Page::personalData), "https://policy.example/personal?lang=ko&game=keepwarden&os=aos");
}

TEST_F(PagesTest, HeIsToldWhenNoBrowserOpens) {
  ServerAPIConfig::Use({.fanPage = "https://fans.example"});
  // This browser fails and writes nothing, so the test calls Pages::Open itself instead of waiting
  // in Asked.
  Files::Write(folder_ / "xdg-open", "#!/bin/sh\nexit 3\n");
  fs::permissions(folder_ / "xdg-open", fs::perms::owner_all);
  Pages::Open(Page::fans);
  EXPECT_TRUE(
      world.Play("until ItemBanner 1000\nwait 0.5\nexpect ItemBanner The page can’t be opened. Is there a browser?"));
}

TEST_F(PagesTest, OnlyASafeAddressHasAButton) {
  const char* const openChances = "tap btnSummonRate\nuntil PopupSummonRate\nwait 0.5";
  OpenTab(MenuContentType::summon);
  ServerAPIConfig::Use({.fanPage = "file:///etc/passwd", .helpSite = "http://help.example"});
  EXPECT_EQ(Asked(Page::fans), "");
  ASSERT_TRUE(world.Play(openChances));
  EXPECT_TRUE(FindShown("btnSummonRateTable").empty());
  ServerAPIConfig::Use({.helpSite = "https://help.example"});
  // The popup is closed and opened again, so that it is built with the new address.
  ASSERT_TRUE(world.Play(std::string("key back\nwait 0.5\n") + openChances));
  EXPECT_FALSE(FindShown("btnSummonRateTable").empty());
}

TEST_F(PagesTest, RefundsAreToldToPlayersInKoreaOnly) {
  ServerAPIConfig::Use({.webSite = "https://web.example"});
  OpenTab(MenuContentType::shop);
  // Searches anew at each call. No frame runs between a change of language and the question, so
  // the change has to show at once.
  auto isShown = [] { return !FindShown("IAPRefundDesc/btnGo").empty(); };
  EXPECT_FALSE(isShown());
  GetPlayerModel<SettingModel>().language = Language::Korean;
  EXPECT_TRUE(isShown());
  GetPlayerModel<SettingModel>().language = Language::English;
  EXPECT_FALSE(isShown());
}

TEST_F(PagesTest, WhoHasSeenEnoughIsAskedForHisOpinionOnce) {
  auto isAskedInMenu = [this] {
    LoadScene("4-menu");
    world.RunSeconds(1.5);
    return !FindShown("PopupReviewGame").empty();
  };
  StageController::SetLocation(PartType::mode_story, 104001);
  player.KnowsTheNews();
  EXPECT_FALSE(isAskedInMenu()) << "without a page there is nowhere to say it";
  ServerAPIConfig::Use({.storePage = "https://store.example/keepwarden"});
  // The store page is there now, so only the stage decides: 103010 is too early, 104001 is enough.
  StageController::SetLocation(PartType::mode_story, 103010);
  EXPECT_FALSE(isAskedInMenu());
  StageController::SetLocation(PartType::mode_story, 104001);
  EXPECT_TRUE(isAskedInMenu());
  // Static, because the handlers below capture nothing.
  static int answers = 0;
  ReviewManager::onEventCompleteShow = [] { ++answers; };
  ASSERT_TRUE(world.Play("tap btnReview\nwait 0.5"));
  EXPECT_EQ(Asked(), "https://store.example/keepwarden");
  EXPECT_FALSE(isAskedInMenu());
  // Opens the popup although the menu no longer asks by itself.
  ReviewManager::OpenReviewPopup();
  ASSERT_TRUE(world.Play("until PopupReviewGame\nwait 0.5\ntap btnCancel"));
  // Two popups were answered but one answer counted: a handler serves once, and is set again for
  // the next popup.
  EXPECT_EQ(answers, 1);
  ReviewManager::onEventCompleteShow = [] { ++answers; };
  ReviewManager::OpenReviewPopup();
  ASSERT_TRUE(world.Play("wait 0.5\nuntil PopupReviewGame\nwait 0.5\nkey back\nwait 0.5"));
  EXPECT_EQ(answers, 2) << "that was an answer too";
  GameReloader::instance->Reload();
  world.RunSeconds(1);
  // The stage and the news are set up again after the restart, so that only the earlier question
  // can keep the popup away.
  StageController::SetLocation(PartType::mode_story, 104001);
  player.KnowsTheNews();
  EXPECT_FALSE(isAskedInMenu()) << "he was asked before the restart";
}

TEST_F(PagesTest, AGameThatIsTooOldLeadsToTheStore) {
  ServerAPIConfig::Use({.storePage = "https://store.example/keepwarden"});
  PopupManager::instance->OpenPopup<PopupForceUpdate>().Detach();
  ASSERT_TRUE(world.Play("until PopupForceUpdate\nwait 0.5\nexpect txtConfirm Update\ntap btnConfirm\nwait 0.1"));
  EXPECT_EQ(Asked(), "https://store.example/keepwarden");
}
