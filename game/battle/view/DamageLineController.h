#pragma once
#include "engine/base/Geometry.h"
#include "engine/core/Observable.h"
#include "game/app/SceneSingleton.h"
#include "game/data/Enums.h"

class UnitBase;

/// The numbers that fly up where something is hit.
class DamageLineController : public SceneSingleton<DamageLineController> {
 public:
  static void Show(Vec2 /*position*/, DamageLineType, double /*damage*/) {}
  /// "Lv. 3" over a unit as long as it lives.
  static void ShowLevel(UnitBase& /*unit*/, const Observable<int>& /*level*/) {}
  /// All of them go: a stage begins.
  static void ResetData() {}
};
