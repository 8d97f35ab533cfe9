// Points, rectangles and transformations in a plane. x goes to the right and y up. Angles are in degrees and
// go counter-clockwise.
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

// Mixes two values: mix(10, 20, 0.3f) gives 13.
inline float mix(float from, float to, float share) { return from + (to - from) * share; }
inline Vec2 mix(Vec2 from, Vec2 to, float share) { return from + (to - from) * share; }

// Compares two positions, and allows for rounding errors.
inline bool samePlace(Vec2 a, Vec2 b) {
  constexpr float toleranceSquared = 1e-10f;
  return (a - b).lengthSquared() < toleranceSquared;
}

struct Box {
  Vec2 min, max;

  Vec2 size() const { return max - min; }
  Vec2 centre() const { return (min + max) / 2; }
  bool contains(Vec2 p) const { return p.x >= min.x && p.x <= max.x && p.y >= min.y && p.y <= max.y; }
  // Returns the part that both boxes cover. If the boxes don't overlap, the size of the result is negative.
  Box shared(const Box& o) const {
    Vec2 lowerLeft{std::max(min.x, o.min.x), std::max(min.y, o.min.y)};
    Vec2 upperRight{std::min(max.x, o.max.x), std::min(max.y, o.max.y)};
    return {lowerLeft, upperRight};
  }
  bool operator==(const Box&) const = default;
};

// Returns the vector of length 1 that points in this direction; 0 degrees is to the right.
inline Vec2 direction(float degrees) {
  float angle = degrees * static_cast<float>(M_PI) / 180;
  return {std::cos(angle), std::sin(angle)};
}

// Transforms points: `matrix * point`. The product `a * b` of two matrices transforms by b first, and then by a.
struct Matrix {
  // The point {x, y} becomes {a * x + c * y + move.x, b * x + d * y + move.y}.
  float a = 1, b = 0, c = 0, d = 1;
  Vec2 move;      // the point to which {0, 0} is moved

  // Returns the matrix that scales first, then rotates, then moves.
  static Matrix of(Vec2 position, float degrees, Vec2 scale) {
    if (degrees == 0) return {scale.x, 0, 0, scale.y, position};
    Vec2 right = direction(degrees);
    return {right.x * scale.x, right.y * scale.x, -right.y * scale.y, right.x * scale.y, position};
  }

  Vec2 operator*(Vec2 p) const { return {a * p.x + c * p.y + move.x, b * p.x + d * p.y + move.y}; }
  Matrix operator*(const Matrix& o) const {
    return {a * o.a + c * o.b, b * o.a + d * o.b, a * o.c + c * o.d, b * o.c + d * o.d, *this * o.move};
  }

  // Transforms a box, and returns the smallest upright box around the result.
  Box around(const Box& box) const {
    Vec2 centre = *this * box.centre();
    Vec2 half = box.size() / 2;

    // The largest distance of a corner of the transformed box from its centre.
    float reachX = std::abs(a * half.x) + std::abs(c * half.y);
    float reachY = std::abs(b * half.x) + std::abs(d * half.y);
    Vec2 reach{reachX, reachY};
    return {centre - reach, centre + reach};
  }

  // Returns the matrix that moves transformed points back. If this matrix scales by 0, there is none. The result
  // then moves every point to {0, 0}.
  Matrix inverse() const {
    float determinant = a * d - b * c;
    if (determinant == 0) return {0, 0, 0, 0, {}};

    Matrix result{d / determinant, -b / determinant, -c / determinant, a / determinant, {}};
    result.move = result * move * -1;  // so that the point `move` returns to {0, 0}
    return result;
  }
};

// Read and write a vector as text, such as "12 40". A single number is read as both x and y. With these functions, a
// record can have fields of this type, see engine/core/type.h.
bool parseValue(std::string_view text, Vec2& value);
Text printValue(const Vec2& value);
