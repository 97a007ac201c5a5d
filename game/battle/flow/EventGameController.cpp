/*
 * Sets up the tutorials and result popups of the two event battles on top of the shared stage
 * mode. Both run the base's step after the load before they offer their tutorial, and each hands
 * its result to a popup of its own. The frozen event also hides the main UI and lets a pending
 * tutorial go first.
 */
#include "game/battle/flow/EventGameController.h"

#include "game/app/PopupManager.h"
#include "game/battle/result/PopupCompleteEventMode.h"
#include "game/battle/view/UIMainGameplay.h"
#include "game/data/GuideEnums.h"
#include "game/meta/TutorialController.h"

COMPONENT(EventNormalGameController);
COMPONENT(EventFrozenGameController);

Task<> EventNormalGameController::OnGameModeEndLoaded() {
  co_await StageModeGameController::OnGameModeEndLoaded();
  TutorialController::TrySetupTutorial(TutorialOpenContentType::stage_battle_event_normal, -1);
}

Task<> EventNormalGameController::ShowResult(Result result) {
  auto popup = co_await PopupManager::instance->OpenPopup<PopupCompleteEventNormalMode>();
  popup->Setup(result.rewards, result.isStarChanged, location(), {});
}

Task<> EventFrozenGameController::OnGameModeLoaded() {
  UIMainGameplay::instance->DisplayUI(false);
  // The battle is still held here, so no battle time passes. The wait ends when there is no
  // current step, when that step is past 0, or when the tutorial isn't for this location.
  co_await Until([] {
    auto step = TutorialController::TryGetCurrentStep();
    return !step || step->main.step > 0 ||
           !TutorialController::IsTutorialSameLocation(TutorialOpenContentType::stage_battle_event_frozen);
  });
  co_await StageModeGameController::OnGameModeLoaded();
}

Task<> EventFrozenGameController::OnGameModeEndLoaded() {
  co_await StageModeGameController::OnGameModeEndLoaded();
  TutorialController::TrySetupTutorial(TutorialOpenContentType::stage_battle_event_frozen, location());
}

Task<> EventFrozenGameController::ShowResult(Result result) {
  auto popup = co_await PopupManager::instance->OpenPopup<PopupCompleteEventFrozenMode>();
  popup->Setup(result.rewards, result.isStarChanged, location(), {});
}
