#include "game/ui/menu/MenuVFXController.h"

#include "engine/ui/Pointer.h"

COMPONENT(MenuVFXController);

void MenuVFXController::OnUpdate() {
  if (Input::IsDown()) tap->Emit(1, Input::Position());
}
