#pragma once
#include <vector>

#include "engine/core/Task.h"
#include "game/data/Enums.h"

namespace LeaderboardController {

/// Stands for "no deck".
inline const std::vector<int> EMPTY_DECK(10);

/// Fetches what the backend knows of a board. False while the player is signed out, as he always is yet.
inline Task<bool> TryInitLeaderboard(LeaderboardType /*type*/) { co_return false; }

}  // namespace LeaderboardController
