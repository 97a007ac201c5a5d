/*
 * Lays dots between two stages by sampling a Bezier curve, thinning the samples by distance and
 * dropping those that fall on a stage.
 */
#include "game/ui/menu/map/MapPath.h"

#include "game/base/StaticUtilsMath.h"

std::vector<Vec2> MapPath::Curve(Vec2 from, Vec2 to) const {
  // The slope picks the side. From (0, 0) to (100, 100) it is -1, so with a share of 0.376 the
  // middle point moves about 53 left, from (50, 50) to (-3, 50).
  const float side = (from.y > to.y) == (from.x > to.x) ? -1.f : 1.f;
  const Vec2 swing{side * Distance(from, to) * percentCurve, 0};
  return {from, (from + to) / 2 + swing, to};
}

std::vector<Vec2> MapPath::GetLinePath(Vec2 from, Vec2 to) const {
  const std::vector<Vec2> curve = Curve(from, to);
  std::vector<Vec2> points;
  for (int i = 0; i < accuracyLineCount; ++i) {
    const Vec2 point =
        StaticUtils::BezierInterpolate(static_cast<float>(i) / static_cast<float>(accuracyLineCount), curve);
    // Measured from the last dot kept, not the last sample, so gaps come out slightly over the
    // limit.
    if (points.empty() || Distance(points.back(), point) > distanceBetweenDot) points.push_back(point);
  }
  return points;
}

std::vector<Vec2> MapPath::Dots(const ItemStage& from, const ItemStage& to) const {
  const Vec2 begin = from.DotPosition(), end = to.DotPosition();
  std::vector<Vec2> points = GetLinePath(begin, end);
  std::erase_if(points, [&](Vec2 point) {
    return StaticUtils::IsPointInsideOval(begin, to.colliderWall, point) ||
           StaticUtils::IsPointInsideOval(end, to.colliderWall, point);
  });
  return points;
}
