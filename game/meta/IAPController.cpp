/*
 * Stands between the game and the store that takes real money: questions and purchases go out
 * through Store(), and a paid product comes back through RewardPlayer, which turns it into
 * rewards, statistics, log events and a notification. Init reads the catalogue before it opens the
 * store, so the prices for the statistics are there when the first paid product arrives. Two kinds
 * of price live side by side: the store's, for display, and the catalogue's, for counting and
 * logging.
 */
#include "game/meta/IAPController.h"

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "game/app/LocalizationController.h"
#include "game/app/LocalizedHelper.h"
#include "game/app/PopupYesNoOk.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ProductCatalogue.h"
#include "game/data/ShopConfig.h"
#include "game/meta/ShopController.h"
#include "game/services/CloudServicesController.h"
#include "game/state/GameModeModel.h"
#include "game/state/PlayerModelManager.h"
#include "game/state/StatisticModel.h"

namespace {

/// What the store says, or `otherwise` while it says nothing.
template <class T, class F>
T Ask(const std::string& productId, F ask, T otherwise) {
  try {
    // The callers' lambdas call Store() in here, so a missing store leads to the fallback just as
    // a store that throws does.
    return ask();
  } catch (const std::exception& error) {
    LogWarning("[IAP] {}: {}", productId, error.what());
    return otherwise;
  }
}

float PriceIn(const OrderedMap<std::string, float>& catalogue, const std::string& productId) {
  if (const float* price = catalogue.Find(productId)) return *price;
  LogWarning("[IAP] the catalogue has no {}", productId);
  // With a missing id a purchase still counts, but adds nothing to the money: iapPurchased rises
  // by 1 and iapPaidKRW by 0.
  return 0;
}

}  // namespace

void IAPController::Init(const OrderedMap<std::string, ProductType>& products) {
  dicProduct = products;
  // A later call replaces the products and stops here. If OpenStore attached no store, the next
  // call reads the catalogue and tries again.
  if (impl) return;
  ReadProductCatalog();
  OpenStore();
}

IIAPImplementation& IAPController::Store() const {
  if (!impl) throw Error("[IAP] there is no store");
  return *impl;
}

std::string IAPController::GetPrice(const std::string& productId) const {
  return Ask(
      productId, [&] { return Store().GetPrice(productId); },
      LocalizationController::instance->GetLocalizationText("uitext_shop_buy"));
}

std::string IAPController::GetCurrencyCode(const std::string& productId) const {
  // T is deduced from the fallback as well, so it has to be a std::string: a bare literal would
  // contradict the type that the lambda is turned into.
  return Ask(productId, [&] { return Store().GetCurrencyCode(productId); }, std::string("USD"));
}

double IAPController::GetLocalizedPrice(const std::string& productId) const {
  return Ask(productId, [&] { return Store().GetLocalizedPrice(productId); }, 0.);
}

/// What is sold out would be given once more, because the store has been paid.
void IAPController::Purchase(const std::string& productId) try {
  if (ShopController::IsSoldOut(GetRow<ShopConfig>(productId))) throw Error("it is sold out");
  Store().Purchase(productId);
} catch (const std::exception& error) {
  // Sold out, no store and a store that throws all end here, so the caller sees no exception, just
  // the popup, which isn't waited for.
  LogWarning("[IAP] {} can't be bought: {}", productId, error.what());
  PopupYesNoOk::ShowOk(LocalizedHelper::TEXT_PURCHASED_FAIL).Detach();
}

bool IAPController::IsSubscribed(const std::string& productId) const {
  return Contains(subscriptionsRx.Get(), productId);
}

// Without a fallback: when there is no store, the error goes on to the caller.
void IAPController::RestorePurchase() { Store().RestorePurchase(); }

void IAPController::RewardPlayer(const std::string& productId, std::optional<AttributionEvent> eventParams) {
  const ShopConfigItem& row = GetRow<ShopConfig>(productId);
  // The shop's own dates count what was free, too.
  const bool isFirst = GetPlayerModel<StatisticModel>().iapPurchased.Get() == 0;
  // One id for the gift and both log events, so that they can be matched.
  const std::string logId = CloudServicesController::GenerateLogID(10);
  Rewards given = ShopController::BuyShop(row.index_num, logId);
  // It is his from here on: an error below must not bring the purchase once more.
  Guarded(this, "counting a purchase", [&] { Count(productId); });
  // Runs after Count, because LogIAP sends the total as well: after 5000 won, a product of 1200 is
  // told with a total of 6200.
  Guarded(this, "telling where a buyer came from", [&] { LogIAP(productId, eventParams); });
  Guarded(this, "telling of a purchase", [&] {
    const double price = double{GetProductPriceUSD(productId)};
    CloudServicesController::LogEventPurchase(price, logId);
    // isFirst was read before Count raised iapPurchased; asked here, the first purchase would
    // already find a 1.
    CloudServicesController::LogEventSaleHistory(row, price, isFirst, logId);
  });
  ShowNotificationSuccess(productId, std::move(given)).Detach();
  PlayerModelManager::instance->UploadPlayerData().Detach();
}

void IAPController::Count(const std::string& productId) {
  auto& statistics = GetPlayerModel<StatisticModel>();
  statistics.iapPurchased += 1;
  statistics.iapPaidKRW += double{GetProductPrice(productId)};
  statistics.Save();
}

void IAPController::LogIAP(const std::string& productId, std::optional<AttributionEvent> eventParams) const {
  const auto& statistics = GetPlayerModel<StatisticModel>();
  AttributionController::instance->LogIAP(productId, statistics.iapPaidKRW.Get(), GetProductPrice(productId),
                                          GetPlayerModel<GameModeStoryModel>().storyModeClearedLocationRx.Get(),
                                          statistics.playtimeSeconds.Get(), statistics.gemSpendRx.Get(),
                                          std::move(eventParams));
}

float IAPController::GetProductPrice(const std::string& productId) const {
  return PriceIn(dicProductCatalogKorean_, productId);
}

float IAPController::GetProductPriceUSD(const std::string& productId) const {
  return PriceIn(dicProductCatalogUSD_, productId);
}

void IAPController::ReadProductCatalog() {
  // Emptied first, because Init comes here again as long as no store is attached.
  dicProductCatalogKorean_.Clear();
  dicProductCatalogUSD_.Clear();
  for (const CatalogueProduct& product : ReadCatalogue(Files::ReadContent("product-catalog.csv"))) {
    dicProductCatalogKorean_.Add(product.id, static_cast<float>(product.won));
    dicProductCatalogUSD_.Add(product.id, static_cast<float>(product.dollars));
  }
}
