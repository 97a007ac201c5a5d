#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/DateTime.h"
#include "engine/base/JsonRecord.h"
#include "game/data/Enums.h"

// What the backend says of leaderboards. They run in rounds.

inline const std::vector<int> EMPTY_DECK(10);

struct LeaderboardInfo {
  int round = 0;
  int64_t start_time = 0, end_time = 0;  // seconds since 1970
  JSON_FIELDS(round, start_time, end_time)

  DateTime StartTime() const { return DateTime::Unix(start_time); }
  DateTime EndTime() const { return DateTime::Unix(end_time); }
};

/// What others see of a player beside his score.
struct LeaderboardItemExtraData {
  std::string n;  // name
  std::string c;  // currency of his store
  std::string d;  // deck: the codes of its units with "_" between them
  JSON_FIELDS(n, c, d)
};

struct LeaderboardPlayerData {
  int rank = 0;
  int64_t score = 0;
  LeaderboardItemExtraData ExtraData;
};

struct LeaderboardRangeData {
  std::vector<LeaderboardPlayerData> rank_list;
  std::optional<LeaderboardPlayerData> rank_info;  // his own
};

namespace LeaderBoardTypeExt {
LeaderboardType ToLeaderboardType(ElementalType element);
bool IsEndlessMode(LeaderboardType type);
}  // namespace LeaderBoardTypeExt
