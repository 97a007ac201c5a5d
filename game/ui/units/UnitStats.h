#pragma once
#include "game/data/StatEnums.h"
#include "game/meta/StatController.h"

/// What the unit screens list, in this order.
inline constexpr GroupStatType mainUnitStats[] = {
    GroupStatType::attack_power, GroupStatType::crit_rate, GroupStatType::crit_dmg, GroupStatType::hp_max,
    GroupStatType::defence,      GroupStatType::atk_spd,   GroupStatType::move_spd};

/// Whom a booster must serve to count for a unit.
inline const StatController::Targets unitBoosterTargets = {ApplyTargetType::all_ally, ApplyTargetType::all_ally_unit,
                                                           ApplyTargetType::use_unit};
