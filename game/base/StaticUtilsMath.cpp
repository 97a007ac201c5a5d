/*
 * Offers powers, digit arithmetic, rounding and plane geometry as functions without shared state.
 * The curve functions build on one another: Factorial feeds Combinations, which
 * BernsteinPolynomial uses to weigh a control point; BezierInterpolate sums the weighted points,
 * and the curve length is measured by sampling that. As Factorial is right up to 20, the weights
 * hold for up to 21 control points.
 */
#include "game/base/StaticUtilsMath.h"

#include <cmath>
#include <functional>
#include <limits>

#include "engine/base/Log.h"

double StaticUtils::Pow(double x, int pow) { return Pow(x, pow, std::multiplies<>(), 1.0); }

int64_t StaticUtils::Pow(int64_t x, int pow) {
  // Unsigned, because signed overflow is undefined. The loop squares x once more after the last
  // bit: for 10^16 it also computes 10^32, which goes unused but must not be undefined.
  return static_cast<int64_t>(Pow(static_cast<uint64_t>(x), pow, std::multiplies<>(), uint64_t{1}));
}

int64_t StaticUtils::Factorial(int n) {
  uint64_t product = 1;
  for (int i = 2; i <= n; ++i) product *= static_cast<uint64_t>(i);
  return static_cast<int64_t>(product);
}

int64_t StaticUtils::Combinations(int n, int r) {
  int64_t chosen = Factorial(r), left = Factorial(n - r);
  // From 66 on a factorial holds at least 64 factors of two and wraps to exactly 0, which can't be
  // a divisor.
  if (chosen == 0 || left == 0) throw Error("{} things are too many to combine", n);
  return Factorial(n) / chosen / left;
}

int StaticUtils::GetNumberOfDigits(double d) {
  int digits = 1;
  // The limit of 309 digits, those of the largest double, ends the loop for infinity.
  for (double power = 10; power <= d && digits < 309; power *= 10) ++digits;
  return digits;
}

int StaticUtils::GetDigitAtLocation(double d, int location) {
  if (location >= 0) return static_cast<int>(std::fmod(d / Pow(10.0, location), 10));
  return static_cast<int>(std::fmod((d - std::floor(d)) * Pow(10.0, -location), 10));
}

bool StaticUtils::IsDecimalPoint(double value) { return std::fmod(value, 1) != 0; }

double StaticUtils::Round(double value) {
  constexpr double largest = std::numeric_limits<double>::max();
  if (value > largest / 1000) return largest;
  if (IsDecimalPoint(value * 100)) return std::floor(value * 100) / 100;
  // Here the value counts in thousandths: 1.25 is 1250 and becomes 1300, so 1.3; 1.5 is 1500 and
  // becomes 2000, so 2.
  double v = std::floor(value * 1000);
  if (int third = GetDigitAtLocation(v, 0))
    v -= third;
  else if (GetDigitAtLocation(v, 1) > 0)
    v = (std::floor(v / 100) + 1) * 100;
  else if (GetDigitAtLocation(v, 2) > 0)
    v = std::round(v / 1000) * 1000;
  return v / 1000;
}

float StaticUtils::IsPointInsideTriangle_sign(Vec2 p1, Vec2 p2, Vec2 p3) {
  return (p1.x - p3.x) * (p2.y - p3.y) - (p2.x - p3.x) * (p1.y - p3.y);
}

bool StaticUtils::IsPointInsideTriangle(Vec2 pt, Vec2 v1, Vec2 v2, Vec2 v3) {
  auto [lowest, highest] = std::minmax({IsPointInsideTriangle_sign(pt, v1, v2), IsPointInsideTriangle_sign(pt, v2, v3),
                                        IsPointInsideTriangle_sign(pt, v3, v1)});
  // The signs agree when the point is on the same side of all three edges, whichever way round the
  // corners are given.
  return lowest >= 0 || highest <= 0;
}

bool StaticUtils::IsPointInsideOval(Vec2 center, Vec2 range, Vec2 pos) {
  Vec2 way = pos - center;
  return way.x * way.x / (range.x * range.x) + way.y * way.y / (range.y * range.y) <= 1;
}

float StaticUtils::BernsteinPolynomial(int n, int i, float t) {
  return static_cast<float>(static_cast<double>(Combinations(n, i)) * std::pow(static_cast<double>(t), i) *
                            std::pow(1 - static_cast<double>(t), n - i));
}

Vec2 StaticUtils::BezierInterpolate(float t, const std::vector<Vec2>& lPoints) {
  // The ends come back exactly, without rounding errors. There must be at least one point.
  if (t <= 0) return lPoints.front();
  if (t >= 1) return lPoints.back();
  int n = static_cast<int>(lPoints.size()) - 1;
  Vec2 point;
  for (int i = 0; i <= n; ++i) point += lPoints[static_cast<size_t>(i)] * BernsteinPolynomial(n, i, t);
  return point;
}

float StaticUtils::CalculateBezierCurveLength(const std::vector<Vec2>& lPoints, int numSamples) {
  Vec2 previous = lPoints.front();
  float length = 0;
  for (int i = 1; i <= numSamples; ++i) {
    Vec2 point = BezierInterpolate(static_cast<float>(i) / static_cast<float>(numSamples), lPoints);
    length += Distance(previous, point);
    previous = point;
  }
  return length;
}

Vec2 StaticUtils::GetMidPosBezier(Vec2 posA, Vec2 posB, float heightDefault, float maximumHeight) {
  Vec2 way = posB - posA;
  // From (0, 0) to (6, 8) with a default of 9 and a maximum of 2, half the distance plus 2 is 7,
  // so the height is 7.
  float height = heightDefault < 0 ? 0 : std::min(heightDefault, Length(way) / 2 + maximumHeight);
  Vec2 direction = Normalized(way);
  Vec2 upwards{-direction.y, direction.x};
  if (upwards.y < 0) upwards = -upwards;
  // Equal points have no direction, so straight up is taken.
  if (way == Vec2{}) upwards = {0, 1};
  return posA + way / 2 + upwards * height;
}
