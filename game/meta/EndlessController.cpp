#include "game/meta/EndlessController.h"

#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ModeEndlessRewardConfig.h"
#include "game/meta/LeaderboardController.h"
#include "game/meta/TimeController.h"
#include "game/state/CurrencyModel.h"
#include "game/state/GameModeEndlessModel.h"
#include "game/state/PlayerModel.h"
#include "game/state/TimeModel.h"

namespace {

void BeginLocalAnew(LeaderboardType board) {
  auto& mine = LeaderboardController::GetMyLeaderboardLocal(board);
  mine.ResetProgress();
  mine.isShowRankChanged = false;
}

/// Each element with its leaderboard. A copy: the map may grow during a wait.
std::vector<std::pair<ElementalType, LeaderboardType>> Played() {
  std::vector<std::pair<ElementalType, LeaderboardType>> played;
  for (const auto& [element, progress] : GetPlayerModel<GameModeEndlessModel>().dicPlayProgress)
    played.emplace_back(element, LeaderBoardTypeExt::ToLeaderboardType(element));
  return played;
}

void ResetRanking() {
  for (auto [element, board] : Played()) {
    BeginLocalAnew(board);
    GetPlayerModel<GameModeEndlessModel>().GetWaveProgression(element).ResetProgress();
  }
  GetPlayerModel<LeaderboardModel>().Save();
}

/// Everything that was reset belongs to the round that runs now.
Task<> RememberRounds() {
  for (auto [element, board] : Played())
    if (auto info = co_await LeaderboardController::GetLeaderboardInfo(board))
      GetPlayerModel<GameModeEndlessModel>().GetWaveProgression(element).lastRoundReset = info->round;
  GetPlayerModel<GameModeEndlessModel>().Save();
}

}  // namespace

Task<> EndlessController::ResetRewardType(ModeEndlessRewardType rewardType, ResetType resetType) {
  const auto* row = GetConfig<ModeEndlessRewardConfig>().GetConfig(rewardType);
  if (!row || row->reset_type != resetType) co_return;
  bool isRanking = rewardType == ModeEndlessRewardType::ranking_reward;
  if (isRanking)
    ResetRanking();
  else if (rewardType == ModeEndlessRewardType::score_point)
    GetPlayerModel<GameModeEndlessModel>().ResetScorePoint();
  else
    co_return;
  GetPlayerModel<CurrencyModel>().Set(CurrencyType::endless_wave_point, 0);
  GetPlayerModel<GameModeEndlessModel>().Save();
  GetPlayerModel<CurrencyModel>().Save();
  if (isRanking) co_await RememberRounds();
}

Task<> EndlessController::ResetRankingIfRoundIdDifferent(ElementalType elementalType) {
  LeaderboardType board = LeaderBoardTypeExt::ToLeaderboardType(elementalType);
  auto info = co_await LeaderboardController::GetLeaderboardInfo(board);
  auto& progress = GetPlayerModel<GameModeEndlessModel>().GetWaveProgression(elementalType);
  if (!info || info->round == progress.lastRoundReset) co_return;
  LeaderboardController::GetMyLeaderboardLocal(board).roundRewardId = progress.lastRoundReset;
  if (progress.lastRoundReset != -1) BeginLocalAnew(board);
  progress.ResetProgress();
  progress.lastRoundReset = info->round;
  GetPlayerModel<GameModeEndlessModel>().Save();
  GetPlayerModel<LeaderboardModel>().Save();
}

int64_t EndlessController::GetResetTime(ModeEndlessRewardType rewardType) {
  const auto* row = GetConfig<ModeEndlessRewardConfig>().GetConfig(rewardType);
  const auto& time = GetPlayerModel<TimeModel>();
  auto until = [](DateTime next) { return next.IsSet() ? next - TimeController::UtcNow() : 0; };
  if (row && row->reset_type == ResetType::weekly) return until(time.nextWeekReset);
  if (row && row->reset_type == ResetType::daily) return until(time.nextDayReset);
  return 0;
}
