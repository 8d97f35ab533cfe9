// Containers that place their children: in a row, a column or a grid. Hidden children take no room. They work once a
// frame and only where something has changed; layoutNow() does it at once, for code that reads places right after a
// change.
#pragma once
#include "engine/scene/component.h"
#include "engine/template/words.h"

void layoutNow();

// Which sides of a container follow what it holds.
ENUM(FitSize, none, width, height, both);

class Layout : public Component {
 public:
  COMPONENT(Layout, Component);

  const Edges& padding() const { return padding_; }
  void setPadding(const Edges& padding) { change(padding_, padding); }
  void setAlign(const Align& align) { change(align_, align); }
  FitSize fit() const { return fit_; }
  void setFit(FitSize fit) { change(fit_, fit); }

  // The room that the children ask for, padding included, when the container is `width` wide.
  virtual Vec2 contentSize(float width) const = 0;
  // Places the children in the container's present rectangle.
  virtual void arrange() = 0;

  void activated() override { object().relayout(); }

 protected:
  template <class T>
  void change(T& value, const T& to) {
    if (value == to) return;
    value = to;
    object().relayout();
  }
  bool isCounted(const SceneObject& child) const;
  int countChildren() const;
  Box innerBox() const { return padding_.inside(object().box()); }

  FIELD(padding_, Edges);
  FIELD(align_, Align) = { {0, 1} };           // where the children stand when there is room to spare
  FIELD(fit_, FitSize) = FitSize::none;
};

// What Row and Column share: one child after the other.
class Line : public Layout {
 public:
  COMPONENT(Line, Layout);

  float spacing() const { return spacing_; }

  Vec2 contentSize(float width) const override;
  void arrange() override;

 protected:
  virtual float Vec2::* along() const = 0;
  struct Cell {
    SceneObject* child;
    Vec2 size;
  };
  // The children with the sizes that they get in a room; 0 on a side: as much as they want.
  List<Cell> cellsIn(Vec2 room) const;
  float lengthOf(const List<Cell>& cells) const;

  FIELD(spacing_, float) = 0;
  FIELD(fill_, bool) = false;                // children get the container's whole width (in a row: height)
  FIELD(reversed_, bool) = false;            // the last child comes first
  FIELD(shrinks_, bool) = false;  // those with a LayoutElement.width (height) give way when there isn't room for all
};

// From left to right.
class Row : public Line {
 public:
  COMPONENT(Row, Line);
  Row() { align_ = {{0, 0.5f}}; }

 protected:
  float Vec2::* along() const override { return &Vec2::x; }
};

// From top to bottom.
class Column : public Line {
 public:
  COMPONENT(Column, Line);
  Column() { align_ = {{0.5f, 1}}; }

 protected:
  float Vec2::* along() const override { return &Vec2::y; }
};

// Cells of one size, row after row from the upper left.
class Grid : public Layout {
 public:
  COMPONENT(Grid, Layout);

  const Vec2& cell() const { return cell_; }
  void setCell(const Vec2& size) { change(cell_, size); }
  const Vec2& spacing() const { return spacing_; }
  int columns() const { return columnsIn(object().size().x); }

  Vec2 contentSize(float width) const override;
  void arrange() override;

 private:
  int columnsIn(float width) const;

  FIELD(cell_, Vec2) = { 100, 100 };
  FIELD(spacing_, Vec2);
  FIELD(columns_, int) = 0;  // 0: as many as there is room for
};

// What an object wants of the layout that holds it. Without one it keeps its own size.
class LayoutElement : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(LayoutElement, Component);

  float width() const { return width_; }
  float height() const { return height_; }
  float grow() const { return grow_; }
  bool isIgnored() const { return ignored_; }
  FitSize fit() const { return fit_; }
  float highest() const { return highest_; }
  void setWidth(float width) { width_ = width, object().relayout(); }  // below 0: its own
  void setHeight(float height) { height_ = height, object().relayout(); }
  void setGrow(float share) { grow_ = share, object().relayout(); }
  void setIgnored(bool ignored) { ignored_ = ignored, object().relayout(); }

 private:
  FIELD(width_, float) = -1;
  FIELD(height_, float) = -1;
  FIELD(grow_, float) = 0;  // its share of what a row or column has to spare
  FIELD(ignored_, bool) = false;  // stands where it wants
  FIELD(fit_, FitSize) = FitSize::none;  // follows the size of its text
  FIELD(highest_, float) = 0;  // but no higher than this; 0: any
};

// The size that an object asks for when it gets `width`.
Vec2 wantedSize(const SceneObject& object, float width);
