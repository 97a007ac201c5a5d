/*
 * Fills the developers' list with a button for each registered tool, and pauses a battle if one
 * exists.
 */
#include "game/devtools/list/PopupDeveloperTools.h"

#include <cctype>

#include "game/battle/flow/GameController.h"
#include "game/devtools/list/DeveloperTool.h"

COMPONENT(DeveloperToolItem);
COMPONENT(PopupDeveloperTools);

void PopupDeveloperTools::OnStart() {
  BasePopup::OnStart();
  if (GameController::instance) GameController::instance->Pause(subs);
  // Indexed by DeveloperTool::Place, so the order has to match that enum.
  constexpr const char* places[] = {"", "In the menu", "In a battle"};
  for (const DeveloperTool* one : DeveloperTool::All()) {
    auto& item = Instantiate<DeveloperToolItem>(tool, *tools);
    item.txtName->SetText(one->name);
    item.txtPlace->object().SetActive(one->place != DeveloperTool::anywhere);
    item.txtPlace->SetText(places[one->place]);
    std::string name = one->name;
    std::erase_if(name, [](char c) { return !std::isalnum(c); });
    item.object().AddName(name);  // for scripts: tap Battleconsole
    item.btnOpen->SetInteractable(one->CanOpen());
    item.btnOpen->onClick.Subscribe(subs, [this, one] {
      // The list closes first, so that it doesn't stay open beside what the tool opens.
      ClosePopup();
      one->open();
    });
  }
}
