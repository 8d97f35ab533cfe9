#include "server/battle/grid.h"

#include <algorithm>
#include <span>

#include "game/board/grid/game_helper.h"

namespace {
constexpr int colorCount = 5;
constexpr int newFiguresPerDrop = 8;  // about one in 8 new figures is the special figure `drop`
constexpr int last = boardSide - 1;

constexpr int blockageSide = 3;    // the anomaly `blockage` covers 3×3 cells in the top left corner
constexpr int mostShuffles = 200;  // a limit, because a board may have too few plain figures for a pair

constexpr int firstLevelWithSoftBlocks = 3;
constexpr int mostSoftBlocks = 4;
constexpr int mostHits = 6;  // that a soft block can need

FigureType anyColor(Dice& dice) { return static_cast<FigureType>(dice.below(colorCount)); }

// Returns the Wild that a chain of this length leaves on the board, or `none`. A Wild is a figure that fits every
// colour.
FigureType wildFor(size_t length) {
  if (length >= 10) return FigureType::X9;
  if (length >= 8) return FigureType::X5;
  if (length >= 6) return FigureType::X3;
  return FigureType::none;
}

// Returns the steps to the four cells above, below, left and right, without the diagonals.
auto straightSteps() { return std::span(neighborSteps).first(4); }

// Returns whether the anomaly `blockage` can cover this cell, so that the player can't use the figure in it. The
// anomaly covers the top left corner.
bool canBeCovered(CellPosition at) { return at.x < blockageSide && at.y < blockageSide; }

// The neighbours from which a figure can fall into an empty cell, as offsets from the empty cell. Usually the
// figure comes from `straight`. If a block lies there, it comes from one of the diagonal neighbours.
struct Sources {
  CellPosition straight, firstDiagonal, secondDiagonal;
};

// The direction in which the figures fall (BattleGrid::direction).
enum Direction { down, left, up, right };

// Returns the direction in which the figures fall. `saved` comes from a saved battle, so it could be any number.
Direction directionOf(int saved) { return static_cast<Direction>(saved & 3); }

constexpr CellPosition aboveLeft{-1, -1}, above{0, -1}, aboveRight{1, -1};
constexpr CellPosition toTheLeft{-1, 0}, toTheRight{1, 0};
constexpr CellPosition belowLeft{-1, 1}, below{0, 1}, belowRight{1, 1};

// For each Direction, the neighbours from which a figure can fall into an empty cell.
constexpr Sources sources[] = {
    {above, aboveLeft, aboveRight},        // down
    {toTheRight, aboveRight, belowRight},  // left
    {below, belowLeft, belowRight},        // up
    {toTheLeft, aboveLeft, belowLeft},     // right
};

// Returns a cell by its line and its place in this line. Line 0 is the one to which the figures fall, so it is
// filled first.
CellPosition cellInLine(Direction direction, int line, int place) {
  switch (direction) {
    case down: return {.x = place, .y = last - line};  // rows, from the bottom up
    case up: return {.x = place, .y = line};           // rows, from the top down
    case left: return {.x = line, .y = place};         // columns, from the left
    case right: break;
  }
  return {.x = last - line, .y = place};               // columns, from the right
}

// Removes a random cell from the list and returns it.
CellPosition takeRandom(Cells& cells, Dice& dice) {
  auto picked = cells.begin() + dice.below(cells.size());
  CellPosition cell = *picked;
  cells.erase(picked);
  return cell;
}

// Puts soft blocks on the board. Higher levels have more of them, and each block needs more hits.
void putSoftBlocks(BattleGrid& grid, int level, Dice& dice) {
  int count = std::min(mostSoftBlocks, 2 + level / 15);
  int mostHitsAtLevel = std::min(mostHits, 2 + level / 10);
  for (int i = 0; i < count; ++i) {
    int hits = 1 + dice.below(mostHitsAtLevel);
    grid.put(Square{softBlock(hits)}, 1, dice);
  }
}

// The result of a hit that hasn't broken anything.
constexpr Square nothingBroken{};

// Empties the cell, and returns what was in it.
Square takeOff(Square& square) { return std::exchange(square, {}); }

// Hits a soft block once. Returns the block if this has broken it.
Square hitSoftBlock(Square& square) {
  bool isFrozen = square.mark == ExtBlockType::freeze;
  if (isFrozen) return nothingBroken;  // the ice protects the block

  int hitsLeft = hitsNeeded(square.token) - 1;
  if (hitsLeft == 0) return takeOff(square);

  square.token = softBlock(hitsLeft);
  return nothingBroken;
}
}  // namespace

int hitsNeeded(FigureType softBlock) {
  return 1 + static_cast<int>(softBlock) - static_cast<int>(FigureType::soft_block_1);
}

FigureType softBlock(int hits) {
  int firstBlock = static_cast<int>(FigureType::soft_block_1);
  return static_cast<FigureType>(firstBlock + std::clamp(hits, 1, mostHits) - 1);
}

Text textOf(const Cells& cells) { return GameHelper::FromVectorToString(cells); }

Cells cellsOf(std::string_view text) {
  auto cells = GameHelper::FromStringToVector(text);
  bool isWellFormed = textOf(cells) == text;  // FromStringToVector() reports no mistakes in the text
  bool areOnBoard = std::ranges::all_of(cells, &CellPosition::IsOnBoard);
  return isWellFormed && areOnBoard ? cells : Cells{};
}

BattleGrid::BattleGrid(const Text& map, const Text& marks) {
  CellGrid<FigureType> tokens(FigureType::none);
  CellGrid<ExtBlockType> overlays;
  GameHelper::SetMap(map, tokens);
  GameHelper::SetExtMap(marks, overlays);
  for (auto at : allCells) squares_[at] = {tokens[at], overlays[at]};
}

BattleGrid BattleGrid::ofColors(Dice& dice) {
  BattleGrid grid;
  grid.fill(dice);
  if (!grid.hasFreePair()) grid.shuffle(dice);
  return grid;
}

BattleGrid BattleGrid::forLevel(int level, bool isBoss, Dice& dice) {
  auto grid = ofColors(dice);

  if (isBoss) {
    CellPosition corners[] = {{0, 0}, {last, 0}, {0, last}, {last, last}};
    for (auto corner : corners) grid[corner] = {FigureType::hard_block};
  }

  if (level >= firstLevelWithSoftBlocks) putSoftBlocks(grid, level, dice);

  // The player needs a pair of figures to begin a chain. shuffle() tries until there is one.
  if (!grid.hasFreePair()) grid.shuffle(dice);
  return grid;
}

Text BattleGrid::map() const {
  CellGrid<FigureType> tokens;
  for (auto at : allCells) tokens[at] = squares_[at].token;
  return GameHelper::MapToString(tokens);
}

Text BattleGrid::marks() const {
  CellGrid<ExtBlockType> overlays;
  for (auto at : allCells) overlays[at] = squares_[at].mark;
  return GameHelper::MapToString(overlays);
}

Cells BattleGrid::where(const std::function<bool(const Square&)>& matches) const {
  Cells found;
  for (auto at : allCells)
    if (matches(squares_[at])) found.push_back(at);
  return found;
}

Cells BattleGrid::with(FigureType token) const {
  return where([=](const Square& square) { return square.token == token; });
}

Cells BattleGrid::with(ExtBlockType mark) const {
  return where([=](const Square& square) { return square.mark == mark; });
}

// Returns whether the next cell can continue the chain. Any chainable cell can begin one.
bool BattleGrid::canFollow(const Cells& path, CellPosition next) const {
  if (!next.IsOnBoard() || !squares_[next].canBeChained()) return false;
  if (path.has(next)) return false;

  bool isConnected = path.empty() || path.back().IsNeighbor(next, /*diagonal=*/true);
  if (!isConnected) return false;

  // Compares all figures of the chain, because the last one can be a Wild, which fits every colour.
  auto token = squares_[next].token;
  auto fits = [&](CellPosition at) { return FigureKind::CanShareChain(token, squares_[at].token); };
  return std::ranges::all_of(path, fits);
}

// Returns the cells that can continue the chain.
Cells BattleGrid::followers(const Cells& path) const {
  Cells found;
  for (auto step : neighborSteps) {
    auto next = path.back() + step;
    if (canFollow(path, next)) found.push_back(next);
  }
  return found;
}

bool BattleGrid::isChain(const Cells& path) const {
  Cells drawn;
  for (auto at : path) {
    if (!canFollow(drawn, at)) return false;
    drawn.push_back(at);
  }
  return drawn.size() >= 2;
}

// Takes the figures of a chain off the board, hits the blocks beside them, and leaves a Wild on the board if the
// chain was long.
TakenChain BattleGrid::take(const Cells& path) {
  TakenChain chain;
  for (auto at : path) {
    auto figure = takeOff(squares_[at]);
    chain.figures.push_back(figure);
    if (FigureKind::IsBonusFigure(figure.token)) chain.wild = figure.token;
    else chain.kind = figure.token;
  }

  chain.broken = hitBeside(path);

  // A chain that already had a Wild doesn't leave another one.
  bool hadWild = chain.wild != FigureType::none;
  if (!hadWild) chain.newWild = wildFor(path.size());
  if (chain.newWild != FigureType::none) squares_[path.back()] = {chain.newWild};
  return chain;
}

// Hits the four cells beside each cell of a chain. A block beside two cells of the chain is hit twice. Returns the
// pieces that have broken.
List<Square> BattleGrid::hitBeside(const Cells& path) {
  List<Square> allBroken;
  for (auto at : path) {
    for (auto step : straightSteps()) {
      auto broken = hit(at + step);
      if (!broken.isEmpty()) allBroken.push_back(broken);
    }
  }
  return allBroken;
}

// Hits this cell once. Returns the piece that has broken, or an empty square.
Square BattleGrid::hit(CellPosition at) {
  if (!at.IsOnBoard()) return nothingBroken;
  auto& square = squares_[at];
  if (FigureKind::IsSoftBlock(square.token)) return hitSoftBlock(square);

  bool breaksAtOnce = square.token == FigureType::stone || FigureKind::IsDynamite(square.token);
  if (breaksAtOnce) return takeOff(square);

  // A lantern goes out, but stays on the board.
  if (square.token == FigureType::flash_light_1) square.token = FigureType::flash_light_0;
  return nothingBroken;
}

Cells BattleGrid::settle(Dice& dice) {
  fall();
  return fill(dice);
}

// Moves a figure to an empty cell. Returns false if there is no figure at `from`.
bool BattleGrid::moveFigure(CellPosition from, CellPosition to) {
  if (!from.IsOnBoard() || !squares_[from].isFigure()) return false;
  squares_[to] = takeOff(squares_[from]);
  return true;
}

// Moves a figure into the cell if the cell is empty. Returns whether a figure has moved.
bool BattleGrid::fallInto(CellPosition at) {
  const auto& steps = sources[directionOf(direction)];
  auto straightSource = at + steps.straight;  // the cell above, if the figures fall down
  if (!squares_[at].isEmpty() || !straightSource.IsOnBoard()) return false;

  bool isWayBlocked = squares_[straightSource].isBlock();
  if (!isWayBlocked) return moveFigure(straightSource, at);
  return moveFigure(at + steps.firstDiagonal, at) || moveFigure(at + steps.secondDiagonal, at);
}

// Lets a figure fall into each empty cell that a figure can reach. Returns whether any figure has moved.
bool BattleGrid::fallOneStep() {
  bool hasMoved = false;
  for (int line = 0; line < boardSide; ++line)
    for (int place = 0; place < boardSide; ++place)
      if (fallInto(cellInLine(directionOf(direction), line, place))) hasMoved = true;
  return hasMoved;
}

void BattleGrid::fall() {
  bool hasMoved = true;
  while (hasMoved) hasMoved = fallOneStep();
}

Cells BattleGrid::fill(Dice& dice) {
  auto empty = with(FigureType::none);
  for (auto at : empty) {
    bool isDrop = drop != FigureType::none && dice.below(newFiguresPerDrop) == 0;
    squares_[at] = {isDrop ? drop : anyColor(dice)};
  }
  return empty;
}

// A block in the top row, or beside another block, could stop falling figures.
bool BattleGrid::canHoldBlock(CellPosition at) const {
  bool isInTopRow = at.y == 0;
  return !isInTopRow && hasNoBlockBeside(at);
}

bool BattleGrid::hasNoBlockBeside(CellPosition at) const {
  for (auto step : straightSteps()) {
    auto neighbour = at + step;
    if (neighbour.IsOnBoard() && squares_[neighbour].isBlock()) return false;
  }
  return true;
}

Cells BattleGrid::put(Square piece, int count, Dice& dice) {
  auto plainCells = where(&Square::isPlain);
  Cells placed;
  while (std::ssize(placed) < count && !plainCells.empty()) {
    auto at = takeRandom(plainCells, dice);
    if (piece.isBlock() && !canHoldBlock(at)) continue;

    squares_[at] = piece;
    placed.push_back(at);
  }
  return placed;
}

Cells BattleGrid::put(ExtBlockType mark, int count, Dice& dice) {
  auto plainCells = where(&Square::isPlain);
  Cells marked;
  while (std::ssize(marked) < count && !plainCells.empty()) {
    auto at = takeRandom(plainCells, dice);
    squares_[at].mark = mark;
    marked.push_back(at);
  }
  return marked;
}

void BattleGrid::clear(const Cells& cells) {
  for (auto at : cells) squares_[at] = {};
}

void BattleGrid::unmark(ExtBlockType mark) {
  for (auto at : with(mark)) squares_[at].mark = ExtBlockType::none;
}

Cells BattleGrid::around(CellPosition centre) {
  Cells cells{centre};
  for (auto step : neighborSteps) {
    auto neighbour = centre + step;
    if (neighbour.IsOnBoard()) cells.push_back(neighbour);
  }
  return cells;
}

bool BattleGrid::hasFreePair() const {
  auto isAlwaysFree = [](CellPosition at) { return !canBeCovered(at); };
  for (auto at : where(&Square::canBeChained)) {
    if (isAlwaysFree(at) && std::ranges::any_of(followers({at}), isAlwaysFree)) return true;
  }
  return false;
}

void BattleGrid::shuffle(Dice& dice) {
  int tries = 0;
  do {
    for (auto at : where(&Square::isPlain)) squares_[at].token = anyColor(dice);
    ++tries;
  } while (tries < mostShuffles && !hasFreePair());
}

void BattleGrid::paint(FigureType from, FigureType to) {
  for (auto at : with(from)) squares_[at].token = to;
}

// Returns the cells from which a chain can go on to a neighbour.
Cells BattleGrid::chainStarts() const {
  auto starts = where(&Square::canBeChained);
  std::erase_if(starts, [&](CellPosition at) { return followers({at}).empty(); });
  return starts;
}

// Makes `tries` random chains and returns the longest, as if a player had looked for a chain only for a short
// time.
Cells BattleGrid::bestChain(int tries, Dice& dice) const {
  auto starts = chainStarts();
  if (starts.empty()) return {};

  Cells longest;
  for (int i = 0; i < tries; ++i) {
    auto path = randomChain(dice.pick(starts), dice);
    if (path.size() > longest.size()) longest = path;
  }
  return longest;
}

// Continues a chain in random directions until no figure beside its end fits.
Cells BattleGrid::randomChain(CellPosition start, Dice& dice) const {
  Cells path{start};
  while (true) {
    auto nextCells = followers(path);
    if (nextCells.empty()) return path;
    path.push_back(dice.pick(nextCells));
  }
}
