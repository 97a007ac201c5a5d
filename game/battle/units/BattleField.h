#pragma once
#include <vector>

#include "engine/base/Geometry.h"
#include "game/data/Enums.h"

class UnitBase;

/// The living units of one side from left to right, so that those around a place are found without asking everybody.
/// Put in order once a frame; who comes or goes within the frame is taken note of at once.
class BattleSide {
 public:
  /// Empty for other teams than the two.
  static const BattleSide& Of(TeamType team);
  /// Somebody came or went.
  static void Changed();

  struct Unit {
    float x;
    UnitBase* unit;
  };
  const std::vector<Unit>& Units() const { return units_; }
  int PlainMonsters() const { return plainMonsters_; }
  /// Calls f(unit, distance) for those no further than `range`, from the nearest on, until it answers true.
  template <class F>
  void Visit(float x, float range, F f) const;

 private:
  void Order(TeamType team);
  size_t FirstFrom(float x) const;

  std::vector<Unit> units_;
  int plainMonsters_ = 0;
};

template <class F>
void BattleSide::Visit(float x, float range, F f) const {
  size_t right = FirstFrom(x), left = right;
  while (left > 0 || right < units_.size()) {
    bool goLeft = right == units_.size() || (left > 0 && x - units_[left - 1].x < units_[right].x - x);
    const Unit& next = goLeft ? units_[--left] : units_[right++];
    float distance = goLeft ? x - next.x : next.x - x;
    if (distance > range || f(*next.unit, distance)) return;
  }
}
