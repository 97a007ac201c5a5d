#pragma once
#include <vector>

#include "engine/base/Geometry.h"
#include "game/data/Enums.h"

class UnitBase;

/// The living units of one side from left to right, so that a neighbour is found without asking everybody. Put in order
/// once a frame; who comes or falls within the frame is taken note of at once.
class BattleSide {
 public:
  static const BattleSide& Of(TeamType team);
  /// Somebody came or went.
  static void Changed();

  struct Unit {
    float x;
    UnitBase* unit;
  };
  const std::vector<Unit>& Units() const { return units_; }
  bool IsEmpty() const { return units_.empty(); }
  /// Calls f(unit, distance), from the nearest on, until it answers true; that unit is the result, or null.
  template <class F>
  UnitBase* FindFrom(float x, F f) const;
  int PlainMonsters() const { return plainMonsters_; }

 private:
  void Order(TeamType team);
  size_t LowerBound(float x) const;

  std::vector<Unit> units_;
  int plainMonsters_ = 0;
};

template <class F>
UnitBase* BattleSide::FindFrom(float x, F f) const {
  size_t right = LowerBound(x), left = right;
  while (left > 0 || right < units_.size()) {
    bool goLeft = right == units_.size() || (left > 0 && x - units_[left - 1].x < units_[right].x - x);
    const Unit& next = goLeft ? units_[--left] : units_[right++];
    if (f(*next.unit, goLeft ? x - next.x : next.x - x)) return next.unit;
  }
  return nullptr;
}
