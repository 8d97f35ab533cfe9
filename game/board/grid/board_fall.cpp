// How figures fall. They fall straight into empty cells, or diagonally past blocks. New figures enter at the edge.
//
// UpdateBoard first calculates the paths of all figures, and only then do they move. The calculation runs in passes.
// In each pass a figure moves by one cell or waits, and this adds one point to its path. Later all figures start
// together, and each step of time takes them to the next point.
#include <algorithm>

#include "game/board/grid/board.h"
#include "game/core/while_alive.h"

namespace {
constexpr int lastCell = boardSide - 1;

// The cells from which figures can fall into a cell, relative to it. There is one row for each direction of the fall:
// down, left, up, right. Example: if figures fall down, they come from {0, -1}, the cell above, or diagonally from
// {1, -1} and {-1, -1}.
constexpr int directions = 4;
constexpr std::array<CellPosition, 3> dropVectors[directions] = {{{{0, -1}, {1, -1}, {-1, -1}}},
                                                                 {{{1, 0}, {1, 1}, {1, -1}}},
                                                                 {{{0, 1}, {1, 1}, {-1, 1}}},
                                                                 {{{-1, 0}, {-1, 1}, {-1, -1}}}};

bool LetsFall(const Ref<Cell>& cell) { return cell && !cell->IsLock(); }
}  // namespace

// ---- Directions

std::array<CellPosition, 3> Board::GetDropVector() const { return dropVectors[_gravity]; }

// Returns the distance from a cell to its neighbour on the side from which figures fall.
Vec2 Board::GetDropOffset() const {
  auto straight = GetDropVector()[0];
  return Vec2{static_cast<float>(straight.x), static_cast<float>(-straight.y)} * CellSize();
}

// Returns whether the cell is at the edge where new figures enter.
bool Board::IsUpLine(CellPosition at) const { return !(at + GetDropVector()[0]).IsOnBoard(); }

// Returns the column of the cell, or its row if figures fall sideways.
int Board::EntryLine(CellPosition at) const {
  bool isVertical = _gravity % 2 == 0;
  return isVertical ? at.x : at.y;
}

// Calls `visit` for all cells, against the direction of the fall. If figures fall down, it begins with the lowest
// row.
void Board::GravityForeach(const std::function<void(Cell&)>& visit) const {
  bool isVertical = _gravity % 2 == 0;
  bool restsAtLastCell = _gravity == 0 || _gravity == 3;

  for (int i = 0; i < boardSide; ++i) {
    int depth = restsAtLastCell ? lastCell - i : i;
    for (int line = 0; line < boardSide; ++line) {
      CellPosition at = isVertical ? CellPosition{line, depth} : CellPosition{depth, line};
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
  _cacheDropTop = {};

  bool isKnownDirection = _gravity >= 0 && _gravity < directions;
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

// If the cell is empty, moves a figure into it from a neighbouring cell. If blocks keep all figures away, locks the
// cell. Returns true if the cell has changed, because then other cells may change in the next pass.
bool Board::DropInto(Cell& cell, int turn) {
  auto [straightStep, diagonalStep1, diagonalStep2] = GetDropVector();
  auto straight = GetCell(cell.Position + straightStep);
  auto diagonal1 = GetCell(cell.Position + diagonalStep1);
  auto diagonal2 = GetCell(cell.Position + diagonalStep2);

  // The cell may have been locked because blocks were around it. If one of them is gone, figures can reach the cell
  // again.
  bool canBeReached = LetsFall(straight) || LetsFall(diagonal1) || LetsFall(diagonal2);
  if (canBeReached && !cell.IsBarrier()) cell.IsLockDrop = false;

  if (!cell.IsEmpty()) return false;
  if (!straight) return false;            // at the edge: DropTop fills this cell
  if (straight->IsEmpty()) return false;  // a figure will first fall into `straight`, and then into this cell

  // Don't change this order: the server uses the same one, and both boards must be equal.
  for (const auto& source : {straight, diagonal2, diagonal1}) {
    if (!source || !source->IsFigure()) continue;
    MoveCell(cell, *source, turn);
    return true;
  }

  cell.IsLockDrop = !canBeReached;
  return cell.IsLockDrop;
}

// Moves a figure by one cell in this pass.
void Board::MoveCell(Cell& cell, Cell& fromCell, int turn) {
  auto figure = fromCell.Item<Figure>();

  // The path needs one point for each earlier pass. For passes in which the figure has waited, repeat its place.
  int passesWaited = std::max(turn - figure->CountPath(), 0);
  for (int i = 0; i < passesWaited; ++i) figure->AddMovePath(fromCell.Place());

  // A figure that waits at the edge blocks the new figures behind it, so they must wait as long.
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
void Board::DropNewItem(Cell& cell) {
  auto type = TypeAt(cell);
  if (!FigureKind::IsFigure(type)) return CreateItemForCell(type, cell);

  auto figure = CreateFigureForCell(type, cell);
  auto [path, entryLine] = PathTopDrop(cell.Position);

  // The new figures of one column start outside the board, one above the other. Each has one more cell to fall than
  // the figure before it.
  int stepsToWait = _cacheDropTop[entryLine];
  ++_cacheDropTop[entryLine];
  for (int i = 0; i < stepsToWait; ++i) path.insert(path.begin(), path.front() + GetDropOffset());

  figure->SetPosition(path.front() + GetDropOffset());
  cell.MoveItemPathToCell(figure, path, AddMovedFigure(figure));
}

// Returns the path on which a new figure falls from the edge to its cell. The search starts at the cell and follows
// empty cells back to the edge.
Board::TopPath Board::PathTopDrop(CellPosition at) const {
  List<Vec2> path{_cells[at]->Place()};
  auto steps = GetDropVector();

  while (!IsUpLine(at)) {
    auto leadsToEmptyCell = [&](CellPosition step) {
      auto cell = GetCell(at + step);
      return cell && cell->IsEmpty();
    };
    auto step = std::ranges::find_if(steps, leadsToEmptyCell);
    if (step == steps.end()) break;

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

// Executes the commands one frame after the last figure has landed. If another update has started in this frame,
// figures are falling again, and the commands of both updates wait for them.
Task<> Board::FinishUpdate() {
  co_await nextFrame();
  if (_movedFigures.empty()) ExecuteUpdateCommands();
}

// A command may start the next update, which adds to _updateCommands. So the loop works on a list of its own.
void Board::ExecuteUpdateCommands() {
  auto commands = std::exchange(_updateCommands, {});
  for (const auto& command : commands) command.execute();
}
