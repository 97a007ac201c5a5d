/*
 * Runs the infinite mode from its opening to its result. Loading leads through the camera move,
 * the card pages and the wave banner before the castle gets its first food. During the run,
 * rewards are tallied for display, and the wave reached serves as score, as record and as entry on
 * the board. SaveHighScore has to come before ShowResult, which passes on the record flag that it
 * leaves behind.
 */
#include "game/battle/flow/InfiniteModeGameController.h"

#include "game/app/PopupManager.h"
#include "game/base/StaticUtilsMath.h"
#include "game/battle/flow/DeckGameController.h"
#include "game/battle/flow/InfinityCardController.h"
#include "game/battle/flow/WaveController.h"
#include "game/battle/result/PopupCompleteInfiniteMode.h"
#include "game/battle/units/StatBase.h"
#include "game/battle/view/CameraController.h"
#include "game/battle/view/UIMainGameplay.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/GeneralConfig.h"
#include "game/data/GuideEnums.h"
#include "game/meta/LeaderboardController.h"
#include "game/meta/TutorialController.h"
#include "game/state/GameModeModel.h"
#include "game/state/PlayerModel.h"

COMPONENT(InfiniteModeGameController);

Observable<int> InfiniteModeGameController::GetWaveReachedRx() {
  // The counter of clears begins at 1.
  return Combine(static_cast<const Observable<int>&>(waveStartRx), WaveController::instance->waveClearObservable())
      .Map([](int start, int wave) { return start + wave - 1; });
}

Task<> InfiniteModeGameController::OnGameModeLoaded() {
  auto& display = *UIMainGameplay::instance;
  display.DisplayUI(false);
  TutorialController::TrySetupTutorial(TutorialOpenContentType::stage_battle_infinity_mode);
  co_await CameraController::instance->MoveFromTowerEnemyToTowerAlly();
  // Returns only when all opening pages are picked, so neither the banner nor the food comes while
  // the player is still choosing.
  co_await InfinityCardController::instance->InitCardSelection();
  co_await display.ShowBanner("name_infinite_mode_wave_start_notice_inform", {GetWaveReached()}, true);
  co_await Frames(1);
  display.DisplayUI(true);
  TowerStatBase& castle = GetStatTowerAlly();
  castle.AddFood(castle.food_storage.GetFinalValue() * GetConfig<GeneralConfig>().mode_infinity_food_init_first_wave());
}

void InfiniteModeGameController::OnAutoBattle() {
  // While a page is still open to be picked the call is dropped, not put off.
  if (!InfinityCardController::instance->isHaveCardToPick()) GameController::OnAutoBattle();
}

// What the run brings

OrderedMap<std::string, double> InfiniteModeGameController::OnMonsterKillReward(Enemy& enemy) {
  auto paid = GameController::OnMonsterKillReward(enemy);
  // The base class has already paid; this only adds to the tally, in whole numbers, while the
  // caller gets the exact amounts back.
  for (const auto& [item, amount] : paid) SaveReward(item, StaticUtils::ToWhole<int>(amount));
  return paid;
}

void InfiniteModeGameController::SaveReward(const std::string& key, int value) {
  cacheRewards[key] += value;
  // Comes after the sum, so that whoever listens reads the new total.
  notifyNewRewardClaimedRx.Notify();
}

Task<> InfiniteModeGameController::LogDataAnalytics(PlayEnd playEnd) {
  playEnd.achieveScore = GetWaveReached();
  return GameController::LogDataAnalytics(std::move(playEnd));
}

void InfiniteModeGameController::SaveHighScore() {
  auto& model = GetPlayerModel<GameModeInfinityModel>();
  const int reached = GetWaveReached();
  // Must be worked out before the model is overwritten below, or no run would count as a record.
  isNewRecord_ = model.infiniteModeHighestClearRx.Get() < reached;
  // The board begins anew every week, the player's best wave never does.
  if (isNewRecord_ || reached > waveStartRx.Get()) {
    std::vector<int> deck = DeckGameController::instance->GetDeckValue();
    LeaderboardController::SetMyLeaderboard(Board(), reached, deck).Detach();
  }
  if (!isNewRecord_) return;
  model.infiniteModeHighestClearRx = reached;
  model.Save();
}

Task<> InfiniteModeGameController::ShowResult() {
  auto popup = co_await PopupManager::instance->OpenPopup<PopupCompleteInfiniteMode>();
  popup->Setup(WaveController::instance->waveClear(), isNewRecord_);
}
