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
  state_ = {.clip = {0, 0, static_cast<int>(screen.pixels().x), static_cast<int>(screen.pixels().y)}, .zoom = screen.zoom()};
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

// Only objects with a rectangle can tell; one more of its size and a margin is left for what hangs over its edges.
bool DrawList::isFarOutside(const SceneObject& object) {
  Vec2 size = object.size();
  if (size.x <= 0 || size.y <= 0) return false;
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
    auto place = std::upper_bound(first, batch, batch->order, [](int order, const Batch& other) { return order < other.order; });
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
    if (i && batches_[last].page == batch.page && batches_[last].clip == batch.clip) batches_[last].count += batch.count;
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
  clip = {std::max(clip.left, whole(pixels.min.x)), std::max(clip.top, whole(pixels.min.y)), std::min(clip.right, whole(pixels.max.x)),
          std::min(clip.bottom, whole(pixels.max.y))};
  state_.clipped = true;
}

void DrawList::tint(const Color& color) { state_.tint = state_.tint * color; }
void DrawList::sortTogether() { state_.together = newBatch_ = true; }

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

void DrawList::triangles(std::span<const int> corners, int first) {
  for (int corner : corners) indices_.push_back(first + corner);
  batches_.back().count += static_cast<int>(corners.size());
}

// Corners: upper left, upper right, lower right, lower left.
void DrawList::quad(const Vec2 (&corners)[4], Vec2 from, Vec2 to, uint32_t color) {
  int first = static_cast<int>(vertices_.size());
  vertices_.push_back({corners[0], color, from});
  vertices_.push_back({corners[1], color, {to.x, from.y}});
  vertices_.push_back({corners[2], color, to});
  vertices_.push_back({corners[3], color, {from.x, to.y}});
  constexpr int both[] = {0, 1, 2, 0, 2, 3};
  triangles(both, first);
}

void DrawList::picture(const PicturePtr& picture, const Box& box, const Color& color, bool snap) {
  if (!picture || !isVisible(box)) return;
  uint32_t packedColor = packed(color);
  if (!(packedColor >> 24)) return;
  Atlas::current().use(picture);
  openBatch(picture->page);
  const auto& place = this->place();
  Vec2 corners[] = {place * Vec2{box.min.x, box.max.y}, place * box.max, place * Vec2{box.max.x, box.min.y}, place * box.min};
  if (snap && isStraight(place)) {
    Vec2 shift{std::round(corners[0].x) - corners[0].x, std::round(corners[0].y) - corners[0].y};
    for (auto& corner : corners) corner += shift;
  }
  quad(corners, picture->from, picture->to, packedColor);
}

void DrawList::sprite(const Sprite& sprite, const Box& box, const Color& color, const Fill& fill) {
  Vec2 size = box.size(), own = sprite.size();
  if (own.x <= 0 || own.y <= 0 || size.x <= 0 || size.y <= 0 || !isVisible(box)) return;
  float amount = std::clamp(fill.amount, 0.f, 1.f);
  if (fill.mode != FillMode::whole && amount <= 0) return;
  float stretch = std::max(size.x / own.x, size.y / own.y), scale = stretch * this->scale();
  auto picture = sprite.picture(stretch * paintScale());
  if (fill.mode == FillMode::whole || amount >= 1) {
    float drawn = static_cast<float>(picture->width) / own.x;
    this->picture(picture, box, color, std::abs(scale / drawn - 1) < 0.002f);
    return;
  }
  Atlas::current().use(picture);
  openBatch(picture->page);
  uint32_t packedColor = packed(color);
  if (fill.mode == FillMode::radial) {
    radial(*picture, box, packedColor, fill);
    return;
  }
  Vec2 start, end{1, 1};                     // the visible share, from the lower left corner
  float& edge = fill.mode == FillMode::horizontal ? (fill.reversed ? start.x : end.x) : (fill.reversed ? start.y : end.y);
  edge = fill.reversed ? 1 - amount : amount;
  Vec2 low = box.min + size * start, high = box.min + size * end, span = picture->to - picture->from;
  const auto& place = this->place();
  Vec2 corners[] = {place * Vec2{low.x, high.y}, place * high, place * Vec2{high.x, low.y}, place * low};
  quad(corners, {picture->from.x + span.x * start.x, picture->from.y + span.y * (1 - end.y)},
       {picture->from.x + span.x * end.x, picture->from.y + span.y * (1 - start.y)}, packedColor);
}

// A fan around the middle, from the top round to the amount, along the picture's edge.
void DrawList::radial(const Picture& picture, const Box& box, uint32_t color, const Fill& fill) {
  int first = static_cast<int>(vertices_.size());
  const auto& place = this->place();
  Vec2 size = box.size(), span = picture.to - picture.from;
  auto add = [&](Vec2 share) {               // from the upper left corner
    vertices_.push_back({place * Vec2{box.min.x + size.x * share.x, box.max.y - size.y * share.y}, color, picture.from + span * share});
  };
  auto onEdge = [&](float turn) {            // 0 top, 0.25 right
    float angle = turn * 2 * static_cast<float>(M_PI);
    Vec2 way{std::sin(angle), -std::cos(angle)};
    float reach = 0.5f / std::max(std::abs(way.x), std::abs(way.y));
    return Vec2{0.5f + (fill.reversed ? -1 : 1) * way.x * reach, 0.5f + way.y * reach};
  };
  float amount = std::clamp(fill.amount, 0.f, 1.f);
  add({0.5f, 0.5f});
  add(onEdge(0));
  for (float corner = 0.125f; corner < amount; corner += 0.25f) add(onEdge(corner));
  add(onEdge(amount));
  for (int i = first + 1; i + 1 < static_cast<int>(vertices_.size()); ++i) {
    const int fan[] = {0, i - first, i + 1 - first};
    triangles(fan, first);
  }
}

void DrawList::frame(const Sprite& sprite, const Box& box, const Color& color, float corner) {
  Vec2 size = box.size(), own = sprite.size();
  if (own.x <= 0 || own.y <= 0 || size.x <= 0 || size.y <= 0 || !isVisible(box)) return;
  uint32_t packedColor = packed(color);
  if (!(packedColor >> 24)) return;
  corner = std::min({corner, size.x / (2 * sprite.inset()), size.y / (2 * sprite.inset())});
  auto picture = sprite.picture(corner * paintScale());
  Atlas::current().use(picture);
  openBatch(picture->page);

  // Four lines in each direction, shared by the nine parts.
  const auto& place = this->place();
  float border = sprite.inset() * corner;
  float xs[] = {box.min.x, box.min.x + border, box.max.x - border, box.max.x};
  float ys[] = {box.max.y, box.max.y - border, box.min.y + border, box.min.y};
  Vec2 span = picture->to - picture->from, inner{sprite.inset() / own.x * span.x, sprite.inset() / own.y * span.y};
  const float us[] = {picture->from.x, picture->from.x + inner.x, picture->to.x - inner.x, picture->to.x};
  const float vs[] = {picture->from.y, picture->from.y + inner.y, picture->to.y - inner.y, picture->to.y};
  bool straight = isStraight(place);
  if (straight) {
    snapLines(xs, place.a, place.move.x);
    snapLines(ys, place.d, place.move.y);
  }
  int first = static_cast<int>(vertices_.size());
  for (int y = 0; y < 4; ++y)
    for (int x = 0; x < 4; ++x)
      vertices_.push_back({straight ? Vec2{xs[x], ys[y]} : place * Vec2{xs[x], ys[y]}, packedColor, {us[x], vs[y]}});
  for (int y = 0; y < 3; ++y)
    for (int x = 0; x < 3; ++x) {
      int corner = y * 4 + x;
      const int both[] = {corner, corner + 1, corner + 5, corner, corner + 5, corner + 4};
      triangles(both, first);
    }
}

void DrawList::rectangle(const Box& box, const Color& color) {
  uint32_t packedColor = packed(color);
  if (!(packedColor >> 24) || !isVisible(box)) return;
  int page = Atlas::current().anyPage();
  openBatch(page);
  const auto& place = this->place();
  Vec2 white = Atlas::current().page(page).white;
  quad({place * Vec2{box.min.x, box.max.y}, place * box.max, place * Vec2{box.max.x, box.min.y}, place * box.min}, white, white,
       packedColor);
}

void DrawList::mesh(const Sprite& sprite, std::span<const MeshPoint> points, std::span<const uint16_t> corners) {
  if (points.empty() || (sprite && !sprite.exists())) return;
  Vec2 from, span;
  if (sprite) {
    auto picture = sprite.picture(stretchOf(sprite, points, corners) * paintScale());
    Atlas::current().use(picture);
    openBatch(picture->page);
    from = picture->from;
    span = picture->to - picture->from;
  } else {
    int page = Atlas::current().anyPage();
    openBatch(page);
    from = Atlas::current().page(page).white;
  }
  int first = static_cast<int>(vertices_.size());
  const auto& place = this->place();
  for (const auto& point : points) vertices_.push_back({place * point.place, packed(point.color), from + span * point.picture});
  for (auto corner : corners) indices_.push_back(first + corner);
  batches_.back().count += static_cast<int>(corners.size());
}
