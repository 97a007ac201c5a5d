#pragma once
#include <concepts>
#include <cstdint>
#include <limits>
#include <vector>

#include "engine/base/Geometry.h"

/// Arithmetic and plane geometry.
namespace StaticUtils {

/// By squaring: x to the power of `pow`, 0 or more, for whatever `mul` multiplies.
template <class T, class Mul>
T Pow(T x, int pow, Mul mul, T one) {
  T result = one;
  for (; pow > 0; pow >>= 1, x = mul(x, x))
    if (pow & 1) result = mul(result, x);
  return result;
}
double Pow(double x, int pow);
inline double Pow(float x, int pow) { return Pow(static_cast<double>(x), pow); }
int64_t Pow(int64_t x, int pow);  // too large a result wraps
inline int64_t Pow(int x, int pow) { return Pow(int64_t{x}, pow); }

/// Right up to 20; 1 below 1.
int64_t Factorial(int n);
int64_t Combinations(int n, int r);

/// Without its fraction. What the type can't hold becomes its nearest end.
template <std::integral Whole = int64_t>
constexpr Whole ToWhole(double value) {
  constexpr double most = static_cast<double>(std::numeric_limits<Whole>::max());
  if (value >= most) return std::numeric_limits<Whole>::max();
  if (value <= -most) return std::numeric_limits<Whole>::lowest();
  return value == value ? static_cast<Whole>(value) : Whole{};
}

/// Of the whole part of d, 1 at least.
int GetNumberOfDigits(double d);
/// Of d, 0 or more: location 0 is the units' digit, -1 the first decimal.
int GetDigitAtLocation(double d, int location);
/// Whether it has a fraction.
bool IsDecimalPoint(double value);
/// More than two decimals are cut to two; two are rounded up to one, and one to a whole number.
double Round(double value);
inline float QuadraticEaseOut(float t) { return (2 - t) * t; }

/// On which side of the line from p2 to p3 the first point lies: above or below 0.
float IsPointInsideTriangle_sign(Vec2 p1, Vec2 p2, Vec2 p3);
/// Edges and corners lie inside.
bool IsPointInsideTriangle(Vec2 pt, Vec2 v1, Vec2 v2, Vec2 v3);
/// `range` holds the two radii.
bool IsPointInsideOval(Vec2 center, Vec2 range, Vec2 pos);

float BernsteinPolynomial(int n, int i, float t);
/// Of a curve with these control points, at t from 0 to 1.
Vec2 BezierInterpolate(float t, const std::vector<Vec2>& lPoints);
/// Measured along so many straight pieces.
float CalculateBezierCurveLength(const std::vector<Vec2>& lPoints, int numSamples);
/// The middle control point of an arc that bulges upwards: `heightDefault` above the middle, but no more than half the
/// distance plus `maximumHeight`.
Vec2 GetMidPosBezier(Vec2 posA, Vec2 posB, float heightDefault, float maximumHeight);

}  // namespace StaticUtils
