// Paints the board and the panels around it in the colours of the battle's location.
#pragma once
#include "engine/draw/colored.h"
#include "game/board/grid/cell_position.h"

class Cell;

class BoardColors : public Component {
 public:
  static constexpr bool joinsParent = true;  // in a template, the component belongs to the element around it
  COMPONENT(BoardColors, Component);

  void Init(const Text& location, const CellGrid<Ref<Cell>>& cells);

 private:
  REQUIRED_FIELD(_cellContainer, Ref<Colored>);
  REQUIRED_FIELD(_border, Ref<Colored>);
  // The panels around the board. They belong to the battle screen, whose template sets these fields.
  FIELD(_skillPanel, Ref<Colored>);
  FIELD(_topBack, Ref<Colored>);
  FIELD(_fillBack, Ref<Colored>);
};
