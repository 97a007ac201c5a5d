#include "game/ui/shop/PopupPayment.h"

#include "game/app/AssetManager.h"
#include "game/data/ShopConfig.h"
#include "game/ui/shop/IAPImplementation_server.h"

COMPONENT(PopupPayment);

void PopupPayment::Setup(const ShopConfigItem& shopCfg, IAPImplementation_server& store) {
  imgIcon->SetPicture(AssetManager::instance->LoadSpriteShopIcon(shopCfg.resource_image));
  txtName->SetKey(shopCfg.name_text);
  txtPrice->SetText(store.GetPrice(shopCfg.productId()));
  btnPay->onClick.Subscribe(subs, [this, store = Ref(&store), id = shopCfg.productId()] { Pay(store, id).Detach(); });
}

Task<> PopupPayment::Pay(Ref<IAPImplementation_server> store, std::string productId) {
  const BusyGuard busy(btnPay);
  allowClose = false;  // nobody shall believe that he has stopped it
  co_await store->Pay(productId);
  ClosePopup();
}
