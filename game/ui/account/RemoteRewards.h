#pragma once
#include "engine/core/Task.h"
#include "game/data/Rewards.h"

/// Presents that the house has put aside for this player.
namespace RemoteRewards {

/// Sets MenuController::IsRemoteRewardAvaiRx.
Task<> Look();
/// Grants them all and says what it was. Throws when the backend can't be asked; one that it doesn't hand over waits on.
Task<Rewards> Claim();

}  // namespace RemoteRewards
