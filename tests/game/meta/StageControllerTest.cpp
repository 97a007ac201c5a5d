/*
 * Checks the rules about stages: their order, when they count as cleared, and what their stars,
 * chests, sweeps and points give. The tests set the player's progress or currencies directly, with
 * no battle fought, and then ask the controllers. Where a rule reports changes, the test
 * subscribes first and compares what it heard with what it can read. Several expected figures are
 * written out and belong to the loaded tables, so a change of those tables can break a test
 * although the rule still holds.
 */
#include "engine/base/Random.h"
#include "game/data/StageConfig.h"
#include "game/data/StageUtils.h"
#include "game/data/UnitEnemyConfig.h"
#include "game/meta/RandomBoxController.h"
#include "game/meta/RewardController.h"
#include "game/meta/StageController.h"
#include "game/meta/SweepController.h"
#include "game/state/GameModeEndlessModel.h"
#include "tests/game/meta/RulesTest.h"

namespace {
using Stages = RulesTest;
constexpr PartType story = PartType::mode_story, infinite = PartType::mode_infinite;
// A location reads as part, chapter and stage: 101001 is part 1, chapter 01, stage 001, and 102003
// is the third stage of the second chapter.
constexpr int firstStage = 101001;
}  // namespace

TEST_F(Stages, AreOneRoadThroughEveryMode) {
  for (PartType mode : {story, infinite, PartType::event_normal, PartType::event_frozen, PartType::mode_endless}) {
    SCOPED_TRACE(EnumName(mode));
    // The count starts at 1 because the total for a location includes the stage at that location:
    // the second stage must give 2.
    int location = StageController::GetFirstLocation(mode), count = 1;
    // Nothing comes before the first stage, so it is its own cleared location.
    EXPECT_EQ(StageController::GetClearedLocation(mode, location), location);
    while (auto next = StageController::TryGetNextStage(mode, location)) {
      ASSERT_EQ(StageController::GetClearedLocation(mode, *next), location);
      ASSERT_EQ(StageController::GetTotalStageCleared(mode, *next), ++count);
      location = *next;
    }
    EXPECT_EQ(location, StageController::GetMaxLocation(mode));
    EXPECT_EQ(static_cast<size_t>(count), StageController::GetStages(mode).size());
    // The way back from a stage's row must give the location and mode that it was found by.
    EXPECT_EQ(StageController::GetLocation(*StageController::GetStage(mode, location)),
              (std::pair(StageUtils::GetLocation(location), mode)));
  }
}

TEST_F(Stages, HaveNeighboursInTheirChapterAndBeyond) {
  // This is the last stage of part 1, so its next chapter lies in part 2, while the search within
  // the chapter finds nothing.
  int last = StageController::GetMaxLocation(story, 1);
  auto [part, chapter] = StageUtils::GetLocationPartChapter(last);
  EXPECT_TRUE(StageController::IsLastStageInChapter(story, last));
  EXPECT_EQ(StageController::TryGetNextStageInChapter(story, last), std::nullopt);
  EXPECT_EQ(StageController::TryGetPreviousStageInChapter(story, last),
            StageController::GetClearedLocation(story, last));
  EXPECT_EQ(StageController::TryGetNextChapter(story, part, chapter), 201001);
  EXPECT_EQ(StageController::TryGetPreviousChapter(story, 2, 1), StageUtils::GetLocation(part, chapter, 1));
  EXPECT_EQ(StageController::TryGetPreviousChapter(story, 1, 1), std::nullopt);
  // A location that isn't in the table has no next stage; the search doesn't fall back on the
  // nearest one.
  EXPECT_EQ(StageController::TryGetNextStage(story, 999), std::nullopt);
}

TEST_F(Stages, CountAsClearedOnceTheNextIsOpen) {
  // The location is the stage that is open, not the last one won. At 102003 the stages 102001 and
  // 102002 are behind the player, so chapter 2 counts two and chapter 3 none.
  StageController::SetLocation(story, 102003);
  EXPECT_TRUE(StageController::IsStageClear(story, 102002));
  EXPECT_FALSE(StageController::IsStageClear(story, 102003));
  EXPECT_TRUE(StageController::IsChapterClear(story, 101005));
  EXPECT_FALSE(StageController::IsChapterClear(story, 102001));
  EXPECT_EQ(StageController::GetCountStageCleared(story, 1, 2), 2);
  EXPECT_EQ(StageController::GetCountStageCleared(story, 1, 3), 0);
  EXPECT_EQ(StageController::GetCountStageCleared(story, 1), StageController::GetTotalStage(story, 1, 1) + 2);

  int last = StageController::GetMaxLocation(story);
  StageController::SetLocation(story, last);
  EXPECT_FALSE(StageController::IsStageClear(story, last));
  StageController::SaveStageAchievementReward(story, last, 0);
  EXPECT_TRUE(StageController::IsStageClear(story, last)) << "nothing comes after it, so a star tells";
  EXPECT_EQ(StageController::GetCountStageCleared(story, 7), StageController::GetTotalStage(story, 7));
}

TEST_F(Stages, KnowTheirMonsters) {
  EXPECT_TRUE(StageController::IsStageContainMonster(story, CharacterType::monster, firstStage, -1));
  EXPECT_FALSE(StageController::IsStageContainMonster(story, CharacterType::ally, firstStage, -1));
  int last = StageController::GetMaxLocation(story);
  const auto* boss = StageController::FindMonster(story, CharacterType::boss, last, -1);
  // The pointer is read below, so the test has to stop here if no boss was found.
  ASSERT_TRUE(boss);
  EXPECT_EQ(boss->character_type, CharacterType::boss);
}

TEST_F(Stages, NewStarsAreSeenAtOnce) {
  Subscriptions subs;
  // Starting at -1 shows that subscribing delivers the current total at once: it must turn to 0
  // before anything is saved.
  int stars = -1, signals = 0;
  StageController::GetTotalStarCollectedObservable(story, 1).Subscribe(subs, [&](int count) { stars = count; });
  StageController::GetNotifyChangedStar(story, 1, 1).Subscribe(subs, [&] { ++signals; });
  EXPECT_EQ(stars, 0);
  // The last argument names one star by its index and isn't a number of stars. Index 2 here and
  // index 0 in 102001 add one each, which makes 2 for part 1; the star in 201001 belongs to part
  // 2.
  StageController::SaveStageAchievementReward(story, firstStage, 2);
  StageController::SaveStageAchievementReward(story, 102001, 0);
  StageController::SaveStageAchievementReward(story, 201001, 0);
  EXPECT_EQ(stars, 2);
  EXPECT_EQ(signals, 2);
  EXPECT_EQ(StageController::GetTotalStarCollected(story, 1), 2);
  EXPECT_EQ(StageController::GetMaxStar(story, 1, 1), 3 * StageController::GetTotalStage(story, 1, 1));
  EXPECT_TRUE(StageController::IsStarCollected(story, firstStage, 2));
}

TEST_F(Stages, AChestAllowsTwoPicks) {
  RandomBoxController::Box box{RandomBoxLocationType::stage_bonus_reward, story, firstStage, "box_stage_part1"};
  EXPECT_NEAR(RandomBoxController::GetProbabilityRemainingItem(box, 1), 0.2, 1e-6);
  // The first pick costs nothing. Once a pick is saved, the same question answers with one sweep
  // ticket.
  EXPECT_EQ(RandomBoxController::GetCostStageBox(box).first, "none");
  EXPECT_FALSE(RandomBoxController::Draw(box)) << "it takes three stars";
  for (int star : {0, 1, 2}) StageController::SaveStageAchievementReward(story, firstStage, star);
  EXPECT_TRUE(RandomBoxController::Draw(box));
  // Drawing only chooses; saving the index is what uses up a pick and takes that item out of the
  // box.
  StageController::SaveStageBonusReward(story, firstStage, 0);
  EXPECT_FALSE(RandomBoxController::CanOpenStageBox(box, 0));
  EXPECT_TRUE(RandomBoxController::CanOpenStageBox(box, 5));
  // The item that was taken had a chance of 0.3, so the rest share 0.7 and each grows by the same
  // factor: 0.2 / 0.7 is about 0.286.
  EXPECT_NEAR(RandomBoxController::GetProbabilityRemainingItem(box, 1), 0.2 / 0.7, 1e-6);
  EXPECT_EQ(RandomBoxController::GetCostStageBox(box),
            (std::pair<std::string, int>("item_resource_stage_story_sweep_ticket", 1)));
  EXPECT_FALSE(StageController::IsStageBonusAchievementClaimed(story, firstStage));
  // The second saved pick closes the box, even for index 1, which nobody has taken.
  StageController::SaveStageBonusReward(story, firstStage, 5);
  EXPECT_FALSE(RandomBoxController::CanOpenStageBox(box, 1));
  EXPECT_TRUE(StageController::IsStageBonusAchievementClaimed(story, firstStage));
}

TEST_F(Stages, AChestsChancesAreThoseThatItShows) {
  RandomBoxController::Box box{RandomBoxLocationType::stage_bonus_reward, story, firstStage, "box_stage_part1"};
  for (int star : {0, 1, 2}) StageController::SaveStageAchievementReward(story, firstStage, star);
  StageController::SaveStageBonusReward(story, firstStage, 0);
  Chance().Seed(3);
  constexpr int draws = 5000;
  std::map<int, int> drawn;
  // No pick is saved in this loop, so all draws come from the same five remaining items.
  for (int i = 0; i < draws; ++i) ++drawn[RandomBoxController::Draw(box)->index];
  for (int i = 0; i < 6; ++i) {
    const double shown = i == 0 ? 0 : RandomBoxController::GetProbabilityRemainingItem(box, i);
    // The margin is four standard deviations at most: for a chance of 0.286 it is about 0.03. For
    // the item already taken it is 0, so a single draw of it fails the test.
    EXPECT_NEAR(drawn[i] / double{draws}, shown, 4 * std::sqrt(shown / draws)) << i;
  }
}

TEST_F(Stages, TheInfiniteBoxComesBack) {
  auto& model = GetPlayerModel<GameModeInfinityModel>();
  model.infiniteModeWaveClearRx = 9;
  EXPECT_FALSE(StageController::IsCanClaimInfiniteMode());
  model.infiniteModeWaveClearRx = 10;
  EXPECT_TRUE(StageController::IsCanClaimInfiniteMode());
  // Each round takes another index until the box counts as claimed. The limit of ten keeps a box
  // that never closes from hanging the test.
  for (int pick = 0; !StageController::IsInfiniteRewardClaimed(1, 1); ++pick) {
    ASSERT_LT(pick, 10);
    StageController::SaveChapterReward(infinite, 1, 1, pick);
  }
  StageController::ResetChapterRewardInfiniteMode(1, 1);
  // The reset empties the box but doesn't open it: the waves that earned the last claim don't
  // count again.
  EXPECT_FALSE(StageController::IsInfiniteRewardClaimed(1, 1) || StageController::IsCanClaimInfiniteMode());
}

TEST_F(Stages, SomeRewardsComeOnce) {
  Subscriptions subs;
  int claimed = 0;
  for (const auto& reward : StageController::GetBattleRewards(story, firstStage)) {
    StageController::GetObservableStageSpecialRewardClaimed(story, firstStage, reward.index)
        .Subscribe(subs, [&](bool isClaimed) { claimed += isClaimed; });
    bool isOnce = reward.rewardAtt->reward_condition_type == RewardConditionType::first_clear;
    // Subscribing may already have reported a state, so only what the two claims below report is
    // counted.
    claimed = 0;
    for (int i = 0; i < 2; ++i) StageController::ClaimStageSpecialReward(story, firstStage, reward);
    EXPECT_EQ(StageController::IsStageSpecialRewardClaimed(story, firstStage, reward.index), isOnce);
    EXPECT_EQ(claimed > 0, isOnce);
    // Without this the listener of one reward would go on adding to the count of the next.
    subs.Clear();
  }
  EXPECT_FALSE(StageController::GetSpecialRewardData(story, firstStage).empty());
  RewardController::Save();
  // Starting again reads the saved state, so the claimed rewards must have reached the disk.
  player.Start();
  EXPECT_FALSE(StageController::GetSpecialRewardData(story, firstStage).empty());
}

TEST_F(Stages, SweepsTakeTicketsAndGiveOneTimeRewardsOnce) {
  Give(CurrencyType::sweep_ticket, 4);
  EXPECT_TRUE(SweepController::Reward(story, firstStage, 3).empty()) << "it takes three stars";
  const int festival = StageController::GetFirstLocation(PartType::event_normal);
  EXPECT_TRUE(SweepController::Reward(PartType::event_normal, festival, 1).empty()) << "events are fought";
  for (int star : {0, 1, 2}) StageController::SaveStageAchievementReward(story, firstStage, star);
  int64_t gold = Held(CurrencyType::gold);
  // Three sweeps and then one use up the four tickets, which also shows that the two refused calls
  // above took none. The gem is a one-time reward, so only the first call may contain it.
  Rewards first = SweepController::Reward(story, firstStage, 3);
  Rewards second = SweepController::Reward(story, firstStage, 1);
  EXPECT_TRUE(SweepController::Reward(story, firstStage, 1).empty());
  EXPECT_EQ(Held(CurrencyType::sweep_ticket), 0);
  // The rewards returned are already in the player's hands; a caller that granted them again would
  // pay twice.
  EXPECT_EQ(Held(CurrencyType::gold), gold + *first.Find("item_resource_gold") + *second.Find("item_resource_gold"));
  EXPECT_TRUE(first.Contains("item_resource_gem"));
  EXPECT_FALSE(second.Contains("item_resource_gem"));
}

TEST_F(Stages, PointsOfTheEndlessModeAreWorthEveryStepReached) {
  Subscriptions subs;
  bool canClaim = false;
  int told = 0;
  StageController::GetObservableCanClaimScoreRewardEndlessMode().Subscribe(subs, [&](bool can) {
    canClaim = can;
    ++told;
  });
  EXPECT_TRUE(StageController::ClaimScoreRewardEndlessMode().empty());
  Give(CurrencyType::endless_wave_point, 600);
  EXPECT_TRUE(canClaim);
  // Subscribing and receiving points have reported too, so the count starts anew just before the
  // claim.
  told = 0;
  // One claim pays every step reached so far: 600 points cover two steps, worth 30 gems together.
  EXPECT_EQ(*StageController::ClaimScoreRewardEndlessMode().Find("item_resource_gem"), 30);
  EXPECT_FALSE(canClaim);
  EXPECT_EQ(told, 1) << "for two steps: whoever hears it asks the backend";
  EXPECT_EQ(StageController::GetRequirementScoreEndlessMode(), 1000);
  EXPECT_EQ(StageController::TryGetNextScoreRewardEndlessMode()->rank_receive_reward_max, 1600);

  Give(CurrencyType::endless_wave_point, 1'000'000);
  EXPECT_EQ(*StageController::ClaimScoreRewardEndlessMode().Find("item_resource_gem"), 120);
  EXPECT_FALSE(canClaim);
  EXPECT_FALSE(StageController::TryGetNextScoreRewardEndlessMode()) << "that was the last one";
  // The points are far above every step, but with no step left there is nothing more to claim.
  EXPECT_TRUE(StageController::ClaimScoreRewardEndlessMode().empty());
}
