// The functions of Board that let figures fall: straight into empty cells, or diagonally past blocks. New figures
// enter at the edge.
//
// UpdateBoard first calculates the paths of all figures, and only then do they move. The calculation runs in
// passes. In each pass a figure moves by one cell or waits, and this adds one point to its path. Later all
// figures start together, and each step of time takes them to the next point.
#include <algorithm>

#include "game/board/grid/board.h"
#include "game/core/while_alive.h"

namespace {
constexpr int lastCell = boardSide - 1;

// Marks an empty cell as one that no figure can reach. Returns whether this has changed the cell.
bool MarkAsUnreachable(Cell& cell) {
  if (!cell.IsEmpty()) return false;

  cell.IsLockDrop = true;
  return true;
}

// Allows figures to fall into the cell again, unless it holds a block.
void MarkAsReachable(Cell& cell) {
  bool holdsBlock = cell.IsBarrier();
  if (!holdsBlock) cell.IsLockDrop = false;
}

// The steps from a cell to the three cells from which figures can fall into it. There is one row for each direction
// of the fall: down, left, up, right. Example: if figures fall down, they come from {0, -1}, which is the cell
// above, or diagonally from {1, -1} and {-1, -1}.
constexpr std::array<CellPosition, 3> dropVectors[] = {{{{0, -1}, {1, -1}, {-1, -1}}},
                                                       {{{1, 0}, {1, 1}, {1, -1}}},
                                                       {{{0, 1}, {1, 1}, {-1, 1}}},
                                                       {{{-1, 0}, {-1, 1}, {-1, -1}}}};
}  // namespace

// ---- Directions

// Returns the steps from a cell to the three cells from which figures can fall into it.
std::array<CellPosition, 3> Board::GetDropVector() const { return dropVectors[_gravity]; }

// Returns the step from a cell to the one from which figures fall straight into it. If figures fall down, this is
// the cell above. If they fall in another direction, the functions below still call this cell "above".
CellPosition Board::StepToAbove() const { return GetDropVector()[0]; }

// Returns the same step as a distance on the screen.
Vec2 Board::GetDropOffset() const {
  CellPosition step = StepToAbove();
  return Vec2{static_cast<float>(step.x), static_cast<float>(-step.y)} * CellSize();
}

// Returns whether the cell is at the edge where new figures enter.
bool Board::IsUpLine(CellPosition at) const { return !(at + StepToAbove()).IsOnBoard(); }

// Returns the column of the cell, or its row if figures fall sideways.
int Board::EntryLine(CellPosition at) const {
  bool fallsSideways = _gravity == left || _gravity == right;
  return fallsSideways ? at.y : at.x;
}

// Calls `visit` for all cells, against the direction of the fall. If figures fall down, the lowest row comes first
// and the top row last.
void Board::GravityForeach(const std::function<void(Cell&)>& visit) const {
  for (int distance = 0; distance < boardSide; ++distance) {  // the distance from the edge at which figures stop
    for (int line = 0; line < boardSide; ++line) {
      CellPosition at;
      if (_gravity == down) at = {line, lastCell - distance};
      else if (_gravity == up) at = {line, distance};
      else if (_gravity == right) at = {lastCell - distance, line};
      else at = {distance, line};  // left
      visit(*_cells[at]);
    }
  }
}

// ---- An update

// Lets figures fall into the empty cells. The command is executed when all have landed.
void Board::UpdateBoard(Command command) {
  if (!isAlive()) return command.execute();  // nothing falls any more, so the caller must not wait

  StopHelpChain();
  _updateCommands.push_back(std::move(command));
  _cacheDropTop = {};  // the lengths of the queues in which new figures wait outside the board

  bool isKnownDirection = _gravity >= 0 && _gravity < gravityCount;  // the server sends the direction as a number
  if (isKnownDirection) {
    DropMap();  // the figures on the board
    DropTop();  // new figures
  }
  EndUpdateIfAllLanded();
}

// Calculates how the figures on the board fall. In each pass, a figure falls by one cell at most. Ends when no
// figure moves any more.
void Board::DropMap() {
  bool hasChanged = true;
  for (int pass = 0; hasChanged; ++pass) {
    hasChanged = false;
    auto dropInto = [&](Cell& cell) {
      if (DropInto(cell, pass)) hasChanged = true;
    };
    GravityForeach(dropInto);
  }
}

// If the cell is empty, lets a figure fall into it from a neighbouring cell. Returns true if this may let other
// figures fall, so that DropMap needs another pass.
bool Board::DropInto(Cell& cell, int pass) {
  if (IsUpLine(cell.Position)) return false;  // DropTop fills the cells at the edge with new figures

  // A cell that no figure can reach stays empty. Mark this cell, so that the cells below don't wait for a figure
  // from it, but take one from the side.
  if (!CanBeReached(cell)) return MarkAsUnreachable(cell);

  // The cell may have been unreachable before. This change alone needs no other pass, because it moves no figure.
  MarkAsReachable(cell);
  return cell.IsEmpty() && FillFromAbove(cell, pass);
}

// Lets a figure fall into this empty cell from one of the three cells above. Returns false if there is no figure
// yet. `pass` is the number of the present pass of DropMap, on which the figure's path depends.
bool Board::FillFromAbove(Cell& cell, int pass) {
  const Cell& cellAbove = *_cells[cell.Position + StepToAbove()];
  if (cellAbove.IsEmpty()) return false;  // a figure must fall into that cell first, and then into this one

  Ref<Cell> source = FindSource(cell);
  if (!source) return false;

  MoveCell(cell, *source, pass);
  return true;
}

// Returns whether figures can fall into the cell from at least one of the three cells above it.
bool Board::CanBeReached(const Cell& cell) const {
  for (CellPosition step : GetDropVector()) {
    Ref<Cell> source = GetCell(cell.Position + step);
    if (source && !source->IsLock()) return true;
  }
  return false;
}

// Returns the neighbouring cell from which a figure can fall into this cell, or null if there is none.
Ref<Cell> Board::FindSource(const Cell& cell) const {
  auto [toAbove, toDiagonal1, toDiagonal2] = GetDropVector();

  // The server uses the same order. Don't change it, because both boards must be equal.
  for (CellPosition step : {toAbove, toDiagonal2, toDiagonal1}) {
    Ref<Cell> source = GetCell(cell.Position + step);
    if (source && source->IsFigure()) return source;
  }
  return nullptr;
}

// Lets the figure in `fromCell` fall into `cell`. The fall is calculated in passes, and `pass` is the number of the
// present one, counted from 0.
void Board::MoveCell(Cell& cell, Cell& fromCell, int pass) {
  auto figure = fromCell.Item<Figure>();
  AddWaiting(*figure, pass);

  BoardItem::EndDrop whenLanded = AddMovedFigure(figure);  // the figure counts as falling until this is called
  cell.MoveItemFromOtherCell(fromCell, whenLanded);  // adds `cell` to the figure's path
}

// The fall is calculated in passes, and the path of a figure needs one point for each pass. Adds the missing points
// for the passes in which the figure has waited. They are all at its present cell.
void Board::AddWaiting(Figure& figure, int pass) {
  const Cell& cell = *figure.Cell;
  int passesWaited = std::max(pass - figure.CountPath(), 0);
  for (int i = 0; i < passesWaited; ++i) figure.AddMovePath(cell.Place());

  // If the figure has waited at the edge, it was in the way of the new figures, which enter there. So these must
  // arrive later. Let them start farther outside the board.
  if (IsUpLine(cell.Position)) _cacheDropTop[EntryLine(cell.Position)] += passesWaited;
}

// Fills the cells that are still empty with new figures.
void Board::DropTop() {
  auto fillIfEmpty = [this](Cell& cell) {
    if (cell.IsEmpty()) DropNewItem(cell);
  };
  GravityForeach(fillIfEmpty);
}

// Creates the item that BoardData contains for this empty cell. A figure falls in from the edge.
void Board::DropNewItem(Cell& cell) {
  FigureType type = TypeAt(cell);
  if (!FigureKind::IsFigure(type)) return CreateItemForCell(type, cell);

  Ref<Figure> figure = CreateFigureForCell(type, cell);
  List<Vec2> path = PathThroughQueue(cell.Position);
  Vec2 startPlace = path.front() + GetDropOffset();
  figure->SetPosition(startPlace);

  BoardItem::EndDrop whenLanded = AddMovedFigure(figure);
  cell.MoveItemPathToCell(figure, path, whenLanded);
}

// Returns the path on which a new figure falls into this cell. The new figures of a column wait in a queue outside
// the board, one above the other. All start to fall at the same time, so each of them first falls through the
// places of the figures below it in the queue.
List<Vec2> Board::PathThroughQueue(CellPosition at) {
  auto [path, entryLine] = PathTopDrop(at);

  int& queueLength = _cacheDropTop[entryLine];
  for (int i = 0; i < queueLength; ++i) {
    Vec2 oneCellFartherOut = path.front() + GetDropOffset();
    path.insert(path.begin(), oneCellFartherOut);
  }
  ++queueLength;
  return path;
}

// Returns the path on which a new figure falls from the edge to its cell, and the column in which it enters. To
// find the path, goes back from the cell to the edge through empty cells.
Board::TopPath Board::PathTopDrop(CellPosition at) const {
  List<Vec2> path{_cells[at]->Place()};
  while (!IsUpLine(at)) {
    Ref<Cell> next = EmptyCellAbove(at);
    if (!next) break;  // there is no way to the edge, so the figure appears here

    at = next->Position;
    path.insert(path.begin(), next->Place());
  }
  return {path, EntryLine(at)};
}

// Returns an empty cell from which a figure can fall into this cell, or null if there is none. If figures fall
// down, it is one of the three cells above.
Ref<Cell> Board::EmptyCellAbove(CellPosition at) const {
  for (CellPosition step : GetDropVector()) {
    Ref<Cell> cell = GetCell(at + step);
    if (cell && cell->IsEmpty()) return cell;
  }
  return nullptr;
}

// ---- The end of an update

// Adds a figure to the list of falling figures. Returns the callback that must be called when the figure has
// landed.
BoardItem::EndDrop Board::AddMovedFigure(const Ref<Figure>& figure) {
  if (!_movedFigures.has(figure)) _movedFigures.push_back(figure);
  return WhileAlive(this, &Board::RemoveMovedFigures);
}

// Removes a figure that has landed from the list of falling figures. Ends the update if it was the last one.
void Board::RemoveMovedFigures(const Ref<Figure>& figure) {
  std::erase(_movedFigures, figure);
  EndUpdateIfAllLanded();
}

void Board::EndUpdateIfAllLanded() {
  if (_movedFigures.empty()) run(FinishUpdate());
}

// Executes the commands of UpdateBoard one frame after the last figure has landed. If UpdateBoard has been called
// again by then, the commands wait for the new falling figures, too.
Task<> Board::FinishUpdate() {
  co_await nextFrame();
  if (_movedFigures.empty()) ExecuteUpdateCommands();
}

// Tells the callers of UpdateBoard that all figures have landed. Empties the list of commands first, because a
// command may call UpdateBoard, which adds the next one.
void Board::ExecuteUpdateCommands() {
  List<Command> commands = std::exchange(_updateCommands, {});
  for (const Command& command : commands) command.execute();
}
