#include "game/ui/shop/PopupShop.h"

#include "game/app/PopupManager.h"
#include "game/ui/shop/ContentShop.h"

COMPONENT(PopupShop);

void PopupShop::Open() { PopupManager::instance->OpenPopup<PopupShop>().Detach(); }

void PopupShop::OnStart() {
  BasePopup::OnStart();
  auto choose = [this](Ref<Button> button, ShopCategoryType category) {
    button->onClick.Subscribe(subs, [this, category] {
      ContentShop::subtabIndexRx = static_cast<int>(category);
      ClosePopup();
    });
  };
  choose(btnGotoGem, ShopCategoryType::gem);
  choose(btnGotoGold, ContentShop::WithGold());
}
