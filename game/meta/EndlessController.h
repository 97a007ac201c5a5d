#pragma once
#include <functional>

#include "engine/core/Event.h"
#include "engine/core/Observable.h"
#include "engine/core/Task.h"
#include "game/data/Enums.h"

/// When the endless mode starts over: its points by the calendar, its elements with the rounds of their leaderboards.
namespace EndlessController {

/// Nothing when that kind of reward starts over at another time.
void ResetRewardType(ModeEndlessRewardType rewardType, ResetType resetType);
/// Begins the element anew when its round is over; the old round's reward waits then.
Task<> ResetRankingIfRoundIdDifferent(ElementalType elementalType);
/// The same by the leaderboard, that of the infinite mode too. Then a score that didn't arrive there is posted.
Task<> FollowBoardRound(LeaderboardType board);
/// Does so for every leaderboard: after each sign-in, once the save is the one that stays, and when a week is over.
/// Without an answer it tries again, every minute.
Task<> FollowBoardRounds();
/// The same in a minute. Who plays on in a round that he hasn't met here would lose its reward, and a score that didn't
/// arrive is worth nothing once its round is over.
void FollowLater();
inline Event<> onRoundsFollowed;
/// Seconds until that kind of reward starts over; 0 unless it does so every day or week.
int64_t GetResetTime(ModeEndlessRewardType rewardType);
/// Calls a minute after each week, for what shows a round of the leaderboards: clocks differ a little.
void OnNextRound(Subscriptions& group, std::function<void()> f);

}  // namespace EndlessController
