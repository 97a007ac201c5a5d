#pragma once
#include <vector>

namespace LeaderboardController {

/// Stands for "no deck".
inline const std::vector<int> EMPTY_DECK(10);

}  // namespace LeaderboardController
