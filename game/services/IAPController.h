#pragma once
#include <string>

#include "engine/base/OrderedMap.h"
#include "game/app/SceneSingleton.h"
#include "game/data/Enums.h"

/// The store. It is closed.
class IAPController : public SceneSingleton<IAPController> {
 public:
  /// The products on sale, by their id in the store.
  void Init(const OrderedMap<std::string, ProductType>& /*dicProduct*/) {}

  std::string CurrencyCode;  // of the player's prices; empty until the store has answered
};
