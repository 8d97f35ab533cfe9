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

// Gives an object its size and places its children. Then does the same for each child that needs it. `isInLayout` is
// true if the parent has a Layout.
void layOut(SceneObject& object, bool isInLayout) {
  auto* layout = findEnabled<Layout>(object);
  auto* element = findEnabled<LayoutElement>(object);

  // The parent's Layout has already chosen the object's size, unless it ignores the object.
  bool isIgnored = element && element->isIgnored();
  bool hasSizeFromParent = isInLayout && !isIgnored;
  if (!hasSizeFromParent) fitToContents(object, layout, element);

  bool isResized = object.size() != object.laidOutSize();  // since the last call for this object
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
  if (fitsHeight(fit)) size.y = limitedHeight(content.y, element);  // a LayoutElement can only limit the height
  return size;
}

// Returns the size that an object should get in a Layout. `width` is the room that the Layout has for it. A text
// needs more lines, and so more height, if there is less room.
Vec2 wantedSize(const SceneObject& object, const LayoutElement* element, Vec2 ownSize, float width) {
  const auto* layout = findEnabled<Layout>(object);

  // By default, an object keeps its own size. Each of the next steps overrides the ones before it. So a `fit`
  // counts more than the width of the LayoutElement, but less than its height.
  Vec2 size = ownSize;
  if (element && element->width() >= 0) size.x = element->width();
  size = withFit(size, object, layout, element, width);
  if (element && element->height() >= 0) size.y = element->height();
  return size;
}

FrameStep step(Phase::layout, layoutNow);
}  // namespace

void layoutNow() {
  auto& scene = Scene::current();
  bool hasChanged = scene.needsLayout;  // relayout() was called for any object since the last call
  if (!hasChanged) return;

  // layOut() resets needsLayout() of the objects. But it may also change the size of a child, and so the size
  // that the parents need. Then the root needs a layout again, and this is repeated.
  auto& root = scene.root();
  for (int round = 0; root.needsLayout() && round < maxRounds; ++round) layOut(root, /*isInLayout=*/false);

  // If the sizes still change after maxRounds, the layout stays as it is until something else changes.
  scene.needsLayout = false;
}

Vec2 wantedSize(const SceneObject& object, float width) {
  return wantedSize(object, findEnabled<LayoutElement>(object), object.size(), width);
}

// Returns the size that the object had before its row or column made it larger or smaller.
Vec2 LayoutElement::ownSize() const {
  Vec2 size = object().size();

  // A side that still has the length from the row or column gets back the length that it had before. Any other
  // length comes from a later setSize(), so it is the object's own.
  bool hasWidthFromParent = size.x == placedSize_.x;
  bool hasHeightFromParent = size.y == placedSize_.y;
  if (hasWidthFromParent) size.x = ownSize_.x;
  if (hasHeightFromParent) size.y = ownSize_.y;
  return size;
}

void LayoutElement::rememberOwnSize(Vec2 ownSize) {
  ownSize_ = ownSize;
  placedSize_ = object().size();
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

// Returns the children with the sizes that they get if the row or column has this room inside its padding. In a row,
// all children together must fit into `room.x`, and in a column into `room.y`. If this length is 0, there is no
// limit, and all children get the length that they want.
List<Line::Cell> Line::cellsIn(Vec2 room) const {
  List<Cell> cells;
  for (const auto& child : object().children()) {
    if (!needsPlace(*child)) continue;

    // A child keeps its width, unless `fill_` gives the children of a column the whole width of the column. Its
    // height is measured for this width. If a row then changes the width, fitToLength() measures the height
    // again.
    bool fillsWidth = isColumn() && fill_;
    float width = fillsWidth ? room.x : child->size().x;

    // A child that has grown begins with its own size again, because its neighbours may need the room now.
    auto* element = findEnabled<LayoutElement>(*child);
    Vec2 ownSize = element ? element->ownSize() : child->size();
    cells.push_back({child.get(), element, ownSize, wantedSize(*child, element, ownSize, width)});
  }

  float length = lengthOf(room);
  if (length > 0) fitToLength(cells, length);
  return cells;
}

// Makes the children longer if the row or column has room left, and shorter if they don't fit. In a row, "length"
// is the width; in a column, the height.
void Line::fitToLength(List<Cell>& cells, float length) const {
  float roomLeft = length - lengthOf(cells);  // below 0 if the children don't fit
  if (roomLeft > 0) growChildren(cells, length);
  if (roomLeft < 0 && shrinks_) shrinkChildren(cells, length);
  if (isColumn()) return;

  // The height of a text depends on its width. In a row, cellsIn() has measured the height for the child's
  // present width. So measure it again if the width changes.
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

Vec2 Line::contentSize(float width) const {
  float innerWidth = std::max(0.f, width - padding_.total().x);  // stays 0 if the width is 0, which means unlimited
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
    Vec2 corner = inner.min + (room - size) * align_.share;
    if (isColumn()) corner.y = inner.max.y - offset - size.y;  // y points up
    else corner.x = inner.min.x + offset;
    child->putBox({corner, corner + size});
    if (element) element->rememberOwnSize(ownSize);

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

// Returns columns_ if it is set, or else how many columns fit into a grid of this width, but at least one. Unlike in
// a row, a width of 0 doesn't mean that there is no limit.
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

  // If the last row isn't full, align_ decides how far it is moved to the right. A single row isn't moved here,
  // because upperLeftOfCells() has already aligned it.
  bool hasSeveralRows = count > columns;
  int freeCells = hasSeveralRows ? (lastRow + 1) * columns - count : 0;
  float lastRowShift = static_cast<float>(freeCells) * step.x * align_.share.x;

  int index = 0;
  for (const auto& child : object().children()) {
    if (!needsPlace(*child)) continue;

    auto column = static_cast<float>(index % columns);
    auto row = static_cast<float>(index / columns);
    float left = upperLeft.x + column * step.x;
    if (index / columns == lastRow) left += lastRowShift;
    float top = upperLeft.y - row * step.y;  // y points up
    Vec2 lowerLeft{left, top - cell_.y};
    child->putBox({lowerLeft, lowerLeft + cell_});
    ++index;
  }
}

// Returns the upper left corner of the first cell. If the cells need less room than there is, align_ decides where
// they lie: with {0, 1} at the upper left, with {0.5, 0.5} in the middle.
Vec2 Grid::upperLeftOfCells() const {
  Box inner = innerBox();
  Vec2 cellsSize = contentSize(object().size().x) - padding_.total();
  Vec2 roomLeft = inner.size() - cellsSize;
  return {inner.min.x + roomLeft.x * align_.share.x, inner.max.y - roomLeft.y * (1 - align_.share.y)};
}
