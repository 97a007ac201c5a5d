#pragma once
#include "engine/core/Observable.h"
#include "engine/core/Task.h"
#include "game/data/Rewards.h"

/// Presents that the house has put aside for this player.
namespace RemoteRewards {

/// There is one that this game can open.
inline Rx<bool> isWaitingRx;

struct Claimed {
  Rewards rewards;
  bool needsNewerGame = false;  // for another one, which waits on
  bool isComplete = true;       // else the backend hasn't handed one over
};

/// Sets `isWaitingRx`.
Task<> Look();
/// Grants them all and says what it was. Throws when the backend can't be asked; one that it doesn't hand over waits
/// on.
Task<Claimed> Claim();

}  // namespace RemoteRewards
