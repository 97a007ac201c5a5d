/*
 * Connects two tabs to their red dots and passes on the menu's choice of inner tab for summons.
 * The choice goes one way, from MenuController to multiTabPresenter.
 */
#include "game/spare/ContentSummonShopTab.h"

#include "game/ui/menu/RedDotController.h"
#include "game/ui/shell/MenuController.h"

COMPONENT(ContentSummonShopTab);

void ContentSummonShopTab::OnStart() {
  redDotSummonTabPresenter->Set(RedDotController::instance->summonState);
  redDotShopTabPresenter->Set(RedDotController::instance->shopState);
  MenuController::instance->selectedSubTabIndexRx[MenuContentType::summon].Subscribe(
      subs, [this](int index) { multiTabPresenter->indexRx = index; });
}
