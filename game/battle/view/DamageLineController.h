#pragma once
#include "engine/base/Geometry.h"
#include "game/app/SceneSingleton.h"
#include "game/data/Enums.h"

/// The numbers that fly up where something is hit.
class DamageLineController : public SceneSingleton<DamageLineController> {
 public:
  static void Show(Vec2 /*position*/, DamageLineType, double /*damage*/) {}
  /// All of them go: a stage begins.
  static void ResetData() {}
};
