/*
 * Sells products through an HTTP backend. One loop, started on creation, asks for the product list
 * until it holds something; prices, currencies and purchases are looked up in that list and throw
 * until it is there. A purchase passes a login check and a check for a running subscription before
 * the payment popup opens, and the popup's callback then buys through StorePurchases.
 */
#include "game/ui/shop/IAPImplementation_server.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Format.h"
#include "game/app/PopupYesNoOk.h"
#include "game/app/StaticUtilsHttp.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ShopConfig.h"
#include "game/services/Platform.h"
#include "game/services/ServerAPIConfig.h"
#include "game/services/ServerAPIController.h"
#include "game/ui/account/AccountFlow.h"
#include "game/ui/shell/MenuController.h"
#include "game/ui/shop/PopupPayment.h"

COMPONENT(IAPImplementation_server);

struct IAPImplementation_server::ProductsResponse : ServerAPIResponse {
  std::vector<Product> products;
  JSON_FIELDS_AFTER(ServerAPIResponse, products)
};

// LearnProducts is detached, so creation doesn't wait for the backend; until the answer comes,
// Known throws.
void IAPImplementation_server::OnCreate() {
  purchases_ = &object().Add<StorePurchases>();
  LearnProducts().Detach();
}

// ---- What it sells

const IAPImplementation_server::Product& IAPImplementation_server::Known(const std::string& productId) const {
  if (products_.empty()) throw Error("the store hasn't answered");
  // The returned reference points into products_. It stays good because LearnProducts stops
  // replacing the list once it isn't empty.
  const auto found = std::ranges::find(products_, productId, &Product::id);
  if (found == products_.end()) throw Error("the store doesn't sell it");
  return *found;
}

/// Money that is counted in cents shows them.
std::string IAPImplementation_server::GetPrice(const std::string& productId) {
  const Product& product = Known(productId);
  // 4.99 rounds to 5, which differs, so it takes "N2"; 5 equals its rounded self and takes "N0".
  return product.currency + " " + FormatNumber(product.price, product.price == std::round(product.price) ? "N0" : "N2");
}

Task<> IAPImplementation_server::LearnProducts() {
  constexpr double secondsToRetry = 30;
  const ServerAPIConfig& config = ServerAPIConfig::instance();
  const std::string country = Platform::SystemLanguage() == Language::Korean ? "KR" : "other";
  while (products_.empty()) {
    try {
      const auto response = FromJson<ProductsResponse>(co_await StaticUtils::PostHttpRequest(
          config.host() + "/store/products", {{"game_code", config.gameCode}, {"country", country}}));
      products_ = response.products;
    } catch (const std::exception& error) {
      LogWarning("[IAP] the store's products: {}", error.what());
    }
    // A failed request and an empty answer are treated alike. The wait stands behind the try block
    // because C++ allows no co_await in a handler.
    if (products_.empty()) co_await Seconds(secondsToRetry);
  }
  IAPController& controller = *IAPController::instance;
  // The first consumable decides the currency for the whole shop. If the store doesn't list it,
  // CurrencyCode keeps what it had.
  for (const auto& [id, type] : controller.dicProduct) {
    if (type != ProductType::consumable) continue;
    const auto first = std::ranges::find(products_, id, &Product::id);
    if (first != products_.end()) controller.CurrencyCode = first->currency;
    break;
  }
  controller.CurrencyCode.Notify();  // whoever shows a price can ask now
}

// ---- Buying

void IAPImplementation_server::Purchase(const std::string& productId) {
  // Called for its exceptions alone: an unknown product ends here, before any question is asked.
  Known(productId);
  Component* store = this;
  if (!ServerAPIController::IsLoggedIn())
    PopupYesNoOk::ShowYesNo("uitext_shop_needs_account",
                            {store, [this, productId] { SignInAndPurchase(productId).Detach(); }},
                            {.yesKey = "uitext_account_sign_in"})
        .Detach();
  else if (IAPController::instance->IsSubscribed(productId))
    PopupYesNoOk::ShowYesNo(
        "uitext_shop_subscription_runs", {store, [this, productId] { Cancel(productId).Detach(); }},
        {.yesKey = "uitext_shop_subscription_cancel", .noKey = "uitext_shop_subscription_keep", .isNoBetter = true})
        .Detach();
  else
    OpenPayment(productId).Detach();
}

Task<> IAPImplementation_server::SignInAndPurchase(std::string productId) {
  co_await AccountFlow::SignIn();
  // Starts over at the controller instead of going on to OpenPayment. Without CanReceive it ends
  // here and nothing is bought.
  if (StorePurchases::CanReceive()) IAPController::instance->Purchase(productId);
}

Task<> IAPImplementation_server::OpenPayment(std::string productId) {
  co_await MenuController::InMenu();  // he may have signed in first
  auto popup = co_await PopupManager::instance->OpenPopup<PopupPayment>();
  popup->Setup(GetRow<ShopConfig>(productId), [this, productId] { return Pay(productId); });
}

// PopupPayment waits for this, so the popup closes only after a refusal has been told.
Task<> IAPImplementation_server::Pay(std::string productId) {
  if (const Refusal why = co_await purchases_->Buy(productId)) co_await AccountFlow::Tell(why.key);
}

Task<> IAPImplementation_server::Cancel(std::string productId) {
  std::string message = "uitext_shop_subscription_ended";
  try {
    co_await purchases_->Cancel(productId);
  } catch (const std::exception& error) {
    LogWarning("[IAP] {} can't be cancelled: {}", productId, error.what());
    message = "uitext_account_no_answer";
  }
  // Both endings meet here: the message begins as the good one, and the handler swaps it.
  co_await AccountFlow::Tell(message);
}
