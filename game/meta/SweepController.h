#pragma once
#include "game/app/Refusal.h"
#include "game/data/Enums.h"
#include "game/data/Rewards.h"

namespace SweepController {

/// He has the stars that it takes.
bool CanSweep(PartType part_type, int location);
Refusal WhyNotSweep(PartType part_type, int location, int ticketUse = 1);
/// The rewards of a stage without its battles, one for each ticket. Nothing without the stars or the tickets.
Rewards Reward(PartType part_type, int location, int ticketUse);

}  // namespace SweepController
