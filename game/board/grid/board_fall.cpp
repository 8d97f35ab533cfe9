// Figures fall into the empty cells, past blocks diagonally, and new ones follow from the edge. All moves are worked
// out at once, pass by pass; the figures then take one step of their paths for each pass.
#include <algorithm>

#include "game/board/grid/board.h"
#include "game/core/while_alive.h"

namespace {
constexpr int lastCell = boardSide - 1;
constexpr int directions = 4;
constexpr std::array<CellPosition, 3> dropVectors[directions] = {{{{0, -1}, {1, -1}, {-1, -1}}},
                                                                 {{{1, 0}, {1, 1}, {1, -1}}},
                                                                 {{{0, 1}, {1, 1}, {-1, 1}}},
                                                                 {{{-1, 0}, {-1, 1}, {-1, -1}}}};

bool LetsFall(const Ref<Cell>& cell) { return cell && !cell->IsLock(); }
}  // namespace

std::array<CellPosition, 3> Board::GetDropVector() const { return dropVectors[_gravity]; }

Vec2 Board::GetDropOffset() const {
  auto straight = GetDropVector()[0];
  return Vec2{static_cast<float>(straight.x), static_cast<float>(-straight.y)} * Pitch();
}

bool Board::IsUpLine(CellPosition at) const { return !(at + GetDropVector()[0]).IsOnBoard(); }

int Board::EntryLine(CellPosition at) const { return _gravity % 2 == 0 ? at.x : at.y; }

// From where the figures come to rest towards the edge where they enter.
void Board::GravityForeach(const std::function<void(Cell&)>& visit) const {
  for (int outer = 0; outer < boardSide; ++outer)
    for (int line = 0; line < boardSide; ++line) {
      int depth = _gravity == 0 || _gravity == 3 ? lastCell - outer : outer;
      visit(_gravity % 2 == 0 ? *_cells[line, depth] : *_cells[depth, line]);
    }
}

void Board::UpdateBoard(Command command) {
  if (!isAlive()) return command.execute();
  StopHelpChain();
  _updateCommands.push_back(std::move(command));
  _cacheDropTop = {};
  if (_gravity >= 0 && _gravity < directions) {
    DropMap();
    DropTop();
  }
  RemoveMovedFigures(nullptr);
}

void Board::DropMap() {
  bool hasChanged = true;
  for (int turn = 0; std::exchange(hasChanged, false); ++turn)
    GravityForeach([&](Cell& cell) { hasChanged |= DropInto(cell, turn); });
}

// True when the cell has taken a figure or has turned out to be cut off.
bool Board::DropInto(Cell& cell, int turn) {
  auto [toStraight, toSecond, toFirst] = GetDropVector();
  auto straight = GetCell(cell.Position + toStraight), first = GetCell(cell.Position + toFirst),
       second = GetCell(cell.Position + toSecond);
  bool canBeReached = LetsFall(straight) || LetsFall(first) || LetsFall(second);
  if (cell.IsLockDrop && !cell.IsBarrier() && canBeReached) cell.IsLockDrop = false;
  if (!cell.IsEmpty() || !straight || straight->IsEmpty()) return false;

  for (const auto& source : {straight, first, second})
    if (source && source->IsFigure()) {
      MoveCell(cell, *source, turn);
      return true;
    }
  cell.IsLockDrop = !canBeReached;
  return cell.IsLockDrop;
}

void Board::MoveCell(Cell& cell, Cell& fromCell, int turn) {
  auto figure = fromCell.Item<Figure>();
  while (figure->CountPath() < turn) {
    figure->AddMovePath(fromCell.Place());
    if (IsUpLine(fromCell.Position)) ++_cacheDropTop[EntryLine(fromCell.Position)];
  }
  cell.MoveItemFromOtherCell(fromCell, AddMovedFigure(figure));
}

void Board::DropTop() {
  GravityForeach([&](Cell& cell) {
    if (!cell.IsEmpty()) return;
    if (!FigureKind::IsFigure(TypeAt(cell))) return CreateItemForCell(TypeAt(cell), cell);
    auto figure = CreateFigureForCell(TypeAt(cell), cell);
    auto [path, topX] = PathTopDrop(cell.Position);
    for (int queued = _cacheDropTop[topX]++; queued > 0; --queued)
      path.insert(path.begin(), path.front() + GetDropOffset());
    figure->SetPosition(path.front() + GetDropOffset());
    cell.MoveItemPathToCell(figure, path, AddMovedFigure(figure));
  });
}

// Found backwards, through the cells that are still empty.
Board::TopPath Board::PathTopDrop(CellPosition at) const {
  List<Vec2> path{_cells[at]->Place()};
  auto steps = GetDropVector();
  while (!IsUpLine(at)) {
    auto step = std::ranges::find_if(
        steps, [&](CellPosition step) { return GetCell(at + step) && _cells[at + step]->IsEmpty(); });
    if (step == steps.end()) break;
    at = at + *step;
    path.insert(path.begin(), _cells[at]->Place());
  }
  return {path, EntryLine(at)};
}

BoardItem::EndDrop Board::AddMovedFigure(const Ref<Figure>& figure) {
  if (!_movedFigures.has(figure)) _movedFigures.push_back(figure);
  return WhileAlive(this, &Board::RemoveMovedFigures);
}

void Board::RemoveMovedFigures(const Ref<Figure>& figure) {
  std::erase(_movedFigures, figure);
  if (_movedFigures.empty()) run(FinishUpdate());
}

// Refills that overlap end together.
Task<> Board::FinishUpdate() {
  co_await nextFrame();
  if (!_movedFigures.empty()) co_return;
  for (const auto& command : std::exchange(_updateCommands, {})) command.execute();
}
