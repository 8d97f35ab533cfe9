// The course of a change in settings, templates and code: a known one ("back_out"), or one drawn by hand through points
// of time and value ("0 0, 0.3 1.1, 1 1"), softly joined.
#pragma once
#include "engine/core/vector.h"
#include "engine/motion/ease.h"

struct Curve {
  Ease ease = Ease::linear;
  List<Vec2> points;  // in the order of time; empty: `ease`

  Curve() = default;
  Curve(Ease ease) : ease(ease) {}
  explicit Curve(List<Vec2> points) : points(std::move(points)) {}

  float at(float share) const { return points.empty() ? eased(ease, share) : drawnAt(share); }
  bool isLinear() const { return points.empty() && ease == Ease::linear; }
  bool operator==(const Curve&) const = default;

 private:
  float drawnAt(float share) const;
};

bool parseValue(std::string_view text, Curve& value);
Text printValue(const Curve& value);
