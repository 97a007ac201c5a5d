#include "game/ui/shop/PopupPayment.h"

#include "game/app/AssetManager.h"
#include "game/data/ShopConfig.h"
#include "game/meta/IAPController.h"

COMPONENT(PopupPayment);

void PopupPayment::Setup(const ShopConfigItem& shopCfg, std::function<Task<>()> pay) {
  pay_ = std::move(pay);
  imgIcon->SetPicture(AssetManager::instance->LoadSpriteShopIcon(shopCfg.resource_image));
  txtName->SetKey(shopCfg.name_text);
  txtPrice->SetText(IAPController::instance->GetPrice(shopCfg.productId()));
  btnPay->onClick.Subscribe(subs, [this] { Pay().Detach(); });
}

Task<> PopupPayment::Pay() {
  const BusyGuard busy(btnPay);
  allowClose = false;  // nobody shall believe that he has stopped it
  co_await pay_();
  ClosePopup();
}
