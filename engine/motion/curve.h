// How a change runs over its time: an Ease, or a curve drawn by hand. Settings, templates and clips write it as text:
//
//   "back_out"                the Ease of this name
//   "0 0, 0.3 1.1, 1 1"       a smooth curve through these points, each a share of the time and the progress by then
#pragma once
#include "engine/core/vector.h"
#include "engine/motion/ease.h"

struct Curve {
  Ease ease = Ease::linear;
  List<Vec2> points;  // in the order of time; if there are any, they replace `ease`

  Curve() = default;
  Curve(Ease ease) : ease(ease) {}
  explicit Curve(List<Vec2> points) : points(std::move(points)) {}

  // Returns the progress, from 0 to 1, after this share of the time.
  float at(float share) const { return points.empty() ? eased(ease, share) : interpolated(share); }
  bool isLinear() const { return points.empty() && ease == Ease::linear; }
  bool operator==(const Curve&) const = default;

 private:
  float interpolated(float share) const;
};

bool parseValue(std::string_view text, Curve& value);
Text printValue(const Curve& value);
