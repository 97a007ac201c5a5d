#pragma once
#include "backend/Backend.h"
#include "backend/BadWords.h"
#include "backend/Ranking.h"

namespace backend {

/// The boards. They run in rounds of a week, which begin on Monday at midnight, as the game's weeks do. A player's best
/// score of a round counts; of equal ones the earlier is the better.
class Leaderboards : public Department {
 public:
  static constexpr int64_t count = 6;  // they are called 1 to 6
  Leaderboards(Database& db, const BackendSettings& settings);
  void TidyUp(int64_t now) override;

 private:
  Json Info(const Call& call);
  Json Save(const Call& call);
  Json SaveExtra(const Call& call);
  Json Get(const Call& call);
  Json Range(const Call& call);
  /// Null without a record.
  Json OwnRecord(const Call& call, int64_t board, int64_t round);
  /// What others see of the player.
  std::string Extra(const Call& call) const;
  int64_t ForgetOldest(int64_t round);
  Action OnBoard(Json (Leaderboards::*answer)(const Call&));

  Ranking ranking_;
  BadWords badWords_;
  int64_t tidied_ = 0;  // the round in which nothing was left to forget
};

}  // namespace backend
