#pragma once
#include <string>

#include "engine/core/Observable.h"
#include "engine/text/Label.h"
#include "game/app/ObjectPool.h"
#include "game/base/SceneSingleton.h"
#include "game/data/Enums.h"

class UnitBase;

/// A number or word over the field. Its kind's template says how it looks and moves.
class DamageLine : public Component {
  FIELDS(Component, txtLine, rise, sway, scatter, pop, seconds)
  void Show(Vec2 position, const std::string& text, std::function<void()> done = {});

  Ref<Label> txtLine;
  float rise = 0.9f;         // world units
  float sway = 0.35f;        // to a random side
  Vec2 scatter{0.3f, 0.3f};  // how far from its place it may begin, so that several can be read
  float pop = 1.35f;         // how large it jumps out
  float seconds = 0.7f;      // 0: it stays
};

/// The numbers that fly up where something is hit.
class DamageLineController : public SceneSingleton<DamageLineController> {
  FIELDS(SceneSingleton, pool)
  static constexpr int MAXIMUM_LINE = 20;

  /// Nothing when too many are shown, and without a screen.
  static void Show(Vec2 position, DamageLineType type, double damage);
  /// Shown in any case; with `removedWhenExecute` off until DespawnLine. Null without a screen.
  static Ref<DamageLine> ShowCustomize(Vec2 position, DamageLineType type, const std::string& text,
                                       bool removedWhenExecute);
  /// "Lv. 3" over a unit as long as it lives.
  static void ShowLevel(UnitBase& unit, const Observable<int>& level);
  static void DespawnLine(DamageLine& line) { ObjectPool::Despawn(line.object()); }
  /// All of them go: a stage begins.
  static void ResetData();

  Ref<ObjectPool> pool;  // an entry for each type

 private:
  int count_ = 0;
};
