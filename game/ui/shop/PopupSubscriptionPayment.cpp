#include "game/ui/shop/PopupSubscriptionPayment.h"

#include "game/app/LocalizedHelper.h"
#include "game/data/ShopEnums.h"
#include "game/meta/IAPController.h"

COMPONENT(PopupSubscriptionPayment);

void PopupSubscriptionPayment::SetData(const ShopConfigItem& shopCfg) {
  const std::string& product = shopCfg.productId();
  txtTitle->SetKey(LocalizedHelper::GetKeyNameSubscriptionPayment(product));
  txtDes->SetKeyAndParameters(LocalizedHelper::GetKeyDesSubscriptionPayment(product), {shopCfg.item_count});
  const auto& store = *IAPController::instance;
  Combine(store.subscriptionsRx, store.CurrencyCode).Subscribe(subs, [this, &shopCfg] { ShowPrice(shopCfg); });
  txtPolicy->SetParameters({LocalizedParameter{"uitext_policy_subscriptions_payment_google", {}}});
  btnBuy->onClick.Subscribe(subs, [product] { IAPController::instance->Purchase(product); });
}

void PopupSubscriptionPayment::ShowPrice(const ShopConfigItem& shopCfg) {
  const std::string& product = shopCfg.productId();
  const IAPController& store = *IAPController::instance;
  const bool isRunning = store.IsSubscribed(product);
  txtBuy->SetKey(isRunning ? "uitext_shop_subscription_cancel" : "uitext_shop_buy");
  if (isRunning) return txtPrice->SetKey("uitext_shop_subscription_running");
  const std::string period = shopCfg.buy_limit_type == ShopBuyLimitType::annual ? "yearly" : "monthly";
  if (store.GetLocalizedPrice(product) <= 0)
    txtPrice->SetKey("uitext_shop_package_sub_tab_" + period);
  else
    txtPrice->SetKeyAndParameters("uitext_shop_price_" + period, {store.GetPrice(product)});
}
