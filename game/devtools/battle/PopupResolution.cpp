/*
 * Registers a tool that opens the resolution popup, and applies its fields to the window at a
 * click. Both numbers are checked before the window is touched, so a refused height doesn't leave
 * a new width behind.
 */
#include "game/devtools/battle/PopupResolution.h"

#include "engine/app/Program.h"
#include "game/app/PopupManager.h"
#include "game/devtools/TypedNumber.h"
#include "game/devtools/list/DeveloperTool.h"

COMPONENT(PopupResolution);
COMPONENT(ButtonResolution);

namespace {

void Open() { PopupManager::instance->OpenPopup<PopupResolution>().Detach(); }
const DeveloperTool resolution("Resolution", DeveloperTool::anywhere, Open);

}  // namespace

void PopupResolution::OnStart() {
  BasePopup::OnStart();
  // Shows the window's present state without setting off the toggle's listeners.
  toggleFullscreen->SetSilently(Program::IsFullScreen());
  btnResolution->onClick.Subscribe(subs, [this] {
    const auto width = TypedNumber(*ipfWidth, 320, 7680);
    if (!width) return;
    const auto height = TypedNumber(*ipfHeight, 240, 4320);
    if (!height) return;
    Program::SetWindowSize(*width, *height);
    Program::SetFullScreen(toggleFullscreen->isOn);
  });
}

void ButtonResolution::OnStart() { btn->onClick.Subscribe(subs, Open); }
