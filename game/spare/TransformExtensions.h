#pragma once
#include <cmath>
#include <numbers>

#include "engine/core/Object.h"

namespace TransformExtensions {

/// Turns the object so that its x axis points at the target. Both are places in the world.
inline void LookAt2D(Object& object, Vec2 targetPosition) {
  Vec2 way = targetPosition - object.WorldPosition();
  object.SetWorldRotation(Length(way) > 1e-5f ? std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float> : 0);
}

}  // namespace TransformExtensions
