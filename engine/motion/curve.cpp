#include "engine/motion/curve.h"

#include "engine/core/text.h"

namespace {
// Returns the slope of the curve at one of its points. It is the slope of the straight line from the point before
// to the point after.
float slopeAt(const List<Vec2>& points, size_t i) {
  Vec2 before = points[i > 0 ? i - 1 : i];
  Vec2 after = points[std::min(i + 1, points.size() - 1)];
  return after.x > before.x ? (after.y - before.y) / (after.x - before.x) : 0;
}

// Reads a point such as "0.3 1.1". The parser of Vec2 would also accept a single number, which is an error here.
std::optional<Vec2> readPoint(std::string_view text) {
  Vec2 point;
  bool hasTwoNumbers = text.contains(' ') && parseValue(text, point);
  if (!hasTwoNumbers) return {};
  return point;
}
}  // namespace

// Returns the progress on the smooth curve through the points. Before the first point and after the last one, the
// curve is level.
float Curve::interpolated(float share) const {
  if (share <= points.front().x) return points.front().y;

  size_t next = 1;
  while (next < points.size() && points[next].x < share) ++next;
  if (next == points.size()) return points.back().y;

  // A cubic Hermite spline: it passes through both points with the slopes that the curve has there.
  Vec2 start = points[next - 1], end = points[next];
  float startSlope = slopeAt(points, next - 1), endSlope = slopeAt(points, next);
  float width = end.x - start.x;
  float t = (share - start.x) / width;
  float t2 = t * t;
  float t3 = t2 * t;
  float startWeight = 2 * t3 - 3 * t2 + 1;
  float startSlopeWeight = t3 - 2 * t2 + t;
  float endWeight = 3 * t2 - 2 * t3;
  float endSlopeWeight = t3 - t2;
  return startWeight * start.y + startSlopeWeight * width * startSlope + endWeight * end.y +
         endSlopeWeight * width * endSlope;
}

// Reads the name of an Ease, such as "back_out", or one or more points of a curve, such as "0 0, 0.3 1.1, 1 1".
bool parseValue(std::string_view text, Curve& value) {
  const auto* ease = enumTable(Ease{}).find(text);
  if (ease) {
    value = static_cast<Ease>(ease->value);
    return true;
  }

  List<Vec2> points;
  while (!text.empty()) {
    auto point = readPoint(trimmed(takePart(text, ',')));
    if (!point) return false;

    bool isInOrder = points.empty() || point->x > points.back().x;
    if (!isInOrder) return false;
    points.push_back(*point);
  }
  if (points.empty()) return false;

  value = Curve(std::move(points));
  return true;
}

Text printValue(const Curve& value) {
  if (value.points.empty()) return nameOf(value.ease);

  Text text;
  for (Vec2 point : value.points) {
    if (!text.empty()) text += ", ";
    text += printValue(point);
  }
  return text;
}
