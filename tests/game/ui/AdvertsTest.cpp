/*
 * Checks rewarded adverts, the banner and the consent button through the menu. The adverts come
 * from AdController, and for the consent test Network takes the place of its implementation.
 */
#include "engine/app/Script.h"
#include "engine/test/SilentAudio.h"
#include "game/app/PopupManager.h"
#include "game/meta/StageController.h"
#include "game/state/StatisticModel.h"
#include "game/ui/adverts/AdController.h"
#include "game/ui/adverts/PopupAdvert.h"
#include "tests/game/ui/MenuTest.h"

namespace {

struct Network : IAdImplementation {
  bool IsEu() const override { return true; }
  void ShowConsentPopup_setting() override { ++asked; }
  // Static, because the object itself is given away to AdController and the test has no pointer to
  // it afterwards.
  static inline int asked = 0;
};

}  // namespace

TEST_F(MenuTest, AnAdvertIsRewardedWhenItsTimeIsOver) {
  const SilentAudio audio;
  Audio::PlayMusic("music_combat");
  const auto& watched = GetPlayerModel<StatisticModel>().adWatched;
  const int before = watched.Get();
  // Static, so that the callback can count without capturing anything.
  static int rewards = 0;
  for (int i = 0; i < 3; ++i) {
    AdController::instance->ShowRewarded([] { ++rewards; }, {});
    // After one second the advert must still stand: the back key neither closes it nor brings the
    // reward, and the music stays paused.
    ASSERT_TRUE(world.Play("until PopupAdvert\nwait 1\nkey back\nwait 0.5"));
    EXPECT_EQ(rewards, i);
    EXPECT_TRUE(Mix_PausedMusic());
    ASSERT_TRUE(world.Play("until PopupAdvert/lCloseBtn 10\ntap PopupAdvert/lCloseBtn\nwait 0.5"));
    // The reward comes with the close button: in the first round the count goes from 0 to 1.
    EXPECT_EQ(rewards, i + 1);
    EXPECT_FALSE(Mix_PausedMusic());
  }
  EXPECT_EQ(watched.Get(), before + 3);
}

TEST_F(MenuTest, ABannerLeavesTheGameToThePlayer) {
  StageController::SetLocation(PartType::mode_story, 102001);
  AdController::instance->ShowBanner();
  // The tap must reach the tab although the banner is showing.
  ASSERT_TRUE(world.Play("wait 0.1\ntap tab_shop\nuntil ContentShop"));
  EXPECT_EQ(FindShown("AdvertBanner").size(), 1u);
  AdController::instance->HideBanner();
  EXPECT_TRUE(FindShown("AdvertBanner").empty());
}

TEST_F(MenuTest, WhatAdvertsMayKnowIsInTheSettingsWhereThereIsAChoice) {
  ASSERT_TRUE(world.Play("tap btnSetting\nuntil PopupSettingMenu\nwait 0.5"));
  EXPECT_TRUE(FindShown("btnGDPR").empty());
  AdController::instance->Use(std::make_unique<Network>());
  // The settings are closed and opened again, so that the popup is built with the new
  // implementation.
  ASSERT_TRUE(world.Play("key back\nwait 0.5\ntap btnSetting\nuntil PopupSettingMenu\nwait 0.5\ntap btnGDPR"));
  EXPECT_EQ(Network::asked, 1);
}
