#pragma once
#include <algorithm>
#include <cmath>
#include <cstdint>

/// A point, a way or a size. On the canvas and in the world y counts upwards.
struct Vec2 {
  float x = 0, y = 0;

  friend Vec2 operator+(Vec2 a, Vec2 b) { return {a.x + b.x, a.y + b.y}; }
  friend Vec2 operator-(Vec2 a, Vec2 b) { return {a.x - b.x, a.y - b.y}; }
  friend Vec2 operator-(Vec2 a) { return {-a.x, -a.y}; }
  friend Vec2 operator*(Vec2 a, Vec2 b) { return {a.x * b.x, a.y * b.y}; }
  friend Vec2 operator*(Vec2 a, float f) { return {a.x * f, a.y * f}; }
  friend Vec2 operator*(float f, Vec2 a) { return a * f; }
  friend Vec2 operator/(Vec2 a, float f) { return {a.x / f, a.y / f}; }
  friend Vec2 operator/(Vec2 a, Vec2 b) { return {a.x / b.x, a.y / b.y}; }
  Vec2& operator+=(Vec2 b) { return *this = *this + b; }
  Vec2& operator-=(Vec2 b) { return *this = *this - b; }
  friend bool operator==(Vec2, Vec2) = default;
};

inline float Length(Vec2 v) { return std::hypot(v.x, v.y); }
inline float Distance(Vec2 a, Vec2 b) { return Length(b - a); }
inline float Dot(Vec2 a, Vec2 b) { return a.x * b.x + a.y * b.y; }
inline Vec2 Lerp(Vec2 a, Vec2 b, float t) { return a + (b - a) * t; }
inline float Lerp(float a, float b, float t) { return a + (b - a) * t; }
/// Of length 1; nothing stays nothing.
inline Vec2 Normalized(Vec2 v) {
  float length = Length(v);
  return length > 0 ? v / length : Vec2{};
}

/// `min` is the lower left corner.
struct Rect {
  Vec2 min, max;

  Vec2 Size() const { return max - min; }
  Vec2 Center() const { return (min + max) / 2; }
  bool Contains(Vec2 p) const { return p.x >= min.x && p.x <= max.x && p.y >= min.y && p.y <= max.y; }
  bool Overlaps(const Rect& o) const {
    return min.x < o.max.x && o.min.x < max.x && min.y < o.max.y && o.min.y < max.y;
  }
  friend bool operator==(const Rect&, const Rect&) = default;
};

inline Rect Intersection(const Rect& a, const Rect& b) {
  Vec2 min{std::max(a.min.x, b.min.x), std::max(a.min.y, b.min.y)};
  return {min, {std::max(min.x, std::min(a.max.x, b.max.x)), std::max(min.y, std::min(a.max.y, b.max.y))}};
}

/// Moves, turns and scales points: first its own matrix, then the way to `origin`.
struct Transform {
  Vec2 xAxis{1, 0}, yAxis{0, 1}, origin;

  /// `degrees` count against the clock.
  static Transform Of(Vec2 position, float degrees, Vec2 scale) {
    if (degrees == 0) return {{scale.x, 0}, {0, scale.y}, position};
    float angle = degrees * 0.017453292519943295f, c = std::cos(angle), s = std::sin(angle);
    return {{c * scale.x, s * scale.x}, {-s * scale.y, c * scale.y}, position};
  }
  Vec2 Turn(Vec2 way) const { return xAxis * way.x + yAxis * way.y; }
  Vec2 operator*(Vec2 point) const { return Turn(point) + origin; }
  Transform operator*(const Transform& inner) const {
    return {Turn(inner.xAxis), Turn(inner.yAxis), *this * inner.origin};
  }
  /// The smallest upright area that holds the moved one.
  Rect BoundsOf(const Rect& area) const {
    Vec2 middle = *this * area.Center(), half = area.Size() / 2;
    Vec2 reach{std::abs(xAxis.x * half.x) + std::abs(yAxis.x * half.y),
               std::abs(xAxis.y * half.x) + std::abs(yAxis.y * half.y)};
    return {middle - reach, middle + reach};
  }
  /// Of one that is squashed to a line the origin stands for every point.
  Transform Inverse() const {
    float area = xAxis.x * yAxis.y - xAxis.y * yAxis.x;
    if (area == 0) return {{0, 0}, {0, 0}, {0, 0}};
    Transform inverse{{yAxis.y / area, -xAxis.y / area}, {-yAxis.x / area, xAxis.x / area}, {}};
    inverse.origin = -inverse.Turn(origin);
    return inverse;
  }
};

/// Each part from 0 to 1, not multiplied by alpha.
struct Color {
  float r = 1, g = 1, b = 1, a = 1;

  static constexpr Color Hex(uint32_t rgb, float alpha = 1) {
    return {static_cast<float>(rgb >> 16 & 255) / 255, static_cast<float>(rgb >> 8 & 255) / 255,
            static_cast<float>(rgb & 255) / 255, alpha};
  }
  friend bool operator==(const Color&, const Color&) = default;
};

inline Color operator*(const Color& x, const Color& y) { return {x.r * y.r, x.g * y.g, x.b * y.b, x.a * y.a}; }
inline Color Lerp(const Color& x, const Color& y, float t) {
  return {Lerp(x.r, y.r, t), Lerp(x.g, y.g, t), Lerp(x.b, y.b, t), Lerp(x.a, y.a, t)};
}
