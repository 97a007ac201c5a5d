/*
 * Turns linear progress into eased progress and evaluates curves through keys. Most families are
 * written only as their way in; Out and InOut derive the rest by mirroring it. Eased settles both
 * ends before any formula runs, so a tween starts at exactly 0 and lands at exactly 1.
 */
#include "engine/core/Ease.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

constexpr float pi = std::numbers::pi_v<float>;

// Four parabolas with the same steepness. The first reaches 1 at t = 1/2.75; the later ones dip to
// 0.75, 0.9375 and 0.984375 and come back up to 1.
float OutBounce(float t) {
  constexpr float n = 7.5625f, d = 2.75f;
  if (t < 1 / d) return n * t * t;
  if (t < 2 / d) return n * (t - 1.5f / d) * (t - 1.5f / d) + 0.75f;
  if (t < 2.5f / d) return n * (t - 2.25f / d) * (t - 2.25f / d) + 0.9375f;
  return n * (t - 2.625f / d) * (t - 2.625f / d) + 0.984375f;
}

/// The way in; the others are made of it.
float In(Ease ease, float t) {
  constexpr float swing = 1.70158f;  // goes a tenth beyond
  switch (ease) {
    case Ease::inSine:
      return 1 - std::cos(t * pi / 2);
    case Ease::inQuad:
      return t * t;
    case Ease::inCubic:
      return t * t * t;
    case Ease::inQuart:
      return t * t * t * t;
    case Ease::inExpo:
      // Near 0 this gives about 0.001 rather than 0, which is why Eased answers t <= 0 itself.
      return std::pow(2.f, 10 * t - 10);
    case Ease::inBack:
      return t * t * ((swing + 1) * t - swing);
    case Ease::inBounce:
      return 1 - OutBounce(1 - t);
    default:
      return t;
  }
}

// The way in, turned around in time and value: outQuad at 0.25 is 1 - 0.75 * 0.75 = 0.4375.
float Out(Ease in, float t) { return 1 - In(in, 1 - t); }
// Each half is squeezed into half the time and height: inOutQuad gives 0.125 at 0.25 and 0.875 at
// 0.75.
float InOut(Ease in, float t) { return t < 0.5f ? In(in, 2 * t) / 2 : 1 - In(in, 2 - 2 * t) / 2; }

}  // namespace

float Eased(Ease ease, float t) {
  if (t <= 0) return 0;
  if (t >= 1) return 1;
  switch (ease) {
    case Ease::outSine:
      return Out(Ease::inSine, t);
    case Ease::inOutSine:
      return InOut(Ease::inSine, t);
    case Ease::outQuad:
      return Out(Ease::inQuad, t);
    case Ease::inOutQuad:
      return InOut(Ease::inQuad, t);
    case Ease::outCubic:
      return Out(Ease::inCubic, t);
    case Ease::inOutCubic:
      return InOut(Ease::inCubic, t);
    case Ease::outQuart:
      return Out(Ease::inQuart, t);
    case Ease::inOutQuart:
      return InOut(Ease::inQuart, t);
    case Ease::outExpo:
      return Out(Ease::inExpo, t);
    case Ease::inOutExpo:
      return InOut(Ease::inExpo, t);
    case Ease::outBack:
      return Out(Ease::inBack, t);
    case Ease::inOutBack:
      return InOut(Ease::inBack, t);
    case Ease::outElastic:
      // A sine with a period of 0.3 around 1, fading by 2^(-10t). The shift of 0.75 starts it at
      // its lowest point, so it leaves from 0 and first crosses 1 at t = 0.075.
      return std::pow(2.f, -10 * t) * std::sin((t * 10 - 0.75f) * 2 * pi / 3) + 1;
    case Ease::outBounce:
      return OutBounce(t);
    default:
      return In(ease, t);
  }
}

float Curve::Evaluate(float time) const {
  if (keys.empty()) return 0;
  // The first key strictly later than the time. So a.time <= time < next->time below, and the
  // length can't be 0 even when two keys share a time.
  auto next = std::find_if(keys.begin(), keys.end(), [&](const Key& key) { return key.time > time; });
  if (next == keys.begin()) return next->value;
  const Key& a = *std::prev(next);
  if (next == keys.end()) return a.value;
  float length = next->time - a.time, t = (time - a.time) / length, t2 = t * t, t3 = t2 * t;
  // A cubic Hermite curve. Slopes are per unit of time while t runs from 0 to 1, hence the factor
  // length. From (0, 0) to (2, 10) with flat slopes, time 1 gives 5; with a.out = 4 it gives 6.
  return (2 * t3 - 3 * t2 + 1) * a.value + (t3 - 2 * t2 + t) * length * a.out + (3 * t2 - 2 * t3) * next->value +
         (t3 - t2) * length * next->in;
}
