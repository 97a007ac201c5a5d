/*
 * Opens the summary of the endless run where the base popup would go home.
 */
#include "game/ui/result/PopupLoseStageEndlessMode.h"

#include "game/app/PopupManager.h"
#include "game/ui/result/PopupCompleteEndlessMode.h"

COMPONENT(PopupLoseStageEndlessMode);

void PopupLoseStageEndlessMode::GoHome() { PopupManager::instance->OpenPopup<PopupCompleteEndlessMode>().Detach(); }
