// Containers that place their children in a row, a column or a grid. Hidden children take no room.
//
//   <Column fit="height" spacing="10" padding="20">
//     <Label text="Rewards"/>
//     <Row spacing="10"> … </Row>
//   </Column>
//
// The layouts run once a frame, and only where something has changed. If you have changed something and need the
// new positions at once, call layoutNow().
#pragma once
#include "engine/scene/component.h"
#include "engine/template/words.h"

void layoutNow();

// Which sides of an object get the size of its contents.
ENUM(FitSize, none, width, height, both);

class LayoutElement;

class Layout : public Component {
 public:
  COMPONENT(Layout, Component);

  const Edges& padding() const { return padding_; }
  void setPadding(const Edges& padding) { change(padding_, padding); }
  void setAlign(const Align& align) { change(align_, align); }
  FitSize fit() const { return fit_; }
  void setFit(FitSize fit) { change(fit_, fit); }

  // Returns the size that the children and the padding need if the container is `width` wide. For rows and
  // columns, a `width` of 0 means that there is no limit.
  virtual Vec2 contentSize(float width) const = 0;
  // Places the children in the container's current rectangle.
  virtual void arrange() = 0;

  void activated() override { object().relayout(); }

 protected:
  // Sets a property of the layout. If its value changes, the layout runs again.
  template <class T>
  void change(T& value, const T& to) {
    if (value == to) return;
    value = to;
    object().relayout();
  }

  // Returns true if the layout places this child: it is visible, and its LayoutElement doesn't say `ignored`.
  bool needsPlace(const SceneObject& child) const;
  int countChildren() const;
  Box innerBox() const { return padding_.inside(object().box()); }

  FIELD(padding_, Edges);
  FIELD(align_, Align) = { {0, 1} };  // where the children stand if there is more room than they need
  FIELD(fit_, FitSize) = FitSize::none;
};

// The common base of Row and Column. The children follow each other along the length, which is the width of a row
// and the height of a column. The breadth is the other side.
class Line : public Layout {
 public:
  COMPONENT(Line, Layout);

  float spacing() const { return spacing_; }

  Vec2 contentSize(float width) const override;
  void arrange() override;

 protected:
  virtual bool isColumn() const = 0;

  struct Cell {
    SceneObject* child;
    LayoutElement* element;  // of the child, or null
    Vec2 ownSize;            // the child's size before this row or column changes it
    Vec2 size;               // the size that the child gets
  };
  List<Cell> cellsIn(Vec2 room) const;
  Cell wantedCell(SceneObject& child, float columnWidth) const;
  void fitToLength(List<Cell>& cells, float length) const;
  void updateHeights(List<Cell>& cells) const;
  void growChildren(List<Cell>& cells, float length) const;
  void shrinkChildren(List<Cell>& cells, float length) const;
  float lengthOf(const List<Cell>& cells) const;
  float roomBefore(const List<Cell>& cells, float length) const;
  float lengthOf(Vec2 size) const { return isColumn() ? size.y : size.x; }
  float breadthOf(Vec2 size) const { return isColumn() ? size.x : size.y; }
  Vec2 sizeOf(float length, float breadth) const { return isColumn() ? Vec2{breadth, length} : Vec2{length, breadth}; }

  FIELD(spacing_, float) = 0;
  FIELD(fill_, bool) = false;      // the children get the whole width of a column, or the whole height of a row
  FIELD(reversed_, bool) = false;  // the last child comes first

  // Makes the children smaller if there isn't room for all. Each child needs a LayoutElement, which remembers the
  // full size, so that the child gets it back when there is room again.
  FIELD(shrinks_, bool) = false;
};

// Places its children from left to right.
class Row : public Line {
 public:
  COMPONENT(Row, Line);
  Row() { align_ = {{0, 0.5f}}; }

 protected:
  bool isColumn() const override { return false; }
};

// Places its children from top to bottom.
class Column : public Line {
 public:
  COMPONENT(Column, Line);
  Column() { align_ = {{0.5f, 1}}; }

 protected:
  bool isColumn() const override { return true; }
};

// Places its children in cells of one size, row by row from the upper left.
class Grid : public Layout {
 public:
  COMPONENT(Grid, Layout);

  const Vec2& cell() const { return cell_; }
  void setCell(const Vec2& size) { change(cell_, size); }
  void setColumns(int count) { change(columns_, count); }
  const Vec2& spacing() const { return spacing_; }
  int columns() const { return columnsIn(object().size().x); }

  Vec2 contentSize(float width) const override;
  void arrange() override;

 private:
  int columnsIn(float width) const;
  Vec2 upperLeftOfCells() const;
  float lastRowShift(int count) const;

  FIELD(cell_, Vec2) = { 100, 100 };
  FIELD(spacing_, Vec2);
  FIELD(columns_, int) = 0;  // 0: as many as the width has room for
};

// Tells the layout around an object what size the object wants. Objects without a LayoutElement keep their size.
class LayoutElement : public Component {
 public:
  static constexpr bool joinsParent = true;  // in a template, it belongs to the object of the element around it
  COMPONENT(LayoutElement, Component);

  float width() const { return width_; }
  float height() const { return height_; }
  float grow() const { return grow_; }
  bool isIgnored() const { return ignored_; }
  FitSize fit() const { return fit_; }
  float highest() const { return highest_; }
  void setWidth(float width) { width_ = width, object().relayout(); }
  void setHeight(float height) { height_ = height, object().relayout(); }
  void setGrow(float share) { grow_ = share, object().relayout(); }
  void setIgnored(bool ignored) { ignored_ = ignored, object().relayout(); }

  // Returns the size that the template or setSize() gave the object. The object may be larger now, because a row
  // or column has given it free room.
  Vec2 ownSize() const;
  // Rows and columns call this after they have placed the object.
  void rememberOwnSize(Vec2 ownSize);

 private:
  FIELD(width_, float) = -1;             // -1: the object's own width
  FIELD(height_, float) = -1;            // -1: the object's own height
  FIELD(grow_, float) = 0;               // how much free room of a row or column it gets, compared with its siblings
  FIELD(ignored_, bool) = false;         // the layout skips the object, which keeps its own place
  FIELD(fit_, FitSize) = FitSize::none;  // the sides that follow the size of the object's text
  FIELD(highest_, float) = 0;            // the maximum height with `fit`; 0: no limit

  // Both are from the last call of rememberOwnSize().
  Vec2 sizeBeforeLayout_;
  Vec2 sizeFromLayout_;
};

// Returns the size that an object should get in a layout that gives it this width.
Vec2 wantedSize(const SceneObject& object, float width);
