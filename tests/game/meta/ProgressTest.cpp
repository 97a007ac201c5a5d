/*
 * Checks what a player earns over time: missions, growth passes and treasures. The tests raise a
 * progress value through the controllers or directly in the models, then claim and compare both
 * the returned reward and the currency held. A refused claim shows up as an amount of 0 or an
 * empty Rewards, so many tests claim again to prove that nothing is paid twice. Missions can swap
 * the mission table for a few rows of their own, while passes and treasures run on the shipped
 * tables.
 */
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/GrowthPassConfig.h"
#include "game/data/ItemConfig.h"
#include "game/data/MissionConfig.h"
#include "game/meta/BuffController.h"
#include "game/meta/GameloopController.h"
#include "game/meta/GrowthPassController.h"
#include "game/meta/MissionController.h"
#include "game/meta/RewardController.h"
#include "game/meta/StageController.h"
#include "game/meta/TreasureController.h"
#include "game/meta/UserController.h"
#include "game/state/MissionModel.h"
#include "game/state/SummonModel.h"
#include "tests/game/meta/RulesTest.h"

namespace {

class Missions : public RulesTest {
 protected:
  /// In place of the shipped ones.
  void Use(const std::string& rows) {
    // A row with an empty index adds a further step to the mission above it, as the two-row tables
    // below do. Steps are used in order: play_count is what a claim needs, repeat_count how many
    // claims the step lasts, and -1 means that it never ends.
    player.tables.Read("MissionConfig",
                       "index,category_type,attributes.mission_type,attributes.play_count,attributes.repeat_count,"
                       "attributes.repeat_num,attributes.reward_item_ref,attributes.reward_item_value\n" +
                           rows);
    // The player has already started with the shipped rows, so the model has to go through its
    // loading step again after the table has changed.
    GetPlayerModel<MissionModel>().OnModelLoaded();
  }
  static void Count(MissionType type, int64_t much) { MissionController::UpdateProgress(type, much, false); }
};

using Passes = RulesTest;
using Treasures = RulesTest;

}  // namespace

TEST_F(Missions, AreClaimedOnceAndCountForThoseThatCountThem) {
  int64_t gold = Held(CurrencyType::gold);
  // The mission needs three clears. Two are refused with an amount of 0, and the third makes the
  // same call pay 6000.
  Count(MissionType::stage_clear, 2);
  EXPECT_EQ(MissionController::ClaimReward("daily_stage_clear", true).second, 0);
  Count(MissionType::stage_clear, 1);
  EXPECT_EQ(MissionController::ClaimReward("daily_stage_clear", true).second, 6000);
  EXPECT_EQ(MissionController::ClaimReward("daily_stage_clear", true).second, 0) << "pressed twice";
  EXPECT_EQ(Held(CurrencyType::gold), gold + 6000);
  // Three claims were tried but one succeeded, so the weekly mission that counts finished daily
  // ones stands at 1. A refused claim must not move it.
  EXPECT_EQ(GetPlayerModel<MissionModel>().GetItem("weekly_clear_daily_missions").GetProgress(), 1);
}

TEST_F(Missions, ThatHaveCountedAreSavedWithWhateverComesNext) {
  Count(MissionType::kill_monster, 3);
  // The missions are not saved here directly. Saving another model has to carry the pending count
  // along, and the restart then proves that it was really stored.
  GetPlayerModel<SummonModel>().Save();
  player.Start();
  EXPECT_EQ(GetPlayerModel<MissionModel>().GetItem("daily_kill_monster").GetProgress(), 3);
}

TEST_F(Missions, OfADayAreThereAgainTheNextDay) {
  for (int day = 0; day < 3; ++day) {
    // Moving the clock resets nothing by itself. Run has to come before the counting, or it would
    // wipe the day's fresh progress along with yesterday's claimed mission.
    GameloopController::Run();
    Count(MissionType::stage_clear, 3);
    EXPECT_EQ(MissionController::ClaimReward("daily_stage_clear", true).second, 6000) << "day " << day;
    PassDays(1);
  }
}

TEST_F(Missions, AStepTakesSeveralClaimsAndTheNextOneMayCountSomethingElse) {
  // Two claims at 10 monsters each for 1 gem, then endless claims at one boss each for 5 gems.
  Use("hunt,daily_mission,kill_monster,10,2,1,item_resource_gem,1\n,,kill_boss,1,-1,2,item_resource_gem,5\n");
  for (int i = 0; i < 2; ++i) {
    // 25 is more than the 10 needed, and the surplus of 15 is dropped with the claim. Were it
    // kept, the mission could be claimed again at once.
    Count(MissionType::kill_monster, 25);
    EXPECT_EQ(MissionController::ClaimReward("hunt", false).second, 1);
    EXPECT_FALSE(MissionController::CanClaimReward("hunt")) << "it counts from 0 again";
  }
  // Both claims of the first step are used up, so monsters no longer count and 25 more of them
  // leave the boss step at 0.
  Count(MissionType::kill_monster, 25);
  EXPECT_FALSE(MissionController::CanClaimReward("hunt"));
  for (int i = 0; i < 3; ++i) {
    Count(MissionType::kill_boss, 1);
    EXPECT_EQ(MissionController::ClaimReward("hunt", false).second, 5) << "without end";
  }
}

TEST_F(Missions, AnAchievementCountsFromTheBeginning) {
  Use("wins,achievement,stage_clear,10,1,1,item_resource_gem,1\n,,stage_clear,20,-1,2,item_resource_gem,2\n");
  std::vector<int64_t> claimedAt;
  for (int won = 1; won <= 75; ++won) {
    // The count is never set back by a claim, unlike that of a daily mission. The thresholds add
    // up instead: 10 for the first step, then 20 more each time, which gives 30, 50 and 70.
    Count(MissionType::stage_clear, 1);
    if (MissionController::ClaimReward("wins", false).second > 0) claimedAt.push_back(won);
  }
  EXPECT_EQ(claimedAt, (std::vector<int64_t>{10, 30, 50, 70}));
  // After the claim at 70 the next threshold is 70 + 20 = 90, although only 75 stages have been
  // won.
  EXPECT_EQ(MissionController::GetProgressMissionAchievement("wins"), 90);
}

TEST_F(Missions, AllAtOnceIncludesWhatTheClaimsThemselvesComplete) {
  for (const auto* row : GetConfig<MissionConfig>().GetConfigs(MissionCategoryType::daily_mission)) {
    const auto& step = row->attributes[0];
    // The mission for clearing all the others is left at 0 on purpose. It has to be completed by
    // the claims that ClaimAllRewards makes, and its reward must still be part of the same result.
    if (step.mission_type != MissionType::clear_all_daily_missions) Count(step.mission_type, step.require());
  }
  Subscriptions subs;
  bool canClaim = false;
  // The observer asks again at each notification, so canClaim also shows that claiming everything
  // notifies those who listen, such as a badge.
  MissionController::GetObservableNotifyClaimAll(MissionCategoryType::daily_mission).Subscribe(subs, [&] {
    canClaim = MissionController::CanClaimAllReward(MissionCategoryType::daily_mission);
  });
  EXPECT_TRUE(canClaim);
  int64_t gems = Held(CurrencyType::gem);
  Rewards rewards = MissionController::ClaimAllRewards(MissionCategoryType::daily_mission);
  EXPECT_EQ(*rewards.Find("item_resource_gem"), 5 + 15 + 40);
  EXPECT_EQ(Held(CurrencyType::gem), gems + 60);
  EXPECT_FALSE(canClaim);
  EXPECT_TRUE(MissionController::IsAllMissionComplete(MissionCategoryType::daily_mission));
}

TEST_F(Missions, AllAtOnceEndsHoweverMuchIsThere) {
  Use("wins,achievement,stage_clear,10,-1,1,item_resource_gem,1\n");
  // Close to the largest int64_t, and enough for 9 * 10^17 claims of 10 stages each. Adding
  // further thresholds must not overflow, and the loop must not run until the progress is used up.
  MissionController::SetProgress(MissionType::stage_clear, 9'000'000'000'000'000'000, false);
  // At 1 gem a claim, 100 gems mean that the call stopped after 100 claims. The rest stays
  // claimable for the next call.
  EXPECT_EQ(*MissionController::ClaimAllRewards(MissionCategoryType::achievement).Find("item_resource_gem"), 100);
  EXPECT_TRUE(MissionController::CanClaimAllReward(MissionCategoryType::achievement));
}

TEST_F(Passes, OpenWithThePlayersProgressAndTheirTicket) {
  const std::string pass = "pass_attendance";
  Subscriptions subs;
  bool free = false, paid = false;
  double progress = 0;
  GrowthPassController::GetObservableCanClaim(pass, 2, PassReward::free).Subscribe(subs, [&](bool can) { free = can; });
  GrowthPassController::GetObservableCanClaim(pass, 2, PassReward::paid).Subscribe(subs, [&](bool can) { paid = can; });
  GrowthPassController::GetProgress(pass, 2).Subscribe(subs, [&](double share) { progress = share; });
  EXPECT_FALSE(free || paid || progress > 0);
  // Slot 2 opens at two days logged in. Setting the model's value is enough to reach all three
  // observers, and the share of progress becomes exactly 1.
  GetPlayerModel<TimeModel>().dayLoggedInRx = 2;
  EXPECT_TRUE(free && progress == 1);
  EXPECT_FALSE(paid);
  // Progress alone does not open the paid side. The claim is refused until the ticket is held, and
  // the refusal does not use the slot up.
  EXPECT_EQ(GrowthPassController::Claim(pass, 2, PassReward::paid).second, 0);
  EXPECT_EQ(GrowthPassController::Claim(pass, 2, PassReward::free).second, 5000);
  EXPECT_EQ(GrowthPassController::Claim(pass, 2, PassReward::free).second, 0) << "pressed twice";
  EXPECT_FALSE(free);
  RewardController::Reward("item_attendance_pass_ticket", 1);
  EXPECT_TRUE(paid);

  // Further slots open at day 7. The free reward of slot 2 was taken before gold is read here, so
  // it is not part of the 85000.
  GetPlayerModel<TimeModel>().dayLoggedInRx = 7;
  int64_t gold = Held(CurrencyType::gold);
  EXPECT_TRUE(GrowthPassController::IsCanClaimAll(pass));
  EXPECT_EQ(*GrowthPassController::ClaimAll(pass).Find("item_resource_gold"), 40000 + 5000 + 40000);
  EXPECT_EQ(Held(CurrencyType::gold), gold + 85000);
  EXPECT_FALSE(GrowthPassController::IsCanClaimAll(pass));
  EXPECT_TRUE(GrowthPassController::ClaimAll(pass).empty());
}

TEST_F(Passes, TheStorysLastStageCountsWhenItIsWon) {
  const std::string pass = "pass_stage_part7";
  const int last = StageController::GetMaxLocation(PartType::mode_story);
  // Standing at the last stage is not the same as having won it, and no later location exists that
  // could show the win. A saved star has to count in its place.
  StageController::SetLocation(PartType::mode_story, last);
  Subscriptions subs;
  bool can = false;
  GrowthPassController::GetObservableCanClaim(pass, 25, PassReward::free).Subscribe(subs, [&](bool now) { can = now; });
  EXPECT_FALSE(can);
  StageController::SaveStageAchievementReward(PartType::mode_story, last, 0);
  EXPECT_TRUE(can);
}

TEST_F(Passes, AnAdvertAlsoOpensTheSecondRewardOfSomeSlots) {
  GetPlayerModel<TimeModel>().dayLoggedInRx = 5;
  // No ticket is held in this test, yet the paid side of slot 5 gives its 50, whereas slot 2 of
  // the same pass refuses without one.
  EXPECT_EQ(GrowthPassController::Claim("pass_attendance", 5, PassReward::paid).second, 50);
}

/// Every slot of every pass that ships can be had by someone who has reached everything.
TEST_F(Passes, AreOpenToTheEnd) {
  // Days logged in, summons and the story's location are raised together, so that a slot that
  // still stays shut points to its row in the table.
  GetPlayerModel<TimeModel>().dayLoggedInRx = 10000;
  GetPlayerModel<SummonModel>().countRx = 10'000'000;
  StageController::SetLocation(PartType::mode_story, 999999);
  for (const auto* pass : GetConfig<GrowthPassConfig>().GetConfigs())
    for (const auto* slot : pass->lAttributesOutput())
      EXPECT_TRUE(GrowthPassController::IsCanClaim(pass->index_type, slot->slot, PassReward::free))
          << pass->index_type << " " << slot->slot;
}

TEST_F(Treasures, WorkOnceTheirTierIsComplete) {
  const auto& tier = *TreasureController::GetBuffAttributeByItem("item_treasure_0101_1");
  const char* set = "treasure_hp_max";
  // Reads the first value in the map and gives 0 for an empty one, so it serves before and after
  // the set starts to work.
  auto bonus = [] {
    auto values = TreasureController::GetAllStatValue(TreasureApplyTargetType::unit);
    return values.empty() ? 0 : values.begin()->second;
  };
  RewardController::Reward(Rewards{{"item_treasure_0101_1", 1}, {"item_treasure_0101_2", 1}});
  // Two of the three treasures give a progress of 2/3, but no part of the bonus and no reward.
  EXPECT_NEAR(TreasureController::GetProgressBuffActivate(set), 2 / 3.0, 1e-6);
  EXPECT_EQ(bonus(), 0);
  EXPECT_TRUE(TreasureController::ClaimTreasureReward(tier).empty());
  RewardController::Reward("item_treasure_0101_3", 1);
  EXPECT_TRUE(TreasureController::IsBuffActivated(set));
  EXPECT_TRUE(TreasureController::IsBuffCollected(tier.page, tier.rankType));
  EXPECT_EQ(bonus(), 3);
  // The set applies to units, so nothing may appear among the values for towers.
  EXPECT_EQ(TreasureController::GetAllStatValue(TreasureApplyTargetType::tower).size(), 0u);
  // Despite its name the call returns the index of the buff that the item belongs to, not a yes or
  // no.
  EXPECT_EQ(
      TreasureController::IsBuffActivatedByItem(GetConfig<ItemConfig>().GetConfig("item_treasure_0101_3")->index_num),
      tier.buff_index_num);
  EXPECT_TRUE(TreasureController::AnyTreasureItemCollectionCanClaimReward());
  EXPECT_EQ(TreasureController::ClaimTreasureReward(tier), (Rewards{{"item_resource_gem", 20}}));
  EXPECT_TRUE(TreasureController::ClaimTreasureReward(tier).empty()) << "pressed twice";
  EXPECT_FALSE(TreasureController::AnyTreasureItemCollectionCanClaimReward());
  EXPECT_EQ(TreasureController::GetTotalTreasureItem(PartType::mode_story, 1, 1), 3);
  EXPECT_EQ(TreasureController::GetTotalTreasureItemCollected(PartType::mode_story, 1, 1), 3);
}

TEST_F(Treasures, AndBoostersRaiseWhatStagesPay) {
  EXPECT_EQ(UserController::GetFinalStageRewardValue(200), 200);
  const auto* set = GetConfig<TreasureBuffConfig>().GetConfig("treasure_rewards");
  // The first tier is completed item by item, as a tier with a gap would add nothing.
  for (const auto& slot : set->buffAttributes[0].items) RewardController::Reward(slot.item_ref, 1);
  double treasures = TreasureController::GetTotalStatValueNoNeedCollected(set->buffAttributes[0]);
  // Treasures add a percentage, and 200 * (100 + t) / 100 is 2 * (100 + t). With t = 10 the stage
  // pays 220.
  EXPECT_NEAR(UserController::GetFinalStageRewardValue(200), 2 * (100 + treasures), 1e-6);
  EXPECT_TRUE(BuffController::BuyBooster(103, 0));
  // The booster multiplies what the treasures have already raised, by at least 1.3: with t = 10
  // that is 286 or more.
  EXPECT_GT(UserController::GetFinalStageRewardValue(200), 2 * (100 + treasures) * 1.3 - 1e-6);
  // No resets are run here, so the booster has to end by the clock alone, while the treasures keep
  // their share.
  PassDays(1);
  EXPECT_NEAR(UserController::GetFinalStageRewardValue(200), 2 * (100 + treasures), 1e-6);
}
