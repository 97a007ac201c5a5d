#pragma once
#include <map>
#include <mutex>
#include <set>
#include <vector>

#include "backend/Database.h"

namespace backend {

struct Place {
  int64_t score = 0, early = 0, account = 0;  // the greater is the better one, in this order
};

/// Tells a place's rank in the same short time on boards of any size: it remembers every thousandth place and counts
/// only those between. The first thousand ranks are always exact, deeper ones as fresh as what is remembered.
class Ranking {
 public:
  explicit Ranking(Database& db) : db_(db) {}

  int64_t Rank(int64_t board, int64_t round, const Place& place, bool isCurrent);
  /// Somebody has another score there.
  void Changed(int64_t board);
  /// Looks again, when there is something new. Takes a while on a large board, in short steps.
  void Renew(int64_t board, int64_t round);

 private:
  using Round = std::pair<int64_t, int64_t>;  // and its board
  static constexpr int64_t step = 1000;
  void Survey(const Round& round);

  Database& db_;
  std::mutex mutex_;
  std::map<Round, std::vector<Place>> marks_;  // the best first
  std::set<int64_t> changed_;
  std::map<int64_t, int64_t> restUntil_;  // ms of a steady clock, by board: surveys take a small share of the time
};

}  // namespace backend
