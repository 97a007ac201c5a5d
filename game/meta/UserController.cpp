/*
 * Works out what a stage pays from two percentages, one of treasures and one of the player's
 * boosters. Bonuses add up within each, then the two multiply the amount. A timer compares the
 * result over time to notice changes.
 */
#include "game/meta/UserController.h"

#include "engine/core/Clock.h"
#include "game/data/BuffShopConfig.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/StatContentDetailConfig.h"
#include "game/data/StatEnums.h"
#include "game/data/StatTypeExtensions.h"
#include "game/meta/BuffController.h"
#include "game/meta/TreasureController.h"
#include "game/state/BuffModel.h"
#include "game/state/PlayerModel.h"

namespace {

/// Percent that a running booster adds to what stages pay.
double ClearRewardOf(const BuffShopConfigItem& booster) {
  const auto& running = GetPlayerModel<BuffModel>().GetBuff(booster.index_num);
  // The running booster's group picks the option, and its level picks the stats within it.
  const auto& option = booster.GetAttribute(running.groupIndexRx.Get());
  if (option.apply_target != ApplyTargetType::user) return 0;
  double sum = 0;
  for (const auto& [type, value] : option.GetStats(running.levelRx.Get()))
    if (GroupStatTypeExtension::ToGroupStatType(type) == GroupStatType::clear_reward_inc &&
        GroupStatTypeExtension::IsFromGroupInc(type))
      sum += value;
  return sum;
}

}  // namespace

double UserController::GetFinalStageRewardValue(double stage_clear_reward_value) {
  const auto* row = GetConfig<StatContentDetailConfig>().GetConfig("stat_clear_reward_inc_per");
  if (!row) throw Error("StatContentDetailConfig has no stat_clear_reward_inc_per");
  // Treasures start at 100, which leaves the amount as it is; the player's share starts at the
  // row's basic value. With a basic value of 100, treasures of 20 and a booster of 50, an amount
  // of 200 becomes 240, then 360.
  double treasures = 100, player = row->basic_stat_type_value;
  if (row->content_type == ContentType::treasure)
    for (const auto& [type, value] :
         TreasureController::GetStatValue(row->contents_stat_value_ref, TreasureApplyTargetType::tower))
      treasures += value;
  for (const auto* booster : GetConfig<BuffShopConfig>().GetConfigs(BuffType::buy_buff_adshop))
    if (!BuffController::IsExpired(booster->index_num)) player += ClearRewardOf(*booster);
  return treasures * stage_clear_reward_value / 100 * player / 100;
}

void UserController::OnStageRewardsChange(Subscriptions& group, std::function<void()> f) {
  // The payout is proportional to the amount, so a probe of 1 stands for any amount. The first
  // value is taken here, so `f` runs only after a later change.
  Interval(group, 1, [f = std::move(f), shown = GetFinalStageRewardValue(1)]() mutable {
    const double now = GetFinalStageRewardValue(1);
    if (now == shown) return;
    shown = now;
    f();
  });
}
