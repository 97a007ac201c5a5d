/*
 * Shows a product with its price and runs the given payment when the player agrees. Pay first bars
 * the way out, then waits for the payment and closes the popup itself.
 */
#include "game/ui/shop/PopupPayment.h"

#include "engine/base/Log.h"
#include "game/app/AssetManager.h"
#include "game/app/LocalizedHelper.h"
#include "game/app/PopupYesNoOk.h"
#include "game/data/ShopConfig.h"
#include "game/meta/IAPController.h"

COMPONENT(PopupPayment);

void PopupPayment::Setup(const ShopConfigItem& shopCfg, std::function<Task<>()> pay) {
  productId_ = shopCfg.productId();
  pay_ = std::move(pay);
  imgIcon->SetPicture(AssetManager::instance->LoadSpriteShopIcon(shopCfg.resource_image));
  txtName->SetKey(shopCfg.name_text);
  txtPrice->SetText(IAPController::instance->GetPrice(productId_));
  btnPay->onClick.Subscribe(subs, [this] { Pay().Detach(); });
  HoldTouches();
}

// allowClose tells the two endings apart. Pay clears it before waiting, so only a player who backs
// out gets the message here; a refused payment is reported by the payment callback.
void PopupPayment::OnClosePopup(bool isRunAnim) {
  BasePopup::OnClosePopup(isRunAnim);
  if (!allowClose) return;  // he has paid
  LogInfo("[IAP] purchase {} fail error=UserCancelled", productId_);
  PopupYesNoOk::ShowOk(LocalizedHelper::TEXT_PURCHASED_FAIL).Detach();
}

Task<> PopupPayment::Pay() {
  // Nobody shall believe that he can stop it.
  allowClose = false;
  for (const Ref<Button>& close : lCloseBtn) close->object().SetActive(false);
  btnPay->SetInteractable(false);
  txtPay->SetText("…");  // a slow store takes a while
  co_await pay_();
  ClosePopup();
}
