// How figures fall: straight into empty cells, or diagonally past blocks. New figures enter at the edge.
//
// UpdateBoard first calculates the paths of all figures, and only then do they move. The
// calculation runs in passes (`turn` is the number of the pass, from 0). In each pass a
// figure moves by one cell or waits, and this adds one point to its path. Later all figures
// start together, and each step of time takes them to the next point.
#include <algorithm>

#include "game/board/grid/board.h"
#include "game/core/while_alive.h"

namespace {
constexpr int lastCell = boardSide - 1;

// The cells from which figures can fall into a cell, relative to it. There is one row for each direction of the
// fall: down, left, up, right. Example: if figures fall down, they come from {0, -1}, the cell above, or
// diagonally from {1, -1} and {-1, -1}.
constexpr std::array<CellPosition, 3> dropVectors[] = {{{{0, -1}, {1, -1}, {-1, -1}}},
                                                       {{{1, 0}, {1, 1}, {1, -1}}},
                                                       {{{0, 1}, {1, 1}, {-1, 1}}},
                                                       {{{-1, 0}, {-1, 1}, {-1, -1}}}};
}  // namespace

// ---- Directions

std::array<CellPosition, 3> Board::GetDropVector() const { return dropVectors[_gravity]; }

// Returns the way from a cell to the next one against the fall. If figures fall down, this is one cell upwards.
Vec2 Board::GetDropOffset() const {
  auto straight = GetDropVector()[0];
  return Vec2{static_cast<float>(straight.x), static_cast<float>(-straight.y)} * CellSize();
}

// Returns whether the cell is at the edge where new figures enter.
bool Board::IsUpLine(CellPosition at) const { return !(at + GetDropVector()[0]).IsOnBoard(); }

// Returns the column of the cell, or its row if figures fall sideways.
int Board::EntryLine(CellPosition at) const {
  bool fallsSideways = _gravity == left || _gravity == right;
  return fallsSideways ? at.y : at.x;
}

// Calls `visit` for all cells. Begins with the cells in which the figures come to rest: if they fall down, the
// lowest row comes first and the top row last.
void Board::GravityForeach(const std::function<void(Cell&)>& visit) const {
  for (int i = 0; i < boardSide; ++i) {
    for (int line = 0; line < boardSide; ++line) {
      CellPosition at;
      if (_gravity == down) at = {line, lastCell - i};
      else if (_gravity == up) at = {line, i};
      else if (_gravity == right) at = {lastCell - i, line};
      else at = {i, line};  // left
      visit(*_cells[at]);
    }
  }
}

// ---- An update

// Lets figures fall into the empty cells. The command is executed when all have landed.
void Board::UpdateBoard(Command command) {
  if (!isAlive()) return command.execute();

  StopHelpChain();
  _updateCommands.push_back(std::move(command));
  _cacheDropTop = {};  // no new figure waits at the edge yet

  bool isKnownDirection = _gravity >= 0 && _gravity < gravityCount;  // the server sends the direction as a number
  if (isKnownDirection) {
    DropMap();
    DropTop();
  }

  RemoveMovedFigures(nullptr);  // if no figure falls, nothing else would end the update
}

// Calculates how the figures on the board fall. Repeats the passes until no figure moves any more.
void Board::DropMap() {
  bool hasChanged = true;
  for (int turn = 0; hasChanged; ++turn) {
    hasChanged = false;
    GravityForeach([&](Cell& cell) {
      if (DropInto(cell, turn)) hasChanged = true;
    });
  }
}

// Calculates for one cell what happens in this pass. If the cell is empty, a figure falls into it from a
// neighbouring cell. If blocks keep all figures away, the cell is locked. Returns true if the cell has changed.
// Then another pass is needed, because its neighbours may change, too.
bool Board::DropInto(Cell& cell, int turn) {
  bool canBeReached = CanBeReached(cell);
  bool holdsBlock = cell.IsBarrier();
  if (canBeReached && !holdsBlock) cell.IsLockDrop = false;  // blocks that kept figures away may be gone
  if (!cell.IsEmpty()) return false;

  auto cellAbove = GetCell(cell.Position + GetDropVector()[0]);  // on the side from which figures fall
  if (!cellAbove) return false;  // the cell is at the edge, so DropTop fills it
  if (cellAbove->IsEmpty()) return false;  // a figure will first fall into `cellAbove`, and then into this cell

  auto source = FindSource(cell);
  if (source) {
    MoveCell(cell, *source, turn);
    return true;
  }

  cell.IsLockDrop = !canBeReached;
  return cell.IsLockDrop;
}

// Returns whether figures can fall into the cell from at least one of the three cells above it.
bool Board::CanBeReached(const Cell& cell) const {
  return std::ranges::any_of(GetDropVector(), [&](CellPosition step) {
    auto source = GetCell(cell.Position + step);
    return source && !source->IsLock();
  });
}

// Returns the neighbouring cell from which a figure can fall into this cell, or null if there is none.
Ref<Cell> Board::FindSource(const Cell& cell) const {
  auto [straight, diagonal1, diagonal2] = GetDropVector();

  // Don't change this order: the server uses the same one, and both boards must be equal.
  for (auto step : {straight, diagonal2, diagonal1}) {
    auto source = GetCell(cell.Position + step);
    if (source && source->IsFigure()) return source;
  }
  return nullptr;
}

// Moves a figure by one cell in this pass.
//
// Each pass stands for one point of the figure's path. Example: a figure waits in the passes 0 and 1, and moves
// in pass 2. Its path is: present place, present place, next cell.
void Board::MoveCell(Cell& cell, Cell& fromCell, int turn) {
  auto figure = fromCell.Item<Figure>();

  int passesWaited = std::max(turn - figure->CountPath(), 0);
  for (int i = 0; i < passesWaited; ++i) figure->AddMovePath(fromCell.Place());

  // While a figure waits at the edge, no new figure can enter the board behind it.
  if (IsUpLine(fromCell.Position)) _cacheDropTop[EntryLine(fromCell.Position)] += passesWaited;

  cell.MoveItemFromOtherCell(fromCell, AddMovedFigure(figure));
}

// Fills the cells that are still empty with new figures.
void Board::DropTop() {
  GravityForeach([this](Cell& cell) {
    if (cell.IsEmpty()) DropNewItem(cell);
  });
}

// Creates the item that BoardData contains for this empty cell. A figure falls in from the edge.
//
// The new figures of one column queue up outside the board, one above the other, and all start to fall at the
// same time. A figure that must wait for 2 steps until it can enter starts 2 cells farther out.
void Board::DropNewItem(Cell& cell) {
  auto type = TypeAt(cell);
  if (!FigureKind::IsFigure(type)) return CreateItemForCell(type, cell);

  auto figure = CreateFigureForCell(type, cell);
  auto [path, entryLine] = PathTopDrop(cell.Position);

  int stepsToWait = _cacheDropTop[entryLine];
  ++_cacheDropTop[entryLine];
  for (int i = 0; i < stepsToWait; ++i) {
    Vec2 oneCellFartherOut = path.front() + GetDropOffset();
    path.insert(path.begin(), oneCellFartherOut);
  }

  Vec2 startPlace = path.front() + GetDropOffset();
  figure->SetPosition(startPlace);
  cell.MoveItemPathToCell(figure, path, AddMovedFigure(figure));
}

// Returns the path on which a new figure falls from the edge to its cell. The search starts at the cell and
// follows empty cells back to the edge.
Board::TopPath Board::PathTopDrop(CellPosition at) const {
  List<Vec2> path{_cells[at]->Place()};
  auto steps = GetDropVector();

  while (!IsUpLine(at)) {
    auto leadsToEmptyCell = [&](CellPosition step) {
      auto cell = GetCell(at + step);
      return cell && cell->IsEmpty();
    };
    auto step = std::ranges::find_if(steps, leadsToEmptyCell);
    if (step == steps.end()) break;  // there is no way to the edge, so the figure appears here

    at = at + *step;
    path.insert(path.begin(), _cells[at]->Place());
  }
  return {path, EntryLine(at)};
}

// ---- The end of an update

// Adds a figure to those that are falling. Returns the callback that must be called when it has landed.
BoardItem::EndDrop Board::AddMovedFigure(const Ref<Figure>& figure) {
  if (!_movedFigures.has(figure)) _movedFigures.push_back(figure);
  return WhileAlive(this, &Board::RemoveMovedFigures);
}

void Board::RemoveMovedFigures(const Ref<Figure>& figure) {
  std::erase(_movedFigures, figure);
  if (_movedFigures.empty()) run(FinishUpdate());
}

// Executes the commands of UpdateBoard one frame after the last figure has landed. If UpdateBoard is called again
// in this frame, figures fall again, and the commands of both calls are executed after that.
Task<> Board::FinishUpdate() {
  co_await nextFrame();
  if (_movedFigures.empty()) ExecuteUpdateCommands();
}

// A command may start the next update, which adds to _updateCommands. So the loop works on a list of its own.
void Board::ExecuteUpdateCommands() {
  auto commands = std::exchange(_updateCommands, {});
  for (const auto& command : commands) command.execute();
}
