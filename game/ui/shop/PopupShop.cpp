#include "game/ui/shop/PopupShop.h"

#include "game/app/PopupManager.h"
#include "game/ui/shell/MenuController.h"

COMPONENT(PopupShop);

void PopupShop::Open() { PopupManager::instance->OpenPopup<PopupShop>().Detach(); }

void PopupShop::OnStart() {
  BasePopup::OnStart();
  auto leadTo = [this](Ref<Button> button, TooltipShortcutType place) {
    button->onClick.Subscribe(subs, [this, place] {
      MenuController::moveToShop = place;
      ClosePopup();
    });
  };
  leadTo(btnGotoGem, TooltipShortcutType::shop_gem);
  leadTo(btnGotoGold, TooltipShortcutType::shop_gold);
}
