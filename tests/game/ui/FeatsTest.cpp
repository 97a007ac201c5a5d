/*
 * Checks that the stars of the first story chapter turn into rewards once, on the achievement
 * panel as well as in the popup opened from the map. Each test sets the story location, hands out
 * stars directly through StageController and then presses the menu's buttons by script. The
 * outcome is read from the wallet, the claim records, the red dots and the items on show. The
 * scripts wait for a popup to come and go before the next press.
 */
#include "engine/app/Script.h"
#include "game/meta/StageController.h"
#include "game/state/CurrencyModel.h"
#include "game/ui/menu/RedDotController.h"
#include "tests/game/ui/MenuTest.h"

namespace {

constexpr PartType story = PartType::mode_story;

// Gives all three stars to the first stages of chapter 1-1. The loop's step counts a stage off
// only when star reaches 3, and at 0 the inner loop no longer runs, so CollectStars(7) saves 7 x 3
// = 21 stars. A chapter with fewer stages ends the loop sooner, and nobody is told.
void CollectStars(int stages) {
  for (int location : StageController::GetStages(story, 1, 1))
    for (int star = 0; star < 3 && stages > 0; ++star, stages -= star == 3)
      StageController::SaveStageAchievementReward(story, location, star);
}

}  // namespace

TEST_F(MenuTest, StarsOfAChapterPayOnce) {
  StageController::SetLocation(story, 101008);
  auto& wallet = GetPlayerModel<CurrencyModel>();
  const int64_t gems = wallet.Get(CurrencyType::gem);
  const auto& badge = RedDotController::instance->battleState;
  ASSERT_TRUE(world.Play("wait 0.5\ntap btnAchievement\nwait 0.3\nexpect txtStarProgress 0/10"));
  EXPECT_FALSE(badge.Get());
  // 21 stars are enough for the entries at 10 and 20 but not for the one at 30, which the next
  // presses rely on.
  CollectStars(7);
  ASSERT_TRUE(world.Play("wait 0.1\nexpect ItemStageRewardPresenter[1]/txtStarProgress 20/20"));
  EXPECT_TRUE(badge.Get());

  // The entry for 30 stars must pay nothing, and the first entry, pressed twice, must pay only
  // once. The sum below would show either mistake.
  ASSERT_TRUE(
      world.Play("tap ItemStageRewardPresenter[2]/btnClaim\nwait 0.3\n"  // takes 30 stars
                 "tap ItemStageRewardPresenter[0]/btnClaim x2\n"
                 "until PopupReceiveReward\nwait 0.5\nkey back\nwait 0.5"));
  EXPECT_EQ(wallet.Get(CurrencyType::gem), gems + 20);
  ASSERT_TRUE(
      world.Play("tap btnClaimAll\nuntil PopupReceiveReward\nwait 0.5\n"
                 "key back\nwait 0.5"));
  // The 20 gems of the single claim are in this sum, so claiming all added 40 and did not pay the
  // first entry again.
  EXPECT_EQ(wallet.Get(CurrencyType::gem), gems + 60);
  EXPECT_FALSE(RedDotController::instance->achievementState.Get());
  ASSERT_TRUE(world.Play("tap ItemChapterAchievementPresenter[0]/btnGo\nwait 0.3\nexpect txtPart Part 1"));
}

TEST_F(MenuTest, ChestsAreOpenedFromTheirListAndMissingStarsLeadToTheStage) {
  StageController::SetLocation(story, 101004);
  ASSERT_TRUE(world.Play(
      "wait 0.5\ntap btnAchievement\nwait 0.3\ntap contentAchievementAndTreasurePresenter/btnSelect[2]\nwait 0.3"));
  const auto& badge = RedDotController::instance->bonusChestState;
  EXPECT_FALSE(badge.Get());
  // One full stage is enough for the badge, and it is 101001, whose chest is opened next.
  CollectStars(1);
  EXPECT_TRUE(badge.Get());
  ASSERT_TRUE(
      world.Play("tap Item3StarStagePresenter[0]\nuntil PopupBoxSelection\nwait 0.5\ntap ItemBoxPresenter[0]/btnOpen\n"
                 "wait 1\ntap PopupBoxSelection/lCloseBtn\nwait 0.5"));
  EXPECT_EQ(StageController::GetStageBonusReward(story, 101001).size(), 1u);

  ASSERT_TRUE(world.Play("tap dropFilter\nwait 0.1\ntap DropOption[1]\nwait 0.2"));
  EXPECT_EQ(FindShown("Item3StarStagePresenter").size(), 1u);
  ASSERT_TRUE(
      world.Play("tap dropFilter\nwait 0.1\ntap DropOption[2]\nwait 0.2\n"
                 "tap Item3StarStagePresenter[0]\nwait 0.5\nexpect localizedStage Stage 2"));
}

TEST_F(MenuTest, ABoxOfAChapterComesOpenAndOnce) {
  StageController::SetLocation(story, 101008);
  auto& feats = StageController::GetPartAttribute(story, 1, 1)->chapterAchievements;
  // The reward is switched to a box in the configuration itself, before stars are collected or the
  // panel is opened. Index 1 is the entry that is pressed and asked about below.
  auto& box = const_cast<StagePartConfigItem::ChapterAchievementAttribute&>(feats[1]);
  box.chapter_achieve_reward_payment_type = AchieveAdditionalRewardPaymentType::select_box;
  box.chapter_achieve_reward_item_ref = "box_stage_part1";
  CollectStars(7);
  const auto& badge = RedDotController::instance->achievementStoryModeNotify;
  ASSERT_TRUE(
      world.Play("wait 0.5\ntap btnAchievement\nwait 0.3\ntap btnClaimAll\nuntil PopupReceiveReward\nwait 0.5\nkey "
                 "back\nwait 0.5"));
  EXPECT_TRUE(badge.Get()) << "boxes are opened by themselves";
  const auto purse = GetPlayerModel<CurrencyModel>().GetDicCurrency();
  ASSERT_TRUE(
      world.Play("tap ContentAchievementPresenter/ItemStageRewardPresenter[1]/btnClaim x2\nuntil PopupBoxSelection\n"
                 "wait 0.5\nexpect localizedStage Chapter 1"));
  // The entry is pressed twice, yet the selection must hold the boxes of a single claim.
  EXPECT_EQ(FindShown("ItemBoxPresenter").size(), 2u);
  EXPECT_NE(GetPlayerModel<CurrencyModel>().GetDicCurrency(), purse);
  EXPECT_TRUE(StageController::IsChapterAchievementClaimed(story, 1, 1, 1));
  EXPECT_FALSE(badge.Get());
}

TEST_F(MenuTest, TheStripOnTheMapSaysHowManyStarsAChestTakes) {
  StageController::SetLocation(story, 101008);
  // 15 stars lie between the first two entries: the one at 10 can be claimed, the one at 20 reads
  // 15/20.
  CollectStars(5);
  ASSERT_TRUE(
      world.Play("wait 0.5\ntap btnDetails\nuntil PopupChapterAchievement\nwait 0.5\n"
                 "expect PopupChapterAchievement/ItemStageRewardPresenter[1]/txtStarProgress 15/20\n"
                 "tap PopupChapterAchievement/ItemStageRewardPresenter[0]/btnClaim\nuntil PopupReceiveReward\n"
                 "wait 0.5\nkey back\nwait 0.5"));
  const auto claimed = FindShown("imgClaimed");
  EXPECT_EQ(claimed.size(), 2u) << "there and on the strip";
}
