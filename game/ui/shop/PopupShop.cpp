/*
 * Two buttons write a tab number into ContentShop's shared index, and the marks follow that index,
 * not the presses, so they also fit a choice made elsewhere. objChosen needs the gem mark first
 * and the gold mark second.
 */
#include "game/ui/shop/PopupShop.h"

#include "game/app/PopupManager.h"
#include "game/ui/shop/ContentShop.h"

COMPONENT(PopupShop);

void PopupShop::Open() { PopupManager::instance->OpenPopup<PopupShop>().Detach(); }

void PopupShop::OnStart() {
  BasePopup::OnStart();
  auto offer = [this](Button& button, Object& mark, ShopCategoryType category) {
    const int tab = static_cast<int>(category);
    button.onClick.Subscribe(subs, [tab] { ContentShop::subtabIndexRx = tab; });
    ContentShop::subtabIndexRx.Subscribe(subs, [&mark, tab](int chosen) { mark.SetActive(chosen == tab); });
  };
  offer(*btnGotoGem, *objChosen.at(0), ShopCategoryType::gem);
  offer(*btnGotoGold, *objChosen.at(1), ContentShop::WithGold());
}
