#include "game/ui/menu/MenuVFXController.h"

#include "engine/ui/Pointer.h"
#include "game/app/AssetManager.h"

COMPONENT(MenuVFXController);

void MenuVFXController::OnStart() { tap->effect = AssetManager::instance->LoadParticleObject(VFXType::ui_tap); }

void MenuVFXController::OnUpdate() {
  if (Input::IsDown()) tap->Emit(1, Input::Position());
}
