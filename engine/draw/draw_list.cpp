#include "engine/draw/draw_list.h"

#include <array>

#include "engine/draw/atlas.h"
#include "engine/draw/draw_order.h"
#include "engine/draw/screen.h"
#include "engine/scene/component.h"

namespace {
constexpr float farOutsideMargin = 200;   // in design pixels; see isFarOutside()
constexpr float sharpTolerance = 0.002f;  // a picture that is scaled by less than 0.2 % counts as unscaled
constexpr float farthestClip = 30000;     // device pixels; keeps the edges of a clip within the range of int

constexpr Box wholePicture{{0, 0}, {1, 1}};
constexpr uint16_t quadCorners[] = {0, 1, 2, 0, 2, 3};  // the two triangles of a rectangle with the corners 0 to 3

bool isEmpty(const DrawList::PixelBox& box) { return box.left >= box.right || box.top >= box.bottom; }
bool isEmpty(Vec2 size) { return size.x <= 0 || size.y <= 0; }
bool isTransparent(uint32_t color) { return color >> 24 == 0; }
bool isOpaque(uint32_t color) { return color >> 24 == 255; }
bool isTurned(const Matrix& matrix) { return matrix.b != 0 || matrix.c != 0; }
Vec2 rounded(Vec2 place) { return {std::round(place.x), std::round(place.y)}; }

Box toBox(const DrawList::PixelBox& box) {
  return {{static_cast<float>(box.left), static_cast<float>(box.top)},
          {static_cast<float>(box.right), static_cast<float>(box.bottom)}};
}

// Returns true if triangles with this texture and clip can be drawn by the same call as the batch.
bool canContinue(const DrawList::Batch& batch, int page, const DrawList::PixelBox& clip) {
  return batch.page == page && batch.clip == clip;
}

// Returns the sprite's picture for this scale. While a large picture isn't painted yet, returns a
// coarser one instead.
const Picture* usablePicture(const Sprite& sprite, float scale) {
  auto picture = sprite.picture(scale);
  bool isPainted = Atlas::current().use(picture);
  if (isPainted) return picture.get();

  auto standIn = sprite.standIn();
  Atlas::current().use(standIn);  // always succeeds, because a stand-in is small or already painted
  return standIn.get();
}

// Returns the object and all of its ancestors.
std::vector<const SceneObject*> pathToRoot(const SceneObject& object) {
  std::vector<const SceneObject*> path;
  for (const auto* step = &object; step; step = step->parent()) path.push_back(step);
  return path;
}

// ---- Frames

// A frame is a picture with a border. It is drawn in nine parts, which have 16 points in four rows of four. These
// are the corners of its triangles, as indices of the points: two triangles for each part.
constexpr auto frameCorners = [] {
  std::array<uint16_t, 9 * std::size(quadCorners)> corners{};
  size_t count = 0;
  for (int row = 0; row < 3; ++row)
    for (int column = 0; column < 3; ++column) {
      // Each row has 4 points. So the first part has the corners 0 and 1, and below them 4 and 5.
      int upperLeft = row * 4 + column;
      for (int offset : {0, 1, 5, 0, 5, 4}) corners[count++] = static_cast<uint16_t>(upperLeft + offset);
    }
  return corners;
}();

// The positions of the four lines that divide a frame into three parts: the border on one side, the middle, and the
// border on the other side. Vertical lines are given by their x, horizontal ones by their y.
using FrameLines = std::array<float, 4>;

FrameLines frameLines(float start, float end, float borderWidth) {
  return {start, start + borderWidth, end - borderWidth, end};
}

// Converts the lines of a frame to device pixels. Rounds them to whole pixels, so that the border is sharp and
// equally wide on both sides.
FrameLines inWholePixels(const FrameLines& lines, float scale, float move) {
  auto [frameStart, middleStart, middleEnd, frameEnd] = lines;
  float start = std::round(frameStart * scale + move);
  float end = std::round(frameEnd * scale + move);
  float border = std::round((middleStart - frameStart) * scale);

  // In a mirrored frame, `end` is before `start`, and `border` is negative. So compare the lengths without their
  // signs.
  bool bordersOverlap = std::abs(border) * 2 > std::abs(end - start);
  if (bordersOverlap) border = (end - start) / 2;
  return frameLines(start, end, border);
}

// The 16 points at which the lines of a frame cross, row by row.
using FramePoints = std::array<Vec2, 16>;

FramePoints crossingPoints(const FrameLines& xs, const FrameLines& ys) {
  FramePoints points;
  for (size_t y = 0; y < 4; ++y)
    for (size_t x = 0; x < 4; ++x) points[y * 4 + x] = {xs[x], ys[y]};
  return points;
}

// Returns the 16 points at which the lines of a frame cross, in device pixels. The lines are moved to whole
// pixels, unless the frame is turned.
FramePoints crossingPointsInPixels(const FrameLines& xs, const FrameLines& ys, const Matrix& toPixels) {
  if (isTurned(toPixels)) {
    FramePoints points = crossingPoints(xs, ys);
    for (auto& point : points) point = toPixels * point;
    return points;
  }

  return crossingPoints(inWholePixels(xs, toPixels.a, toPixels.move.x), inWholePixels(ys, toPixels.d, toPixels.move.y));
}

// ---- Meshes

// Returns the area of the parallelogram with the sides a and b.
float areaBetween(Vec2 a, Vec2 b) { return std::abs(a.x * b.y - a.y * b.x); }

// Returns how much a mesh enlarges its sprite, in the triangle that enlarges it most. For example, the result is
// 2 if 10 pixels of the sprite are 20 units long in the mesh.
float largestEnlargement(const Sprite& sprite, std::span<const DrawList::MeshPoint> points,
                         std::span<const uint16_t> corners) {
  Vec2 spriteSize = sprite.size();
  float largest = 0;
  for (size_t i = 0; i + 2 < corners.size(); i += 3) {
    const auto& a = points[corners[i]];
    const auto& b = points[corners[i + 1]];
    const auto& c = points[corners[i + 2]];

    float areaInSprite = areaBetween((b.picture - a.picture) * spriteSize, (c.picture - a.picture) * spriteSize);
    if (areaInSprite < 1) continue;  // less than a pixel of the sprite is too little to measure

    float areaInMesh = areaBetween(b.place - a.place, c.place - a.place);
    largest = std::max(largest, areaInMesh / areaInSprite);
  }
  return std::sqrt(largest);  // the areas grow by the square of the enlargement
}

// ---- Large pictures, which the atlas keeps in several tiles

Vec2 sizeInTiles(const Picture& picture) {
  return Vec2{static_cast<float>(picture.width), static_cast<float>(picture.height)} / Picture::tileSide;
}

// Mixes two colours in the format of Vertex::color, which has a byte each for red, green, blue and alpha.
uint32_t mixedColor(uint32_t from, uint32_t to, float share) {
  if (from == to) return from;

  uint32_t mixed = 0;
  for (int shift : {0, 8, 16, 24}) {
    auto start = static_cast<float>((from >> shift) & 255);
    auto end = static_cast<float>((to >> shift) & 255);
    mixed |= static_cast<uint32_t>(std::lround(std::lerp(start, end, share))) << shift;
  }
  return mixed;
}

// Returns true if the first two triangles form a parallelogram of one colour. Their corners must be 0 1 2 and 0 2 3,
// as in `quadCorners`. Cutting this shape into tiles gives fewer triangles than cutting each of its two triangles.
bool startsWithQuad(std::span<const DrawList::Vertex> points, std::span<const uint16_t> corners) {
  bool sharesAnEdge = corners.size() >= 6 && corners[3] == corners[0] && corners[4] == corners[2];
  if (!sharesAnEdge) return false;

  const auto& a = points[corners[0]];
  const auto& b = points[corners[1]];
  const auto& c = points[corners[2]];
  const auto& d = points[corners[5]];
  bool hasOneColor = a.color == b.color && a.color == c.color && a.color == d.color;
  bool isParallelogramInPicture = a.picture + c.picture == b.picture + d.picture;

  // The places on the screen are results of a calculation, so they contain rounding errors.
  constexpr float tolerance = 0.01f;  // pixels
  bool isParallelogramOnScreen = (a.place + c.place - b.place - d.place).length() < tolerance;
  return hasOneColor && isParallelogramInPicture && isParallelogramOnScreen;
}

// A convex part of a triangle or of a quad. Here Vertex::picture counts in tiles: {1.5, 0.5} is the middle of
// the second tile in the first row.
struct Polygon {
  DrawList::Vertex points[8];  // enough for a quad that loses its four corners at the edges of a tile
  int count = 0;

  std::span<const DrawList::Vertex> all() const { return {points, static_cast<size_t>(count)}; }

  void add(const DrawList::Vertex& point) {
    if (count < static_cast<int>(std::size(points))) points[count++] = point;
  }

  // Cuts the polygon in two along a line on which picture.x or picture.y, as chosen by `axis`, has the value
  // `line`. Returns the part with smaller values. This polygon keeps the part with larger ones.
  Polygon cutOff(float Vec2::* axis, float line) {
    Polygon before, behind;
    for (int i = 0; i < count; ++i) {
      const auto& from = points[i];
      const auto& to = points[(i + 1) % count];
      float start = from.picture.*axis;
      float end = to.picture.*axis;
      if (start <= line) before.add(from);
      if (start >= line) behind.add(from);

      bool crossesLine = std::min(start, end) < line && line < std::max(start, end);
      if (!crossesLine) continue;

      // Always calculate in the same direction. Then two triangles with a common edge get exactly the same
      // point on it, and there is no gap between them.
      auto cut = start < end ? cutEdge(from, to, axis, line) : cutEdge(to, from, axis, line);
      before.add(cut);
      behind.add(cut);
    }
    *this = behind;
    return before;
  }

  // Returns the point at which an edge of the polygon crosses a line. On this line, picture.x (or picture.y, as
  // chosen by `axis`) has the value `line`.
  static DrawList::Vertex cutEdge(const DrawList::Vertex& from, const DrawList::Vertex& to, float Vec2::* axis,
                                  float line) {
    float start = from.picture.*axis;
    float end = to.picture.*axis;
    float share = (line - start) / (end - start);
    DrawList::Vertex cut{.place = mix(from.place, to.place, share),
                         .color = mixedColor(from.color, to.color, share),
                         .picture = mix(from.picture, to.picture, share)};
    cut.picture.*axis = line;
    return cut;
  }

  // Cuts the polygon into strips that are one tile wide or high. Calls visit(number, strip) for each strip that
  // isn't empty.
  void slice(float Vec2::* axis, int strips, const auto& visit) {
    // Skip the strips before the polygon. If it starts at 2.5, the first strip that it touches is number 2.
    float start = INFINITY;
    for (const auto& point : all()) start = std::min(start, point.picture.*axis);
    int first = static_cast<int>(std::clamp(start, 0.f, static_cast<float>(strips)));

    for (int strip = first; strip < strips && count > 2; ++strip) {
      Polygon part = cutOff(axis, static_cast<float>(strip + 1));
      if (part.count > 2) visit(strip, part);
    }
  }

  // Cuts the polygon along the edges of the picture's tiles. Calls visit(column, row, part) for each tile that it
  // shows.
  void cutIntoTiles(const Picture& picture, const auto& visit) {
    slice(&Vec2::y, picture.rows(), [&](int row, Polygon partInRow) {
      partInRow.slice(&Vec2::x, picture.columns(), [&](int column, const Polygon& part) { visit(column, row, part); });
    });
  }
};

// Returns the polygon with these corners, which are indices of `points`. In `points`, Vertex::picture goes from 0
// to 1, but a Polygon counts it in tiles.
Polygon polygonInTiles(const Picture& picture, std::span<const DrawList::Vertex> points,
                       std::span<const uint16_t> corners) {
  Polygon polygon;
  for (uint16_t corner : corners) {
    DrawList::Vertex point = points[corner];
    point.picture = point.picture * sizeInTiles(picture);
    polygon.add(point);
  }
  return polygon;
}

// ---- Fills

// Returns which part of a picture is visible if it is filled in one direction: {{0, 0}, {0.25, 1}} is the
// left quarter.
Box filledPart(const Fill& fill) {
  Box part = wholePicture;
  float Vec2::* axis = fill.mode == FillMode::horizontal ? &Vec2::x : &Vec2::y;
  if (fill.reversed) part.min.*axis = 1 - fill.amount;
  else part.max.*axis = fill.amount;
  return part;
}

// Returns the point of a picture's edge that lies in this direction from its middle. The direction is a share of a
// turn: 0 is up, 0.25 right and -0.25 left. The picture's upper left corner is {0, 0}, its lower right one {1, 1}.
Vec2 pointOnEdge(float turn) {
  float angle = turn * 2 * static_cast<float>(M_PI);
  Vec2 way{std::sin(angle), -std::cos(angle)};
  float distance = 0.5f / std::max(std::abs(way.x), std::abs(way.y));
  return {0.5f + way.x * distance, 0.5f + way.y * distance};
}
}  // namespace

// ---- Visiting the scene

void DrawList::clear() {
  vertices_.clear();
  indices_.clear();
  batches_.clear();
  needsReordering_ = false;
}

// Draws the scene, from the back to the front. A screen can have a backdrop, which hides all objects behind it. If
// there are several backdrops, only the front one counts, which is drawn last. To skip the objects behind it,
// tryToBuild() must know in advance which object draws the front backdrop. It expects the same object as in the
// last frame. If that turns out to be wrong, the list is built again.
void DrawList::build(const SceneObject& root) {
  while (!tryToBuild(root)) Atlas::current().cancelDrawing();
}

// Draws the scene, but skips the objects behind the front backdrop of the last frame (pathToFrontBackdrop_).
// Returns false if that backdrop is gone, or if there is a new one in front of it. In both cases, the wrong objects
// were skipped, so the list must be built again.
bool DrawList::tryToBuild(const SceneObject& root) {
  // visitAll() draws the objects. When one of them draws a backdrop, handleBackdrop() changes these two flags.
  isFrontBackdropAhead_ = !pathToFrontBackdrop_.empty();
  hasNewFrontBackdrop_ = false;

  clear();
  Atlas::current().startDrawing();
  visitAll(root);

  bool isBackdropGone = isFrontBackdropAhead_;  // no object has drawn it this time
  if (isBackdropGone) pathToFrontBackdrop_.clear();
  return !isBackdropGone && !hasNewFrontBackdrop_;
}

void DrawList::visitAll(const SceneObject& root) {
  const auto& screen = Screen::current();
  worldToPixels_ = screen.worldToPixels();
  canvas_ = screen.canvasIfAny();
  PixelBox wholeScreen{0, 0, static_cast<int>(screen.pixels().x), static_cast<int>(screen.pixels().y)};
  state_ = {.clip = wholeScreen, .zoom = screen.zoom()};

  visit(root);
  if (needsReordering_) reorderIndices();
}

// Draws an object and everything below it. Afterwards it restores state_, so that the object's clip and tint
// don't affect the next object.
void DrawList::visit(const SceneObject& object) {
  if (!object.isActive()) return;
  if (isHiddenByBackdrop(object)) return;

  // Most rows of a long list lie far outside of its Clip, so skip them as a whole. Objects outside of any Clip are
  // always visited, and isVisible() leaves out their pictures that lie outside of the screen.
  if (state_.isClipped && isFarOutside(object)) return;

  State stateAround = state_;
  if (&object == canvas_) state_.zoom = 1;  // the canvas holds the interface, which the camera doesn't zoom

  // If an ancestor has a SortingRoot, the sorting numbers decide which objects are drawn first. An object with such
  // a number is drawn together with all its descendants.
  bool hasSortingNumber = object.sorting() != 0;
  bool isSortedAsGroup = state_.sortingRoot && hasSortingNumber;
  if (isSortedAsGroup) visitAsGroup(object);
  else visitContents(object);

  state_ = stateAround;
}

// Returns whether the object can be skipped, because a backdrop will be drawn over it. The object that draws the
// backdrop must not be skipped itself, and neither must its ancestors.
bool DrawList::isHiddenByBackdrop(const SceneObject& object) const {
  if (!isFrontBackdropAhead_) return false;
  if (state_.mayBeReordered) return false;  // sorting can bring the object in front of the backdrop

  bool leadsToBackdrop = std::ranges::count(pathToFrontBackdrop_, &object) > 0;
  return !leadsToBackdrop;
}

// Draws an object that has a sorting number of its own. The SortingRoot of one of its ancestors will sort it by
// this number. Everything below the object gets the same number, so that it stays together.
void DrawList::visitAsGroup(const SceneObject& object) {
  size_t firstBatch = batches_.size();
  state_.sortingRoot = nullptr;
  needsNewBatch_ = true;

  visitContents(object);
  setOrder(firstBatch, object.sorting());
}

// Draws an object's own components first, then its children. If the object has a SortingRoot, sorts all of this
// afterwards.
void DrawList::visitContents(const SceneObject& object) {
  size_t firstBatch = batches_.size();
  bool canShowChildren = drawComponents(object);
  if (canShowChildren) visitChildren(object);

  bool isSortingRoot = state_.sortingRoot == &object;
  if (isSortingRoot) sortBatches(firstBatch);
}

// Returns false if one of the components hides everything that would be drawn after it, such as an empty Clip.
bool DrawList::drawComponents(const SceneObject& object) {
  object_ = &object;
  for (const auto& component : object.components()) {
    if (!component->isActive()) continue;

    isToPixelsKnown_ = false;  // the last component may have called setSpace(), so toPixels() must start anew
    catchAndLog(component->dynamicType().name, [&] { component->draw(*this); });

    bool hidesTheRest = isEmpty(state_.clip) || state_.tint.a <= 0;
    if (hidesTheRest) return false;
  }
  return true;
}

void DrawList::visitChildren(const SceneObject& object) {
  if (state_.sortingRoot) {
    // Visit the children in tree order. sortBatches() sorts them later.
    for (const auto& child : object.children()) visit(*child);
  } else {
    forEachInDrawOrder(object, [this](const SceneObject& child) { visit(child); });
  }
}

// Returns true if an object and everything below it can be skipped, because it is far outside of the clip.
bool DrawList::isFarOutside(const SceneObject& object) {
  if (isEmpty(object.size())) return false;  // its size doesn't tell how far the objects below it reach

  // A text input shifts its label to show the end of a long line. The text reaches beyond the label's box, so it
  // can be visible even if the box is far outside.
  bool isShifted = object.shift() != Vec2{};
  if (isShifted) return false;

  // Objects below this one may reach beyond it. Assume that they reach no further than its own size and a margin.
  Box box = (worldToPixels_ * object.toWorld()).around(object.box());
  float margin = farOutsideMargin * Screen::current().scale();
  Vec2 reach = box.size() + Vec2{margin, margin};
  Vec2 min = box.min - reach;
  Vec2 max = box.max + reach;

  Box clip = toBox(state_.clip);
  bool isBeside = max.x < clip.min.x || min.x > clip.max.x;
  bool isAboveOrBelow = max.y < clip.min.y || min.y > clip.max.y;
  return isBeside || isAboveOrBelow;
}

// ---- Sorting

// Sets the sorting number of the batch `firstBatch` and of all later ones.
void DrawList::setOrder(size_t firstBatch, int sorting) {
  for (size_t i = firstBatch; i < batches_.size(); ++i) batches_[i].order = sorting;
  needsNewBatch_ = true;
}

// Sorts the batches from `firstBatch` on by their sorting number. Batches with the same number keep their order. Most
// batches are in the right place already, so an insertion sort is fast here, and unlike std::stable_sort it allocates
// no memory.
void DrawList::sortBatches(size_t firstBatch) {
  auto isBefore = [](int order, const Batch& other) { return order < other.order; };
  auto first = batches_.begin() + static_cast<ptrdiff_t>(firstBatch);
  for (auto batch = first; batch != batches_.end(); ++batch) {
    auto place = std::upper_bound(first, batch, batch->order, isBefore);
    if (place == batch) continue;

    std::rotate(place, batch, batch + 1);
    needsReordering_ = true;
  }

  // New indices are added at the end of indices_. After sorting, the indices of the last batch may be elsewhere, so
  // the next triangles need a new batch.
  needsNewBatch_ = true;
}

// Brings the indices into the order of the batches, and joins neighbouring batches that can be drawn by one call.
void DrawList::reorderIndices() {
  reordered_.clear();
  std::vector<Batch> joined;
  joined.reserve(batches_.size());

  for (Batch batch : batches_) {
    auto first = indices_.begin() + batch.firstIndex;
    batch.firstIndex = static_cast<int>(reordered_.size());
    reordered_.insert(reordered_.end(), first, first + batch.count);

    bool continuesLast = !joined.empty() && canContinue(joined.back(), batch.page, batch.clip);
    if (continuesLast) joined.back().count += batch.count;
    else joined.push_back(batch);
  }

  batches_ = std::move(joined);
  std::swap(indices_, reordered_);
}

// ---- The state and the space in which an object draws

// Returns the matrix from the current space to device pixels. The current space is that of the object, unless the
// component has called setSpace().
const Matrix& DrawList::toPixels() {
  if (!isToPixelsKnown_) setSpace(object_->toWorld());
  return toPixels_;
}

void DrawList::setSpace(const Matrix& toWorld) {
  toPixels_ = worldToPixels_ * toWorld;
  isToPixelsKnown_ = true;
}

float DrawList::scale() {
  const Matrix& matrix = toPixels();
  return std::sqrt(std::abs(matrix.a * matrix.d - matrix.b * matrix.c));
}

bool DrawList::isVisible(const Box& box) {
  if (hasNewFrontBackdrop_) return false;  // the list will be built again, so nothing more has to be drawn

  Box pixels = toPixels().around(box);
  Box clip = toBox(state_.clip);
  bool overlapsAcross = pixels.max.x > clip.min.x && pixels.min.x < clip.max.x;
  bool overlapsDown = pixels.max.y > clip.min.y && pixels.min.y < clip.max.y;
  return overlapsAcross && overlapsDown;
}

void DrawList::clip(const Box& box) {
  Box pixels = toPixels().around(box);
  auto toPixel = [](float place) {
    return static_cast<int>(std::lround(std::clamp(place, -farthestClip, farthestClip)));
  };

  auto& clip = state_.clip;
  clip.left = std::max(clip.left, toPixel(pixels.min.x));
  clip.top = std::max(clip.top, toPixel(pixels.min.y));
  clip.right = std::min(clip.right, toPixel(pixels.max.x));
  clip.bottom = std::min(clip.bottom, toPixel(pixels.max.y));
  state_.isClipped = true;
}

void DrawList::tint(const Color& color) { state_.tint = state_.tint * color; }

void DrawList::sortTogether() {
  if (!state_.sortingRoot) state_.sortingRoot = object_;  // otherwise that of an ancestor sorts everything
  state_.mayBeReordered = true;
  needsNewBatch_ = true;
}

// Applies the current tint to a colour, and returns it in the format of Vertex::color.
uint32_t DrawList::packed(const Color& color) const {
  Color tinted = color * state_.tint;
  float alpha = std::clamp(tinted.a, 0.f, 1.f);
  auto toByte = [](float value) { return static_cast<uint32_t>(std::clamp(value, 0.f, 1.f) * 255 + 0.5f); };
  return toByte(tinted.r * alpha) | toByte(tinted.g * alpha) << 8 | toByte(tinted.b * alpha) << 16 |
         toByte(alpha) << 24;
}

// ---- Triangles

// Makes sure that the last batch can take triangles whose texture is this page of the atlas. If necessary, begins a
// new batch.
void DrawList::openBatch(int page) {
  bool hasOpenBatch = !needsNewBatch_ && !batches_.empty();
  if (hasOpenBatch && canContinue(batches_.back(), page, state_.clip)) return;

  batches_.push_back(
      {.page = page, .clip = state_.clip, .firstIndex = static_cast<int>(indices_.size()), .count = 0, .order = 0});
  needsNewBatch_ = false;
}

// Adds triangles that show a picture. If `picture` is null, they only show the colours of their points. In
// `points`, Vertex::picture is a place in the picture: {0, 0} is its upper left corner, {1, 1} the lower right one.
// In vertices_, it becomes the place in the texture, which contains many pictures.
void DrawList::triangles(const Picture* picture, std::span<const Vertex> points, std::span<const uint16_t> corners) {
  if (picture && picture->tiles.size() > 1) return tiledTriangles(*picture, points, corners);

  const Picture& source = picture ? *picture : Atlas::current().white();
  const auto& tile = source.tiles[0];  // a picture that can be drawn has at least one
  openBatch(tile.page);

  // Resize the vectors once for all points. Adding the points one by one took a third of the time of a frame in
  // which everything moves.
  size_t firstVertex = vertices_.size();
  size_t firstIndex = indices_.size();
  vertices_.resize(firstVertex + points.size());
  indices_.resize(firstIndex + corners.size());

  std::ranges::transform(points, vertices_.data() + firstVertex, [&](const Vertex& point) {
    Vec2 placeInTexture = tile.from + (tile.to - tile.from) * point.picture;
    return Vertex{.place = point.place, .color = point.color, .picture = placeInTexture};
  });
  std::ranges::transform(corners, indices_.data() + firstIndex,
                         [&](uint16_t corner) { return static_cast<int>(firstVertex) + corner; });
  batches_.back().count += static_cast<int>(corners.size());
}

// Adds triangles that show a picture with several tiles. The tiles may be anywhere in the atlas, so the triangles
// are cut along the edges of the tiles.
void DrawList::tiledTriangles(const Picture& picture, std::span<const Vertex> points,
                              std::span<const uint16_t> corners) {
  auto addPart = [&](int column, int row, const Polygon& part) { addPartOfTile(picture, column, row, part.all()); };

  while (corners.size() >= 3) {
    // Two triangles that form a quad are cut together, which gives fewer parts. They have six corners: 0, 1, 2 and
    // 0, 2, 3. So corner 3 of the quad is the last one of the six.
    if (startsWithQuad(points, corners)) {
      const uint16_t cornersOfQuad[] = {corners[0], corners[1], corners[2], corners[5]};
      polygonInTiles(picture, points, cornersOfQuad).cutIntoTiles(picture, addPart);
      corners = corners.subspan(6);
    } else {
      polygonInTiles(picture, points, corners.first(3)).cutIntoTiles(picture, addPart);
      corners = corners.subspan(3);
    }
  }
}

// Adds a polygon that shows a part of one tile. Its Vertex::picture counts in tiles: {1.5, 0.5} is the middle of
// the second tile in the first row of the picture.
void DrawList::addPartOfTile(const Picture& picture, int column, int row, std::span<const Vertex> polygonInTiles) {
  const auto& tile = picture.tiles[static_cast<size_t>(row * picture.columns() + column)];
  if (tile.isTransparent()) return;
  openBatch(tile.page);

  // The last tile of a row or column can be smaller than a full one. For example, a picture that is 2.3 tiles
  // wide ends with a tile of the width 0.3.
  Vec2 pictureSize = sizeInTiles(picture);
  Vec2 tileStart{static_cast<float>(column), static_cast<float>(row)};
  Vec2 tileSize{std::min(pictureSize.x - tileStart.x, 1.f), std::min(pictureSize.y - tileStart.y, 1.f)};

  // The size that a full tile would have in the texture. `tile` may be a smaller one.
  Vec2 fullSizeInTexture = (tile.to - tile.from) / tileSize;

  int first = static_cast<int>(vertices_.size());
  for (const auto& point : polygonInTiles) {
    Vec2 fromTileStart = point.picture - tileStart;
    Vec2 inTexture = tile.from + fromTileStart * fullSizeInTexture;
    vertices_.push_back({.place = point.place, .color = point.color, .picture = inTexture});
  }

  // Divide the polygon into triangles. Each has the polygon's first point, and two neighbouring points of the
  // others.
  int count = static_cast<int>(polygonInTiles.size());
  for (int i = 2; i < count; ++i) indices_.insert(indices_.end(), {first, first + i - 1, first + i});
  batches_.back().count += 3 * (count - 2);
}

// Adds a rectangle that shows a picture. `shown` is the part that is drawn: {{0, 0}, {1, 1}} is the whole
// picture, and {{0, 0}, {0.5, 1}} its left half. `snap` moves the rectangle to whole pixels.
void DrawList::quad(const Picture* picture, const Box& box, uint32_t color, const Box& shown, bool snap) {
  const Matrix& matrix = toPixels();
  auto corner = [&](float x, float y) {
    Vec2 place = box.min + box.size() * Vec2{x, y};
    float distanceFromTop = 1 - y;  // the box measures y from its lower edge, but Vertex::picture from the upper one
    return Vertex{.place = matrix * place, .color = color, .picture = {x, distanceFromTop}};
  };
  auto [left, bottom] = shown.min;
  auto [right, top] = shown.max;
  Vertex upperLeft = corner(left, top);
  Vertex points[] = {upperLeft, corner(right, top), corner(right, bottom), corner(left, bottom)};

  if (snap && !isTurned(matrix)) {
    Vec2 shift = rounded(upperLeft.place) - upperLeft.place;
    for (auto& point : points) point.place += shift;
  }
  triangles(picture, points, quadCorners);
}

// ---- What components draw

void DrawList::picture(const PicturePtr& picture, const Box& box, const Color& color) {
  if (!picture) return;
  uint32_t packedColor = packed(color);
  if (isTransparent(packedColor)) return;

  bool isPainted = Atlas::current().use(picture);
  if (isPainted) quad(picture.get(), box, packedColor, wholePicture, /*snap=*/false);
}

// Draws a sprite in this box. With a `fill`, only a part of the sprite is shown, as in a progress bar.
void DrawList::sprite(const Sprite& sprite, const Box& box, const Color& color, const Fill& fill) {
  Vec2 size = box.size();
  Vec2 spriteSize = sprite.size();
  if (isEmpty(spriteSize) || isEmpty(size) || !isVisible(box)) return;

  float amount = fill.mode == FillMode::whole ? 1 : std::clamp(fill.amount, 0.f, 1.f);
  uint32_t packedColor = packed(color);
  if (amount <= 0 || isTransparent(packedColor)) return;

  // Choose a picture that is large enough for the box. paintingScale() leaves out the camera's zoom, so that the
  // picture needn't be painted again when the camera zooms.
  float enlargement = std::max(size.x / spriteSize.x, size.y / spriteSize.y);
  const auto* picture = usablePicture(sprite, enlargement * paintingScale());

  bool isWhole = amount >= 1;
  if (isWhole) {
    // A picture that is shown at the scale for which it was painted looks sharpest on whole pixels.
    float shownScale = enlargement * scale();  // with the camera's zoom
    float paintedScale = static_cast<float>(picture->width) / spriteSize.x;
    bool isUnscaled = std::abs(shownScale / paintedScale - 1) < sharpTolerance;
    quad(picture, box, packedColor, wholePicture, /*snap=*/isUnscaled);
  } else if (fill.mode == FillMode::radial) {
    radial(*picture, box, packedColor, fill);
  } else {
    quad(picture, box, packedColor, filledPart(fill), /*snap=*/false);
  }
}

// Draws a sector of the picture, like a slice of a cake: triangles around its middle, beginning at the top.
void DrawList::radial(const Picture& picture, const Box& box, uint32_t color, const Fill& fill) {
  const Matrix& matrix = toPixels();
  Vec2 size = box.size();
  meshPoints_.clear();
  // Adds a point of the picture: {0, 0} is its upper left corner, {1, 1} the lower right one.
  auto add = [&](Vec2 place) {
    Vec2 point{box.min.x + size.x * place.x, box.max.y - size.y * place.y};
    meshPoints_.push_back({matrix * point, color, place});
  };
  auto addOnEdge = [&](float turn) { add(pointOnEdge(fill.reversed ? -turn : turn)); };

  // Seen from the middle, the first corner of the picture is an eighth of a turn away from the top.
  constexpr float turnToFirstCorner = 0.125f, turnBetweenCorners = 0.25f;
  add({0.5f, 0.5f});
  addOnEdge(0);
  for (float turn = turnToFirstCorner; turn < fill.amount; turn += turnBetweenCorners) addOnEdge(turn);
  addOnEdge(fill.amount);

  // Each triangle has the middle, which is point 0, and two neighbouring points of the edge. There are at most 5
  // triangles, because up to 4 corners lie between the two ends of the sector.
  constexpr uint16_t fan[] = {0, 1, 2, 0, 2, 3, 0, 3, 4, 0, 4, 5, 0, 5, 6};
  size_t triangleCount = meshPoints_.size() - 2;
  triangles(&picture, meshPoints_, std::span(fan).first(3 * triangleCount));
}

// Draws a frame, which has nine parts: four corners, four sides that stretch in one direction, and the middle.
void DrawList::frame(const Sprite& sprite, const Box& box, const Color& color, float borderScale) {
  Vec2 size = box.size();
  Vec2 spriteSize = sprite.size();
  if (isEmpty(spriteSize) || isEmpty(size) || !isVisible(box)) return;
  uint32_t packedColor = packed(color);
  if (isTransparent(packedColor)) return;

  // If the box is smaller than two borders, make the border thinner.
  float inset = sprite.inset();  // the width of the border in the sprite; a frame always has a border
  borderScale = std::min({borderScale, size.x / (2 * inset), size.y / (2 * inset)});
  float border = inset * borderScale;

  // Four vertical and four horizontal lines divide the frame into its nine parts. They cross at 16 points.
  FrameLines xs = frameLines(box.min.x, box.max.x, border);
  FrameLines ys = frameLines(box.max.y, box.min.y, -border);  // from the top down, so y gets smaller
  FramePoints pointsOnScreen = crossingPointsInPixels(xs, ys, toPixels());

  // The same lines in the sprite, where both x and y go from 0 to 1.
  FrameLines xsInSprite = frameLines(0, 1, inset / spriteSize.x);
  FrameLines ysInSprite = frameLines(0, 1, inset / spriteSize.y);
  FramePoints pointsInSprite = crossingPoints(xsInSprite, ysInSprite);

  std::array<Vertex, 16> points;
  for (size_t i = 0; i < points.size(); ++i)
    points[i] = {.place = pointsOnScreen[i], .color = packedColor, .picture = pointsInSprite[i]};

  // The four corners decide how large the picture must be, because only they keep their proportions.
  const auto* picture = usablePicture(sprite, borderScale * paintingScale());
  triangles(picture, points, frameCorners);
}

// Draws a rectangle of one colour. If it hides everything that was drawn before, all of that is removed.
void DrawList::rectangle(const Box& box, const Color& color) {
  uint32_t packedColor = packed(color);
  if (isTransparent(packedColor) || !isVisible(box)) return;

  // If a SortingRoot sorts the rectangle later, that can bring earlier pictures in front of it.
  bool staysInPlace = !state_.mayBeReordered;
  bool hidesAllBefore = isOpaque(packedColor) && fillsScreen(box) && staysInPlace;
  if (hidesAllBefore) {
    removeAllTriangles();
    // The pictures that were used so far are hidden now, so this frame needn't wait until they are painted.
    Atlas::current().postponePainting();
  }
  quad(nullptr, box, packedColor, wholePicture, /*snap=*/false);
}

void DrawList::backdrop(const Box& box, const Color& color) {
  rectangle(box, color);
  bool hidesOtherScreens = isOpaque(packed(color)) && fillsScreen(box);
  if (hidesOtherScreens) handleBackdrop();
}

// Called when the present object has drawn a backdrop, which hides everything that was drawn before. If a frame has
// several backdrops, the last one hides all others. This front backdrop is only known at the end of the frame. So
// the front backdrop of the last frame is expected to be the front one again, and the objects behind it are
// skipped. If it isn't drawn this time, tryToBuild() notices that at the end.
void DrawList::handleBackdrop() {
  std::vector<const SceneObject*> path = pathToRoot(*object_);
  bool isExpectedFrontBackdrop = path == pathToFrontBackdrop_;
  if (isExpectedFrontBackdrop) {
    isFrontBackdropAhead_ = false;  // the objects after it are drawn
    return;
  }

  // If the expected front backdrop is still to come, it will hide this one.
  if (isFrontBackdropAhead_) return;

  // Otherwise this is the new front backdrop. The objects behind it have been drawn in vain, so build() draws the
  // scene again and skips them.
  pathToFrontBackdrop_ = std::move(path);
  hasNewFrontBackdrop_ = true;
}

// Removes all triangles, but keeps the batches, which are then empty. The functions that visit the scene remember a
// batch by its index (`firstBatch`), so the indices must stay valid.
void DrawList::removeAllTriangles() {
  vertices_.clear();
  indices_.clear();
  for (auto& batch : batches_) {
    batch.firstIndex = 0;
    batch.count = 0;
  }
  needsNewBatch_ = true;
}

// Returns true if the box covers the whole screen.
bool DrawList::fillsScreen(const Box& box) {
  if (state_.isClipped || isTurned(toPixels())) return false;

  auto [min, max] = toPixels().around(box);
  Vec2 screen = Screen::current().pixels();
  return min.x <= 0 && min.y <= 0 && max.x >= screen.x && max.y >= screen.y;
}

// Draws triangles that show a sprite. If the sprite is empty, they only have the colours of their points.
void DrawList::mesh(const Sprite& sprite, std::span<const MeshPoint> points, std::span<const uint16_t> corners) {
  if (points.empty()) return;
  bool isMissing = sprite && !sprite.exists();
  if (isMissing) return;

  const Matrix& matrix = toPixels();
  meshPoints_.clear();
  for (const auto& point : points) meshPoints_.push_back({matrix * point.place, packed(point.color), point.picture});

  const Picture* picture = nullptr;
  if (sprite) {
    // Choose a picture that is large enough for the triangle that enlarges the sprite most.
    float enlargement = largestEnlargement(sprite, points, corners);  // units of the mesh per pixel of the sprite
    picture = usablePicture(sprite, enlargement * paintingScale());
  }
  triangles(picture, meshPoints_, corners);
}
