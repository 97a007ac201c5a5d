/*
 * Repeats a stage for tickets without a battle. A request is checked for stars and tickets, the
 * tickets are charged, and then each reward of the stage is rolled once per ticket and added up by
 * item. The sum is granted in one go, reported and returned to the caller.
 */
#include "game/meta/SweepController.h"

#include <cmath>

#include "engine/base/Random.h"
#include "game/base/StaticUtilsMath.h"
#include "game/data/ItemTypeExtensions.h"
#include "game/data/RewardTypeExtensions.h"
#include "game/meta/ItemController.h"
#include "game/meta/RewardController.h"
#include "game/meta/StageController.h"
#include "game/meta/UserController.h"
#include "game/services/CloudServicesController.h"
#include "game/state/PlayerModel.h"
#include "game/state/StatisticModel.h"

namespace {

const std::string& Ticket() { return CurrencyTypeExtension::ToItemIndex(CurrencyType::sweep_ticket); }

/// What one ticket gives of it, by chance.
int64_t Roll(const StageChapterConfigItem::RewardAttribute& reward, int64_t amount) {
  // The first roll decides the plain amount. A special reward that is won ends here, without the
  // extras for sweeping.
  int roll = Chance().NextInt(0, 100);
  bool isWon = roll < reward.reward_rate;
  if (isWon && RewardConditionTypeExt::IsSpecialReward(reward.reward_condition_type)) return amount;
  int64_t won = isWon ? amount : 0;
  // Raises a win by a percentage and drops the fraction: 10 with 25 percent gives 12.
  if (reward.reward_sweep_type == RewardSweepType::sweep_apply_amount_per && isWon)
    won += amount * reward.reward_sweep_value / 100;
  // A second roll, independent of the first, so an amount of 10 can come to 0, 10 or 20.
  if (reward.reward_sweep_type == RewardSweepType::sweep_apply_rate_per &&
      Chance().NextInt(0, 100) < reward.reward_sweep_value)
    won += amount;
  return won;
}

}  // namespace

bool SweepController::CanSweep(PartType part_type, int location) {
  const auto* stage = StageController::GetChapterAttribute(part_type, location);
  return stage && stage->CanSweep() &&
         StageController::GetTotalStarCollectedInStage(part_type, location) >= stage->sweep_star_count;
}

// Missing stars are reported before missing tickets. An unknown stage or a count below 1 is
// refused without a text.
Refusal SweepController::WhyNotSweep(PartType part_type, int location, int ticketUse) {
  const auto* stage = StageController::GetChapterAttribute(part_type, location);
  if (ticketUse < 1 || !stage) return Refusal::Silent();
  if (!CanSweep(part_type, location)) return {"ui_text_star_requirement_to_sweep_stage", {stage->sweep_star_count}};
  return ItemController::WhyNotPay(Ticket(), ticketUse);
}

Rewards SweepController::Reward(PartType part_type, int location, int ticketUse) {
  if (WhyNotSweep(part_type, location, ticketUse)) return {};
  ItemController::Cost(Ticket(), ticketUse, "");
  GetPlayerModel<StatisticModel>().sweepUsedCountRx += ticketUse;

  Rewards rewards;
  int stars = StageController::GetTotalStarCollectedInStage(part_type, location);
  for (const auto& reward : StageController::GetBattleRewards(part_type, location)) {
    const auto& row = *reward.rewardAtt;
    // Of the rewards by stars, only the row for exactly the present number counts; with 2 stars
    // the row for 1 gives nothing.
    if (row.reward_condition_type == RewardConditionType::stage_star_collected_stack &&
        row.reward_condition_value != stars)
      continue;
    bool isSpecial = RewardConditionTypeExt::IsSpecialReward(row.reward_condition_type);
    double value = row.reward_item_value;
    if (RewardConditionTypeExt::IsNormalReward(row.reward_condition_type))
      value = std::round(UserController::GetFinalStageRewardValue(value));
    for (int i = 0; i < ticketUse; ++i) {
      // Asked before each roll, because a win with an earlier ticket may have claimed it below.
      if (isSpecial && StageController::IsStageSpecialRewardClaimed(part_type, location, reward.index)) break;
      int64_t won = Roll(row, StaticUtils::ToWhole(value));
      // Skipped so that the result has no rows with 0, and nothing is claimed without a win.
      if (won == 0) continue;
      rewards[row.reward_item_ref] += won;
      StageController::ClaimStageSpecialReward(part_type, location, reward);
    }
  }
  RewardController::Reward(rewards);
  GetPlayerModel<StatisticModel>().Save();
  const int stage = StageController::GetTotalStageCleared(part_type, location);
  CloudServicesController::LogGains(
      rewards, {.resource_result = "Sweep", .reason = "Sweep", .reason_detail = std::to_string(stage)});
  return rewards;
}
