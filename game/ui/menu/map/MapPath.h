#pragma once
#include <vector>

#include "game/ui/menu/map/ItemStage.h"

/// The dotted way from one stage of a map to the next.
struct MapPath {
  int accuracyLineCount = 100;  // samples of each piece
  float distanceBetweenDot = 30;
  float percentCurve = 0.376f;  // how far it swings out, as a share of its length

  /// Where its dots lie: outside of both stages.
  std::vector<Vec2> Dots(const ItemStage& from, const ItemStage& to) const;

 private:
  std::vector<Vec2> Curve(Vec2 from, Vec2 to) const;
  std::vector<Vec2> GetLinePath(Vec2 from, Vec2 to) const;
};
