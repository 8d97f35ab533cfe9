#include "game/board/grid/board_clicker.h"

#include "game/board/grid/board.h"

DESCRIBE_COMPONENT(BoardClicker);

namespace {
// The largest distance between a touch and the middle of the figure that it touches, in cells.
constexpr float pressReach = 1;     // a press counts in the whole cell, even in its corners
constexpr float dragReach = 0.41f;  // a moving finger can pass diagonally between two figures without touching them

constexpr float dragStep = 10;      // pixels; the way of a finger is checked for figures in steps of this length
}  // namespace

void BoardClicker::Initialize(Board& board) { _board = board; }

// Begins a new chain at the figure below the finger. If there is none, the chain begins with the first figure
// that the finger reaches.
void BoardClicker::pressed(const Pointer& pointer) {
  if (!_board) return;

  Release();  // a second finger ends the chain that the first finger has drawn
  _finger = pointer.finger;
  _place = pointer.in(object());
  _figureBelow = _board->FigureAt(_place, pressReach);

  if (_figureBelow) _figureBelow->OnPointerDown();
  else OnPointerDownAction();  // reports a press where there is no figure
}

// Reports all figures that the finger has touched since the last call.
void BoardClicker::dragged(const Pointer& pointer) {
  if (_finger != pointer.finger) return;

  Vec2 from = _place;
  Vec2 to = pointer.in(object());
  _place = to;

  // A fast finger can cross several cells between two calls. So check the points in between, too.
  int steps = 1 + static_cast<int>((to - from).length() / dragStep);
  for (int step = 1; step <= steps; ++step) {
    float share = static_cast<float>(step) / steps;
    MoveTo(mix(from, to, share));
  }
}

void BoardClicker::MoveTo(Vec2 place) {
  Ref<Figure> figure = _board->FigureAt(place, dragReach);
  if (figure == _figureBelow) return;

  _figureBelow = figure;
  if (figure) figure->OnPointerEnter();
}

void BoardClicker::released(const Pointer& pointer) {
  if (_finger != pointer.finger) return;

  dragged(pointer);  // the finger may have moved since the last call of dragged()
  Release();
}

void BoardClicker::cancelled(const Pointer& pointer) {
  if (_finger != pointer.finger) return;

  OnPointerLostAction();
  Release();
}

void BoardClicker::Release() {
  if (!_finger) return;

  _finger.reset();
  OnPointerUpAction();
}
