// How figures fall. They fall straight into empty cells, or diagonally past blocks, and new figures enter at the edge.
//
// All moves are calculated at once, in passes: in each pass a figure moves by one cell at most. Each figure collects
// the points of its path, one for each pass. Then all figures start together and move by one point in each step of
// time.
#include <algorithm>

#include "game/board/grid/board.h"
#include "game/core/while_alive.h"

namespace {
constexpr int lastCell = boardSide - 1;

// For each direction (down, left, up, right): the steps from a cell to the cells from which figures fall into it. The
// first step is the straight one, the others are diagonal.
constexpr int directions = 4;
constexpr std::array<CellPosition, 3> dropVectors[directions] = {{{{0, -1}, {1, -1}, {-1, -1}}},
                                                                 {{{1, 0}, {1, 1}, {1, -1}}},
                                                                 {{{0, 1}, {1, 1}, {-1, 1}}},
                                                                 {{{-1, 0}, {-1, 1}, {-1, -1}}}};

bool LetsFall(const Ref<Cell>& cell) { return cell && !cell->IsLock(); }
}  // namespace

// ---- Directions

std::array<CellPosition, 3> Board::GetDropVector() const { return dropVectors[_gravity]; }

// The distance from a cell to the one from which figures fall straight into it.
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

// Visits all cells: first those where figures come to rest, last those at the edge where they enter.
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

  RemoveMovedFigures(nullptr);  // ends the update if no figure falls
}

// Moves the figures that are on the board already, until a pass changes nothing.
void Board::DropMap() {
  bool hasChanged = true;
  for (int turn = 0; hasChanged; ++turn) {
    hasChanged = false;
    GravityForeach([&](Cell& cell) {
      if (DropInto(cell, turn)) hasChanged = true;
    });
  }
}

// Moves a figure into the cell if the cell is empty. Returns true if the cell has taken a figure, or has been locked
// because no figure can reach it.
bool Board::DropInto(Cell& cell, int turn) {
  auto [straightStep, diagonalStep1, diagonalStep2] = GetDropVector();
  auto straight = GetCell(cell.Position + straightStep);
  auto diagonal1 = GetCell(cell.Position + diagonalStep1);
  auto diagonal2 = GetCell(cell.Position + diagonalStep2);

  bool canBeReached = LetsFall(straight) || LetsFall(diagonal1) || LetsFall(diagonal2);
  if (cell.IsLockDrop && !cell.IsBarrier() && canBeReached) cell.IsLockDrop = false;

  if (!cell.IsEmpty()) return false;
  if (!straight) return false;            // at the edge: DropTop fills this cell
  if (straight->IsEmpty()) return false;  // the cell waits for the figure that will fall into `straight`

  // The server tries the sources in the same order.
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

  // In the passes in which it didn't move, the figure waits. If it waits at the edge, the new figures behind it wait
  // too.
  while (figure->CountPath() < turn) {
    figure->AddMovePath(fromCell.Place());
    if (IsUpLine(fromCell.Position)) ++_cacheDropTop[EntryLine(fromCell.Position)];
  }

  cell.MoveItemFromOtherCell(fromCell, AddMovedFigure(figure));
}

// Fills the cells that are still empty with new figures.
void Board::DropTop() {
  GravityForeach([this](Cell& cell) {
    if (cell.IsEmpty()) DropNewItem(cell);
  });
}

void Board::DropNewItem(Cell& cell) {
  auto type = TypeAt(cell);
  if (!FigureKind::IsFigure(type)) return CreateItemForCell(type, cell);

  auto figure = CreateFigureForCell(type, cell);
  auto [path, entryLine] = PathTopDrop(cell.Position);

  // New figures of one line queue outside the board, each one cell behind the other.
  int stepsToWait = _cacheDropTop[entryLine];
  ++_cacheDropTop[entryLine];
  for (int i = 0; i < stepsToWait; ++i) path.insert(path.begin(), path.front() + GetDropOffset());

  figure->SetPosition(path.front() + GetDropOffset());
  cell.MoveItemPathToCell(figure, path, AddMovedFigure(figure));
}

// Finds the path of a new figure. The search goes backwards, from the figure's cell through empty cells to the edge.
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

// Returns the callback for the figure's landing.
BoardItem::EndDrop Board::AddMovedFigure(const Ref<Figure>& figure) {
  if (!_movedFigures.has(figure)) _movedFigures.push_back(figure);
  return WhileAlive(this, &Board::RemoveMovedFigures);
}

void Board::RemoveMovedFigures(const Ref<Figure>& figure) {
  std::erase(_movedFigures, figure);
  if (_movedFigures.empty()) run(FinishUpdate());
}

// If another update has started meanwhile, both end together when the last figure has landed.
Task<> Board::FinishUpdate() {
  co_await nextFrame();
  if (_movedFigures.empty()) ExecuteUpdateCommands();
}

// A command may start the next update at once, so the list is emptied before.
void Board::ExecuteUpdateCommands() {
  auto commands = std::exchange(_updateCommands, {});
  for (const auto& command : commands) command.execute();
}
