// Handles touches on the board. It finds the figure below the finger and reports it to that figure.
//
// A press counts for the whole cell. While the finger moves, its whole way is followed, however fast it is. A figure
// then counts as touched only near its middle, so that the finger can pass diagonally between two figures.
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
  std::optional<int> _finger;  // the finger that draws; others are ignored until they press
  Vec2 _place;                 // where that finger is
  Ref<Figure> _figureBelow;
};
