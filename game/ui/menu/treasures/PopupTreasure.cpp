/*
 * Sets the selected treasure page to the first one on creation and closes itself when its content
 * raises onLeave.
 */
#include "game/ui/menu/treasures/PopupTreasure.h"

#include "game/data/ConfigReadWriteManager.h"
#include "game/ui/shell/MenuController.h"

COMPONENT(PopupTreasure);

void PopupTreasure::OnCreate() {
  MenuController::instance->treasurePageSelectRx = GetConfig<TreasureBuffConfig>().MIN_PAGE();
}

void PopupTreasure::OnStart() {
  BasePopup::OnStart();
  contentTreasure->onLeave.Subscribe(subs, [this] { ClosePopup(); });
}
