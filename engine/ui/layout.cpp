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
// If the sizes of several objects depend on each other, the layout is repeated until they no longer change, but
// at most this often.
constexpr int maxRounds = 4;

bool fitsWidth(FitSize fit) { return fit == FitSize::width || fit == FitSize::both; }
bool fitsHeight(FitSize fit) { return fit == FitSize::height || fit == FitSize::both; }

// Returns the object's enabled component of the class T, or null. Also finds the components of hidden objects.
template <class T>
T* findEnabled(const SceneObject& object) {
  for (const auto& component : object.components()) {
    auto* found = dynamic_cast<T*>(component.get());
    if (found && found->isAlive() && found->isEnabled()) return found;
  }
  return nullptr;
}

// Returns true if the object's size changes with the size of its parent.
bool stretches(const SceneObject& object) { return object.placement().anchorMin != object.placement().anchorMax; }

// Gives an object the size of its contents if its Layout or its LayoutElement has a `fit`.
void fitToContents(SceneObject& object, const Layout* layout, const LayoutElement* element) {
  bool layoutFits = layout && layout->fit() != FitSize::none;
  bool elementFits = element && element->fit() != FitSize::none;
  if (layoutFits || elementFits) object.setSize(wantedSize(object, object.size().x));
}

// Gives an object its size and places its children. Then does the same for each child that needs it. `isInLayout`
// is true if the parent has a Layout.
void layOut(SceneObject& object, bool isInLayout) {
  auto* layout = findEnabled<Layout>(object);
  auto* element = findEnabled<LayoutElement>(object);

  // The parent's Layout has already chosen the object's size, unless it ignores the object.
  bool isIgnored = element && element->isIgnored();
  bool hasSizeFromParent = isInLayout && !isIgnored;
  if (!hasSizeFromParent) fitToContents(object, layout, element);

  bool isResized = object.size() != object.laidOutSize();  // since the last layout; markLaidOut() updates this size
  if (layout) layout->arrange();
  object.markLaidOut();

  for (const auto& child : object.children()) {
    if (!child->isActiveSelf()) continue;

    // A child that stretches gets a new size together with this object. If arrange() has changed the size of a
    // child, the child needs a layout, too.
    bool isChildResized = isResized && stretches(*child);
    if (isChildResized || child->needsLayout()) layOut(*child, /*isInLayout=*/layout != nullptr);
  }
}

float growthOf(const LayoutElement* element) { return element ? element->grow() : 0; }

FitSize fitOf(const Layout* layout, const LayoutElement* element) {
  if (layout) return layout->fit();
  if (element) return element->fit();
  return FitSize::none;
}

// Returns the size that the contents of the object need: the children of its Layout, or the text of its Label.
// Returns none if it has neither. If `width` is 0, the contents can be as wide as they like.
std::optional<Vec2> contentSizeOf(const SceneObject& object, const Layout* layout, float width) {
  if (layout) return layout->contentSize(width);
  if (auto* label = findEnabled<Label>(object)) return label->preferredSize(width);
  return {};
}

// Limits a height to the maximum of the LayoutElement, if there is one.
float limitedHeight(float height, const LayoutElement* element) {
  bool hasLimit = element && element->highest() > 0;
  return hasLimit ? std::min(height, element->highest()) : height;
}

// If the object has a `fit`, replaces its width, its height or both by those of its contents. If only the height
// is replaced, the contents must fit into `width`: a text in a column is broken into lines of this width.
Vec2 withFit(Vec2 size, const SceneObject& object, const Layout* layout, const LayoutElement* element, float width) {
  FitSize fit = fitOf(layout, element);
  if (fit == FitSize::none) return size;

  constexpr float unlimited = 0;
  float maxWidth = fitsWidth(fit) ? unlimited : width;
  Vec2 content = contentSizeOf(object, layout, maxWidth).value_or(size);

  if (fitsWidth(fit)) size.x = content.x;
  if (fitsHeight(fit)) size.y = limitedHeight(content.y, element);  // a LayoutElement can't limit the width
  return size;
}

// Returns the size that an object should get in a Layout. `width` is the room that the Layout has for it. A text
// needs more lines, and so more height, if there is less room.
Vec2 wantedSize(const SceneObject& object, const LayoutElement* element, Vec2 ownSize, float width) {
  const auto* layout = findEnabled<Layout>(object);

  // By default, an object keeps its own size, and its LayoutElement can set another one. If the object also has a
  // `fit`, its width follows the contents, but a height from the LayoutElement still counts.
  Vec2 size = ownSize;
  if (element && element->width() >= 0) size.x = element->width();
  size = withFit(size, object, layout, element, width);
  if (element && element->height() >= 0) size.y = element->height();
  return size;
}

FrameStep step(Phase::layout, layoutNow);
}  // namespace

// Places all objects whose layout has changed since the last call.
void layoutNow() {
  auto& scene = Scene::current();
  if (!scene.needsLayout) return;

  // A layout may change the size of a child, and so the size that its parents need. Then the root needs a layout
  // again.
  auto& root = scene.root();
  for (int round = 0; root.needsLayout() && round < maxRounds; ++round) layOut(root, /*isInLayout=*/false);

  // If the sizes still change after maxRounds, the layout stays as it is until something else changes.
  scene.needsLayout = false;
}

Vec2 wantedSize(const SceneObject& object, float width) {
  return wantedSize(object, findEnabled<LayoutElement>(object), object.size(), width);
}

// Returns the size that the object had before its row or column made it larger or smaller. If setSize() has changed
// the width or the height since then, the new one counts.
Vec2 LayoutElement::ownSize() const {
  Vec2 size = object().size();
  bool hasWidthFromLayout = size.x == sizeFromLayout_.x;
  bool hasHeightFromLayout = size.y == sizeFromLayout_.y;
  if (hasWidthFromLayout) size.x = sizeBeforeLayout_.x;
  if (hasHeightFromLayout) size.y = sizeBeforeLayout_.y;
  return size;
}

void LayoutElement::rememberOwnSize(Vec2 ownSize) {
  sizeBeforeLayout_ = ownSize;
  sizeFromLayout_ = object().size();
}

bool Layout::needsPlace(const SceneObject& child) const {
  if (!child.isActiveSelf()) return false;
  const auto* element = findEnabled<LayoutElement>(child);
  return !element || !element->isIgnored();
}

int Layout::countChildren() const {
  auto count = std::ranges::count_if(object().children(), [this](const auto& child) { return needsPlace(*child); });
  return static_cast<int>(count);
}

// ---- Rows and columns

float Line::lengthOf(const List<Cell>& cells) const {
  if (cells.empty()) return 0;

  float length = spacing_ * static_cast<float>(cells.size() - 1);
  for (const auto& cell : cells) length += lengthOf(cell.size);
  return length;
}

// Returns the children with the sizes that they get if the row or column has this room inside its padding. In a
// row, all children together must fit into `room.x`, and in a column into `room.y`. If this length is 0, there is
// no limit, and all children get the length that they want.
List<Line::Cell> Line::cellsIn(Vec2 room) const {
  List<Cell> cells;
  for (const auto& child : object().children())
    if (needsPlace(*child)) cells.push_back(wantedCell(*child, room.x));

  float length = lengthOf(room);
  if (length > 0) fitToLength(cells, length);
  return cells;
}

// Returns a child with the size that it wants, whatever its neighbours need.
Line::Cell Line::wantedCell(SceneObject& child, float columnWidth) const {
  auto* element = findEnabled<LayoutElement>(child);
  Vec2 ownSize = element ? element->ownSize() : child.size();

  // The height of a text depends on the width that it gets.
  bool fillsColumn = isColumn() && fill_;
  float width = fillsColumn ? columnWidth : child.size().x;
  return {&child, element, ownSize, wantedSize(child, element, ownSize, width)};
}

// Makes the children longer if the row or column has room left, and shorter if they don't fit. In a row, "length"
// is the width; in a column, the height.
void Line::fitToLength(List<Cell>& cells, float length) const {
  float roomLeft = length - lengthOf(cells);  // below 0 if the children don't fit
  if (roomLeft > 0) growChildren(cells, length);
  if (roomLeft < 0 && shrinks_) shrinkChildren(cells, length);
  if (!isColumn()) updateHeights(cells);
}

// Measures the height of the children whose width changes, because a text needs more lines if it is narrower.
void Line::updateHeights(List<Cell>& cells) const {
  for (auto& cell : cells) {
    bool hasNewWidth = cell.size.x != cell.child->size().x;
    if (hasNewWidth) cell.size.y = wantedSize(*cell.child, cell.element, cell.ownSize, cell.size.x).y;
  }
}

// Gives the free room to the children whose LayoutElement has a `grow`. A child with grow="2" gets twice as much
// as one with grow="1".
void Line::growChildren(List<Cell>& cells, float length) const {
  float totalGrowth = 0;
  for (const auto& cell : cells) totalGrowth += growthOf(cell.element);
  if (totalGrowth <= 0) return;

  float roomLeft = length - lengthOf(cells);
  for (auto& cell : cells) {
    float extra = roomLeft * growthOf(cell.element) / totalGrowth;
    cell.size = sizeOf(lengthOf(cell.size) + extra, breadthOf(cell.size));
  }
}

// Makes all children smaller by the same factor, so that they and the spacing between them fit into the length.
void Line::shrinkChildren(List<Cell>& cells, float length) const {
  float totalSpacing = spacing_ * static_cast<float>(cells.size() - 1);
  float childrenLength = lengthOf(cells) - totalSpacing;
  float factor = std::max(0.f, (length - totalSpacing) / childrenLength);
  for (auto& cell : cells) cell.size = sizeOf(lengthOf(cell.size) * factor, breadthOf(cell.size));
}

// Returns the size that the row or column needs for its children.
Vec2 Line::contentSize(float width) const {
  // Here, a width or height of 0 means that there is no limit.
  float innerWidth = std::max(0.f, width - padding_.total().x);
  auto cells = cellsIn({innerWidth, 0});

  float breadth = 0;
  for (const auto& cell : cells) breadth = std::max(breadth, breadthOf(cell.size));
  return sizeOf(lengthOf(cells), breadth) + padding_.total();
}

// Places the children one after another, from the left in a row and from the top in a column.
void Line::arrange() {
  Box inner = innerBox();
  Vec2 room = inner.size();
  auto cells = cellsIn(room);
  if (reversed_) std::reverse(cells.begin(), cells.end());

  float offset = roomBefore(cells, lengthOf(room));  // of the next child, from the left or from the top
  for (auto [child, element, ownSize, size] : cells) {
    if (fill_) size = sizeOf(lengthOf(size), breadthOf(room));

    // Align the child as if it were the only one. Then replace its coordinate along the row or the column.
    Vec2 lowerLeft = inner.min + (room - size) * align_.share;
    if (isColumn()) lowerLeft.y = inner.max.y - offset - size.y;
    else lowerLeft.x = inner.min.x + offset;
    child->putBox({lowerLeft, lowerLeft + size});
    if (element) element->rememberOwnSize(ownSize);  // the next layout begins with this size again

    offset += lengthOf(size) + spacing_;
  }
}

// Returns how much free room lies before the first child. align_ says how the free room is divided between the
// start and the end.
float Line::roomBefore(const List<Cell>& cells, float length) const {
  float roomLeft = length - lengthOf(cells);
  float shareBefore = isColumn() ? 1 - align_.share.y : align_.share.x;
  return roomLeft * shareBefore;
}

// ---- Grids

// Returns columns_ if it is set, or else how many columns fit into a grid of this width. That is at least one, even
// if the width is 0.
int Grid::columnsIn(float width) const {
  if (columns_ > 0) return columns_;

  constexpr int maxColumns = 1000;
  constexpr float roundingError = 0.01f;
  float columnWidth = cell_.x + spacing_.x;
  if (columnWidth <= 0) return 1;

  // Each column is counted together with the spacing behind it. There is none behind the last column, so add one
  // spacing to the room.
  float room = width - padding_.total().x + spacing_.x + roundingError;
  return std::clamp(static_cast<int>(room / columnWidth), 1, maxColumns);
}

// Returns the size that the grid needs for its children.
Vec2 Grid::contentSize(float width) const {
  int count = countChildren();
  if (count == 0) return padding_.total();

  int columns = std::min(columnsIn(width), count);
  int rows = (count + columns - 1) / columns;
  Vec2 cells{static_cast<float>(columns), static_cast<float>(rows)};
  return (cell_ + spacing_) * cells - spacing_ + padding_.total();
}

// Places the children row by row, beginning at the upper left.
void Grid::arrange() {
  Vec2 upperLeft = upperLeftOfCells();
  Vec2 step = cell_ + spacing_;  // from one cell to the next
  int columns = this->columns();
  int count = countChildren();
  int lastRow = (count - 1) / columns;
  float shiftOfLastRow = lastRowShift(count);

  int index = 0;
  for (const auto& child : object().children()) {
    if (!needsPlace(*child)) continue;

    int column = index % columns;
    int row = index / columns;
    float left = upperLeft.x + static_cast<float>(column) * step.x;
    float top = upperLeft.y - static_cast<float>(row) * step.y;
    if (row == lastRow) left += shiftOfLastRow;

    Vec2 lowerLeft{left, top - cell_.y};
    child->putBox({lowerLeft, lowerLeft + cell_});
    ++index;
  }
}

// Returns how far the last row of `count` children is moved to the right if it isn't full. With align_, it can
// stand in the middle, for example. A single row isn't moved, because upperLeftOfCells() has already aligned it.
float Grid::lastRowShift(int count) const {
  int columns = this->columns();
  bool isSingleRow = count <= columns;
  if (isSingleRow) return 0;

  int childrenInLastRow = (count - 1) % columns + 1;
  int freeCells = columns - childrenInLastRow;
  return static_cast<float>(freeCells) * (cell_.x + spacing_.x) * align_.share.x;
}

// Returns the upper left corner of the first cell. If the cells need less room than there is, align_ decides where
// they lie: with {0, 1} at the upper left, with {0.5, 0.5} in the middle.
Vec2 Grid::upperLeftOfCells() const {
  Box inner = innerBox();
  Vec2 cellsSize = contentSize(object().size().x) - padding_.total();
  Vec2 roomLeft = inner.size() - cellsSize;
  return {inner.min.x + roomLeft.x * align_.share.x, inner.max.y - roomLeft.y * (1 - align_.share.y)};
}
