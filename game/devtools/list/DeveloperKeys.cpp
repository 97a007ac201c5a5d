/*
 * Reads the developers' keys every frame: F1 opens the list of tools or closes it again, and in
 * scripted runs F2 goes straight to the stage list while the menu exists.
 */
#include "game/devtools/list/DeveloperKeys.h"

#include "engine/app/Program.h"
#include "engine/base/Log.h"
#include "engine/ui/Pointer.h"
#include "game/app/PopupManager.h"
#include "game/devtools/list/PopupDeveloperTools.h"
#include "game/devtools/list/StageList.h"
#include "game/state/PlayerModelManager.h"
#include "game/ui/shell/MenuController.h"

COMPONENT(DeveloperKeys);

void DeveloperKeys::OnCreate() {
  if (Program::HasDeveloperTools()) LogInfo("F1 opens the developers' tools");
}

void DeveloperKeys::OnUpdate() {
  // Before the models are loaded no key acts, as the tools work on them.
  if (!PlayerModelManager::AreModelsLoaded()) return;
  if (Program::IsScripted() && Input::IsKeyDown("F2") && MenuController::instance) StageList::Open();
  if (!Input::IsKeyDown("F1")) return;
  if (Ref<PopupDeveloperTools> open = PopupManager::instance->GetPopup<PopupDeveloperTools>())
    open->ClosePopup();
  else
    PopupManager::instance->OpenPopup<PopupDeveloperTools>().Detach();
}
