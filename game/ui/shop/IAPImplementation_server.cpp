#include "game/ui/shop/IAPImplementation_server.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Crypto.h"
#include "engine/base/Format.h"
#include "engine/base/Raised.h"
#include "game/app/LocalizedHelper.h"
#include "game/app/PopupYesNoOk.h"
#include "game/app/StaticUtilsHttp.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ShopConfig.h"
#include "game/meta/ShopController.h"
#include "game/services/Platform.h"
#include "game/services/ServerAPIConfig.h"
#include "game/services/ServerAPIController.h"
#include "game/services/UserReportManager.h"
#include "game/state/PlayerModelManager.h"
#include "game/ui/account/AccountFlow.h"
#include "game/ui/shell/MenuController.h"
#include "game/ui/shop/PopupPayment.h"

COMPONENT(IAPImplementation_server);

namespace {

constexpr const char* noteName = "purchases";
constexpr double secondsToRetry = 30;

/// Another save may hold something else than this one.
const AfterLoading restores([] {
  if (IAPController::HasStore()) IAPController::instance->RestorePurchase();
});

/// While he still chooses between two saves, the goods might go with the other one.
bool CanReceive() {
  return ServerAPIController::IsLoggedIn() && PlayerModelManager::AreModelsLoaded() &&
         !PlayerModelManager::instance->AreUploadsHeld();
}
bool IsSaving() { return CanReceive() && PlayerModelManager::instance->IsSavingRx().Get(); }

/// False without an answer.
Task<bool> TryToBuy(ServerAPIController::Form purchase) {
  try {
    co_await ServerAPIController::instance->Ask("store/buy", std::move(purchase));
    co_return true;
  } catch (const ServerRefusal&) {
    throw;
  } catch (const std::exception& error) {
    LogWarning("[IAP] a payment: {}", error.what());
  }
  co_return false;
}

}  // namespace

struct IAPImplementation_server::ProductsResponse : ServerAPIResponse {
  std::vector<Product> products;
  JSON_FIELDS_AFTER(ServerAPIResponse, products)
};
struct IAPImplementation_server::OpenResponse : ServerAPIResponse {
  std::vector<Paid> purchases;
  std::vector<std::string> subscriptions;
  JSON_FIELDS_AFTER(ServerAPIResponse, purchases, subscriptions)
};

void IAPImplementation_server::OnCreate() {
  ServerAPIController::instance->LoggedInRx().OnChange(subs, [this] {
    IAPController::instance->subscriptionsRx = std::vector<std::string>{};
    isAsked_ = true;
  });
  IAPController::instance->onShown.Subscribe(subs, [this](const std::string& product) {
    for (Given& one : AllGiven())
      if (one.product == product) one.isSeen = true;
    KeepGiven();
  });
  AllGiven();
  LearnProducts().Detach();
  Watch().Detach();
}

// ---- What it sells

const IAPImplementation_server::Product& IAPImplementation_server::Known(const std::string& productId) const {
  if (products_.empty()) throw Error("the store hasn't answered");
  const auto found = std::ranges::find(products_, productId, &Product::id);
  if (found == products_.end()) throw Error("the store doesn't sell it");
  return *found;
}

/// Money that is counted in cents shows them.
std::string IAPImplementation_server::GetPrice(const std::string& productId) {
  const Product& product = Known(productId);
  return product.currency + " " + FormatNumber(product.price, product.price == std::round(product.price) ? "N0" : "N2");
}

Task<> IAPImplementation_server::LearnProducts() {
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
    if (products_.empty()) co_await Seconds(secondsToRetry);
  }
  IAPController& controller = *IAPController::instance;
  for (const auto& [id, type] : controller.dicProduct)
    if (type == ProductType::consumable) {
      controller.CurrencyCode = controller.GetCurrencyCode(id);
      break;
    }
}

// ---- Buying

void IAPImplementation_server::Purchase(const std::string& productId) {
  Known(productId);
  Component* store = this;
  if (!ServerAPIController::IsLoggedIn())
    PopupYesNoOk::ShowYesNo("uitext_shop_needs_account",
                            {store, [this, productId] { SignInAndPurchase(productId).Detach(); }},
                            {.yesKey = "uitext_account_sign_in"})
        .Detach();
  else if (IAPController::instance->IsSubscribed(productId))
    PopupYesNoOk::ShowYesNo("uitext_shop_subscription_runs", {store, [this, productId] { Cancel(productId).Detach(); }},
                            {.yesKey = "uitext_shop_subscription_cancel",
                             .noKey = "uitext_shop_subscription_keep",
                             .isNoBetter = true})
        .Detach();
  else
    OpenPayment(productId).Detach();
}

Task<> IAPImplementation_server::SignInAndPurchase(std::string productId) {
  co_await AccountFlow::SignIn();
  if (CanReceive()) IAPController::instance->Purchase(productId);
}

Task<> IAPImplementation_server::OpenPayment(std::string productId) {
  co_await MenuController::InMenu();  // he may have signed in first
  auto popup = co_await PopupManager::instance->OpenPopup<PopupPayment>();
  popup->Setup(GetRow<ShopConfig>(productId), [this, productId] { return Pay(productId); });
}

/// The purchase has a name of its own: however often the store hears of it, it takes the money once.
Task<> IAPImplementation_server::Pay(std::string productId) {
  const std::string purchase = Crypto::ToHex(Crypto::Random(16));
  std::string message = LocalizedHelper::TEXT_PURCHASED_FAIL;
  try {
    co_await GiveAll();  // perhaps he has paid for it before
    if (ShopController::IsSoldOut(GetRow<ShopConfig>(productId))) co_return;
    if (IAPController::instance->IsSubscribed(productId)) co_return;
    if (!CanReceive()) throw Error("he still chooses between two saves");
    message = "uitext_shop_purchase_late";  // without an answer nobody knows whether he has paid
    bool isAnswered = false;
    for (int tries = 0; tries < 3 && !isAnswered; ++tries)
      isAnswered = co_await TryToBuy({{"purchase", purchase}, {"product", productId}});
    isAsked_ = true;  // also without an answer the order may have arrived
    if (!isAnswered) throw Error("no answer");
    co_return co_await GiveAll();
  } catch (const ServerRefusal& refusal) {
    message = LocalizedHelper::TEXT_PURCHASED_FAIL;
    LogWarning("[IAP] {}: {}", productId, refusal.what());
  } catch (const std::exception& error) {
    LogWarning("[IAP] {}: {}", productId, error.what());
  }
  if (!FindGiven(purchase)) co_await AccountFlow::Tell(message);
}

Task<> IAPImplementation_server::Cancel(std::string productId) {
  std::string message = "uitext_shop_subscription_ended";
  try {
    co_await ServerAPIController::instance->Ask("store/cancel", {{"product", productId}});
    auto running = IAPController::instance->subscriptionsRx.Get();
    std::erase(running, productId);
    IAPController::instance->subscriptionsRx = running;
  } catch (const std::exception& error) {
    LogWarning("[IAP] {} can't be cancelled: {}", productId, error.what());
    message = "uitext_account_no_answer";
  }
  co_await AccountFlow::Tell(message);
}

// ---- What was paid

void IAPImplementation_server::RestorePurchase() {
  given_.reset();
  AllGiven();
  isAsked_ = true;
}

Task<> IAPImplementation_server::Watch() {
  for (;;) {
    co_await Until([this] { return isAsked_ && CanReceive(); });
    isAsked_ = false;
    try {
      co_await GiveAll();
      co_await ConfirmAll();
      continue;
    } catch (const std::exception& error) {
      LogWarning("[IAP] what was paid: {}", error.what());
    }
    isAsked_ = true;
    co_await Seconds(secondsToRetry);
  }
}

/// One that can't be given keeps no other back. Throws then, after the last. Of two at a time, with answers that come
/// late, one could give what the other has given and forgotten.
Task<> IAPImplementation_server::GiveAll() {
  co_await Until([this] { return !isGiving_; });
  const Raised giving(isGiving_);
  const auto open = FromJson<OpenResponse>(co_await ServerAPIController::instance->Ask("store/open"));
  IAPController::instance->subscriptionsRx = open.subscriptions;
  std::string problem;
  for (const Paid& paid : open.purchases) {
    if (FindGiven(paid.purchase) || Contains(failed_, paid.purchase)) continue;
    try {
      co_await Give(paid);
    } catch (const std::exception& error) {
      problem = fmt::format("{}: {}", paid.product, error.what());
    }
  }
  if (!problem.empty()) throw Error("{}", problem);
}

/// First the goods lie on the disk, then the note that he has them. A kill between the two, in one frame, gives them
/// twice; nothing loses them.
Task<> IAPImplementation_server::Give(Paid paid) {
  ServerAPIController& server = *ServerAPIController::instance;
  const std::string player = server.UID();
  try {
    co_await server.Ask("store/check",
                        {{"purchase", paid.purchase}, {"product", paid.product}, {"signature", paid.signature}});
  } catch (const ServerRefusal& refusal) {
    if (refusal.status != ServerAPIResponseStatus::invalid_auth_code) throw;
    LogWarning("[IAP] the receipt of {} is false, or was used", paid.product);
    co_return;
  }
  if (!CanReceive() || server.UID() != player) throw Error("another save has come");
  LogInfo("[IAP] purchase success product={}", paid.product);
  try {
    AttributionEvent event = AttributionController::CreateIAPEventParams();
    event.purchaseToken = paid.signature;
    event.transactionId = event.deduplicationId = paid.purchase;
    IAPController::instance->RewardPlayer(paid.product, event);
  } catch (const std::exception& error) {
    failed_.push_back(paid.purchase);
    auto report = UserReportManager::About(error, "Fail to reward player", "transaction id=" + paid.purchase);
    report.attachment.insert(report.attachment.begin(), {"receipt.json", JsonText(paid)});
    UserReportManager::instance->SendReport(report);
    throw;
  }
  AllGiven().push_back({.purchase = paid.purchase, .product = paid.product});
  if (IsSaving()) KeepGiven();
}

/// The store may forget what lies on the disk here and in the cloud.
Task<> IAPImplementation_server::ConfirmAll() {
  std::vector<std::string> purchases;
  for (const Given& one : AllGiven())
    if (!one.isDone) purchases.push_back(one.purchase);
  if (purchases.empty()) co_return;
  co_await Until(IsSaving);
  KeepGiven();
  if (IsRefusal(co_await PlayerModelManager::instance->UploadPlayerData())) throw Error("the cloud doesn't have it");
  for (const std::string& purchase : purchases) {
    co_await ServerAPIController::instance->Ask("store/done", {{"purchase", purchase}});
    if (Given* given = FindGiven(purchase)) given->isDone = true;
    KeepGiven();
  }
}

std::vector<IAPImplementation_server::Given>& IAPImplementation_server::AllGiven() {
  if (given_) return *given_;
  given_.emplace();
  const std::string note = PlayerModelManager::instance->ReadNote(noteName);
  Guarded(this, "the note of purchases", [&] {
    if (!note.empty()) given_ = FromJson<std::vector<Given>>(note);
  });
  for (const Given& one : *given_)
    if (!one.isSeen) IAPController::instance->ShowNotificationSuccess(one.product).Detach();
  return *given_;
}

IAPImplementation_server::Given* IAPImplementation_server::FindGiven(const std::string& purchase) {
  const auto found = std::ranges::find(AllGiven(), purchase, &Given::purchase);
  return found == AllGiven().end() ? nullptr : &*found;
}

void IAPImplementation_server::KeepGiven() {
  std::erase_if(AllGiven(), [](const Given& one) { return one.isDone && one.isSeen; });
  PlayerModelManager::instance->WriteNote(noteName, JsonText(AllGiven()));
}
