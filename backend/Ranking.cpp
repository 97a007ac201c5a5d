/*
 * Finds a rank by counting from the nearest better place that is remembered, not from the top.
 * Survey reads these marks from the database, Renew decides when a board is due for that again,
 * and Rank adds the marks to a short count. mutex_ guards the shared maps and is released before
 * queries run, so a slow one holds nobody up.
 */
#include "backend/Ranking.h"

#include <algorithm>
#include <chrono>
#include <tuple>

namespace backend {

namespace {

// A survey of 300 ms is followed by 6 s of rest. After that, a board without news waits up to ten
// more minutes.
constexpr int64_t restFactor = 20, longestRest = 600'000;

int64_t Now() {
  using namespace std::chrono;
  return duration_cast<milliseconds>(steady_clock::now().time_since_epoch()).count();
}

auto Order(const Place& place) { return std::tie(place.score, place.early, place.account); }

}  // namespace

int64_t Ranking::Rank(int64_t board, int64_t round, const Place& place, bool isCurrent) {
  // The round comes first, so the list that Renew drops from the front belongs to the lowest
  // round.
  const Round key{round, board};
  bool isKnown = true;
  if (!isCurrent) {
    std::lock_guard lock(mutex_);
    isKnown = marks_.contains(key);
  }
  if (!isKnown) Survey(key);  // nothing changes there any more

  Place above{INT64_MAX, 0, 0};
  int64_t rank = 1;
  {
    std::lock_guard lock(mutex_);
    const std::vector<Place>& marks = marks_[key];
    const auto next =
        std::ranges::partition_point(marks, [&](const Place& mark) { return Order(mark) > Order(place); });
    if (next != marks.begin()) {
      above = next[-1];
      // The count below includes the mark itself, hence the -1: for place 2345 two marks are
      // better, so 1 + 2000 - 1, and ranks 2000 to 2344 add 345.
      rank += (next - marks.begin()) * step - 1;
    }
  }
  // "between" tells the database how few they are; a comparison of rows doesn't.
  const auto between = db_.Run(
      "select count(*) from score where board=$1 and round=$2 and score between $3 and $6"
      " and (score, early, account)>($3, $4, $5) and (score, early, account)<=($6, $7, $8)",
      {board, round, place.score, place.early, place.account, above.score, above.early, above.account});
  return rank + between.Int(0, 0);
}

void Ranking::Changed(int64_t board) {
  std::lock_guard lock(mutex_);
  changed_.insert(board);
}

/// Other copies of the backend take scores too, so it looks now and then in any case.
void Ranking::Renew(int64_t board, int64_t round) {
  {
    std::lock_guard lock(mutex_);
    const int64_t wait = restUntil_[board] - Now();
    if (wait > 0 || (wait > -longestRest && restUntil_[board] != 0 && !changed_.contains(board))) return;
    // Erased before the survey, so a score that arrives during it counts as news for the next one.
    changed_.erase(board);
    while (marks_.size() > 100) marks_.erase(marks_.begin());
  }
  const int64_t began = Now();
  Survey({round, board});
  std::lock_guard lock(mutex_);
  restUntil_[board] = Now() + (Now() - began) * restFactor;
}

void Ranking::Survey(const Round& round) {
  std::vector<Place> marks;
  for (Place last{INT64_MAX, 0, 0};;) {
    const auto next = db_.Run(
        "select score, early, account from score where board=$1 and round=$2 and (score, early, account)<($3, $4, $5)"
        " order by score desc, early desc, account desc limit 1 offset $6",
        {round.second, round.first, last.score, last.early, last.account, step - 1});
    // Fewer than a thousand places are left: 2500 rows give two marks.
    if (!next) break;
    marks.push_back(last = {next.Int(0, 0), next.Int(0, 1), next.Int(0, 2)});
  }
  std::lock_guard lock(mutex_);
  marks_[round] = std::move(marks);
}

}  // namespace backend
