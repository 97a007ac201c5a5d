#pragma once
#include <functional>
#include <typeinfo>

#include "game/state/BasePlayerModel.h"

size_t PlaceOfPlayerModel(const std::type_info& type);
BasePlayerModel& PlayerModelAt(size_t place);

/// What is remembered of the player, by its kind: `GetPlayerModel<UnitModel>()`. Rules ask anew each time.
template <class T>
T& GetPlayerModel() {
  static const size_t place = PlaceOfPlayerModel(typeid(T));
  return static_cast<T&>(PlayerModelAt(place));
}

/// Rules complete what was loaded, once all models have their values. It stands beside the rule:
///
///   const AfterLoading completes([] { ... });
struct AfterLoading {
  explicit AfterLoading(std::function<void()> complete);
};
