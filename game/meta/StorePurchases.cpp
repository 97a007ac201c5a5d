#include "game/meta/StorePurchases.h"

#include <algorithm>

#include "engine/base/Crypto.h"
#include "engine/base/Raised.h"
#include "game/app/LocalizedHelper.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ShopConfig.h"
#include "game/meta/IAPController.h"
#include "game/meta/ShopController.h"
#include "game/services/ServerAPIController.h"
#include "game/services/UserReportManager.h"
#include "game/state/PlayerModelManager.h"
#include "game/state/ShopModel.h"

COMPONENT(StorePurchases);

namespace {

constexpr double secondsToRetry = 30;

const AfterLoading restores([] {
  if (IAPController::HasStore()) IAPController::instance->RestorePurchase();
});

/// What the player has, until the store has forgotten it and he has seen it.
std::deque<ShopModel::ShopPurchaseItem>& Given() { return GetPlayerModel<ShopModel>().shopPurchaseItems; }

ShopModel::ShopPurchaseItem* FindGiven(const std::string& purchase) {
  const auto found = std::ranges::find(Given(), purchase, &ShopModel::ShopPurchaseItem::purchase);
  return found == Given().end() ? nullptr : &*found;
}

bool IsSaving() { return StorePurchases::CanReceive() && PlayerModelManager::instance->IsSavingRx().Get(); }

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

struct StorePurchases::OpenResponse : ServerAPIResponse {
  std::vector<Paid> purchases;
  std::vector<std::string> subscriptions;
  JSON_FIELDS_AFTER(ServerAPIResponse, purchases, subscriptions)
};

void StorePurchases::OnCreate() {
  ServerAPIController::instance->LoggedInRx().OnChange(subs, [this] {
    IAPController::instance->subscriptionsRx = std::vector<std::string>{};
    isLookDue_ = true;
  });
  IAPController::instance->onShown.Subscribe(subs, [](const std::string& product) {
    for (auto& one : Given())
      if (one.productId == product) one.isSeen = true;
    KeepGiven();
  });
  ShowUnseen();
  Watch().Detach();
}

bool StorePurchases::CanReceive() {
  return ServerAPIController::IsLoggedIn() && PlayerModelManager::AreModelsLoaded() &&
         !PlayerModelManager::instance->AreUploadsHeld();
}

void StorePurchases::Restore() {
  ShowUnseen();
  isLookDue_ = true;
}

/// The purchase has a name of its own: however often the store hears of it, it takes the money once.
Task<Refusal> StorePurchases::Buy(std::string productId) {
  const std::string purchase = Crypto::ToHex(Crypto::Random(16));
  Refusal why = LocalizedHelper::TEXT_PURCHASED_FAIL;
  try {
    co_await GiveAll();  // perhaps he has paid for it before
    if (ShopController::IsSoldOut(GetRow<ShopConfig>(productId))) co_return Refusal();
    if (IAPController::instance->IsSubscribed(productId)) co_return Refusal();
    if (!CanReceive()) throw Error("he still chooses between two saves");
    why.key = "uitext_shop_purchase_late";  // without an answer nobody knows whether he has paid
    bool isAnswered = false;
    for (int tries = 0; tries < 3 && !isAnswered; ++tries)
      isAnswered = co_await TryToBuy({{"purchase", purchase}, {"product", productId}});
    isLookDue_ = true;  // also without an answer the order may have arrived
    if (!isAnswered) throw Error("no answer");
    co_await GiveAll();
    co_return Refusal();
  } catch (const ServerRefusal& refusal) {
    why.key = LocalizedHelper::TEXT_PURCHASED_FAIL;
    LogWarning("[IAP] purchase {} fail error={}", productId, refusal.what());
  } catch (const std::exception& error) {
    LogWarning("[IAP] purchase {} fail error={}", productId, error.what());
  }
  co_return FindGiven(purchase) ? Refusal() : why;
}

Task<> StorePurchases::Cancel(std::string productId) {
  co_await ServerAPIController::instance->Ask("store/cancel", {{"product", productId}});
  auto running = IAPController::instance->subscriptionsRx.Get();
  std::erase(running, productId);
  IAPController::instance->subscriptionsRx = running;
}

Task<> StorePurchases::Watch() {
  for (;;) {
    co_await Until([this] { return isLookDue_ && CanReceive(); });
    isLookDue_ = false;
    try {
      co_await GiveAll();
      co_await ConfirmAll();
      continue;
    } catch (const std::exception& error) {
      LogWarning("[IAP] what was paid: {}", error.what());
    }
    isLookDue_ = true;
    co_await Seconds(secondsToRetry);
  }
}

/// One that can't be given keeps no other back. Throws then, after the last. Of two at a time, with answers that come
/// late, one could give what the other has given and forgotten.
Task<> StorePurchases::GiveAll() {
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

/// The goods and the record that he has them are saved at once, here and in the cloud.
Task<> StorePurchases::Give(Paid paid) {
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
  if (FindGiven(paid.purchase)) co_return;  // that one has it
  LogInfo("[IAP] purchase success product={}", paid.product);
  Given().push_back({.purchase = paid.purchase, .productId = paid.product});
  try {
    AttributionEvent event = AttributionController::CreateIAPEventParams();
    event.purchaseToken = paid.signature;
    event.transactionId = event.deduplicationId = paid.purchase;
    IAPController::instance->RewardPlayer(paid.product, event);
  } catch (const std::exception& error) {
    Given().pop_back();
    failed_.push_back(paid.purchase);
    auto report = UserReportManager::About(error, "Fail to reward player", "transaction id=" + paid.purchase);
    report.attachment.insert(report.attachment.begin(), {"receipt.json", JsonText(paid)});
    UserReportManager::instance->SendReport(report);
    throw;
  }
}

/// The store may forget what lies on the disk here and in the cloud.
Task<> StorePurchases::ConfirmAll() {
  std::vector<std::string> purchases;
  for (const auto& one : Given())
    if (!one.isDone) purchases.push_back(one.purchase);
  if (purchases.empty()) co_return;
  co_await Until(IsSaving);
  PlayerModelManager::instance->FlushModels();
  if (IsRefusal(co_await PlayerModelManager::instance->UploadPlayerData())) throw Error("the cloud doesn't have it");
  for (const std::string& purchase : purchases) {
    co_await ServerAPIController::instance->Ask("store/done", {{"purchase", purchase}});
    if (auto* given = FindGiven(purchase)) given->isDone = true;
    KeepGiven();
  }
}

void StorePurchases::ShowUnseen() {
  const auto given = Given();  // what is shown may leave it
  for (const auto& one : given)
    if (!one.isSeen) IAPController::instance->ShowNotificationSuccess(one.productId).Detach();
}

void StorePurchases::KeepGiven() {
  std::erase_if(Given(), [](const auto& one) { return one.isDone && one.isSeen; });
  GetPlayerModel<ShopModel>().Save();
}
