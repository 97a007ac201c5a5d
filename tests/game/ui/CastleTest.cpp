/*
 * Plays the castle's tower tab through scripted taps and compares what the screen says with what
 * the player models hold. The fixture opens the tab with plenty of gold; its helpers hand out live
 * references into those models, so a test can set a level or a stock directly and skip the
 * payment. Such a change reaches the labels only after some frames or a short wait, so the scripts
 * pause before they look. Where a script pays, the expected stock is the old one less the price.
 */
#include "engine/app/Script.h"
#include "engine/core/World.h"
#include "game/app/PopupConfirm.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ContentConfig.h"
#include "game/meta/RewardController.h"
#include "game/meta/StageController.h"
#include "game/meta/UpgradeController.h"
#include "game/state/CurrencyModel.h"
#include "game/state/PlayerModelManager.h"
#include "game/state/TowerModel.h"
#include "game/state/UnitModel.h"
#include "game/ui/castle/PopupTowerStatDetail.h"
#include "game/ui/castle/TowerDescriptionPresenter.h"
#include "tests/game/ui/MenuTest.h"

namespace {

// Keys of two stats in the tower table. A level of the first raises its value, a level of the
// second lowers a cost, so their texts differ in sign.
const std::string walls = "tower_level_ally_hp_max_0001", thrift = "tower_level_ally_unit_cost_0001";

class Castle : public MenuTest {
 protected:
  // The place in the story and the gold are set before the tab opens, and the three frames let its
  // items appear before the first tap.
  Castle() {
    StageController::SetLocation(PartType::mode_story, 102001);
    Gold() = 1'000'000;
    Menu().SelectContent(MenuContentType::upgrade_and_deck);
    Menu().GotoSubTabOfUpgradeAndDeck(SubTabUpgradeAndDeck::tower);
    world.RunFrames(3);
  }

  static TowerModel& Tower() { return GetPlayerModel<TowerModel>(); }
  // A reference, so assigning to it changes the player's level at once, with no gold or bricks
  // taken.
  static Rx<int>& Level(const std::string& stat) { return Tower().GetStat(stat).levelRx; }
  static Rx<int64_t>& Gold() { return GetPlayerModel<CurrencyModel>().goldRx; }
  static Rx<int>& Bricks() { return Tower().GetAmountTowerPieceRx(500002); }
  static bool IsShown(const std::string& name) { return !FindShown(name).empty(); }
};

}  // namespace

TEST_F(Castle, AnUpgradeIsPaidOnceAndSeenAtOnce) {
  ASSERT_TRUE(world.Play("tap ItemUpgradeTowerPresenter[0]\nwait 0.1"));
  ASSERT_EQ(Level(walls).Get(), 1);
  // The text holds the present value, the gain and the sum: 16000 + 1400 = 17400. A thin space,
  // U+2009, stands before the new value and has to match too.
  EXPECT_EQ(TowerDescriptionPresenter::StatUpgradeText(walls),
            "16000    <sprite name=\"stat_arrow\" ><color=#00FFFF>    (+1400)</color>\u200917400");
  // A copy taken before the tap. The first level costs 200 and the label then asks 360, so a drop
  // of exactly 200 shows that the tap was charged once and at the old price.
  const auto gold = Gold().Get();
  ASSERT_TRUE(world.Play("expect txtCost 200\ntap btnUpgrade\nwait 0.1\nexpect txtCost 360"));
  EXPECT_EQ(Level(walls).Get(), 2);
  EXPECT_EQ(Gold().Get(), gold - 200);
  ASSERT_TRUE(
      world.Play("expect TowerDescriptionPresenter/localizedLevel Lv. 2\nexpect "
                 "ItemUpgradeTowerPresenter[0]/localizedLevel Lv. 2"));
}

TEST_F(Castle, TheCloudHearsOfUpgradesOnceNoMoreFollowOrAtTheEnd) {
  const auto& models = *PlayerModelManager::instance;
  const int before = models.Uploads();
  // The second upgrade follows 3 s after the first, and the check comes 4.1 s after the second. A
  // delay counted from the first upgrade would have run out by then, so the absence of an upload
  // shows that a later upgrade starts the wait anew.
  ASSERT_TRUE(world.Play("tap btnUpgrade\nwait 3\ntap btnUpgrade\nwait 0.1\ntap tab_battle\nwait 4"));
  EXPECT_EQ(models.Uploads(), before) << "leaving the tab changes nothing";
  // Now 5.6 s have passed since the last upgrade. The two upgrades share one upload.
  world.RunSeconds(1.5);
  EXPECT_EQ(models.Uploads(), before + 1);
  ASSERT_TRUE(world.Play("tap tab_upgrade_and_deck\nwait 0.7\ntap btnUpgrade\nwait 0.1\ntap tab_battle\nwait 0.7"));
  // The last upgrade is just 0.8 s old, so its upload is still pending; quitting has to send it
  // without waiting for the delay.
  World::TellQuit();
  EXPECT_EQ(models.Uploads(), before + 2);
}

TEST_F(Castle, ALevelThatTakesBricksWaitsForThem) {
  // The step from level 19 to 20 takes five bricks, and three are there.
  Level(walls) = 19;
  Bricks() = 3;
  world.RunSeconds(0.1);
  // Looks the image up anew at each call, since its colour changes during the test: more red than
  // green while bricks are missing, the reverse once there are enough.
  auto outline = [] { return FindShown("imgOutlines").at(0)->Get<Image>()->color; };
  EXPECT_GT(outline().r, outline().g) << "some are missing";
  EXPECT_FALSE(IsShown("objOutlineUpgrade"));
  // With 3 of 5 the tap leads to a popup and leaves the level alone. The popup has to be closed
  // before the button can be tapped again.
  ASSERT_TRUE(world.Play("expect txtTotalPiece 3/5\ntap btnUpgrade\nuntil PopupConfirm\nwait 0.5"));
  EXPECT_EQ(Level(walls).Get(), 19);
  ASSERT_TRUE(world.Play("key back\nwait 0.5"));
  Bricks() = 6;
  world.RunSeconds(0.1);
  EXPECT_GT(outline().g, outline().r);
  EXPECT_TRUE(IsShown("objOutlineUpgrade"));
  ASSERT_TRUE(world.Play("tap btnUpgrade\nwait 0.1\nexpect txtTotalPiece 0"));
  EXPECT_EQ(Level(walls).Get(), 20);
  // Six less the five that the level took.
  EXPECT_EQ(Bricks().Get(), 1);
}

TEST_F(Castle, SharedPiecesHelpOutWithThePlayersConsentOnly) {
  Level(walls) = 19;
  // Writes the shared item into the loaded table itself, so that this level accepts shared pieces
  // in place of bricks.
  auto& band = const_cast<TowerBaseLevelConfigItem::Attribute&>(UpgradeController::GetAttribute(walls));
  band.levelup_share_use_item_ref[1] = "item_share_unitpiece_common";
  auto& shared = GetPlayerModel<UnitModel>().shareUnitPieceCommonRx;
  Bricks() = 3;
  shared = 10;
  // A change in the table notifies nobody. Choosing another stat and coming back makes the
  // selection change, so the panel reads the altered row.
  Menu().selectedStatTowerIndexRx = thrift;
  Menu().selectedStatTowerIndexRx = walls;
  ASSERT_TRUE(world.Play("wait 0.1\nexpect txtTotalPiece 3/5\ntap btnUpgrade\nuntil PopupConfirm\nwait 0.5"));
  EXPECT_EQ(Level(walls).Get(), 19);
  // Consent given in the popup: three bricks are used first and two shared pieces fill the gap, so
  // 10 - 2 = 8 remain.
  ASSERT_TRUE(world.Play("tap btnConfirm\nwait 0.5"));
  EXPECT_EQ(Level(walls).Get(), 20);
  EXPECT_EQ(shared.Get(), 8);

  // The other way to consent is the toggle. The label then counts the shared pieces in, 0 + 8 of
  // 5, and the tap upgrades without a question, which leaves 8 - 5 = 3.
  Level(walls) = 19;
  Bricks() = 0;
  ASSERT_TRUE(
      world.Play("wait 0.1\ntap tgUseSharePiece\nwait 0.1\nexpect txtTotalPiece 8/5\ntap btnUpgrade\nwait 0.1"));
  EXPECT_EQ(Level(walls).Get(), 20);
  EXPECT_EQ(shared.Get(), 3);
}

TEST_F(Castle, ALockedStatSaysWhyAndOneAtItsTopHasNoPrice) {
  // The unlocked flag swaps the two buttons: a locked stat offers the summon, an unlocked one the
  // upgrade.
  Tower().GetStat(walls).unlockedRx = false;
  ASSERT_TRUE(world.Play("wait 0.1\nexpect txtLocked Not built yet. Calls bring what it takes."));
  EXPECT_TRUE(IsShown("btnSummon") && !IsShown("btnUpgrade"));
  Tower().GetStat(walls).unlockedRx = true;
  world.RunFrames(2);
  EXPECT_TRUE(IsShown("btnUpgrade") && !IsShown("btnSummon") && !IsShown("txtLocked"));

  // The top level comes from the table, so the test holds when the number of levels changes.
  Level(walls) = GetRow<TowerBaseLevelConfig>(walls).MAX_LEVEL();
  ASSERT_TRUE(world.Play("wait 0.1\nexpect ItemUpgradeTowerPresenter[0]/localizedLevel Max"));
  EXPECT_FALSE(IsShown("btnUpgrade"));
  EXPECT_FALSE(IsShown("ItemUpgradeTowerPresenter[0]/txtAmount"));
}

TEST_F(Castle, WhatItSavesReadsAsLess) {
  Level(thrift) = 8;
  // A saving is written with a minus, and a level adds half a percent: 3.5 at level 8, 4 at level
  // 9.
  EXPECT_EQ(TowerDescriptionPresenter::StatUpgradeText(thrift),
            "-3.5%    <sprite name=\"stat_arrow\" ><color=#00FFFF>    (-0.5)</color>\u2009-4%");
  // Places of the two lines in the list of stats. The list writes two decimals, unlike the upgrade
  // text, and a saving of zero has no minus.
  constexpr int cost = 8, time = 9;
  auto line = [](int number) {
    return FindShown(fmt::format("StatInfoItemUpgradeTowerPresenter[{}]/txtValue", number)).at(0)->Get<Label>()->Text();
  };
  EXPECT_EQ(line(cost), "-3.50%");
  EXPECT_EQ(line(time), "0.00%") << "nothing is saved yet";
}

TEST_F(Castle, TheDetailsTellWhichSourceGivesWhat) {
  constexpr int pot = 0, health = 4;
  // Opens the details, reads the total and its four sources from one line, and closes them again,
  // so it can be called repeatedly. It uses EXPECT because ASSERT can't be used in a function that
  // returns a value.
  auto line = [&](int number) {
    EXPECT_TRUE(world.Play("tap btnStatDetail[0]\nuntil PopupTowerStatDetail\nwait 0.5"));
    std::vector<std::string> texts;
    for (const char* label : {"txtValue", "txtSources[0]", "txtSources[1]", "txtSources[2]", "txtSources[3]"})
      texts.push_back(FindShown(fmt::format("StatSourcesPresenter[{}]/{}", number, label)).at(0)->Get<Label>()->Text());
    EXPECT_TRUE(world.Play("tap lCloseBtn\nwait 0.5"));
    return texts;
  };
  EXPECT_EQ(line(health), (std::vector<std::string>{"16000", "0", "16000", "0.00%", "0.00%"}));
  Level(walls) = 2;
  for (const char* treasure : {"item_treasure_0104_1", "item_treasure_0104_2", "item_treasure_0104_3"})
    RewardController::Reward(treasure, 1);
  // Level 2 gives 17400 and the three treasures together 6 %, so the total is 17400 * 1.06 =
  // 18444.
  EXPECT_EQ(line(health), (std::vector<std::string>{"18444", "0", "17400", "6.00%", "0.00%"}));
  const std::string larder = "tower_level_ally_food_storage_0001";
  Level(larder) = 9;
  // For this line the castle's share is a percentage of the base: 150 * 1.4 = 210.
  EXPECT_EQ(line(pot), (std::vector<std::string>{"210", "150", "40%", "0.00%", "0.00%"}));
  EXPECT_TRUE(TowerDescriptionPresenter::StatUpgradeText(larder).starts_with("40% "));
}

TEST_F(Castle, BricksThatAreLeftOverHelpUnits) {
  // Brings all stats but one to their top, so that a single stat can still use bricks.
  for (const auto& stat : GetConfig<TowerBaseLevelConfig>())
    if (stat.index_name != thrift) Level(stat.index_name) = stat.MAX_LEVEL();
  world.RunFrames(2);
  EXPECT_FALSE(IsShown("btnCombine")) << "one part still needs them, and there won't be any more";
  Menu().selectedStatTowerIndexRx = thrift;
  Level(thrift) = GetRow<TowerBaseLevelConfig>(thrift).MAX_LEVEL();
  auto& shared = GetPlayerModel<UnitModel>().shareUnitPieceCommonRx;
  // Two bricks make one shared piece, so the most that seven allow is six for three, with one left
  // over. Three pieces cost 300 gold, one more than he has, and the first tap on the price must
  // change nothing.
  Bricks() = 7;
  Gold() = 299;
  ASSERT_TRUE(
      world.Play("wait 0.1\ntap btnCombine\nuntil PopupCombineUnitCard\nwait 0.5\nexpect txtExchange 0\n"
                 "tap btnMax\nwait 0.1\nexpect txtExchange 6\nexpect txtToExchange 3\ntap buttonCost\nwait 0.1"));
  EXPECT_EQ(shared.Get(), 0) << "each costs 100 gold";
  Gold() = 1000;
  ASSERT_TRUE(world.Play("wait 0.1\ntap buttonCost\nuntil PopupReceiveReward\nwait 0.1\nexpect txtExchange 0"));
  EXPECT_EQ(shared.Get(), 3);
  EXPECT_EQ(Bricks().Get(), 1);
  EXPECT_EQ(Gold().Get(), 700);
  EXPECT_EQ(FindShown("txtShareUnitPiece").at(0)->Get<Label>()->Text(), "3");
}

// Built on MenuTest because the Castle fixture would open the tab before the lock is in the table.
// The lock must be set first, then the place in the story, then the tab is opened.
TEST_F(MenuTest, ALockedCastleLeavesTheOtherTabsInReach) {
  auto& lock = const_cast<ContentConfigItem&>(*GetConfig<ContentConfig>().GetConfig(ContentIndex::upgrade_tower_open));
  lock.hide_type = HideType::contents_lock;
  lock.open_type = OpenType::story_mode_stage;
  lock.open_point = "1,1,5";
  StageController::SetLocation(PartType::mode_story, 101003);
  Menu().SelectContent(MenuContentType::upgrade_and_deck);
  // The third tab shows the reason for its lock, and from there the second one must still react.
  ASSERT_TRUE(
      world.Play("wait 0.1\ntap tabs/btnSelect[2]\nwait 0.1\n"
                 "expect ContentUpgradeTower/localizedLock Opens after stage 1-1-5.\n"
                 "tap tabs/btnSelect[1]\nwait 0.1"));
  EXPECT_EQ(Menu().selectedSubTabIndexRx[MenuContentType::upgrade_and_deck].Get(), 1);
}
