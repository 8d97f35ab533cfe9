#include "engine/ui/layout.h"

#include "engine/draw/label.h"
#include "engine/scene/scene.h"

DESCRIBE_COMPONENT(Layout);
DESCRIBE_COMPONENT(Line);
DESCRIBE_COMPONENT(Row);
DESCRIBE_COMPONENT(Column);
DESCRIBE_COMPONENT(Grid);
DESCRIBE_COMPONENT(LayoutElement);

namespace {
// Contents whose size depends on each other settle in a few rounds.
constexpr int mostRounds = 4;

bool fitsWidth(FitSize fit) { return fit == FitSize::width || fit == FitSize::both; }
bool fitsHeight(FitSize fit) { return fit == FitSize::height || fit == FitSize::both; }

template <class T>
T* find(const SceneObject& object) {
  for (const auto& component : object.components())
    if (auto* found = dynamic_cast<T*>(component.get()); found && found->isAlive() && found->isEnabled()) return found;
  return nullptr;
}

bool stretches(const SceneObject& object) { return object.placement().anchorMin != object.placement().anchorMax; }

// Top down: an object's own rectangle stands before its contents are placed in it. What changes below it meanwhile asks
// for another round.
void layOut(SceneObject& object, bool isPlaced) {
  auto* layout = find<Layout>(object);
  auto* element = find<LayoutElement>(object);
  bool fits = (layout && layout->fit() != FitSize::none) || (element && element->fit() != FitSize::none);
  if (fits && (!isPlaced || (element && element->isIgnored()))) object.setSize(wantedSize(object, object.size().x));
  bool resized = object.laidOutSize() != object.size();
  if (layout) layout->arrange();
  object.laidOut();
  for (const auto& child : object.children())
    if (child->isActiveSelf() && (child->needsLayout() || (resized && stretches(*child)))) layOut(*child, layout);
}

float growthOf(const SceneObject& object) {
  const auto* element = find<LayoutElement>(object);
  return element ? element->grow() : 0;
}

FrameStep step(Phase::layout, layoutNow);
}  // namespace

void layoutNow() {
  auto& scene = Scene::current();
  for (int round = 0; scene.needsLayout && round < mostRounds; ++round) {
    scene.needsLayout = false;
    if (scene.root().needsLayout()) layOut(scene.root(), false);
    scene.needsLayout = scene.root().needsLayout();
  }
  scene.needsLayout = false;
}

Vec2 wantedSize(const SceneObject& object, float width) {
  Vec2 size = object.size();
  const auto* layout = find<Layout>(object);
  const auto* element = find<LayoutElement>(object);
  if (element && element->width() >= 0) size.x = element->width();
  FitSize fit = layout ? layout->fit() : element ? element->fit() : FitSize::none;
  if (fit != FitSize::none) {
    float given = fitsWidth(fit) ? 0 : width;
    auto* label = layout ? nullptr : find<Label>(object);
    Vec2 content = layout ? layout->contentSize(given) : label ? label->preferredSize(given) : size;
    if (fitsWidth(fit)) size.x = content.x;
    if (fitsHeight(fit))
      size.y = element && element->highest() > 0 ? std::min(content.y, element->highest()) : content.y;
  }
  if (element && element->height() >= 0) size.y = element->height();
  return size;
}

bool Layout::isCounted(const SceneObject& child) const {
  if (!child.isActiveSelf()) return false;
  const auto* element = find<LayoutElement>(child);
  return !element || !element->isIgnored();
}

int Layout::countChildren() const {
  const auto& children = object().children();
  return static_cast<int>(
      std::count_if(children.begin(), children.end(), [this](const auto& child) { return isCounted(*child); }));
}

float Line::lengthOf(const List<Cell>& cells) const {
  float length = cells.empty() ? 0 : spacing_ * static_cast<float>(cells.size() - 1);
  for (const auto& cell : cells) length += cell.size.*along();
  return length;
}

List<Line::Cell> Line::cellsIn(Vec2 room) const {
  auto main = along();
  bool isColumn = main == &Vec2::y;
  List<Cell> cells;
  float growing = 0;
  for (const auto& child : object().children()) {
    if (!isCounted(*child)) continue;
    cells.push_back({child.get(), wantedSize(*child, isColumn && fill_ ? room.x : child->size().x)});
    growing += growthOf(*child);
  }
  if (room.*main <= 0) return cells;
  float spare = room.*main - lengthOf(cells), shared = room.*main - spacing_ * (static_cast<float>(cells.size()) - 1);
  for (auto& [child, size] : cells) {
    if (shrinks_ && spare < 0) size.*main *= std::max(0.f, shared / (shared - spare));
    if (growing > 0 && spare > 0) size.*main += spare * growthOf(*child) / growing;
    // Text is as high as the width that it gets makes it.
    if (!isColumn && size.x != child->size().x) size.y = wantedSize(*child, size.x).y;
  }
  return cells;
}

Vec2 Line::contentSize(float width) const {
  auto main = along(), cross = main == &Vec2::x ? &Vec2::y : &Vec2::x;
  auto cells = cellsIn({std::max(0.f, width - padding_.total().x), 0});
  Vec2 total;
  total.*main = lengthOf(cells);
  for (const auto& cell : cells) total.*cross = std::max(total.*cross, cell.size.*cross);
  return total + padding_.total();
}

void Line::arrange() {
  auto main = along(), cross = main == &Vec2::x ? &Vec2::y : &Vec2::x;
  bool isColumn = main == &Vec2::y;
  Box inner = innerBox();
  Vec2 room = inner.size();
  auto cells = cellsIn(room);
  if (reversed_) std::reverse(cells.begin(), cells.end());
  float before = (room.*main - lengthOf(cells)) * (isColumn ? 1 - align_.share.y : align_.share.x);
  for (auto [child, size] : cells) {
    if (fill_) size.*cross = room.*cross;
    Vec2 corner = inner.min + (room - size) * align_.share;
    corner.*main = isColumn ? inner.max.y - before - size.y : inner.min.x + before;
    child->putBox({corner, corner + size});
    before += size.*main + spacing_;
  }
}

int Grid::columnsIn(float width) const {
  if (columns_ > 0) return columns_;
  float step = cell_.x + spacing_.x;
  return step > 0 ? std::clamp(static_cast<int>((width - padding_.total().x + spacing_.x + 0.01f) / step), 1, 1000) : 1;
}

Vec2 Grid::contentSize(float width) const {
  int count = countChildren(), columns = std::min(columnsIn(width), std::max(count, 1)),
      rows = (count + columns - 1) / columns;
  if (count == 0) return padding_.total();
  return (cell_ + spacing_) * Vec2{static_cast<float>(columns), static_cast<float>(rows)} - spacing_ + padding_.total();
}

void Grid::arrange() {
  int columns = this->columns(), index = 0;
  Box inner = innerBox();
  Vec2 spare = inner.size() - (contentSize(object().size().x) - padding_.total());
  Vec2 start{inner.min.x + spare.x * align_.share.x, inner.max.y - spare.y * (1 - align_.share.y)};
  for (const auto& child : object().children()) {
    if (!isCounted(*child)) continue;
    Vec2 at{static_cast<float>(index % columns), static_cast<float>(index / columns)};
    Vec2 corner{start.x + at.x * (cell_.x + spacing_.x), start.y - at.y * (cell_.y + spacing_.y) - cell_.y};
    child->putBox({corner, corner + cell_});
    ++index;
  }
}
