// Points, boxes and turns in a plane: x to the right, y up, angles counter-clockwise in degrees.
#pragma once
#include <algorithm>
#include <cmath>

#include "engine/core/base.h"

struct Vec2 {
  float x = 0, y = 0;

  Vec2 operator+(Vec2 o) const { return {x + o.x, y + o.y}; }
  Vec2 operator-(Vec2 o) const { return {x - o.x, y - o.y}; }
  Vec2 operator*(Vec2 o) const { return {x * o.x, y * o.y}; }
  Vec2 operator/(Vec2 o) const { return {x / o.x, y / o.y}; }
  Vec2 operator*(float f) const { return {x * f, y * f}; }
  Vec2 operator/(float f) const { return {x / f, y / f}; }
  Vec2& operator+=(Vec2 o) { return *this = *this + o; }
  Vec2& operator-=(Vec2 o) { return *this = *this - o; }
  bool operator==(const Vec2&) const = default;
  float lengthSquared() const { return x * x + y * y; }
  float length() const { return std::sqrt(lengthSquared()); }
};

inline float mix(float from, float to, float share) { return from + (to - from) * share; }
inline Vec2 mix(Vec2 from, Vec2 to, float share) { return from + (to - from) * share; }
// Positions count as equal when they are closer than this, squared.
inline bool samePlace(Vec2 a, Vec2 b) { return (a - b).lengthSquared() < 1e-10f; }

struct Box {
  Vec2 min, max;

  Vec2 size() const { return max - min; }
  Vec2 centre() const { return (min + max) / 2; }
  bool contains(Vec2 p) const { return p.x >= min.x && p.x <= max.x && p.y >= min.y && p.y <= max.y; }
  Box shared(const Box& o) const {
    return {{std::max(min.x, o.min.x), std::max(min.y, o.min.y)}, {std::min(max.x, o.max.x), std::min(max.y, o.max.y)}};
  }
  bool operator==(const Box&) const = default;
};

// A step of length 1 that way.
inline Vec2 direction(float degrees) {
  float angle = degrees * static_cast<float>(M_PI) / 180;
  return {std::cos(angle), std::sin(angle)};
}

// Where a local point lands: scale, turn, then move.
struct Matrix {
  float a = 1, b = 0, c = 0, d = 1;      // x' = a x + c y + move.x, y' = b x + d y + move.y
  Vec2 move;

  static Matrix of(Vec2 position, float degrees, Vec2 scale) {
    if (degrees == 0) return {scale.x, 0, 0, scale.y, position};
    Vec2 right = direction(degrees);
    return {right.x * scale.x, right.y * scale.x, -right.y * scale.y, right.x * scale.y, position};
  }
  Vec2 operator*(Vec2 p) const { return {a * p.x + c * p.y + move.x, b * p.x + d * p.y + move.y}; }
  Matrix operator*(const Matrix& o) const {
    return {a * o.a + c * o.b, b * o.a + d * o.b, a * o.c + c * o.d, b * o.c + d * o.d, *this * o.move};
  }
  // The smallest box around the place where this one lands.
  Box around(const Box& box) const {
    Vec2 centre = *this * box.centre(), half = box.size() / 2;
    Vec2 reach{std::abs(a * half.x) + std::abs(c * half.y), std::abs(b * half.x) + std::abs(d * half.y)};
    return {centre - reach, centre + reach};
  }
  Matrix inverse() const {
    float area = a * d - b * c;
    if (area == 0) return {0, 0, 0, 0, {}};
    Matrix turned{d / area, -b / area, -c / area, a / area, {}};
    turned.move = turned * move * -1;
    return turned;
  }
};

// "12 40" or "12"; one number counts for both.
bool parseValue(std::string_view text, Vec2& value);
Text printValue(const Vec2& value);
