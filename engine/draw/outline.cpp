#include "engine/draw/outline.h"

#include <bit>

namespace {
constexpr float largestArcError = 0.1f;  // pixels by which a round corner, made of short lines, differs from an arc
constexpr float smallestArcStep = 0.02f;  // radians; keeps the number of lines of a very large round corner low
constexpr float longestMitre = 4;        // a sharp corner that is longer is cut off; in half line widths
constexpr float mostDashes = 10'000;     // on one straight line; a broken file could ask for billions
constexpr float farAway = 1e6f;          // larger coordinates would overflow; only a broken file has them

// ---- Strokes

float dot(Vec2 a, Vec2 b) { return a.x * b.x + a.y * b.y; }
float cross(Vec2 a, Vec2 b) { return a.x * b.y - a.y * b.x; }

// Adds the points of an arc around `centre`, without its two ends. `start` leads from the centre to the first end.
void addArc(std::vector<Vec2>& points, Vec2 centre, Vec2 start, float radius, float angle) {
  // With this angle between two points, the straight line between them is at most largestArcError away from the
  // arc.
  float exactStep = 2 * std::acos(radius / (radius + largestArcError));
  float largestStep = std::max(exactStep, smallestArcStep);
  float steps = std::ceil(angle / largestStep);
  float cosine = std::cos(angle / steps);
  float sine = std::sin(angle / steps);

  Vec2 fromCentre = start;
  for (float step = 1; step < steps; ++step) {
    // Rotate by one step.
    fromCentre = {fromCentre.x * cosine - fromCentre.y * sine, fromCentre.x * sine + fromCentre.y * cosine};
    points.push_back(centre + fromCentre);
  }
}

// How a line with a width turns at one of its corners. Such a line has an edge on each side. The points below belong
// to the edge on the left, seen in the direction of the line.
struct Turn {
  Vec2 in, out;       // the directions of the line before and after the corner; their length is 1

  // The left edge has one part before the corner and one after it. These vectors lead from the corner to:
  Vec2 toEdgeBefore;  // the end of the part before the corner
  Vec2 toEdgeAfter;   // the start of the part after the corner
  Vec2 toMitre;       // the point where both parts meet if they are long enough

  float radius;             // half of the line's width
  float halfOfShorterLine;  // half the length of the shorter one of the two lines

  Turn(Vec2 toCorner, Vec2 fromCorner, float width)
      : in(toCorner / toCorner.length()), out(fromCorner / fromCorner.length()), radius(width / 2) {
    toEdgeBefore = {in.y * radius, -in.x * radius};
    toEdgeAfter = {out.y * radius, -out.x * radius};
    toMitre = (toEdgeBefore + toEdgeAfter) / std::max(1 + dot(in, out), 1e-6f);
    halfOfShorterLine = std::min(toCorner.length(), fromCorner.length()) / 2;
  }
  // Returns whether the line turns left, so that its left edge runs along the inner side of the corner. Because y
  // points down, cross() is then negative.
  bool isInnerCorner() const { return cross(in, out) < 0; }
  // Returns whether the line turns back to where it came from. The two parts of its edge are then parallel and
  // never meet.
  bool turnsBack() const { return dot(in, out) < -0.99f; }
};

// Adds the edge's points on the outer side of a corner. There, the edge before the corner ends at `gapStart`, and
// the edge after it begins at `gapEnd`. An arc or a tip fills the gap between them, or a straight line cuts the
// corner off.
void addOuterCorner(std::vector<Vec2>& edge, Vec2 corner, const Turn& turn, bool isRound) {
  Vec2 gapStart = corner + turn.toEdgeBefore;
  Vec2 gapEnd = corner + turn.toEdgeAfter;
  if (isRound) {
    float angle = std::acos(std::clamp(dot(turn.in, turn.out), -1.f, 1.f));
    edge.push_back(gapStart);
    addArc(edge, corner, turn.toEdgeBefore, turn.radius, angle);
    edge.push_back(gapEnd);
    return;
  }

  // The tip is where the two edges would meet. The sharper the corner, the longer is the tip.
  Vec2 tip = corner + turn.toMitre;
  bool isTipShort = !turn.turnsBack() && turn.toMitre.length() <= longestMitre * turn.radius;
  if (isTipShort) {
    edge.push_back(tip);
  } else {
    edge.push_back(gapStart);
    edge.push_back(gapEnd);
  }
}

// Adds the edge's points on the inner side of a corner. Usually this is a single point, where the edge before the
// corner meets the edge after it. If the line is too short on one side of the corner, these edges don't meet. Then
// the edge makes a detour through the corner itself, which can't be seen, because the line covers it.
void addInnerCorner(std::vector<Vec2>& edge, Vec2 corner, const Turn& turn) {
  // How far from the corner the two edges meet, measured along the line.
  float distanceFromCorner = std::abs(dot(turn.toMitre, turn.in));
  bool edgesMeet = !turn.turnsBack() && distanceFromCorner <= turn.halfOfShorterLine;
  if (edgesMeet) {
    edge.push_back(corner + turn.toMitre);
    return;
  }

  edge.push_back(corner + turn.toEdgeBefore);
  edge.push_back(corner);
  edge.push_back(corner + turn.toEdgeAfter);
}

// Removes points that lie on their neighbour, because there is no direction from one to the other.
void removeRepeatedPoints(std::vector<Vec2>& points, bool isClosed) {
  points.erase(std::unique(points.begin(), points.end(), samePlace), points.end());
  if (isClosed && points.size() > 1 && samePlace(points.front(), points.back())) points.pop_back();
}

// Adds the points of the left edge at a corner of the line. `previous` and `next` are the neighbours of the corner.
void addCorner(std::vector<Vec2>& edge, Vec2 previous, Vec2 corner, Vec2 next, const Stroke& stroke) {
  Turn turn(corner - previous, next - corner, stroke.width);
  if (turn.isInnerCorner()) addInnerCorner(edge, corner, turn);
  else addOuterCorner(edge, corner, turn, stroke.hasRoundCorners);
}

// Adds the points with which the edge leads around an end of an open line. `neighbour` is the point beside the end.
void addEnd(std::vector<Vec2>& edge, Vec2 end, Vec2 neighbour, const Stroke& stroke) {
  Turn turn(end - neighbour, neighbour - end, stroke.width);
  addOuterCorner(edge, end, turn, stroke.hasRoundEnds);
}

// Returns the edge on the left side of a closed line. For its right side, pass the points in reverse order.
Polyline leftEdge(const std::vector<Vec2>& points, const Stroke& stroke) {
  Polyline edge;
  size_t count = points.size();
  for (size_t i = 0; i < count; ++i) {
    Vec2 previous = points[(i + count - 1) % count];
    Vec2 next = points[(i + 1) % count];
    addCorner(edge.points, previous, points[i], next, stroke);
  }
  return edge;
}

// Returns the edge around an open line. It leads along the left side to the end of the line, and back on the other
// side.
Polyline edgeAround(const std::vector<Vec2>& points, const Stroke& stroke) {
  Polyline edge;
  size_t last = points.size() - 1;

  addEnd(edge.points, points[0], points[1], stroke);
  for (size_t i = 1; i < last; ++i) addCorner(edge.points, points[i - 1], points[i], points[i + 1], stroke);

  addEnd(edge.points, points[last], points[last - 1], stroke);
  for (size_t i = last - 1; i > 0; --i) addCorner(edge.points, points[i + 1], points[i], points[i - 1], stroke);
  return edge;
}

// Cuts a line into dashes. Returns false if one of its straight parts would have too many.
bool addDashes(Outline& dashes, const std::vector<Vec2>& points, const Stroke& stroke) {
  dashes.push_back({.points = {points[0]}});
  bool isDash = true;              // false in a gap
  float lengthLeft = stroke.dash;  // of the dash or gap

  for (size_t i = 1; i < points.size(); ++i) {
    float length = (points[i] - points[i - 1]).length();
    bool isShortEnough = length < mostDashes * (stroke.dash + stroke.gap);  // false if the length isn't a number
    if (!isShortEnough) return false;

    // Each pass of this loop goes to the end of a dash or a gap on this straight line, where the next one begins.
    float done = 0;
    while (length - done > lengthLeft) {
      done += lengthLeft;
      Vec2 place = mix(points[i - 1], points[i], done / length);
      if (isDash) dashes.back().points.push_back(place);  // the dash ends here
      else dashes.push_back({.points = {place}});         // the next dash starts here
      isDash = !isDash;
      lengthLeft = isDash ? stroke.dash : stroke.gap;
    }
    lengthLeft -= length - done;
    if (isDash) dashes.back().points.push_back(points[i]);
  }
  return true;
}

// Cuts the lines into dashes. Returns nothing if there would be too many.
Outline dashed(const Outline& lines, const Stroke& stroke) {
  Outline dashes;
  for (auto [points, isClosed] : lines) {
    if (points.empty()) continue;
    if (isClosed) points.push_back(points.front());
    if (!addDashes(dashes, points, stroke)) return {};
  }
  return dashes;
}

// ---- Colours, packed as in Pixels

// Multiplies all four bytes of a colour by `factor` / 256. This is done for two bytes at a time. Between the two is
// an empty byte, so that they don't affect each other.
uint32_t scaled(uint32_t color, uint32_t factor) {
  constexpr uint32_t everyOtherByte = 0x00FF00FF, half = 0x00800080;
  uint32_t redAndBlue = ((color & everyOtherByte) * factor + half) >> 8 & everyOtherByte;
  uint32_t greenAndAlpha = ((color >> 8 & everyOtherByte) * factor + half) & ~everyOtherByte;
  return redAndBlue | greenAndAlpha;
}

// Returns the result of painting a colour over another one.
uint32_t over(uint32_t color, uint32_t below) {
  // Alpha goes from 0 to 255, but scaled() counts from 0 to 256. So add 1 to each alpha from 128 on.
  uint32_t alpha = color >> 24;
  uint32_t hiddenShare = alpha + alpha / 128;
  return color + scaled(below, 256 - hiddenShare);
}

uint32_t packed(const Color& color) {
  float alpha = std::clamp(color.a, 0.f, 1.f);
  auto toByte = [](float value) { return static_cast<uint32_t>(value * 255 + 0.5f); };
  return toByte(color.r * alpha) | toByte(color.g * alpha) << 8 | toByte(color.b * alpha) << 16 | toByte(alpha) << 24;
}

constexpr int lastShade = 255;

// Returns the colours of a gradient in equal steps, numbered from 0 to lastShade. A single stop is a plain colour,
// and gives a single shade. There must be at least one stop.
std::vector<uint32_t> shadesOf(const std::vector<Paint::Stop>& stops) {
  if (stops.size() == 1) return {packed(stops[0].color)};

  std::vector<uint32_t> shades(lastShade + 1);
  size_t next = 1;
  for (size_t i = 0; i <= lastShade; ++i) {
    float place = static_cast<float>(i) / lastShade;
    while (next + 1 < stops.size() && stops[next].place < place) ++next;

    const auto& from = stops[next - 1];
    const auto& to = stops[next];
    float distance = std::max(to.place - from.place, 1e-6f);  // not 0, because two stops can have the same place
    shades[i] = packed(mix(from.color, to.color, std::clamp((place - from.place) / distance, 0.f, 1.f)));
  }
  return shades;
}

// ---- Coverage

// To get smooth edges, each row of pixels is divided into 5 thin scan lines. For each scan line, the shape's left
// and right end are calculated exactly.
constexpr int linesPerRow = 5;
constexpr float middleOfLine = 0.5f;
constexpr int fullPixel = 256;  // what one line adds to a pixel that it covers from left to right

// Calculates how much of each pixel in a row the shape covers. It only stores the pixels at which the coverage
// changes, so that a wide shape costs no more time than a narrow one.
class Coverage {
 public:
  explicit Coverage(int width)
      : width_(width), changes_(static_cast<size_t>(width) + 2), changedPixels_(changes_.size() / 64 + 1) {}

  // Call this where a scan line enters the shape (`way` is 1) and where it leaves the shape (`way` is -1).
  void cross(float x, int way) {
    float inside = std::clamp(x, 0.f, static_cast<float>(width_));
    auto place = static_cast<size_t>(static_cast<int>(inside * fullPixel));  // in 256ths of a pixel
    size_t pixel = place / fullPixel;
    auto beforeX = static_cast<int>(place % fullPixel);

    // Of this pixel, only the part to the right of x is covered. All pixels after it are covered in full.
    changes_[pixel] += way * (fullPixel - beforeX);
    changes_[pixel + 1] += way * beforeX;
    changedPixels_[pixel / 64] |= uint64_t{1} << pixel % 64;
  }

  // Paints the row, and removes all coverage, so that the next row can be added.
  void paintAndClear(auto& brush) {
    int cover = 0;  // how much of the pixels from `from` on is covered
    int from = 0;
    takeChangedPixels([&](size_t pixel) {
      int to = std::min(static_cast<int>(pixel), width_);
      if (cover > 0) brush.paint(from, to, static_cast<uint32_t>(cover) / linesPerRow);
      cover += changes_[pixel];
      changes_[pixel] = 0;
      from = to;
    });
  }

 private:
  // Calls visit(pixel) for each pixel at which the coverage changes, from left to right, and clears changedPixels_.
  void takeChangedPixels(const auto& visit) {
    uint64_t carried = 0;
    for (size_t word = 0; word < changedPixels_.size(); ++word) {
      uint64_t marked = changedPixels_[word];
      changedPixels_[word] = 0;

      // cross() changes two neighbouring pixels, but marks only the first one. If a word of 64 bits ends between
      // the two, `carried` brings the second one into the next word.
      uint64_t changes = marked | marked << 1 | carried;
      carried = marked >> 63;

      while (changes != 0) {
        visit(word * 64 + static_cast<size_t>(std::countr_zero(changes)));
        changes &= changes - 1;  // removes the lowest bit
      }
    }
  }

  int width_;
  std::vector<int> changes_;             // how much more each pixel is covered than the one before it
  std::vector<uint64_t> changedPixels_;  // a bit for each pixel that changes; the pixel after it changes, too
};

// Returns the first scan line (see linesPerRow) whose middle lies further down than `y`, which is measured in scan
// lines from the top of the picture. For 0.7, this is line 1, whose middle is at 1.5. If there is no such line,
// returns `linesInPicture`.
int firstLineBelow(float y, int linesInPicture) {
  return static_cast<int>(std::clamp(y + middleOfLine, 0.f, static_cast<float>(linesInPicture)));
}

bool isUsable(Vec2 point) { return std::abs(point.x) < farAway && std::abs(point.y) < farAway; }
}  // namespace

// Returns the area that a pen covers when it draws these lines.
Outline stroked(const Outline& lines, const Stroke& stroke) {
  bool canBeDrawn = stroke.width > 0 && stroke.width < farAway;
  if (!canBeDrawn) return {};

  Outline area;
  bool isDashed = stroke.gap > 0 && stroke.dash >= 0;  // only a broken file has a negative length
  for (auto [points, isClosed] : isDashed ? dashed(lines, stroke) : lines) {
    removeRepeatedPoints(points, isClosed);
    if (points.size() < 2) continue;

    if (!isClosed) {
      area.push_back(edgeAround(points, stroke));
      continue;
    }

    // A closed line, such as a circle, has an edge on each side. The right edge is the left one of the line in the
    // opposite direction.
    std::vector<Vec2> reversed(points.rbegin(), points.rend());
    Polyline rightEdge = leftEdge(reversed, stroke);
    area.push_back(std::move(rightEdge));
    area.push_back(leftEdge(points, stroke));
  }
  return area;
}

// ---- Painting

// Paints neighbouring pixels of a row with the colour or the gradient. A vertical gradient is calculated only
// once for each row, and a horizontal one only once for all rows.
class Area::Brush {
 public:
  Brush(const Area& area, int width) : area_(area), color_(area.shades_[0]), isGradient_(area.shades_.size() > 1) {
    bool runsDown = !area.isRadial_ && area.toGradient_.a == 0;
    hasColumns_ = isGradient_ && !runsDown;
    if (!hasColumns_) return;

    columns_.resize(static_cast<size_t>(width));
    calculateColumns(0, width);
  }

  void startRow(int y, uint32_t* row) {
    y_ = y;
    row_ = row;
    if (isGradient_) color_ = area_.shades_[shadeAt(inGradient(0).x)];
  }

  // Paints the pixels from `from` up to `to`. `cover` says how much of each the shape covers; 256 is all of it.
  void paint(int from, int to, uint32_t cover) {
    auto* first = row_ + from;
    auto* end = row_ + to;
    if (hasColumns_) {
      bool runsAcross = !area_.isRadial_ && area_.toGradient_.c == 0;
      if (!runsAcross) calculateColumns(from, to);
      std::transform(first, end, columns_.begin() + from, first,
                     [cover](uint32_t below, uint32_t own) { return over(scaled(own, cover), below); });
      return;
    }

    uint32_t color = scaled(color_, cover);
    bool isOpaque = color >> 24 == 255;
    if (isOpaque) std::fill(first, end, color);
    else if (color) std::transform(first, end, first, [color](uint32_t below) { return over(color, below); });
  }

 private:
  // Returns the number of the shade at a place of the gradient, which begins at 0 and ends at 1.
  static uint32_t shadeAt(float place) {
    float inside = place > 0 ? std::min(place, 1.f) : 0;  // 0 also if the place isn't a number
    return static_cast<uint32_t>(static_cast<int>(inside * lastShade + 0.5f));
  }

  // Returns the place of a pixel of the present row, in the gradient's own space.
  Vec2 inGradient(int x) const {
    Vec2 pixelCentre{static_cast<float>(x) + 0.5f, static_cast<float>(y_) + 0.5f};
    return area_.toGradient_ * pixelCentre;
  }

  // Calculates the colours of the present row's pixels, from `from` up to `to`.
  void calculateColumns(int from, int to) {
    Vec2 start = inGradient(0);
    Vec2 step{area_.toGradient_.a, area_.toGradient_.b};
    bool isRadial = area_.isRadial_;
    auto* columns = columns_.data();

    // The first loop finds the number of each pixel's shade, the second one replaces it by the shade. That is
    // faster than a single loop, because the processor can calculate several numbers at once, but not look up
    // several shades.
    for (int x = from; x < to; ++x) {
      float across = start.x + step.x * static_cast<float>(x);
      float down = start.y + step.y * static_cast<float>(x);
      columns[x] = shadeAt(isRadial ? __builtin_elementwise_sqrt(across * across + down * down) : across);
    }
    const auto* shades = area_.shades_.data();
    for (int x = from; x < to; ++x) columns[x] = shades[columns[x]];
  }

  const Area& area_;
  int y_ = 0;
  uint32_t* row_ = nullptr;
  uint32_t color_;  // of the whole row, unless hasColumns_
  bool isGradient_;
  bool hasColumns_;                // each pixel of a row has its own colour
  std::vector<uint32_t> columns_;  // these colours
};

// The edges that cross one of the scan lines, from left to right.
class Area::Crossings {
 public:
  explicit Crossings(const Area& area) : area_(area), waiting_(area.edges_.begin()) {}

  // Finds the edges that cross this line. The line must be below that of the previous call.
  void moveTo(int line) {
    if (line >= nextChange_) exchangeEdges(line);

    // The order has hardly changed since the line before, so this insertion sort has little to do.
    for (size_t i = 0; i < crossings_.size(); ++i) {
      const auto& edge = *crossings_[i].edge;
      crossings_[i].x = edge.x + edge.step * static_cast<float>(line - edge.firstLine);
      for (size_t j = i; j > 0 && crossings_[j].x < crossings_[j - 1].x; --j)
        std::swap(crossings_[j], crossings_[j - 1]);
    }
  }

  // Adds the parts of the line that are inside the shape. A point is inside if the `winding` numbers of all edges
  // to its left don't add up to 0.
  void addTo(Coverage& coverage) const {
    int winding = 0;
    for (auto [edge, x] : crossings_) {
      if (winding == 0) coverage.cross(x, 1);
      winding += edge->winding;
      if (winding == 0) coverage.cross(x, -1);
    }
  }

 private:
  struct Crossing {
    const Edge* edge;
    float x;
  };

  // Removes the edges that have ended, and adds those that begin.
  void exchangeEdges(int line) {
    std::erase_if(crossings_, [line](const Crossing& crossing) { return crossing.edge->endLine <= line; });
    for (; waiting_ != area_.edges_.end() && waiting_->firstLine <= line; ++waiting_)
      if (waiting_->endLine > line) crossings_.push_back({&*waiting_});

    nextChange_ = waiting_ == area_.edges_.end() ? area_.endLine_ : waiting_->firstLine;
    for (const auto& crossing : crossings_) nextChange_ = std::min(nextChange_, crossing.edge->endLine);
  }

  const Area& area_;
  std::vector<Edge>::const_iterator waiting_;  // the next edge that begins
  std::vector<Crossing> crossings_;
  int nextChange_ = 0;  // the line at which the next edge begins or ends
};

// Stores the edges of the shape and the colours of the paint. A broken file can contain points that are so far away
// that calculations would overflow. Such a shape isn't painted.
Area::Area(const Outline& shape, const Paint& paint, int pictureHeight)
    : toGradient_(paint.toGradient), isRadial_(paint.isRadial) {
  if (paint.stops.empty()) return;

  for (const auto& line : shape) {
    bool isSensible = addEdges(line, pictureHeight);
    if (!isSensible) {
      edges_.clear();
      return;
    }
  }
  std::ranges::sort(edges_, {}, &Edge::firstLine);
  shades_ = shadesOf(paint.stops);
}

// Adds the edges between the points of a line. Returns false if a coordinate is too large for the calculations.
bool Area::addEdges(const Polyline& line, int pictureHeight) {
  const auto& points = line.points;
  for (size_t i = 0; i < points.size(); ++i) {
    Vec2 from = points[i];
    Vec2 to = points[(i + 1) % points.size()];
    if (!isUsable(from) || !isUsable(to)) return false;
    addEdge(from, to, pictureHeight);
  }
  return true;
}

// Stores an edge of the shape for paint(), which divides each row of pixels into several scan lines. Calculates
// which scan lines the edge crosses, and where.
void Area::addEdge(Vec2 from, Vec2 to, int pictureHeight) {
  // All edges are stored from the top down. `winding` remembers their direction, which decides what is inside.
  int winding = from.y < to.y ? 1 : -1;
  if (winding < 0) std::swap(from, to);

  // From here on, heights are counted in scan lines. The edge crosses those lines whose middle is between `top` and
  // `bottom`: from firstLine on, but without endLine.
  float top = from.y * linesPerRow;
  float bottom = to.y * linesPerRow;
  int linesInPicture = pictureHeight * linesPerRow;
  int firstLine = firstLineBelow(top, linesInPicture);
  int endLine = firstLineBelow(bottom, linesInPicture);
  if (firstLine == endLine) return;

  // Calculate x in the middle of the first line, and how much x changes from one line to the next.
  float stepPerLine = (to.x - from.x) / ((to.y - from.y) * linesPerRow);
  float middleOfFirstLine = static_cast<float>(firstLine) + middleOfLine;
  float xInFirstLine = from.x + stepPerLine * (middleOfFirstLine - top);
  edges_.push_back(
      {.firstLine = firstLine, .endLine = endLine, .x = xInFirstLine, .step = stepPerLine, .winding = winding});
  endLine_ = std::max(endLine_, endLine);
}

// Paints the shape into some rows of the picture; `top` is the number of the first one. To get smooth edges, each
// row of pixels is divided into several scan lines. The loop adds up how much of each pixel these lines cover, and
// then paints the row.
void Area::paint(Pixels& rows, int top) const {
  if (edges_.empty()) return;

  // Leave out the rows above and below the shape.
  int firstRow = std::max(top, edges_[0].firstLine / linesPerRow);  // edges_ is sorted by firstLine
  int endRow = std::min(top + rows.height, (endLine_ + linesPerRow - 1) / linesPerRow);
  if (firstRow >= endRow) return;

  Brush brush(*this, rows.width);
  Coverage coverage(rows.width);
  Crossings crossings(*this);
  for (int y = firstRow; y < endRow; ++y) {
    int firstLine = y * linesPerRow;
    for (int line = firstLine; line < firstLine + linesPerRow; ++line) {
      crossings.moveTo(line);
      crossings.addTo(coverage);
    }

    brush.startRow(y, rows.row(y - top));
    coverage.paintAndClear(brush);
  }
}
