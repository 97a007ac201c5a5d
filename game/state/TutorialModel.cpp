/*
 * Marks the first battle and stage selection tutorials as complete when a model is initialized for
 * a player who has already passed the first stage.
 */
#include "game/state/TutorialModel.h"

#include "game/data/ConfigReadWriteManager.h"
#include "game/data/GeneralConfig.h"
#include "game/tutorial/TutorialController.h"

void TutorialModel::OnModelInitializing() {
  if (!TutorialController::IsPlayerPassFirstStage()) return;
  const GeneralConfig& settings = GetConfig<GeneralConfig>();
  TutorialController::CompleteTutorial(settings.first_battle_tutorial_index());
  TutorialController::CompleteTutorial(settings.tutorial_select_stage_index());
}
