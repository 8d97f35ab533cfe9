#include "engine/motion/curve.h"

#include "engine/core/text.h"

float Curve::drawnAt(float share) const {
  if (share <= points.front().x) return points.front().y;
  size_t next = 1;
  while (next < points.size() && points[next].x < share) ++next;
  if (next == points.size()) return points.back().y;

  auto slope = [this](size_t i) {
    Vec2 before = points[i ? i - 1 : i], after = points[std::min(i + 1, points.size() - 1)];
    return after.x > before.x ? (after.y - before.y) / (after.x - before.x) : 0;
  };
  Vec2 a = points[next - 1], b = points[next];
  float width = b.x - a.x, t = (share - a.x) / width, t2 = t * t, t3 = t2 * t;
  return (2 * t3 - 3 * t2 + 1) * a.y + (t3 - 2 * t2 + t) * width * slope(next - 1) + (3 * t2 - 2 * t3) * b.y +
         (t3 - t2) * width * slope(next);
}

bool parseValue(std::string_view text, Curve& value) {
  if (const auto* known = enumTable(Ease{}).find(text)) {
    value = static_cast<Ease>(known->value);
    return true;
  }
  List<Vec2> points;
  while (!text.empty()) {
    auto part = trimmed(takePart(text, ','));
    Vec2 point;
    if (part.find(' ') == part.npos || !parseValue(part, point)) return false;
    if (!points.empty() && point.x <= points.back().x) return false;
    points.push_back(point);
  }
  if (points.empty()) return false;
  value = Curve(std::move(points));
  return true;
}

Text printValue(const Curve& value) {
  if (value.points.empty()) return nameOf(value.ease);
  Text text;
  for (Vec2 point : value.points) text += (text.empty() ? "" : ", ") + printValue(point);
  return text;
}
