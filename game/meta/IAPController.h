#pragma once
#include <string>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/core/Event.h"
#include "engine/core/Object.h"
#include "engine/core/Observable.h"
#include "engine/core/Task.h"
#include "game/base/SceneSingleton.h"
#include "game/data/Enums.h"
#include "game/data/Rewards.h"
#include "game/data/ShopEnums.h"
#include "game/services/AttributionController.h"

struct ShopConfigItem;

/// A store that takes real money. What it is asked throws while it hasn't answered, and for what it doesn't sell. When
/// something is paid, it calls RewardPlayer, and forgets the purchase only when that has worked.
class IIAPImplementation : public Component {
 public:
  /// As this player sees it.
  virtual std::string GetPrice(const std::string& productId) = 0;
  /// Only begins it.
  virtual void Purchase(const std::string& productId) = 0;
  virtual std::string GetCurrencyCode(const std::string& productId) = 0;
  virtual double GetLocalizedPrice(const std::string& productId) = 0;
  /// Looks for what was paid and hasn't arrived.
  virtual void RestorePurchase() = 0;
};

/// What is sold for real money. Without a store nobody gets to see any of it. Products go by their id in the store.
class IAPController : public SceneSingleton<IAPController> {
 public:
  /// The first time also opens the store, if there is one.
  void Init(const OrderedMap<std::string, ProductType>& dicProduct);
  static bool HasStore() { return instance && instance->impl; }
  template <class T>
  void Use() {
    impl = &object().Add<T>();
  }

  /// Only "Buy" while the store names none.
  std::string GetPrice(const std::string& productId) const;
  std::string GetCurrencyCode(const std::string& productId) const;  // "USD" meanwhile
  double GetLocalizedPrice(const std::string& productId) const;     // 0 meanwhile
  /// What is bought is given when the store says that it is paid. A purchase that can't begin says so.
  void Purchase(const std::string& productId);
  void RestorePurchase();

  /// Gives what was paid, and throws only when it couldn't. `eventParams`: how the store knows the purchase.
  void RewardPlayer(const std::string& productId, std::optional<AttributionEvent> eventParams = {});
  /// Shows what came, as soon as the player is in the menu, and raises `onShown` then. Who no longer knows what that
  /// was leaves `given` empty.
  virtual Task<> ShowNotificationSuccess(std::string productId, Rewards given = {}) = 0;
  Event<std::string> onShown;

  // Of the catalogue that the game brings along, for the statistics: what the store takes may differ. 0 for what isn't
  // in there.
  float GetProductPrice(const std::string& productId) const;     // in won
  float GetProductPriceUSD(const std::string& productId) const;  // in dollars
  void ReadProductCatalog();

  bool IsSubscribed(const std::string& productId) const;
  Rx<std::vector<std::string>> subscriptionsRx;  // that run, as far as the store has said

  Rx<std::string> CurrencyCode;  // of the player's prices; empty until the store has named them
  Ref<IIAPImplementation> impl;
  OrderedMap<std::string, ProductType> dicProduct;

 protected:
  /// Uses one, if there is one.
  virtual void OpenStore() = 0;

 private:
  IIAPImplementation& Store() const;
  void Count(const std::string& productId);
  void LogIAP(const std::string& productId, std::optional<AttributionEvent> eventParams) const;

  OrderedMap<std::string, float> dicProductCatalogKorean_, dicProductCatalogUSD_;
};
