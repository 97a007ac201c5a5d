#pragma once
#include <vector>

#include "engine/base/Enum.h"

enum class Ease {
  linear,
  inSine,
  outSine,
  inOutSine,
  inQuad,
  outQuad,
  inOutQuad,
  inCubic,
  outCubic,
  inOutCubic,
  inQuart,
  outQuart,
  inOutQuart,
  inExpo,
  outExpo,
  inOutExpo,
  inBack,
  outBack,
  inOutBack,
  outElastic,
  inBounce,
  outBounce
};
ENUM_MEMBERS(Ease, linear, inSine, outSine, inOutSine, inQuad, outQuad, inOutQuad, inCubic, outCubic, inOutCubic,
             inQuart, outQuart, inOutQuart, inExpo, outExpo, inOutExpo, inBack, outBack, inOutBack, outElastic,
             inBounce, outBounce)

float Eased(Ease ease, float t);

/// From keys (time, value, slope in, slope out) in the order of time: flight paths, waves.
class Curve {
 public:
  struct Key {
    float time = 0, value = 0, in = 0, out = 0;
  };
  std::vector<Key> keys;
  /// Before the first key and after the last one it stays at their values.
  float Evaluate(float time) const;
};
