/*
 * Follows the menu's selection for the parts built on it, and calls their Show just for rows that
 * are upgradable unit cards.
 */
#include "game/ui/units/SelectedUnitPart.h"

#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/ui/shell/MenuController.h"

int SelectedUnitPart::SelectedUnit() { return MenuController::instance->selectedUpgradeIndexNumRx.Get(); }

void SelectedUnitPart::OnStart() {
  MenuController::instance->selectedUpgradeIndexNumRx.Subscribe(subs, [this](int index_num) {
    // Cleared before the check, so the old unit's subscriptions end even when the new selection
    // isn't a unit.
    selection.Clear();
    const auto* unit = GetConfig<ItemConfig>().GetConfig(index_num);
    if (unit && unit->item_type == ItemType::unitcard && unit->content_type == ContentType::upgrade) Show(*unit);
  });
}
