// The speed of a change over its time: an Ease, or a curve through some points. Settings, templates and clips
// write it as text:
//
//   "back_out"                the Ease of this name
//   "0 0, 0.3 1.1, 1 1"       a smooth curve: after 30 % of the time, the change has reached 110 % of its goal
#pragma once
#include "engine/core/vector.h"
#include "engine/motion/ease.h"

struct Curve {
  Ease ease = Ease::linear;
  List<Vec2> points;  // in the order of time; if there are any, they replace `ease`

  Curve() = default;
  Curve(Ease ease) : ease(ease) {}
  explicit Curve(List<Vec2> points) : points(std::move(points)) {}

  // Returns the progress of the change, which is 0 at its start and 1 at its goal. Between them, it can be outside
  // of this range. `share` is the time, from 0 at the start to 1 at the end.
  float at(float share) const { return points.empty() ? eased(ease, share) : interpolated(share); }
  bool isLinear() const { return points.empty() && ease == Ease::linear; }
  bool operator==(const Curve&) const = default;

 private:
  float interpolated(float share) const;
};

bool parseValue(std::string_view text, Curve& value);
Text printValue(const Curve& value);
