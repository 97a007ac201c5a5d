#include "game/ui/shop/PopupSubscriptionPayment.h"

#include "game/app/LocalizedHelper.h"
#include "game/data/ShopEnums.h"
#include "game/meta/IAPController.h"

COMPONENT(PopupSubscriptionPayment);

void PopupSubscriptionPayment::SetData(const ShopConfigItem& shopCfg) {
  const std::string& product = shopCfg.productId();
  txtTitle->SetKey(LocalizedHelper::GetKeyNameSubscriptionPayment(product));
  txtDes->SetKeyAndParameters(LocalizedHelper::GetKeyDesSubscriptionPayment(product), {shopCfg.item_count});
  const IAPController& store = *IAPController::instance;
  const std::string period = shopCfg.buy_limit_type == ShopBuyLimitType::annual ? "yearly" : "monthly";
  if (store.GetLocalizedPrice(product) <= 0)
    txtPrice->SetKey("uitext_shop_package_sub_tab_" + period);
  else
    txtPrice->SetKeyAndParameters("uitext_shop_price_" + period, {store.GetPrice(product)});
  txtPolicy->SetParameters({LocalizedParameter{"uitext_policy_subscriptions_payment_google", {}}});
  btnBuy->onClick.Subscribe(subs, [product] { IAPController::instance->Purchase(product); });
}
