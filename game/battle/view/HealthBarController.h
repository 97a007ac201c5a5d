#pragma once
#include <limits>

#include "engine/core/Object.h"
#include "engine/core/Observable.h"
#include "game/app/SceneSingleton.h"
#include "game/data/Enums.h"

/// The bars over units and castles.
class HealthBarController : public SceneSingleton<HealthBarController> {
 public:
  static constexpr float FIXED_DURATION_DISPLAY = 3;
  static constexpr float ALWAYS = std::numeric_limits<float>::max();

  struct Bar {
    HealthBarType type = HealthBarType::unit;
    Ref<Object> target;  // it follows that anchor, which has one bar at most
    Observable<double> hpRx, hpMaxRx;
    Observable<double> shieldRx, max_shieldRx;        // may be missing
    float duration_display = FIXED_DURATION_DISPLAY;  // frame time
    ElementalType elementalType = ElementalType::none;
  };
  static void ShowBar(const Bar&) {}
  /// All of them go: a stage begins.
  static void ResetData() {}
};
