/*
 * Runs the endless mode from its opening banners to its result. Cleared waves report points, which
 * AddWavePoint adds to the run's score and to the player's currency. SaveHighScore sends the run
 * to the leaderboard of its element, compares it with the best one so far and then stores it.
 * ShowResult picks the popup by how the battle ended.
 */
#include "game/battle/flow/EndlessGameController.h"

#include <algorithm>

#include "game/app/PopupManager.h"
#include "game/battle/flow/DeckGameController.h"
#include "game/battle/flow/EndlessModeWaveController.h"
#include "game/battle/flow/WaveController.h"
#include "game/battle/result/PopupCompleteEndlessMode.h"
#include "game/battle/result/PopupLoseStageEndlessMode.h"
#include "game/battle/view/UIMainGameplay.h"
#include "game/data/StageConfig.h"
#include "game/meta/LeaderboardController.h"
#include "game/state/CurrencyModel.h"
#include "game/state/GameModeEndlessModel.h"
#include "game/state/PlayerModel.h"
#include "game/state/TimeModel.h"

COMPONENT(EndlessGameController);

void EndlessGameController::OnCreate() {
  GameController::OnCreate();
  WaveController::OnEventRewardWaveClear.Subscribe(subs, [this](int point) { AddWavePoint(point); });
  // Remembers in which week the run began, for SaveHighScore to compare.
  week_ = GetPlayerModel<TimeModel>().nextWeekReset;
}

// The display stays hidden until both banners are through.
Task<> EndlessGameController::OnGameModeLoaded() {
  auto& display = *UIMainGameplay::instance;
  display.DisplayUI(false);
  co_await display.ManualStartBanner();
  co_await display.ShowBanner("name_infinite_mode_wave_start_notice_inform", {WaveController::instance->waveClear()},
                              false);
  display.DisplayUI(true);
}

// The currency is saved with every wave, so points already earned don't depend on how the run
// ends. A restart sets only the run's own count back to 0.
void EndlessGameController::AddWavePoint(int point) {
  wavePointRx += point;
  auto& currencies = GetPlayerModel<CurrencyModel>();
  currencies.Add(CurrencyType::endless_wave_point, point);
  currencies.Save();
}

void EndlessGameController::OnRestartStage() {
  GameController::OnRestartStage();
  wavePointRx = 0;
  // SaveHighScore only ever raises these flags, so a new run has to lower them itself.
  isNewRecordWave = isNewRecordScore = false;
  WaveController::instance->ResetWave();
}

Task<> EndlessGameController::LogDataAnalytics(PlayEnd playEnd) {
  playEnd.modeDifficulty = "Easy";
  playEnd.achieveScore = wavePointRx.Get();
  return GameController::LogDataAnalytics(std::move(playEnd));
}

LeaderboardType EndlessGameController::Board() const {
  return LeaderBoardTypeExt::ToLeaderboardType(stageCfg().GetElementByMonGroupInEndlessMode());
}

void EndlessGameController::SaveHighScore() {
  StopAuto();
  // The waves with which the run began belong to last week's leaderboard when it ends in the next one.
  const DateTime week = GetPlayerModel<TimeModel>().nextWeekReset;
  // Stores the current week and compares it with the former one in a single step, so a further
  // save in the same week leaves waveAdd alone. It comes before the waves are read, since waveAdd
  // is part of the count that the endless wave controller publishes.
  if (std::exchange(week_, week) != week) EndlessModeWaveController::waveAdd = 0;
  const ElementalType element = stageCfg().GetElementByMonGroupInEndlessMode();
  const int waves = WaveController::instance->waveClear(), points = wavePointRx.Get();
  std::vector<int> deck = DeckGameController::instance->GetDeckValue();
  // Not waited for; the local records below are saved regardless of when the leaderboard is done.
  LeaderboardController::SetMyLeaderboard(Board(), LeaderboardController::ConvertValtoScore(waves, points), deck)
      .Detach();
  auto& model = GetPlayerModel<GameModeEndlessModel>();
  // The comparisons must come before SetEndMode, which stores this run. With a best of 0, one wave
  // is no record, as 1 isn't above 1, but two waves are. Points have no such floor: a single one
  // beats 0.
  const auto& best = model.GetWaveProgression(element);
  // A run that goes on after a defeat has already raised the best ones. To reach the first wave is no feat.
  isNewRecordWave |= waves > std::max(best.highestWaveRx.Get(), 1);
  isNewRecordScore |= points > best.highestPointRx.Get();
  model.SetEndMode(element, waves, points);
  model.Save();
}

Task<> EndlessGameController::ShowResult() {
  // Every end other than a defeat gets the popup for completion.
  if (endRx.Get() == BattleEnd::lost)
    co_await PopupManager::instance->OpenPopup<PopupLoseStageEndlessMode>();
  else
    co_await PopupManager::instance->OpenPopup<PopupCompleteEndlessMode>();
}
