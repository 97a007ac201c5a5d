/*
 * Starts the placement of one fixed unit card at a click, but only if the ally controller says
 * that it can be spawned; otherwise nothing happens.
 */
#include "game/devtools/battle/ButtonTestPlaceAllyPresenter.h"

#include "game/battle/flow/AllyController.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"

COMPONENT(ButtonTestPlaceAllyPresenter);

void ButtonTestPlaceAllyPresenter::OnStart() {
  btnPlaceAlly->onClick.Subscribe(subs, [] {
    const ItemConfigItem* swordsman = GetConfig<ItemConfig>().GetConfig("item_unitcard_swordman_01");
    if (AllyController::instance->CanSpawnAlly(swordsman))
      AllyController::instance->SetPlacement(swordsman->index_name);
  });
}
