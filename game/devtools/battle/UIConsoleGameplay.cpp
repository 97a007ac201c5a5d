/*
 * Registers two battle tools, one for the whole console and one for a popup. The console is built
 * under the battle's display when there is no instance yet; after that, opening and closing only
 * switch its panel.
 */
#include "game/devtools/battle/UIConsoleGameplay.h"

#include "game/app/PopupManager.h"
#include "game/battle/view/UIMainGameplay.h"
#include "game/devtools/list/DeveloperTool.h"

COMPONENT(UIConsoleGameplay);
COMPONENT(PopupConsoleGameplay);

static const DeveloperTool console("Battle console", DeveloperTool::battle, UIConsoleGameplay::Open);
static const DeveloperTool speed("Battle speed and wave", DeveloperTool::battle,
                                 [] { PopupManager::instance->OpenPopup<PopupConsoleGameplay>().Detach(); });

void UIConsoleGameplay::Open() {
  // The next line relies on instance being set by this.
  if (!instance) Instantiate(LoadTemplate("devtools/battle/console"), UIMainGameplay::instance->object());
  instance->panel->SetActive(true);
}

void UIConsoleGameplay::OnStart() {
  btnOpen->onClick.Subscribe(subs, [this] { panel->SetActive(true); });
  btnClose->onClick.Subscribe(subs, [this] { panel->SetActive(false); });
}
