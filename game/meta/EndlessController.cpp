#include "game/meta/EndlessController.h"

#include "engine/base/Log.h"
#include "engine/base/Raised.h"
#include "engine/core/Clock.h"
#include "game/base/StaticUtilsTime.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ModeEndlessRewardConfig.h"
#include "game/meta/LeaderboardController.h"
#include "game/meta/RewardController.h"
#include "game/meta/TimeController.h"
#include "game/services/ServerAPIController.h"
#include "game/state/CurrencyModel.h"
#include "game/state/GameModeEndlessModel.h"
#include "game/state/PlayerModelManager.h"
#include "game/state/SettingModel.h"
#include "game/state/TimeModel.h"

namespace {

/// What is remembered of a leaderboard whose round is over. The next rank there is news.
void Reset(LeaderboardModel::LeaderboardModelItem& mine) {
  mine.ResetProgress();
  mine.isShowRankChanged = false;
}

/// That, and what was reached with the element.
void Reset(ElementalType element) {
  Reset(LeaderboardController::GetMyLeaderboardLocal(LeaderBoardTypeExt::ToLeaderboardType(element)));
  GetPlayerModel<GameModeEndlessModel>().GetWaveProgression(element).ResetProgress();
}

void ResetRanking() {
  for (const auto& [element, progress] : GetPlayerModel<GameModeEndlessModel>().dicPlayProgress) Reset(element);
  Reset(LeaderboardController::GetMyLeaderboardLocal(LeaderboardType::infinite_mode));
  GetPlayerModel<LeaderboardModel>().Save();
}

/// Whether the week's reset has begun that round here already: what was reached since then belongs to it.
bool HasBegun(const LeaderboardInfo& info) {
  const auto* row = GetConfig<ModeEndlessRewardConfig>().GetConfig(ModeEndlessRewardType::ranking_reward);
  constexpr int64_t hour = 3600;  // clocks differ a little
  return row && row->reset_type == ResetType::weekly &&
         std::abs(GetPlayerModel<TimeModel>().nextWeekReset - info.EndTime()) < hour;
}

/// What is left of his score belongs to the round that runs now. Saves.
void Enter(LeaderboardModel::LeaderboardModelItem& mine, int roundThatWaits) {
  mine.isPostDue = mine.myPointRxV2.Get() > 0;  // perhaps it came while the old round still ran there
  mine.roundRewardId = roundThatWaits;
  GetPlayerModel<LeaderboardModel>().Save();
}

/// Its best wave is for good: only what is remembered of the leaderboard follows the rounds.
Task<> FollowInfiniteModeRound() {
  constexpr auto board = LeaderboardType::infinite_mode;
  auto info = co_await LeaderboardController::GetLeaderboardInfo(board);
  auto& mine = LeaderboardController::GetMyLeaderboardLocal(board);
  const int last = mine.targetLeaderboardIdRx.Get();
  if (!info || info->round == last) co_return;
  const int waiting = co_await LeaderboardController::GetRoundThatWaits(board, last);
  if (mine.targetLeaderboardIdRx.Get() != last) co_return;  // somebody else was quicker
  if (last != -1 && !HasBegun(*info)) Reset(mine);
  mine.targetLeaderboardIdRx = info->round;
  Enter(mine, waiting);
}

bool isFollowingLater = false;

Task<> FollowInAMinute() {
  {
    const Raised later(isFollowingLater);
    co_await Seconds(60);
  }
  // While he chooses between two saves nothing of this one is posted: it follows once he has.
  if (!PlayerModelManager::instance->AreUploadsHeld()) co_await EndlessController::FollowBoardRounds();
}

}  // namespace

void EndlessController::ResetRewardType(ModeEndlessRewardType rewardType, ResetType resetType) {
  const auto* row = GetConfig<ModeEndlessRewardConfig>().GetConfig(rewardType);
  if (!row || row->reset_type != resetType) return;
  bool isRanking = rewardType == ModeEndlessRewardType::ranking_reward;
  if (isRanking)
    ResetRanking();
  else if (rewardType == ModeEndlessRewardType::score_point)
    GetPlayerModel<GameModeEndlessModel>().ResetScorePoint();
  else
    return;
  GetPlayerModel<CurrencyModel>().Set(CurrencyType::endless_wave_point, 0);
  GetPlayerModel<GameModeEndlessModel>().Save();
  GetPlayerModel<CurrencyModel>().Save();
  if (isRanking) FollowBoardRounds().Detach();
}

Task<> EndlessController::ResetRankingIfRoundIdDifferent(ElementalType elementalType) {
  LeaderboardType board = LeaderBoardTypeExt::ToLeaderboardType(elementalType);
  auto info = co_await LeaderboardController::GetLeaderboardInfo(board);
  auto& progress = GetPlayerModel<GameModeEndlessModel>().GetWaveProgression(elementalType);
  const int last = progress.lastRoundReset;
  if (!info || info->round == last) co_return;
  const int waiting = co_await LeaderboardController::GetRoundThatWaits(board, last);
  if (progress.lastRoundReset != last) co_return;  // somebody else was quicker
  // What he did before he met the boards belongs to the round that runs.
  if (last != -1 && !HasBegun(*info)) Reset(elementalType);
  progress.lastRoundReset = info->round;
  RewardController::AddModelUsed(GetPlayerModel<GameModeEndlessModel>());
  Enter(LeaderboardController::GetMyLeaderboardLocal(board), waiting);
}

Task<> EndlessController::FollowBoardRound(LeaderboardType board) {
  if (board == LeaderboardType::infinite_mode) co_await FollowInfiniteModeRound();
  for (auto element : {ElementalType::none, ElementalType::fire, ElementalType::water, ElementalType::wind})
    if (LeaderBoardTypeExt::ToLeaderboardType(element) == board) co_await ResetRankingIfRoundIdDifferent(element);
  co_await LeaderboardController::PostWhatIsDue(board);
}

Task<> EndlessController::FollowBoardRounds() try {
  if (!ServerAPIController::IsLoggedIn()) co_return;
  for (LeaderboardType board : LeaderboardController::boards) co_await LeaderboardController::TryInitLeaderboard(board);
  for (LeaderboardType board : LeaderboardController::boards) co_await FollowBoardRound(board);
  if (GetPlayerModel<SettingModel>().isNamePostDue) co_await LeaderboardController::ChangeNickNameSever();
  onRoundsFollowed.Raise();
} catch (const std::exception& error) {
  LogWarning("the rounds of the leaderboards: {}", error.what());
  FollowLater();
}

void EndlessController::FollowLater() {
  if (!isFollowingLater) FollowInAMinute().Detach();
}

int64_t EndlessController::GetResetTime(ModeEndlessRewardType rewardType) {
  const auto* row = GetConfig<ModeEndlessRewardConfig>().GetConfig(rewardType);
  const auto& time = GetPlayerModel<TimeModel>();
  auto until = [](DateTime next) { return next.IsSet() ? next - TimeController::UtcNow() : 0; };
  if (row && row->reset_type == ResetType::weekly) return until(time.nextWeekReset);
  if (row && row->reset_type == ResetType::daily) return until(time.nextDayReset);
  return 0;
}

void EndlessController::OnNextRound(Subscriptions& group, std::function<void()> f) {
  auto end = [] { return StaticUtils::NextWeek(TimeController::UtcNow().AddSeconds(-60)); };
  Interval(group, 10, [f = std::move(f), end, shown = end()]() mutable {
    if (end() == shown) return;
    shown = end();
    f();
  });
}
