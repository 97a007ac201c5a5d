/*
 * Plays the collection book: claims rewards by taps, then compares the player's currency with what
 * the entries promise and the red badges with what is left to claim. Most tests start from the
 * fixture, whose player has come far enough for the book to be open. The badges follow the
 * player's state directly, so they are read right after a change, while the screen needs a script
 * with waits. Amounts and badges are noted before a claim, because the claim alters both.
 */
#include "engine/app/Script.h"
#include "game/app/PopupManager.h"
#include "game/meta/CollectionController.h"
#include "game/meta/RewardController.h"
#include "game/meta/StageController.h"
#include "game/state/CollectionModel.h"
#include "game/state/CurrencyModel.h"
#include "game/state/UnitModel.h"
#include "game/ui/collection/ContentCollection.h"
#include "game/ui/menu/RedDotController.h"
#include "tests/game/ui/MenuTest.h"

TEST_F(MenuTest, TheBookCallsOnlyWhenItIsOpen) {
  world.RunSeconds(0.5);
  const auto& badges = *RedDotController::instance;
  // There is already something to claim, but the badge of the book as a whole stays off while the
  // book is closed. Reaching 101007 turns it on, with no frame in between.
  EXPECT_TRUE(badges.stageCollectionState.Get());
  EXPECT_FALSE(badges.collectionState.Get());
  StageController::SetLocation(PartType::mode_story, 101007);
  EXPECT_TRUE(badges.collectionState.Get());
}

/// Whoever has won the whole story has no first win left that would tell the book.
TEST_F(MenuTest, TheBookKnowsWhoCameLaterToStagesThatAreWon) {
  StageController::SetLocation(PartType::mode_story, 705010);
  auto& met = GetPlayerModel<CollectionModel>().monsterFound;
  // Leaves a single monster, like a player whose record lacks the others. Loading the menu scene
  // has to fill in the rest, as no further win will.
  met = {CollectionController::GetMonsters().front().item};
  LoadScene("4-menu");
  world.RunSeconds(1);
  EXPECT_EQ(met.size(), CollectionController::GetMonsters().size());
}

class CollectionTest : public MenuTest {
 protected:
  /// The sixth stage opens the book.
  CollectionTest() {
    StageController::SetLocation(PartType::mode_story, 101007);
    CollectionController::UpdateDataForMonsterFoundCollection(0, true);
    world.RunSeconds(0.5);
  }
  static int64_t Held(CurrencyType type) { return GetPlayerModel<CurrencyModel>().Get(type); }
};

TEST_F(CollectionTest, ARewardIsGivenOnce) {
  // The sum is taken before the first claim, since CanClaim turns false for whatever has been
  // claimed. It therefore includes the 1000 that the single cell gives below.
  int64_t all = 0;
  for (const auto& group : GetCollection(CollectionTab::stages))
    for (const auto& stage : group.entries)
      if (stage.CanClaim()) all += stage.GetReward().second;
  const int64_t gold = Held(CurrencyType::gold);
  // The same cell is tapped twice in a row and once more after the popup, then a cell whose stage
  // is still ahead. Just one reward of 1000 may come of it.
  ASSERT_TRUE(
      world.Play("tap tab_collection\nuntil ContentCollection\nwait 0.5\n"
                 "tap CollectionCell[1] x2\nuntil PopupReceiveReward\nwait 0.5\nkey back\n"
                 "wait 0.5\ntap CollectionCell[1]\nwait 0.3\ntap CollectionCell[8]\nwait 0.3"));
  EXPECT_EQ(Held(CurrencyType::gold), gold + 1000) << "neither twice nor for a stage that he hasn't reached";
  // The second tap on the button finds nothing left. The gold is compared with the sum for all
  // stages, so paying the first cell again would show up here.
  ASSERT_TRUE(
      world.Play("tap btnReceiveAll\nuntil PopupReceiveReward\nwait 0.5\nkey back\nwait 0.5\n"
                 "tap btnReceiveAll\nwait 0.5"));
  EXPECT_EQ(Held(CurrencyType::gold), gold + all) << "the others, once";
  EXPECT_FALSE(RedDotController::instance->stageCollectionState.Get());
}

TEST_F(CollectionTest, AUnitThatIsMetShowsItsRewardAtOnce) {
  // Claims the units met so far, which turns the badge off. After that the next unit alone can
  // turn it on, and the only claimable cell is its own.
  ASSERT_TRUE(
      world.Play("tap tab_collection\nuntil ContentCollection\nwait 0.5\ntap redDotTabs[1]\nwait 0.5\n"
                 "tap btnReceiveAll\nuntil PopupReceiveReward\nwait 0.5\nkey back\nwait 0.5"));
  auto& badge = RedDotController::instance->unitCollectionState;
  EXPECT_FALSE(badge.Get());
  for (const auto& group : GetCollection(CollectionTab::units))
    for (const auto& card : group.entries)
      if (card.GetState() == FilterButtonCollectionType::all) {
        GetPlayerModel<UnitModel>().GetUnitGrowth(card.number).Unlock();
        EXPECT_TRUE(badge.Get());
        const int64_t gems = Held(CurrencyType::gem);
        ASSERT_TRUE(world.Play("wait 0.1\ntap objCanClaim\nuntil PopupReceiveReward"));
        EXPECT_EQ(Held(CurrencyType::gem), gems + card.GetReward().second);
        EXPECT_FALSE(badge.Get());
        return;
      }
  // Reached only if no unit was still unmet, in which case the test would have checked nothing.
  FAIL() << "a new player has all units";
}

TEST_F(CollectionTest, PartAndFilterChooseWhatIsShownAndClaimed) {
  // Far enough for the second part, so all stages of the first can be claimed and a few of the
  // second as well.
  StageController::SetLocation(PartType::mode_story, 201002);
  ASSERT_TRUE(
      world.Play("tap tab_collection\nuntil ContentCollection\nwait 0.5\n"
                 "tap btnReceiveAll\nuntil PopupReceiveReward\nwait 0.5\nkey back\nwait 0.5"));
  // Claiming all takes the part on display and leaves the other. The number claimed must equal the
  // stages of part one, and the badge stays on for part two.
  EXPECT_EQ(GetPlayerModel<CollectionModel>().storyModeClaimed.size(),
            StageController::GetStages(PartType::mode_story, 1).size());
  EXPECT_TRUE(RedDotController::instance->stageCollectionState.Get()) << "the other part has some too";
  ASSERT_TRUE(
      world.Play("tap ItemCollectionPartButtonPresenter[1]\nwait 0.5\ntap btnReceiveAll\n"
                 "until PopupReceiveReward\nwait 0.5\nkey back\nwait 0.5"));
  EXPECT_FALSE(RedDotController::instance->stageCollectionState.Get());
  // No unit has been claimed yet, so the filter for claimed ones shows the empty sign. The third
  // tab then shows claimable entries, which it couldn't if the filter had stayed.
  ASSERT_TRUE(
      world.Play("tap redDotTabs[1]\nwait 0.3\ntap filterPresenter/btnSelect[2]\nwait 0.3\n"
                 "until objNothing\ntap redDotTabs[2]\nwait 0.3\nuntil objCanClaim"))
      << "another tab shows all again";
}

TEST_F(CollectionTest, AFilteredListStaysAsItWasUntilAnotherIsChosen) {
  // With all units claimed, the filter for claimable ones has an empty list.
  ASSERT_TRUE(
      world.Play("tap tab_collection\nuntil ContentCollection\nwait 0.5\ntap redDotTabs[1]\nwait 0.5\n"
                 "tap btnReceiveAll\nuntil PopupReceiveReward\nwait 0.5\nkey back\nwait 0.5\n"
                 "tap filterPresenter/btnSelect[1]\nuntil objNothing"));
  Menu().SelectContent(MenuContentType::summon);
  // The card arrives while another tab is open. On return the list is still empty although there
  // is a claimable unit; it is built again when another filter is chosen and then this one.
  RewardController::Reward("item_unit_unitcard_joan_paladin_01", 1);
  Menu().SelectContent(MenuContentType::collection);
  ASSERT_TRUE(world.Play("wait 0.3"));
  EXPECT_FALSE(FindShown("objNothing").empty());
  EXPECT_TRUE(
      world.Play("tap filterPresenter/btnSelect[2]\nwait 0.1\ntap filterPresenter/btnSelect[1]\nuntil objCanClaim"));
}

TEST_F(CollectionTest, ATabIsFoundWhereItWasLeft) {
  ASSERT_TRUE(world.Play("tap tab_collection\nuntil ContentCollection\nwait 0.5\ntap redDotTabs[1]\nwait 0.5"));
  // One list serves all tabs, so these references stay valid across the switches and the offset is
  // read from the same place.
  ListView& list = *FindShown("ContentCollection").at(0)->Get<ContentCollection>()->list;
  const ScrollView& scroll = *list.scroll;
  list.ScrollTo(3);
  const float left = scroll.Offset().y;
  // Without a real offset here, the later comparison would hold even if nothing were remembered.
  ASSERT_GT(left, 0);
  ASSERT_TRUE(world.Play("tap redDotTabs[0]"));
  EXPECT_EQ(scroll.Offset().y, 0) << "each has a place of its own";
  ASSERT_TRUE(world.Play("wait 0.5\ntap redDotTabs[1]"));
  EXPECT_EQ(scroll.Offset().y, left);
}

/// Every tab's badge, its filter and what it claims mean the same entries.
TEST_F(CollectionTest, EveryTabIsEmptyAfterAllWasClaimed) {
  for (CollectionTab tab : collectionTabs) {
    // The groups are read once and serve both the comparison with the badge and the claim. Tabs
    // with nothing to claim take the same path, so claiming nothing must work too.
    const auto groups = GetCollection(tab);
    EXPECT_EQ(GetCollectionBadge(tab).Get(), CanClaimAny(groups));
    ClaimAllTab(tab, groups);
    EXPECT_FALSE(GetCollectionBadge(tab).Get()) << "tab " << static_cast<int>(tab);
  }
  EXPECT_FALSE(RedDotController::instance->collectionState.Get());
}
