#include "server/battle/grid.h"

#include <algorithm>
#include <span>

#include "game/board/grid/game_helper.h"

namespace {
constexpr int colors = 5;
constexpr int dropsOneIn = 8;
constexpr int sailSide = 3;
constexpr int firstLevelWithSoftBlocks = 3;
constexpr int mostShuffles = 200;              // a board may have too few plain figures for a pair
constexpr int last = boardSide - 1;

FigureType anyColor(const Chance& chance) { return static_cast<FigureType>(chance(colors)); }
FigureType wildFor(size_t length) {
  return length >= 10 ? FigureType::X9 : length >= 8 ? FigureType::X5 : length >= 6 ? FigureType::X3 : FigureType::none;
}
auto straightSteps() { return std::span(neighborSteps).first(4); }
bool isUnderSail(CellPosition at) { return at.x < sailSide && at.y < sailSide; }

// Where a cell's figure comes from: straight, else past a block over the first or the second diagonal.
struct Sources {
  CellPosition straight, first, second;
};
constexpr Sources sources[] = {
    {{0, -1}, {-1, -1}, {1, -1}}, {{1, 0}, {1, -1}, {1, 1}}, {{0, 1}, {-1, 1}, {1, 1}}, {{-1, 0}, {-1, -1}, {-1, 1}}};

// A pass begins where the figures come to rest.
CellPosition inPass(int direction, int outer, int inner) {
  switch (direction) {
    case 0: return {inner, last - outer};
    case 1: return {outer, inner};
    case 2: return {inner, outer};
    default: return {last - outer, inner};
  }
}
}  // namespace

FigureType softBlock(int hits) {
  return static_cast<FigureType>(static_cast<int>(FigureType::soft_block_1) + std::clamp(hits, 1, 6) - 1);
}

Text textOf(const Cells& cells) { return GameHelper::FromVectorToString(cells); }

Cells cellsOf(std::string_view text) {
  auto cells = GameHelper::FromStringToVector(text);
  return textOf(cells) == text && std::ranges::all_of(cells, &CellPosition::IsOnBoard) ? cells : Cells{};
}

BattleGrid::BattleGrid(const Text& map, const Text& marks) {
  CellGrid<FigureType> tokens(FigureType::none);
  CellGrid<ExtBlockType> overlays;
  GameHelper::SetMap(map, tokens);
  GameHelper::SetExtMap(marks, overlays);
  for (auto at : allCells) squares_[at] = {tokens[at], overlays[at]};
}

BattleGrid BattleGrid::ofColors(const Chance& chance) {
  BattleGrid grid;
  grid.fill(chance);
  if (!grid.hasFreePair()) grid.shuffle(chance);
  return grid;
}

BattleGrid BattleGrid::plain(int level, bool isBoss, const Chance& chance) {
  auto grid = ofColors(chance);
  if (isBoss)
    for (CellPosition corner : Cells{{0, 0}, {last, 0}, {0, last}, {last, last}})
      grid[corner] = {FigureType::hard_block};
  int softBlocks = level < firstLevelWithSoftBlocks ? 0 : std::min(4, 2 + level / 15);
  while (softBlocks-- > 0) grid.put(Square{softBlock(1 + chance(std::min(6, 2 + level / 10)))}, 1, chance);
  if (!grid.hasFreePair()) grid.shuffle(chance);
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

Cells BattleGrid::where(const std::function<bool(const Square&)>& holds) const {
  Cells found;
  for (auto at : allCells)
    if (holds(squares_[at])) found.push_back(at);
  return found;
}

Cells BattleGrid::with(FigureType token) const {
  return where([=](const Square& square) { return square.token == token; });
}

Cells BattleGrid::with(ExtBlockType mark) const {
  return where([=](const Square& square) { return square.mark == mark; });
}

bool BattleGrid::canFollow(const Cells& path, CellPosition next) const {
  if (!next.IsOnBoard() || !squares_[next].canBeChained() || path.has(next)) return false;
  if (!path.empty() && !path.back().IsNeighbor(next, true)) return false;
  auto token = squares_[next].token;
  return std::ranges::all_of(path,
                             [&](CellPosition at) { return FigureKind::CanShareChain(token, squares_[at].token); });
}

Cells BattleGrid::followers(const Cells& path) const {
  Cells found;
  for (auto step : neighborSteps)
    if (canFollow(path, path.back() + step)) found.push_back(path.back() + step);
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

TakenChain BattleGrid::take(const Cells& path) {
  TakenChain chain;
  for (auto at : path) {
    auto figure = std::exchange(squares_[at], {});
    chain.figures.push_back(figure);
    (FigureKind::IsBonusFigure(figure.token) ? chain.wild : chain.kind) = figure.token;
  }
  for (auto at : path)
    for (auto step : straightSteps())
      if (auto broken = hit(at + step); !broken.isEmpty()) chain.broken.push_back(broken);
  if (chain.wild == FigureType::none) chain.newWild = wildFor(path.size());
  if (chain.newWild != FigureType::none) squares_[path.back()] = {chain.newWild};
  return chain;
}

Square BattleGrid::hit(CellPosition at) {
  if (!at.IsOnBoard()) return {};
  auto& square = squares_[at];
  if (FigureKind::IsSoftBlock(square.token)) {
    if (square.mark == ExtBlockType::freeze) return {};
    if (square.token == FigureType::soft_block_1) return std::exchange(square, {});
    square.token = static_cast<FigureType>(static_cast<int>(square.token) - 1);
  }
  if (square.token == FigureType::stone || FigureKind::IsDynamite(square.token)) return std::exchange(square, {});
  if (square.token == FigureType::flash_light_1) square.token = FigureType::flash_light_0;
  return {};
}

Cells BattleGrid::settle(const Chance& chance) {
  fall();
  return fill(chance);
}

bool BattleGrid::fallInto(CellPosition at) {
  const auto& from = sources[direction & 3];
  if (!squares_[at].isEmpty() || !(at + from.straight).IsOnBoard()) return false;
  auto takeFrom = [&](CellPosition step) {
    auto source = at + step;
    if (!source.IsOnBoard() || !squares_[source].isFigure()) return false;
    squares_[at] = std::exchange(squares_[source], {});
    return true;
  };
  if (!squares_[at + from.straight].isBlock()) return takeFrom(from.straight);
  return takeFrom(from.first) || takeFrom(from.second);
}

void BattleGrid::fall() {
  for (bool hasMoved = true; std::exchange(hasMoved, false);)
    for (int outer = 0; outer < boardSide; ++outer)
      for (int inner = 0; inner < boardSide; ++inner) hasMoved |= fallInto(inPass(direction & 3, outer, inner));
}

Cells BattleGrid::fill(const Chance& chance) {
  auto empty = with(FigureType::none);
  for (auto at : empty) squares_[at] = {drop != FigureType::none && chance(dropsOneIn) == 0 ? drop : anyColor(chance)};
  return empty;
}

bool BattleGrid::hasRoomForBlock(CellPosition at) const {
  return std::ranges::none_of(
      straightSteps(), [&](CellPosition step) { return (at + step).IsOnBoard() && squares_[at + step].isBlock(); });
}

Cells BattleGrid::putWhere(Cells free, int count, const Chance& chance,
                           const std::function<bool(CellPosition)>& place) {
  Cells placed;
  while (std::ssize(placed) < count && !free.empty()) {
    auto pick = free.begin() + chance(static_cast<int>(free.size()));
    if (place(*pick)) placed.push_back(*pick);
    free.erase(pick);
  }
  return placed;
}

Cells BattleGrid::put(Square what, int count, const Chance& chance) {
  return putWhere(where(&Square::isPlain), count, chance, [&](CellPosition at) {
    if (what.isBlock() && (at.y == 0 || !hasRoomForBlock(at))) return false;
    squares_[at] = what;
    return true;
  });
}

Cells BattleGrid::put(ExtBlockType mark, int count, const Chance& chance) {
  return putWhere(where(&Square::isPlain), count, chance, [&](CellPosition at) {
    squares_[at].mark = mark;
    return true;
  });
}

void BattleGrid::clear(const Cells& cells) {
  for (auto at : cells) squares_[at] = {};
}

void BattleGrid::unmark(ExtBlockType mark) {
  for (auto at : with(mark)) squares_[at].mark = ExtBlockType::none;
}

Cells BattleGrid::around(CellPosition centre) {
  Cells cells{centre};
  for (auto step : neighborSteps)
    if ((centre + step).IsOnBoard()) cells.push_back(centre + step);
  return cells;
}

bool BattleGrid::hasFreePair() const {
  return std::ranges::any_of(where(&Square::canBeChained), [&](CellPosition at) {
    return !isUnderSail(at) && !std::ranges::all_of(followers({at}), isUnderSail);
  });
}

void BattleGrid::shuffle(const Chance& chance) {
  for (int tries = 0; tries == 0 || (tries < mostShuffles && !hasFreePair()); ++tries)
    for (auto at : where(&Square::isPlain)) squares_[at].token = anyColor(chance);
}

void BattleGrid::paint(FigureType from, FigureType to) {
  for (auto at : with(from)) squares_[at].token = to;
}

Cells BattleGrid::bestChain(int walks, const Chance& chance) const {
  auto starts = where(&Square::canBeChained);
  std::erase_if(starts, [&](CellPosition at) { return followers({at}).empty(); });
  auto anyOf = [&](const Cells& cells) { return cells[chance(static_cast<int>(cells.size()))]; };
  Cells best;
  while (!starts.empty() && walks-- > 0) {
    Cells path{anyOf(starts)};
    for (auto next = followers(path); !next.empty(); next = followers(path)) path.push_back(anyOf(next));
    if (path.size() > best.size()) best = path;
  }
  return best;
}
