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
// If the sizes of several objects depend on each other, they need a few rounds until they no longer change.
constexpr int maxRounds = 4;

bool fitsWidth(FitSize fit) { return fit == FitSize::width || fit == FitSize::both; }
bool fitsHeight(FitSize fit) { return fit == FitSize::height || fit == FitSize::both; }

// Returns the enabled component of this class. Unlike isActive(), this also finds those of hidden objects.
template <class T>
T* findEnabled(const SceneObject& object) {
  for (const auto& component : object.components()) {
    auto* found = dynamic_cast<T*>(component.get());
    if (found && found->isAlive() && found->isEnabled()) return found;
  }
  return nullptr;
}

bool stretches(const SceneObject& object) { return object.placement().anchorMin != object.placement().anchorMax; }

// Lays out an object and all below it that needs it. The order is from the top down, so that an object has its own
// size before its contents are placed in it. If a change further down affects an object above, layoutNow() starts
// another round. `isPlaced` is true if a layout around the object has already chosen its size.
void layOut(SceneObject& object, bool isPlaced) {
  auto* layout = findEnabled<Layout>(object);
  auto* element = findEnabled<LayoutElement>(object);

  bool layoutFits = layout && layout->fit() != FitSize::none;
  bool elementFits = element && element->fit() != FitSize::none;
  bool choosesOwnSize = !isPlaced || (element && element->isIgnored());
  if (choosesOwnSize && (layoutFits || elementFits)) object.setSize(wantedSize(object, object.size().x));

  bool isResized = object.laidOutSize() != object.size();
  if (layout) layout->arrange();
  object.laidOut();

  for (const auto& child : object.children()) {
    if (!child->isActiveSelf()) continue;
    bool isAffected = child->needsLayout() || (isResized && stretches(*child));
    if (isAffected) layOut(*child, /*isPlaced=*/layout != nullptr);
  }
}

float growthOf(const SceneObject& object) {
  const auto* element = findEnabled<LayoutElement>(object);
  return element ? element->grow() : 0;
}

FitSize fitOf(const Layout* layout, const LayoutElement* element) {
  if (layout) return layout->fit();
  if (element) return element->fit();
  return FitSize::none;
}

// Returns the size that the children of a layout or the text of a label need; none if the object is neither. 0 as the
// width: it isn't limited.
std::optional<Vec2> contentSizeOf(const SceneObject& object, const Layout* layout, float width) {
  if (layout) return layout->contentSize(width);
  if (auto* label = findEnabled<Label>(object)) return label->preferredSize(width);
  return {};
}

FrameStep step(Phase::layout, layoutNow);
}  // namespace

void layoutNow() {
  auto& scene = Scene::current();
  for (int round = 0; scene.needsLayout && round < maxRounds; ++round) {
    scene.needsLayout = false;
    if (scene.root().needsLayout()) layOut(scene.root(), /*isPlaced=*/false);
    scene.needsLayout = scene.root().needsLayout();
  }
  scene.needsLayout = false;
}

Vec2 wantedSize(const SceneObject& object, float width) {
  const auto* layout = findEnabled<Layout>(object);
  const auto* element = findEnabled<LayoutElement>(object);

  Vec2 size = object.size();
  if (element && element->width() >= 0) size.x = element->width();

  FitSize fit = fitOf(layout, element);
  if (fit != FitSize::none) {
    float widthLimit = fitsWidth(fit) ? 0 : width;
    Vec2 content = contentSizeOf(object, layout, widthLimit).value_or(size);

    bool isTooHigh = element && element->highest() > 0 && content.y > element->highest();
    if (isTooHigh) content.y = element->highest();

    if (fitsWidth(fit)) size.x = content.x;
    if (fitsHeight(fit)) size.y = content.y;
  }

  if (element && element->height() >= 0) size.y = element->height();
  return size;
}

bool Layout::isCounted(const SceneObject& child) const {
  if (!child.isActiveSelf()) return false;
  const auto* element = findEnabled<LayoutElement>(child);
  return !element || !element->isIgnored();
}

int Layout::countChildren() const {
  auto count = std::ranges::count_if(object().children(), [this](const auto& child) { return isCounted(*child); });
  return static_cast<int>(count);
}

// ---- Rows and columns

float Line::lengthOf(const List<Cell>& cells) const {
  if (cells.empty()) return 0;

  float length = spacing_ * static_cast<float>(cells.size() - 1);
  for (const auto& cell : cells) length += cell.size.*mainAxis();
  return length;
}

// Returns the children with the sizes that they get in this room. 0 along an axis: the room isn't limited, and the
// children get the size that they want.
List<Line::Cell> Line::cellsIn(Vec2 room) const {
  auto main = mainAxis();

  List<Cell> cells;
  float totalGrowth = 0;
  for (const auto& child : object().children()) {
    if (!isCounted(*child)) continue;

    bool fillsWidth = isColumn() && fill_;
    float width = fillsWidth ? room.x : child->size().x;
    cells.push_back({child.get(), wantedSize(*child, width)});
    totalGrowth += growthOf(*child);
  }
  if (room.*main <= 0) return cells;

  float totalSpacing = spacing_ * (static_cast<float>(cells.size()) - 1);
  float roomForChildren = room.*main - totalSpacing;
  float roomLeft = room.*main - lengthOf(cells);  // below 0 if the children don't fit

  for (auto& [child, size] : cells) {
    if (shrinks_ && roomLeft < 0) {
      float lengthOfChildren = roomForChildren - roomLeft;
      size.*main *= std::max(0.f, roomForChildren / lengthOfChildren);
    }
    if (totalGrowth > 0 && roomLeft > 0) size.*main += roomLeft * growthOf(*child) / totalGrowth;

    // In a row, the width of a text has now been decided, and its height depends on that.
    bool hasNewWidth = !isColumn() && size.x != child->size().x;
    if (hasNewWidth) size.y = wantedSize(*child, size.x).y;
  }
  return cells;
}

Vec2 Line::contentSize(float width) const {
  auto main = mainAxis();
  auto cross = crossAxis();
  float innerWidth = std::max(0.f, width - padding_.total().x);
  auto cells = cellsIn({innerWidth, 0});

  Vec2 size;
  size.*main = lengthOf(cells);
  for (const auto& cell : cells) size.*cross = std::max(size.*cross, cell.size.*cross);
  return size + padding_.total();
}

void Line::arrange() {
  auto main = mainAxis();
  auto cross = crossAxis();
  Box inner = innerBox();
  Vec2 room = inner.size();
  auto cells = cellsIn(room);
  if (reversed_) std::reverse(cells.begin(), cells.end());

  // The distance from the beginning of the line, which in a column is at the top.
  float alignment = isColumn() ? 1 - align_.share.y : align_.share.x;
  float offset = (room.*main - lengthOf(cells)) * alignment;

  for (auto [child, size] : cells) {
    if (fill_) size.*cross = room.*cross;

    Vec2 corner = inner.min + (room - size) * align_.share;
    if (isColumn()) corner.y = inner.max.y - offset - size.y;
    else corner.x = inner.min.x + offset;
    child->putBox({corner, corner + size});

    offset += size.*main + spacing_;
  }
}

// ---- Grids

int Grid::columnsIn(float width) const {
  constexpr int maxColumns = 1000;
  constexpr float roundingError = 0.01f;
  if (columns_ > 0) return columns_;

  float columnWidth = cell_.x + spacing_.x;
  if (columnWidth <= 0) return 1;

  // The last column needs no spacing behind it.
  float room = width - padding_.total().x + spacing_.x + roundingError;
  return std::clamp(static_cast<int>(room / columnWidth), 1, maxColumns);
}

Vec2 Grid::contentSize(float width) const {
  int count = countChildren();
  if (count == 0) return padding_.total();

  int columns = std::min(columnsIn(width), count);
  int rows = (count + columns - 1) / columns;
  Vec2 cells{static_cast<float>(columns), static_cast<float>(rows)};
  return (cell_ + spacing_) * cells - spacing_ + padding_.total();
}

void Grid::arrange() {
  Box inner = innerBox();
  Vec2 cellsSize = contentSize(object().size().x) - padding_.total();
  Vec2 roomLeft = inner.size() - cellsSize;
  Vec2 upperLeft{inner.min.x + roomLeft.x * align_.share.x, inner.max.y - roomLeft.y * (1 - align_.share.y)};

  int columns = this->columns();
  int index = 0;
  for (const auto& child : object().children()) {
    if (!isCounted(*child)) continue;

    auto column = static_cast<float>(index % columns);
    auto row = static_cast<float>(index / columns);
    Vec2 corner{upperLeft.x + column * (cell_.x + spacing_.x), upperLeft.y - row * (cell_.y + spacing_.y) - cell_.y};
    child->putBox({corner, corner + cell_});
    ++index;
  }
}
