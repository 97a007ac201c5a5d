#pragma once
#include "game/data/Enums.h"
#include "game/state/BasePlayerModel.h"

/// The player's own standing on each leaderboard.
class LeaderboardModel : public BasePlayerModel {
 public:
  struct LeaderboardModelItem {
    static constexpr int ModelVersion = 7;
    void ReadOrWrite(IFileStream& stream, int version);

    void ResetProgress();

    LeaderboardType type = LeaderboardType::endless_mode_wind;
    Rx<int> myRankRx, lastRankRx;  // 0 is none
    Rx<int64_t> myPointRxV2;       // the best score
    std::vector<int> decks;        // that made it
    bool isPostDue = false;        // the backend hasn't said that it has it
    int roundRewardId = -1;        // the round whose reward waits
    bool isShowRankChanged = true;

    Rx<int> targetLeaderboardIdRx{-1};  // the round that the score belongs to; only of the infinite mode
    Rx<int> myPointRx;                  // only kept in the file
  };

  int ModelVersion() const override { return 1; }
  void ReadOrWrite(IFileStream& stream, int version) override;

  /// A leaderboard without a record gets an empty one.
  LeaderboardModelItem& GetItem(LeaderboardType leaderboardType);

  std::deque<LeaderboardModelItem> lbRank;
};
