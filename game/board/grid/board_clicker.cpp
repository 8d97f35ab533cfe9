#include "game/board/grid/board_clicker.h"

#include "game/board/grid/board.h"

DESCRIBE_COMPONENT(BoardClicker);

namespace {
constexpr float wholeCell = 1;                 // in cells, from a figure's middle
constexpr float strokeReach = 0.41f;  // a diagonal stroke may stray by 0.3 cells before it touches a neighbour
constexpr float strokeStep = 10;  // pixels
}  // namespace

void BoardClicker::Initialize(Board& board) { _board = board; }

void BoardClicker::pressed(const Pointer& pointer) {
  if (!_board) return;
  Release();  // a second finger ends what the first has drawn
  _finger = pointer.finger;
  _place = pointer.in(object());
  _over = _board->FigureAt(_place, wholeCell);
  if (_over) _over->OnPointerDown();
  else OnPointerDownAction();
}

void BoardClicker::dragged(const Pointer& pointer) {
  if (_finger != pointer.finger) return;
  Vec2 from = std::exchange(_place, pointer.in(object()));
  int steps = 1 + static_cast<int>((_place - from).length() / strokeStep);
  for (int step = 1; step <= steps; ++step) {
    auto figure = _board->FigureAt(mix(from, _place, static_cast<float>(step) / steps), strokeReach);
    if (std::exchange(_over, figure) != figure && figure) figure->OnPointerEnter();
  }
}

void BoardClicker::released(const Pointer& pointer) {
  if (_finger != pointer.finger) return;
  dragged(pointer);
  Release();
}

void BoardClicker::cancelled(const Pointer& pointer) {
  if (_finger != pointer.finger) return;
  OnPointerLostAction();
  Release();
}

void BoardClicker::Release() {
  if (std::exchange(_finger, std::nullopt)) OnPointerUpAction();
}
