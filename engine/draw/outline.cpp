#include "engine/draw/outline.h"

#include <bit>

namespace {
constexpr float roughness = 0.1f;            // pixels between an arc and the lines that stand for it
constexpr float longestMitre = 4;            // in half widths
constexpr float mostDashes = 10'000;         // on one straight piece
constexpr float farAway = 1e6f;

float dot(Vec2 a, Vec2 b) { return a.x * b.x + a.y * b.y; }
float cross(Vec2 a, Vec2 b) { return a.x * b.y - a.y * b.x; }

// Goes along one side of a closed line. An open one comes here as the way there and back, and turns round at its two
// ends.
Polyline sideOf(const std::vector<Vec2>& points, const Stroke& stroke, bool hasEnds) {
  float radius = stroke.width / 2, arcStep = std::max(2 * std::acos(radius / (radius + roughness)), 0.02f);
  Polyline side;
  size_t count = points.size();
  for (size_t i = 0; i < count; ++i) {
    Vec2 point = points[i], in = point - points[(i + count - 1) % count], out = points[(i + 1) % count] - point;
    float room = std::min(in.length(), out.length()) / 2;
    in = in / in.length(), out = out / out.length();
    Vec2 from{in.y * radius, -in.x * radius}, to{out.y * radius, -out.x * radius};
    Vec2 mitre = (from + to) / std::max(1 + dot(in, out), 1e-6f);
    bool isEnd = hasEnds && (i == 0 || i == count / 2), isInner = !isEnd && cross(in, out) < 0,
         turnsBack = dot(in, out) < -0.99f;
    bool isRound = isEnd ? stroke.hasRoundEnds : stroke.hasRoundCorners;
    if (!turnsBack &&
        (isInner ? std::abs(dot(mitre, in)) <= room : !isRound && mitre.length() <= longestMitre * radius)) {
      side.points.push_back(point + mitre);
      continue;
    }
    side.points.push_back(point + from);
    if (isInner) {
      side.points.push_back(point);
    } else if (isRound) {
      float angle = std::acos(std::clamp(dot(in, out), -1.f, 1.f)), steps = std::ceil(angle / arcStep);
      Vec2 turn{std::cos(angle / steps), std::sin(angle / steps)};
      for (float step = 1; step < steps; ++step) {
        from = {from.x * turn.x - from.y * turn.y, from.x * turn.y + from.y * turn.x};
        side.points.push_back(point + from);
      }
    }
    side.points.push_back(point + to);
  }
  return side;
}

Outline dashed(const Outline& lines, const Stroke& stroke) {
  Outline dashes;
  for (auto [points, isClosed] : lines) {
    if (isClosed && !points.empty()) points.push_back(points.front());
    bool isDown = true;
    float left = stroke.dash;
    for (size_t i = 0; i < points.size(); ++i) {
      if (i == 0) dashes.emplace_back();
      float length = i ? (points[i] - points[i - 1]).length() : 0, done = 0;
      if (!(length < mostDashes * (stroke.dash + stroke.gap))) return {};
      while (length - done > left) {
        done += left;
        if (!isDown) dashes.emplace_back();
        dashes.back().points.push_back(mix(points[i - 1], points[i], done / length));
        isDown = !isDown;
        left = isDown ? stroke.dash : stroke.gap;
      }
      left -= length - done;
      if (isDown) dashes.back().points.push_back(points[i]);
    }
  }
  return dashes;
}

// `share` is of 256.
uint32_t scaled(uint32_t color, uint32_t share) {
  constexpr uint32_t everyOther = 0x00FF00FF, half = 0x00800080;
  return (((color & everyOther) * share + half) >> 8 & everyOther) |
         (((color >> 8 & everyOther) * share + half) & ~everyOther);
}

uint32_t over(uint32_t color, uint32_t below) {
  uint32_t alpha = color >> 24;
  return color + scaled(below, 256 - alpha - alpha / 128);
}

uint32_t packed(const Color& color) {
  float alpha = std::clamp(color.a, 0.f, 1.f);
  auto part = [](float value) { return static_cast<uint32_t>(value * 255 + 0.5f); };
  return part(color.r * alpha) | part(color.g * alpha) << 8 | part(color.b * alpha) << 16 | part(alpha) << 24;
}

constexpr int lastShade = 255;

std::vector<uint32_t> shadesOf(const std::vector<Paint::Stop>& stops) {
  if (stops.size() == 1) return {packed(stops[0].color)};
  std::vector<uint32_t> shades(lastShade + 1);
  for (size_t i = 0, next = 1; i <= lastShade; ++i) {
    float place = static_cast<float>(i) / lastShade;
    while (next + 1 < stops.size() && stops[next].place < place) ++next;
    const auto &from = stops[next - 1], &to = stops[next];
    shades[i] = packed(
        mix(from.color, to.color, std::clamp((place - from.place) / std::max(to.place - from.place, 1e-6f), 0.f, 1.f)));
  }
  return shades;
}

// Each row of pixels is crossed by several thin lines, and each of those knows exactly where it enters and leaves the
// shape.
constexpr int linesPerRow = 5;

// How much of each pixel in a row is covered. Only the places where that changes are kept and looked at, so that a wide
// shape costs no more than a narrow one.
class Cover {
 public:
  explicit Cover(int width)
      : width_(width), changes_(static_cast<size_t>(width) + 2), marks_(changes_.size() / 64 + 1) {}

  // One line enters the shape (1) or leaves it (-1).
  void cross(float x, int way) {
    auto fine = static_cast<size_t>(static_cast<int>(std::clamp(x, 0.f, static_cast<float>(width_)) * 256));
    size_t pixel = fine / 256;
    auto beyond = static_cast<int>(fine % 256);
    changes_[pixel] += way * (256 - beyond);
    changes_[pixel + 1] += way * beyond;
    marks_[pixel / 64] |= uint64_t{1} << pixel % 64;
  }

  // Leaves the row empty.
  void paint(auto& brush) {
    int cover = 0, from = 0;
    uint64_t carried = 0;
    for (size_t word = 0; word < marks_.size(); ++word) {
      uint64_t own = std::exchange(marks_[word], 0);
      for (uint64_t marks = own | own << 1 | std::exchange(carried, own >> 63); marks; marks &= marks - 1) {
        size_t place = word * 64 + static_cast<size_t>(std::countr_zero(marks));
        int to = std::min(static_cast<int>(place), width_);
        if (cover > 0) brush.lay(from, to, static_cast<uint32_t>(cover) / linesPerRow);
        cover += std::exchange(changes_[place], 0);
        from = to;
      }
    }
  }

 private:
  int width_;
  std::vector<int> changes_;
  std::vector<uint64_t> marks_;  // a bit for each pixel that changes, along with the one after it
};
}  // namespace

Outline stroked(const Outline& lines, const Stroke& stroke) {
  Outline area;
  if (!(stroke.width > 0 && stroke.width < farAway)) return area;
  for (auto [points, isClosed] : stroke.gap > 0 && stroke.dash >= 0 ? dashed(lines, stroke) : lines) {
    points.erase(std::unique(points.begin(), points.end(), samePlace), points.end());
    if (isClosed && points.size() > 1 && samePlace(points.front(), points.back())) points.pop_back();
    if (points.size() < 2) continue;
    std::vector<Vec2> back(points.rbegin(), points.rend());
    if (isClosed) area.push_back(sideOf(back, stroke, false));
    else points.insert(points.end(), back.begin() + 1, back.end() - 1);
    area.push_back(sideOf(points, stroke, !isClosed));
  }
  return area;
}

// Lays a paint on runs of pixels. Most gradients run straight down or straight across, and those are worked out only
// once for a row or a column.
class Area::Brush {
 public:
  Brush(const Area& area, int width) : area_(area), color_(area.shades_[0]), isGradient_(area.shades_.size() > 1) {
    if (!isGradient_ || (!area.isRadial_ && area.toPlace_.a == 0)) return;
    across_.resize(static_cast<size_t>(width));
    shade(0, width);
  }

  void startRow(int y, uint32_t* row) {
    y_ = y;
    row_ = row;
    if (isGradient_) color_ = area_.shades_[shadeOf(spotAt(0).x)];
  }

  // `cover` is of 256.
  void lay(int from, int to, uint32_t cover) {
    auto *first = row_ + from, *end = row_ + to;
    if (!across_.empty()) {
      if (area_.isRadial_ || area_.toPlace_.c != 0) shade(from, to);
      std::transform(first, end, across_.begin() + from, first,
                     [cover](uint32_t below, uint32_t own) { return over(scaled(own, cover), below); });
    } else if (uint32_t color = scaled(color_, cover); color >> 24 == 255) {
      std::fill(first, end, color);
    } else if (color) {
      std::transform(first, end, first, [color](uint32_t below) { return over(color, below); });
    }
  }

 private:
  static uint32_t shadeOf(float place) {
    return static_cast<uint32_t>(static_cast<int>((place > 0 ? std::min(place, 1.f) : 0) * lastShade + 0.5f));
  }
  Vec2 spotAt(int x) const {
    return area_.toPlace_ * Vec2{static_cast<float>(x) + 0.5f, static_cast<float>(y_) + 0.5f};
  }

  // In two goes, so that the first can work on several pixels at once.
  void shade(int from, int to) {
    Vec2 start = spotAt(0), step{area_.toPlace_.a, area_.toPlace_.b};
    auto* across = across_.data();
    bool isRadial = area_.isRadial_;
    for (int x = from; x < to; ++x) {
      float right = start.x + step.x * static_cast<float>(x), down = start.y + step.y * static_cast<float>(x);
      across[x] = shadeOf(isRadial ? __builtin_elementwise_sqrt(right * right + down * down) : right);
    }
    const auto* shades = area_.shades_.data();
    for (int x = from; x < to; ++x) across[x] = shades[across[x]];
  }

  const Area& area_;
  int y_ = 0;
  uint32_t* row_ = nullptr;
  uint32_t color_;  // of the whole row,
  std::vector<uint32_t> across_;  // unless it has one for each pixel
  bool isGradient_;
};

Area::Area(const Outline& shape, const Paint& paint, int pictureHeight)
    : toPlace_(paint.toPlace), isRadial_(paint.isRadial) {
  if (paint.stops.empty()) return;
  auto lineAt = [&](float y) {
    return static_cast<int>(std::clamp(y * linesPerRow + 0.5f, 0.f, static_cast<float>(pictureHeight * linesPerRow)));
  };
  for (const auto& line : shape)
    for (size_t i = 0; i < line.points.size(); ++i) {
      Vec2 from = line.points[i], to = line.points[i + 1 < line.points.size() ? i + 1 : 0];
      if (!(std::abs(from.x) < farAway && std::abs(from.y) < farAway && std::abs(to.x) < farAway &&
            std::abs(to.y) < farAway)) {
        edges_.clear();
        return;
      }
      int winding = from.y < to.y ? 1 : -1;
      if (winding < 0) std::swap(from, to);
      int first = lineAt(from.y), end = lineAt(to.y);
      if (first == end) continue;
      float step = (to.x - from.x) / ((to.y - from.y) * linesPerRow);
      edges_.push_back(
          {first, end, from.x + step * (static_cast<float>(first) + 0.5f - from.y * linesPerRow), step, winding});
      end_ = std::max(end_, end);
    }
  std::ranges::sort(edges_, {}, &Edge::first);
  shades_ = shadesOf(paint.stops);
}

void Area::paint(Pixels& rows, int top) const {
  int bottom = std::min(top + rows.height, (end_ + linesPerRow - 1) / linesPerRow);
  if (edges_.empty() || bottom <= std::max(top, edges_[0].first / linesPerRow)) return;
  Brush brush(*this, rows.width);
  Cover cover(rows.width);
  struct Crossing {
    const Edge* edge;
    float x;
  };
  std::vector<Crossing> crossed;
  auto waiting = edges_.begin();
  int nextChange = 0;  // the line at which an edge begins or ends
  for (int y = std::max(top, edges_[0].first / linesPerRow); y < bottom; ++y) {
    for (int line = y * linesPerRow; line < (y + 1) * linesPerRow; ++line) {
      if (line >= nextChange) {
        std::erase_if(crossed, [line](const Crossing& each) { return each.edge->end <= line; });
        for (; waiting != edges_.end() && waiting->first <= line; ++waiting)
          if (waiting->end > line) crossed.push_back({&*waiting});
        nextChange = waiting == edges_.end() ? end_ : waiting->first;
        for (const auto& each : crossed) nextChange = std::min(nextChange, each.edge->end);
      }
      for (size_t i = 0; i < crossed.size(); ++i) {  // they are nearly in order from the line before
        const auto& edge = *crossed[i].edge;
        crossed[i].x = edge.x + edge.step * static_cast<float>(line - edge.first);
        for (size_t j = i; j > 0 && crossed[j].x < crossed[j - 1].x; --j) std::swap(crossed[j], crossed[j - 1]);
      }
      int winding = 0;
      for (auto [edge, x] : crossed) {
        if (winding == 0) cover.cross(x, 1);
        winding += edge->winding;
        if (winding == 0) cover.cross(x, -1);
      }
    }
    brush.startRow(y, rows.row(y - top));
    cover.paint(brush);
  }
}
