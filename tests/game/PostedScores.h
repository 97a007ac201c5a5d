/*
 * Answers in place of the server without waiting for anything: posted scores are kept in the order
 * they come, leaderboard info is empty, and both kinds of saving report success.
 */
#pragma once
#include <vector>

#include "game/services/ServerAPIController.h"

/// The player is signed in, and his scores arrive.
class PostedScores : public ServerAPIController {
 public:
  PostedScores() { userTokenRx = "token"; }
  // The board and the extra data are dropped, so the scores of all boards end up in one list.
  Task<ServerAPIResponseStatus> PostToLeaderboard(LeaderboardType, LeaderboardItemExtraData, int64_t score) override {
    scores.push_back(score);
    co_return ServerAPIResponseStatus::success;
  }
  Task<std::optional<LeaderboardInfo>> GetLeaderboardInfo(LeaderboardType) override { co_return std::nullopt; }
  Task<ServerAPIResponseStatus> UploadPlayerData(OrderedMap<std::string, std::string>) override {
    co_return ServerAPIResponseStatus::success;
  }
  Task<ServerAPIResponseStatus> SaveCurrency(OrderedMap<std::string, int64_t>) override {
    co_return ServerAPIResponseStatus::success;
  }
  std::vector<int64_t> scores;
};
