/*
 * Fits the defeat popup to the endless mode: the element stands for the location, and the way home
 * leads over the result of the run.
 */
#include "game/battle/result/PopupLoseStageEndlessMode.h"

#include <algorithm>

#include "game/app/LocalizedHelper.h"
#include "game/app/PopupManager.h"
#include "game/battle/flow/EndlessModeWaveController.h"
#include "game/battle/flow/GameController.h"
#include "game/battle/result/PopupCompleteEndlessMode.h"

COMPONENT(PopupLoseStageEndlessMode);

void PopupLoseStageEndlessMode::UpdateLocalizeLocationText() {
  localizedStage->SetKey(LocalizedHelper::GetKeyElementalEndlessMode(RunElement()));
}

void PopupLoseStageEndlessMode::GoHome() { PopupManager::instance->OpenPopup<PopupCompleteEndlessMode>().Detach(); }

void PopupLoseStageEndlessMode::PlayAgain() {
  if (!MayBeginAnother()) return;
  // Has to be set before the restart. With 12 waves cleared it is 11; with none it stays 0 instead
  // of -1.
  EndlessModeWaveController::waveAdd = std::max(WaveController::instance->waveClear() - 1, 0);
  GameController::instance->RestartStage().Detach();
}
