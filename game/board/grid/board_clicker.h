// Handles touches on the board. It finds the figure below the finger and calls its OnPointerDown or
// OnPointerEnter.
//
// A press counts in the whole cell of a figure. A moving finger touches a figure only near its middle, so that it
// can pass diagonally between two figures.
#pragma once
#include "engine/core/action.h"
#include "engine/scene/component.h"
#include "engine/ui/pointer.h"

class Board;
class Figure;

class BoardClicker : public Component, public PointerTarget {
 public:
  COMPONENT(BoardClicker, Component);

  Action<> OnPointerDownAction;  // a press where there is no figure
  Action<> OnPointerUpAction;    // the end of any press
  Action<> OnPointerLostAction;  // the system has cancelled the touch; OnPointerUpAction follows

  void Initialize(Board& board);

  void pressed(const Pointer& pointer) override;
  void released(const Pointer& pointer) override;
  void cancelled(const Pointer& pointer) override;
  bool takesDrag(Vec2) const override { return true; }
  void dragged(const Pointer& pointer) override;

 private:
  void Release();
  void MoveTo(Vec2 place);

  Ref<Board> _board;
  std::optional<int> _finger;  // the finger that draws the chain
  Vec2 _place;                 // the position of `_finger`
  Ref<Figure> _figureBelow;
};
