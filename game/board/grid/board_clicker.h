// The finger on the board. A press counts for the whole cell below it. A stroke is followed along its whole way,
// however fast it is, and enters a figure only near its middle, so that a diagonal passes between the two figures
// beside it.
#pragma once
#include "engine/core/action.h"
#include "engine/scene/component.h"
#include "engine/ui/pointer.h"

class Board;
class Figure;

class BoardClicker : public Component, public PointerTarget {
 public:
  COMPONENT(BoardClicker, Component);

  Action<> OnPointerDownAction;                // where there is no figure
  Action<> OnPointerUpAction;                  // wherever the press began
  Action<> OnPointerLostAction;                // the system has taken the finger away

  void Initialize(Board& board);

  void pressed(const Pointer& pointer) override;
  void released(const Pointer& pointer) override;
  void cancelled(const Pointer& pointer) override;
  bool takesDrag(Vec2) const override { return true; }
  void dragged(const Pointer& pointer) override;

 private:
  void Release();

  Ref<Board> _board;
  std::optional<int> _finger;                  // the one that draws
  Vec2 _place;
  Ref<Figure> _over;
};
