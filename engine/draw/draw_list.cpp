#include "engine/draw/draw_list.h"

#include "engine/draw/atlas.h"
#include "engine/draw/screen.h"
#include "engine/scene/component.h"

namespace {
constexpr float farOutside = 200;          // design pixels around a clip within which objects are always looked at

bool isEmpty(const DrawList::PixelBox& box) { return box.left >= box.right || box.top >= box.bottom; }

bool isStraight(const Matrix& place) { return place.b == 0 && place.c == 0; }

// Puts the four lines of a frame on whole pixels, its border equally wide on both sides.
void snapLines(float (&line)[4], float factor, float move) {
  float outer[] = {std::round(line[0] * factor + move), std::round(line[3] * factor + move)};
  float width = std::round((line[1] - line[0]) * factor);
  if (std::abs(width) * 2 > std::abs(outer[1] - outer[0])) width = (outer[1] - outer[0]) / 2;
  line[0] = outer[0], line[1] = outer[0] + width, line[2] = outer[1] - width, line[3] = outer[1];
}

// Units of a mesh for one pixel of its sprite, where that is largest.
float stretchOf(const Sprite& sprite, std::span<const DrawList::MeshPoint> points, std::span<const uint16_t> corners) {
  auto area = [](Vec2 a, Vec2 b) { return std::abs(a.x * b.y - a.y * b.x); };
  Vec2 own = sprite.size();
  float most = 0;
  for (size_t i = 0; i + 2 < corners.size(); i += 3) {
    const auto &a = points[corners[i]], &b = points[corners[i + 1]], &c = points[corners[i + 2]];
    float pixels = area((b.picture - a.picture) * own, (c.picture - a.picture) * own);
    if (pixels >= 1) most = std::max(most, area(b.place - a.place, c.place - a.place) / pixels);
  }
  return std::sqrt(most);
}

constexpr Box whole{{0, 0}, {1, 1}};
constexpr uint16_t quadCorners[] = {0, 1, 2, 0, 2, 3};

const Picture* heldPicture(const Sprite& sprite, float scale) {
  auto picture = sprite.picture(scale);
  if (!Atlas::current().use(picture)) Atlas::current().use(picture = sprite.standIn());
  return picture.get();
}

uint32_t mixed(uint32_t from, uint32_t to, float share) {
  if (from == to) return from;
  auto part = [&](int shift) {
    return static_cast<uint32_t>(std::lround(
               std::lerp(static_cast<float>(from >> shift & 255), static_cast<float>(to >> shift & 255), share)))
           << shift;
  };
  return part(0) | part(8) | part(16) | part(24);
}

// Two triangles that need no cut between them.
bool startsWithQuad(std::span<const DrawList::Vertex> points, std::span<const uint16_t> corners) {
  if (corners.size() < 6 || corners[3] != corners[0] || corners[4] != corners[2]) return false;
  const auto &a = points[corners[0]], &b = points[corners[1]], &c = points[corners[2]], &d = points[corners[5]];
  return (a.place + c.place - b.place - d.place).length() < 0.01f && a.picture + c.picture == b.picture + d.picture &&
         a.color == b.color && a.color == c.color && a.color == d.color;
}

// A part of a triangle or a quad, with its places in the picture counted in tiles.
struct Shard {
  DrawList::Vertex points[8];
  int count = 0;

  void add(const DrawList::Vertex& point) {
    if (count < static_cast<int>(std::size(points))) points[count++] = point;
  }

  // Takes away what lies before a line of the picture. Both sides get the very same points on it, or a seam could show.
  Shard cutOff(float Vec2::* axis, float line) {
    Shard before, behind;
    for (int i = 0; i < count; ++i) {
      const auto *from = &points[i], *to = &points[(i + 1) % count];
      if (from->picture.*axis <= line) before.add(*from);
      if (from->picture.*axis >= line) behind.add(*from);
      if (from->picture.*axis > to->picture.*axis) std::swap(from, to);
      if (!(from->picture.*axis < line && line < to->picture.*axis)) continue;
      float share = (line - from->picture.*axis) / (to->picture.*axis - from->picture.*axis);
      DrawList::Vertex cut{mix(from->place, to->place, share), mixed(from->color, to->color, share),
                           mix(from->picture, to->picture, share)};
      cut.picture.*axis = line;
      before.add(cut);
      behind.add(cut);
    }
    *this = behind;
    return before;
  }

  // Calls visit(number, strip) for each of the first `strips` that it reaches into.
  void slice(float Vec2::* axis, int strips, const auto& visit) {
    float least = INFINITY;
    for (int i = 0; i < count; ++i) least = std::min(least, points[i].picture.*axis);
    for (int strip = least > 0 ? static_cast<int>(std::min(least, static_cast<float>(strips))) : 0;
         strip < strips && count > 2; ++strip)
      if (auto part = cutOff(axis, static_cast<float>(strip + 1)); part.count > 2) visit(strip, part);
  }
};
}  // namespace

void DrawList::clear() {
  vertices_.clear();
  indices_.clear();
  batches_.clear();
  sorted_ = false;
}

void DrawList::build(const SceneObject& root) {
  clear();
  Atlas::current().startDrawing();
  const auto& screen = Screen::current();
  view_ = screen.worldToPixels();
  state_ = {.clip = {0, 0, static_cast<int>(screen.pixels().x), static_cast<int>(screen.pixels().y)},
            .zoom = screen.zoom()};
  canvas_ = screen.canvasIfAny();
  visit(root);
  if (sorted_) reorderIndices();
}

// Drawing order: the object's own components, then its children by sorting number and place.
void DrawList::visit(const SceneObject& object) {
  if (!object.isActive()) return;
  if (state_.clipped && isFarOutside(object)) return;
  State before = state_;
  if (&object == canvas_) state_.zoom = 1;
  size_t firstBatch = batches_.size();
  bool lifted = before.together && object.sorting();
  if (lifted) {
    state_.together = false;
    newBatch_ = true;
  }
  bool within = state_.together;
  visitContents(object);
  if (state_.together && !within) sortFrom(firstBatch);
  if (lifted) liftOut(firstBatch, object.sorting());
  state_ = before;
}

void DrawList::visitContents(const SceneObject& object) {
  for (const auto& component : object.components()) {
    if (!component->isActive()) continue;
    object_ = &object;
    placed_ = false;
    guarded(component->dynamicType().name, [&] { component->draw(*this); });
    if (isEmpty(state_.clip) || state_.tint.a <= 0) return;
  }
  if (!state_.together) return eachAsDrawn(object, [this](const SceneObject& child) { visit(child); });
  for (const auto& child : object.children()) visit(*child);
}

// Only objects with a rectangle can tell; one more of its size and a margin is left for what hangs over its edges. What
// is shifted may be so to show just that, like the end of a long line that is being typed.
bool DrawList::isFarOutside(const SceneObject& object) {
  Vec2 size = object.size();
  if (size.x <= 0 || size.y <= 0 || object.shift() != Vec2{}) return false;
  Box box = (view_ * object.toWorld()).around(object.box());
  float margin = farOutside * Screen::current().scale();
  Vec2 reach = box.size() + Vec2{margin, margin};
  const auto& clip = state_.clip;
  return box.max.x + reach.x < static_cast<float>(clip.left) || box.min.x - reach.x > static_cast<float>(clip.right) ||
         box.max.y + reach.y < static_cast<float>(clip.top) || box.min.y - reach.y > static_cast<float>(clip.bottom);
}

// What an object with a sorting number has added moves as a whole.
void DrawList::liftOut(size_t firstBatch, int sorting) {
  for (size_t i = firstBatch; i < batches_.size(); ++i) batches_[i].order = sorting;
  newBatch_ = true;
}

void DrawList::sortFrom(size_t firstBatch) {
  auto first = batches_.begin() + static_cast<ptrdiff_t>(firstBatch);
  for (auto batch = first; batch != batches_.end(); ++batch) {
    auto place =
        std::upper_bound(first, batch, batch->order, [](int order, const Batch& other) { return order < other.order; });
    if (place == batch) continue;
    std::rotate(place, batch, batch + 1);
    sorted_ = true;
  }
  for (size_t i = firstBatch; i < batches_.size(); ++i) batches_[i].order = 0;
  newBatch_ = true;
}

// Batches that came together by sorting become one when they share texture and clip.
void DrawList::reorderIndices() {
  reordered_.clear();
  size_t last = 0;
  for (size_t i = 0; i < batches_.size(); ++i) {
    Batch batch = batches_[i];
    auto first = indices_.begin() + batch.firstIndex;
    batch.firstIndex = static_cast<int>(reordered_.size());
    reordered_.insert(reordered_.end(), first, first + batch.count);
    if (i && batches_[last].page == batch.page && batches_[last].clip == batch.clip)
      batches_[last].count += batch.count;
    else batches_[i ? ++last : 0] = batch;
  }
  if (!batches_.empty()) batches_.resize(last + 1);
  std::swap(indices_, reordered_);
}

const Matrix& DrawList::place() {
  if (!placed_) place_ = view_ * object_->toWorld();
  placed_ = true;
  return place_;
}

void DrawList::setPlace(const Matrix& toWorld) {
  place_ = view_ * toWorld;
  placed_ = true;
}

float DrawList::scale() {
  const auto& place = this->place();
  return std::sqrt(std::abs(place.a * place.d - place.b * place.c));
}

bool DrawList::isVisible(const Box& box) {
  Box pixels = place().around(box);
  const auto& clip = state_.clip;
  return pixels.max.x > static_cast<float>(clip.left) && pixels.min.x < static_cast<float>(clip.right) &&
         pixels.max.y > static_cast<float>(clip.top) && pixels.min.y < static_cast<float>(clip.bottom);
}

void DrawList::clip(const Box& box) {
  Box pixels = place().around(box);
  auto whole = [](float value) { return static_cast<int>(std::lround(std::clamp(value, -30000.f, 30000.f))); };
  auto& clip = state_.clip;
  clip = {std::max(clip.left, whole(pixels.min.x)), std::max(clip.top, whole(pixels.min.y)),
          std::min(clip.right, whole(pixels.max.x)), std::min(clip.bottom, whole(pixels.max.y))};
  state_.clipped = true;
}

void DrawList::tint(const Color& color) { state_.tint = state_.tint * color; }
void DrawList::sortTogether() { state_.together = state_.sorted = newBatch_ = true; }

uint32_t DrawList::packed(const Color& color) const {
  Color full = color * state_.tint;
  float alpha = std::clamp(full.a, 0.f, 1.f);
  auto part = [](float value) { return static_cast<uint32_t>(std::clamp(value, 0.f, 1.f) * 255 + 0.5f); };
  return part(full.r * alpha) | part(full.g * alpha) << 8 | part(full.b * alpha) << 16 | part(alpha) << 24;
}

void DrawList::openBatch(int page) {
  if (!newBatch_ && !batches_.empty() && batches_.back().page == page && batches_.back().clip == state_.clip) return;
  batches_.push_back({page, state_.clip, static_cast<int>(indices_.size()), 0, 0});
  newBatch_ = false;
}

void DrawList::triangles(const Picture* picture, std::span<const Vertex> points, std::span<const uint16_t> corners) {
  if (picture && picture->tiles.size() > 1) return tiles(*picture, points, corners);
  const auto& tile = (picture ? *picture : Atlas::current().white()).tiles[0];
  openBatch(tile.page);
  // All at once: one by one takes a third of a moving frame's time.
  size_t first = vertices_.size(), firstIndex = indices_.size();
  vertices_.resize(first + points.size());
  indices_.resize(firstIndex + corners.size());
  std::ranges::transform(points, vertices_.data() + first, [&](const Vertex& point) {
    return Vertex{point.place, point.color, tile.from + (tile.to - tile.from) * point.picture};
  });
  std::ranges::transform(corners, indices_.data() + firstIndex,
                         [&](uint16_t corner) { return static_cast<int>(first) + corner; });
  batches_.back().count += static_cast<int>(corners.size());
}

void DrawList::tiles(const Picture& picture, std::span<const Vertex> points, std::span<const uint16_t> corners) {
  Vec2 size = Vec2{static_cast<float>(picture.width), static_cast<float>(picture.height)} / Picture::tileSide;
  auto add = [&](int column, int row, const Shard& shard) {
    const auto& tile = picture.tiles[static_cast<size_t>(row * picture.columns() + column)];
    if (tile.page < 0) return;
    openBatch(tile.page);
    Vec2 start{static_cast<float>(column), static_cast<float>(row)};
    Vec2 span = (tile.to - tile.from) / Vec2{std::min(size.x - start.x, 1.f), std::min(size.y - start.y, 1.f)};
    int first = static_cast<int>(vertices_.size());
    for (const auto& point : std::span(shard.points, static_cast<size_t>(shard.count)))
      vertices_.push_back({point.place, point.color, tile.from + (point.picture - start) * span});
    for (int i = 2; i < shard.count; ++i) indices_.insert(indices_.end(), {first, first + i - 1, first + i});
    batches_.back().count += 3 * (shard.count - 2);
  };
  for (bool isQuad; corners.size() >= 3; corners = corners.subspan(isQuad ? 6 : 3)) {
    isQuad = startsWithQuad(points, corners);
    Shard shard;
    for (size_t corner : {0, 1, 2, 5})
      if (corner < 3 || isQuad)
        shard.add(
            {points[corners[corner]].place, points[corners[corner]].color, points[corners[corner]].picture * size});
    shard.slice(&Vec2::y, picture.rows(), [&](int row, Shard strip) {
      strip.slice(&Vec2::x, picture.columns(), [&](int column, const Shard& part) { add(column, row, part); });
    });
  }
}

// `shown` is the share of the box and of the picture, from the lower left corner.
void DrawList::quad(const Picture* picture, const Box& box, uint32_t color, const Box& shown, bool snap) {
  const auto& place = this->place();
  auto at = [&](Vec2 share) { return Vertex{place * (box.min + box.size() * share), color, {share.x, 1 - share.y}}; };
  Vertex points[] = {at({shown.min.x, shown.max.y}), at(shown.max), at({shown.max.x, shown.min.y}), at(shown.min)};
  if (snap && isStraight(place)) {
    Vec2 corner = points[0].place, shift = Vec2{std::round(corner.x), std::round(corner.y)} - corner;
    for (auto& point : points) point.place += shift;
  }
  triangles(picture, points, quadCorners);
}

void DrawList::picture(const PicturePtr& picture, const Box& box, const Color& color) {
  if (!picture) return;
  uint32_t packedColor = packed(color);
  if (packedColor >> 24 && Atlas::current().use(picture)) quad(picture.get(), box, packedColor, whole, false);
}

void DrawList::sprite(const Sprite& sprite, const Box& box, const Color& color, const Fill& fill) {
  Vec2 size = box.size(), own = sprite.size();
  if (own.x <= 0 || own.y <= 0 || size.x <= 0 || size.y <= 0 || !isVisible(box)) return;
  float amount = fill.mode == FillMode::whole ? 1 : std::clamp(fill.amount, 0.f, 1.f);
  uint32_t packedColor = packed(color);
  if (amount <= 0 || !(packedColor >> 24)) return;
  float stretch = std::max(size.x / own.x, size.y / own.y);
  const auto* picture = heldPicture(sprite, stretch * paintScale());
  if (amount >= 1) {
    float drawn = static_cast<float>(picture->width) / own.x;
    return quad(picture, box, packedColor, whole, std::abs(stretch * scale() / drawn - 1) < 0.002f);
  }
  if (fill.mode == FillMode::radial) return radial(*picture, box, packedColor, fill);
  Box shown = whole;
  Vec2& corner = fill.reversed ? shown.min : shown.max;
  (fill.mode == FillMode::horizontal ? corner.x : corner.y) = fill.reversed ? 1 - amount : amount;
  quad(picture, box, packedColor, shown, false);
}

// A fan around the middle, from the top round to the amount, along the picture's edge.
void DrawList::radial(const Picture& picture, const Box& box, uint32_t color, const Fill& fill) {
  const auto& place = this->place();
  Vec2 size = box.size();
  meshPoints_.clear();
  auto add = [&](Vec2 share) {  // from the upper left corner
    meshPoints_.push_back({place * Vec2{box.min.x + size.x * share.x, box.max.y - size.y * share.y}, color, share});
  };
  auto onEdge = [&](float turn) {  // 0 top, 0.25 right
    float angle = turn * 2 * static_cast<float>(M_PI);
    Vec2 way{std::sin(angle), -std::cos(angle)};
    float reach = 0.5f / std::max(std::abs(way.x), std::abs(way.y));
    return Vec2{0.5f + (fill.reversed ? -1 : 1) * way.x * reach, 0.5f + way.y * reach};
  };
  add({0.5f, 0.5f});
  add(onEdge(0));
  for (float corner = 0.125f; corner < fill.amount; corner += 0.25f) add(onEdge(corner));
  add(onEdge(fill.amount));
  constexpr uint16_t fan[] = {0, 1, 2, 0, 2, 3, 0, 3, 4, 0, 4, 5, 0, 5, 6};
  triangles(&picture, meshPoints_, std::span(fan).first(3 * (meshPoints_.size() - 2)));
}

void DrawList::frame(const Sprite& sprite, const Box& box, const Color& color, float corner) {
  Vec2 size = box.size(), own = sprite.size();
  if (own.x <= 0 || own.y <= 0 || size.x <= 0 || size.y <= 0 || !isVisible(box)) return;
  uint32_t packedColor = packed(color);
  if (!(packedColor >> 24)) return;
  corner = std::min({corner, size.x / (2 * sprite.inset()), size.y / (2 * sprite.inset())});

  // Four lines in each direction, shared by the nine parts.
  const auto& place = this->place();
  float border = sprite.inset() * corner;
  float xs[] = {box.min.x, box.min.x + border, box.max.x - border, box.max.x};
  float ys[] = {box.max.y, box.max.y - border, box.min.y + border, box.min.y};
  Vec2 inner{sprite.inset() / own.x, sprite.inset() / own.y};
  const float us[] = {0, inner.x, 1 - inner.x, 1}, vs[] = {0, inner.y, 1 - inner.y, 1};
  bool straight = isStraight(place);
  if (straight) {
    snapLines(xs, place.a, place.move.x);
    snapLines(ys, place.d, place.move.y);
  }
  Vertex points[16];
  for (int y = 0; y < 4; ++y)
    for (int x = 0; x < 4; ++x)
      points[y * 4 + x] = {straight ? Vec2{xs[x], ys[y]} : place * Vec2{xs[x], ys[y]}, packedColor, {us[x], vs[y]}};
  uint16_t corners[9 * 6], *next = corners;
  for (int part = 0; part < 9; ++part)
    for (int offset : {0, 1, 5, 0, 5, 4}) *next++ = static_cast<uint16_t>(part / 3 * 4 + part % 3 + offset);
  triangles(heldPicture(sprite, corner * paintScale()), points, corners);
}

void DrawList::rectangle(const Box& box, const Color& color) {
  uint32_t packedColor = packed(color);
  if (!(packedColor >> 24) || !isVisible(box)) return;
  if (packedColor >> 24 == 255 && coversAll(box)) {
    vertices_.clear();
    indices_.clear();
    for (auto& batch : batches_)
      batch.firstIndex = batch.count = 0;  // the objects that are being visited count on them
    newBatch_ = true;
    Atlas::current().cover();
  }
  quad(nullptr, box, packedColor, whole, false);
}

// Such as the loading overlay. Where things are sorted together, what has been drawn may yet come to lie in front.
bool DrawList::coversAll(const Box& box) {
  auto [min, max] = place().around(box);
  Vec2 screen = Screen::current().pixels();
  return !state_.clipped && !state_.sorted && isStraight(place()) && min.x <= 0 && min.y <= 0 && max.x >= screen.x &&
         max.y >= screen.y;
}

void DrawList::mesh(const Sprite& sprite, std::span<const MeshPoint> points, std::span<const uint16_t> corners) {
  if (points.empty() || (sprite && !sprite.exists())) return;
  const auto& place = this->place();
  meshPoints_.clear();
  for (const auto& point : points) meshPoints_.push_back({place * point.place, packed(point.color), point.picture});
  triangles(sprite ? heldPicture(sprite, stretchOf(sprite, points, corners) * paintScale()) : nullptr, meshPoints_,
            corners);
}
