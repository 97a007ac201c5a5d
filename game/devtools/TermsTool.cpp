/*
 * Adds a developer tool that opens the terms popup without waiting for its outcome.
 */
#include "game/app/PopupManager.h"
#include "game/devtools/list/DeveloperTool.h"
#include "game/ui/account/TermAndConditionView.h"

static const DeveloperTool terms("Terms", DeveloperTool::menu,
                                 [] { PopupManager::instance->OpenPopup<TermAndConditionView>().Detach(); });
