#pragma once
#include <string>

#include "engine/base/OrderedMap.h"
#include "game/base/SceneSingleton.h"
#include "game/data/Enums.h"
#include "game/data/ShopEnums.h"

/// The store. It is closed.
class IAPController : public SceneSingleton<IAPController> {
 public:
  /// The products on sale, by their id in the store.
  void Init(const OrderedMap<std::string, ProductType>& /*dicProduct*/) {}

  /// As the store writes it for this player; empty while it names none.
  std::string GetPrice(const std::string& /*productId*/) const { return {}; }
  /// What is bought is given when the store says that it is paid. A purchase that can't begin says so.
  void Purchase(const std::string& productId);

  std::string CurrencyCode;  // of the player's prices; empty until the store has answered
};
