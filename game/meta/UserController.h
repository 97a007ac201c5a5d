#pragma once
#include <functional>

#include "engine/core/Observable.h"

namespace UserController {

/// What a stage really pays: the amount with the bonuses of treasures and of the boosters that run. Not rounded:
/// whoever grants or shows it takes the nearest whole number.
double GetFinalStageRewardValue(double stage_clear_reward_value);
/// Calls when that has changed, for what shows it: a booster may run out.
void OnStageRewardsChange(Subscriptions& group, std::function<void()> f);

}  // namespace UserController
