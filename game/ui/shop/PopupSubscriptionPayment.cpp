/*
 * Shows a subscription's terms and price and passes the press on to IAPController. The price and
 * the button's text are redrawn when subscriptions or the currency change.
 */
#include "game/ui/shop/PopupSubscriptionPayment.h"

#include "game/app/LocalizedHelper.h"
#include "game/data/ConfigManager.h"
#include "game/data/ShopEnums.h"
#include "game/meta/IAPController.h"

COMPONENT(PopupSubscriptionPayment);

void PopupSubscriptionPayment::SetData(const std::string& productId, Action<> whenBought) {
  // The id must have a row in ShopConfig, as the pointer is used unchecked. The price handler
  // keeps a reference to that row after SetData has returned.
  const ShopConfigItem& shopCfg = *GetConfig<ShopConfig>().GetConfig(productId);
  OnEventBuySuccess = std::move(whenBought);
  txtTitle->SetKey(LocalizedHelper::GetKeyNameSubscriptionPayment(productId));
  txtDes->SetKeyAndParameters(LocalizedHelper::GetKeyDesSubscriptionPayment(productId), {shopCfg.item_count});
  const auto& store = *IAPController::instance;
  Combine(store.subscriptionsRx, store.CurrencyCode).Subscribe(subs, [this, &shopCfg] { ShowPrice(shopCfg); });
  txtPolicy->SetParameters({LocalizedParameter{"uitext_policy_subscriptions_payment_google", {}}});
  btnBuy->onClick.Subscribe(subs, [this, productId] {
    // Also called for a running subscription; the server store then asks about cancelling it.
    IAPController::instance->Purchase(productId);
    OnEventBuySuccess();
  });
}

void PopupSubscriptionPayment::ShowPrice(const ShopConfigItem& shopCfg) {
  const std::string& product = shopCfg.productId();
  const IAPController& store = *IAPController::instance;
  txtBuy->SetKey(store.IsSubscribed(product) ? "uitext_shop_subscription_cancel" : "uitext_shop_buy");
  txtPrice->SetText(store.GetPrice(product) + " /");
  // Every limit type other than annual is shown as monthly.
  const bool isAnnual = shopCfg.buy_limit_type == ShopBuyLimitType::annual;
  localizedTimeSub->SetKey(isAnnual ? "uitext_shop_package_sub_tab_yearly" : "uitext_shop_package_sub_tab_monthly");
}
