#pragma once
#include <utility>
#include <vector>

#include "engine/core/Observable.h"
#include "engine/core/Task.h"
#include "game/data/Rewards.h"
#include "game/services/LeaderboardData.h"
#include "game/state/LeaderboardModel.h"

/// The player on the leaderboards: his score there and what is remembered of it here. Nothing happens while he is
/// signed out. A backend that can't be reached ends a task with its error.
namespace LeaderboardController {

// Scores of endless battles hold two numbers, so that waves count before points.
inline constexpr int64_t NUMBER_SPER_SCORE = 1'000'000'000;
constexpr int64_t ConvertValtoScore(int wave, int point) { return wave * NUMBER_SPER_SCORE + point; }
constexpr std::pair<int, int> ConvertScoreToVal(int64_t score) {
  return {static_cast<int>(score / NUMBER_SPER_SCORE), static_cast<int>(score % NUMBER_SPER_SCORE)};
}

/// All that the backend keeps.
inline constexpr LeaderboardType boards[] = {LeaderboardType::endless_mode_wind,  LeaderboardType::stage_ranking,
                                             LeaderboardType::endless_mode,       LeaderboardType::endless_mode_fire,
                                             LeaderboardType::endless_mode_water, LeaderboardType::infinite_mode};

LeaderboardModel::LeaderboardModelItem& GetMyLeaderboardLocal(LeaderboardType type);
/// A worse score changes nothing. Rank 0 is unknown.
void SetMyLeaderboardLocal(LeaderboardType type, int myRank, int64_t myPoint, std::vector<int> decks = EMPTY_DECK);

/// The units of a deck as it was posted; 0 where there was none, or one that isn't known here.
std::vector<int> GetDecks(const LeaderboardItemExtraData& data);

/// Remembers a score and posts it, then learns the rank that it gave. Without an answer it is posted later.
Task<> SetMyLeaderboard(LeaderboardType type, int64_t point, std::vector<int> decks = EMPTY_DECK);
/// Posts the best one when the backend may lack it.
Task<> PostWhatIsDue(LeaderboardType type);
/// True when it was accepted.
Task<bool> SetMyLeaderboardSever(LeaderboardType type, int64_t myPoint, std::vector<int> decks = EMPTY_DECK);
/// Posts every score that is remembered here, without a deck: after a login from a ranking.
Task<> SetLocalToServer();

/// Nothing without an answer.
Task<std::optional<LeaderboardInfo>> GetLeaderboardInfo(LeaderboardType type);
/// Nothing for a player without a score. -1 is the current round.
Task<std::optional<LeaderboardPlayerData>> GetMyRanking(LeaderboardType type, int customRound = -1);
/// The first fifty, and the player. Throws while he is signed out.
Task<std::optional<LeaderboardRangeData>> GetLeaderboardFromServer(LeaderboardType type);

// A round's reward waits until the next round has begun, and on until he takes it or another one comes.
/// True when this was the first time that he meets the board: then nothing waits.
Task<bool> TryInitLeaderboard(LeaderboardType type);
/// Whose reward waits now that `over` has ended: an earlier one's when he stayed away from that. -1 is none.
Task<int> GetRoundThatWaits(LeaderboardType type, int over);
Task<bool> CanClaimReward(LeaderboardType lbType);
/// What the ranks from one to another earn. Some count without standing in the list.
struct RankBand {
  int first = 0, last = 0;
  bool isListed = true;
  Rewards rewards;
};
std::vector<RankBand> GetRankBands(LeaderboardType type);
struct WaitingReward {
  int currentRound = 0;
  RankBand band;
};
/// Nothing when none waits.
Task<std::optional<WaitingReward>> GetWaitingReward(LeaderboardType type);
/// Gives what it was.
void ClaimReward(LeaderboardType type, int currentRound, const Rewards& rewards);

Task<> ChangeNickNameSever();
Task<bool> UpdateNicknameLeaderBoard(LeaderboardType leaderboard);
/// Tells after a change of name.
Rx<bool>& notifyChangeNameServer();

}  // namespace LeaderboardController
