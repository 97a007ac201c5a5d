#pragma once
#include <limits>
#include <map>

#include "engine/core/Object.h"
#include "engine/core/Observable.h"
#include "game/app/ObjectPool.h"
#include "game/base/SceneSingleton.h"
#include "game/data/Enums.h"

class HPBar;

/// The bars over units and castles.
class HealthBarController : public SceneSingleton<HealthBarController> {
  FIELDS(SceneSingleton, pool)
  static constexpr float FIXED_DURATION_DISPLAY = 3;
  static constexpr float ALWAYS = std::numeric_limits<float>::max();

  struct Bar {
    HealthBarType type = HealthBarType::unit;
    Ref<Object> target;  // it follows that anchor, which has one bar at most
    Observable<double> hpRx, hpMaxRx;
    Observable<double> shieldRx, max_shieldRx;        // may be missing
    float duration_display = FIXED_DURATION_DISPLAY;  // frame time
    ElementalType elementalType = ElementalType::none;
    TeamType teamType = TeamType::team;
  };
  /// Shows it, or binds the one that is there anew and shows it longer. Nothing without a screen.
  static void ShowBar(const Bar& bar);
  /// All of them go: a stage begins.
  static void ResetData();

  Ref<ObjectPool> pool;  // an entry for each type

 private:
  friend class HPBar;
  std::map<uint64_t, Ref<HPBar>> cacheHpBars_;  // by the anchor's id
};
