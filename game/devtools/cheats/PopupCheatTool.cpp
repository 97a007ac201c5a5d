/*
 * Enters the cheat popup in the developers' list, for use anywhere but open only once at a time,
 * and pauses a battle if one exists.
 */
#include "game/devtools/cheats/PopupCheatTool.h"

#include "game/app/PopupManager.h"
#include "game/battle/flow/GameController.h"
#include "game/devtools/list/DeveloperTool.h"

COMPONENT(PopupCheatTool);

static const DeveloperTool cheats("Cheats", DeveloperTool::anywhere, [] {
  if (!PopupManager::instance->GetPopup<PopupCheatTool>()) PopupManager::instance->OpenPopup<PopupCheatTool>().Detach();
});

void PopupCheatTool::OnStart() {
  BasePopup::OnStart();
  if (GameController::instance) GameController::instance->Pause(subs);
}
