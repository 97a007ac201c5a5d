/*
 * Restarts a timer of quiet at each change, so that a run of purchases ends in a single save, with
 * its upload begun right after.
 */
#include "game/ui/units/DeferredSave.h"

#include "engine/core/Clock.h"
#include "game/meta/RewardController.h"
#include "game/state/PlayerModelManager.h"

COMPONENT(DeferredSave);

void DeferredSave::Touch() {
  pending_ = true;
  wait_.Clear();
  After(wait_, secondsOfQuiet, [this] { SaveNow(); });
}

void DeferredSave::SaveNow() {
  wait_.Clear();
  if (!std::exchange(pending_, false) || !PlayerModelManager::AreModelsLoaded()) return;
  RewardController::Save();
  PlayerModelManager::instance->UploadPlayerData().Detach();
}
