#include "engine/draw/atlas.h"

#include <bit>
#include <numeric>

#include "engine/device/processor.h"
#include "engine/draw/screen.h"

namespace {
constexpr int tileSide = Picture::tileSide;
constexpr int mostSlotsAcross = 8;  // so that a cell has at most 64 slots
constexpr size_t smallPicturesInPiece = 24;
constexpr unsigned drawingsBetweenTidying = 64;

constexpr float screensInBudget = 5.25f;
constexpr int leastRows = 12;        // of cells, in the budget
constexpr int mostRowsOfPage = Atlas::cellsAcross;
constexpr int rowsBeyondBudget = 1;  // in each page that is opened beyond the budget

// Returns the width or height of the tile that begins at `start`. The last one may be smaller than the others.
int tileSize(int start, int pictureSize) { return std::min(tileSide, pictureSize - start); }

// Copies a rectangle with a border of one pixel. At the edge of `source` the border repeats the outermost pixels.
void copyWithBorder(const Pixels& source, int left, int top, int width, int height, Pixels& result) {
  result.width = width + 2;
  result.height = height + 2;
  result.colors.resize(static_cast<size_t>(result.width * result.height));

  for (int y = 0; y < result.height; ++y) {
    const auto* from = source.row(std::clamp(top + y - 1, 0, source.height - 1));
    auto* to = result.row(y);
    to[0] = from[std::max(left - 1, 0)];
    std::copy_n(from + left, width, to + 1);
    to[width + 1] = from[std::min(left + width, source.width - 1)];
  }
}

bool isTransparent(const Pixels& pixels) {
  for (int y = 0; y < pixels.height; ++y) {
    uint32_t allBits = std::reduce(pixels.row(y), pixels.row(y + 1), 0u, std::bit_or());
    if (allBits) return false;
  }
  return true;
}

Picture::Painter whitePainter() {
  return [](Pixels& rows, int /*top*/) { std::ranges::fill(rows.colors, ~0u); };
}
}  // namespace

Atlas::Atlas() : white_(std::make_shared<Picture>(1, 1, whitePainter)) {}

Atlas& Atlas::current() {
  static auto* atlas = new Atlas;
  return *atlas;
}

float Atlas::screenScale() const { return heldScale_ > 0 ? heldScale_ : Screen::current().scale(); }

// ---- Pages

int Atlas::budget() {
  Vec2 screen = Screen::current().pixels();
  float pixels = screen.x * screen.y * screensInBudget;
  int rows = static_cast<int>(std::ceil(pixels / (pageWidth * cellSide)));
  return std::max(rows, leastRows) * cellSide;
}

int Atlas::height() const { return std::reduce(pageHeights_.begin(), pageHeights_.end()); }

bool Atlas::hasSparePages() const { return height() >= budget() + rowsBeyondBudget * cellSide; }

void Atlas::reserve() {
  while (height() < budget()) openPage();
}

// Opens a page with all that the budget still lacks, if possible. With a single page, the graphics device
// can draw the whole screen at once.
void Atlas::openPage() {
  int rowsLeftInBudget = (budget() - height()) / cellSide;
  int rows = std::clamp(rowsLeftInBudget, rowsBeyondBudget, mostRowsOfPage);

  int page = static_cast<int>(pageHeights_.size());
  for (int y = 0; y < rows; ++y)
    for (int x = 0; x < cellsAcross; ++x) cells_.push_back({.page = page, .x = x * cellSide, .y = y * cellSide});
  pageHeights_.push_back(rows * cellSide);
}

// Closes the last page with all pictures on it, unless the last drawing needed one of them.
void Atlas::closeLastPage() {
  bool mayHoldHalfAPicture = work_.picture != nullptr;
  if (mayHoldHalfAPicture) return;

  int lastPage = static_cast<int>(pageHeights_.size()) - 1;
  std::vector<PicturePtr> pictures;
  for (const auto& picture : held_) {
    bool isOnPage = std::ranges::count(picture->tiles, lastPage, &Picture::Tile::page) > 0;
    if (!isOnPage) continue;

    bool isInUse = picture->lastUse + 1 >= drawing_;
    if (isInUse) return;
    pictures.push_back(picture);
  }

  for (const auto& picture : pictures) drop(picture);
  std::erase_if(cells_, [lastPage](const Cell& cell) { return cell.page == lastPage; });
  pageHeights_.pop_back();
}

void Atlas::clear() {
  while (!held_.empty()) drop(held_.front());
  if (work_.picture) drop(work_.picture);
  work_ = {};
  placed_.clear();
  covered_.clear();
  missing_.clear();
  expected_.clear();
  cells_.clear();
  pageHeights_.clear();
}

// ---- While a drawing is built

void Atlas::startDrawing() {
  ++drawing_;
  if (drawing_ % drawingsBetweenTidying == 0 && hasSparePages()) closeLastPage();
  missing_.clear();

  // Pictures that have a place, but weren't painted after the last drawing, are still to be painted. Without a
  // renderer, as in tests, nobody paints, and some of them may have lost their place again.
  cover();
  placed_.swap(covered_);
  std::erase_if(placed_, [](const PicturePtr& picture) { return !picture->isHeld; });
}

bool Atlas::use(const PicturePtr& picture) {
  bool isNewSmallOne = !picture->isHeld && !picture->isLarge();
  if (isNewSmallOne) return place(picture, /*mayGrow=*/true);

  // If it was hidden so far, it can't wait any more.
  bool wasCovered = std::erase(covered_, picture) > 0;
  if (wasCovered) placed_.push_back(picture);

  bool isFirstUse = picture->lastUse != drawing_;
  picture->lastUse = drawing_;
  if (picture->isHeld) {
    if (isFirstUse) held_.splice(held_.end(), held_, picture->amongHeld);
    return true;
  }

  if (!std::ranges::count(missing_, picture)) missing_.push_back(picture);
  return false;
}

void Atlas::expect(const PicturePtr& picture) {
  if (picture->isHeld) use(picture);  // so that it isn't dropped before it is shown
  else if (!std::ranges::count(expected_, picture)) expected_.push_back(picture);
}

void Atlas::cover() {
  covered_.insert(covered_.end(), placed_.begin(), placed_.end());
  placed_.clear();
}

const Picture& Atlas::white() {
  use(white_);
  return *white_;
}

bool Atlas::isMissing() const {
  if (!covered_.empty()) return true;
  return std::ranges::any_of(missing_, [](const PicturePtr& picture) { return !picture->isHeld; });
}

// ---- Painting

// Gives a small picture its tiles. paintPlaced() paints them later. Returns false if there is no room.
bool Atlas::place(const PicturePtr& picture, bool mayGrow) {
  for (int top = 0; top < picture->height; top += tileSide)
    for (int left = 0; left < picture->width; left += tileSide) {
      auto tile = newTile(tileSize(left, picture->width), tileSize(top, picture->height), mayGrow);
      if (!tile) {
        drop(picture);
        return false;
      }
      picture->tiles.push_back(*tile);
    }

  hold(picture);
  placed_.push_back(picture);
  return true;
}

void Atlas::paintPlaced(const Upload& upload) {
  auto pictures = std::exchange(placed_, {});
  std::erase_if(pictures, [](const PicturePtr& picture) { return !picture->isHeld; });

  // All cores paint. This thread alone uploads what is ready.
  std::vector<Pixels> painted(pictures.size());
  auto paint = [&](size_t i) { painted[i] = pictures[i]->paint(); };
  auto uploadTiles = [&](size_t i) {
    auto pixels = std::move(painted[i]);
    const auto* tile = pictures[i]->tiles.data();
    for (int top = 0; top < pixels.height; top += tileSide)
      for (int left = 0; left < pixels.width; left += tileSide) {
        copyWithBorder(pixels, left, top, tileSize(left, pixels.width), tileSize(top, pixels.height), tilePixels_);
        upload(tile->page, tile->x - 1, tile->y - 1, tilePixels_);
        ++tile;
      }
  };
  workTogether(pictures.size(), paint, uploadTiles);
}

bool Atlas::paintPiece(const Upload& upload) {
  while (!covered_.empty() && placed_.size() < smallPicturesInPiece) {
    placed_.push_back(covered_.back());
    covered_.pop_back();
  }

  bool hasWork = !placed_.empty() || beginPiece(upload);
  if (!hasWork) return false;

  paintPlaced(upload);
  ++piecesPainted_;
  return true;
}

// Chooses the next picture: one that the last drawing missed, or else an expected one. Paints a row of it if it is
// large, or else gives it a place. Returns false if nothing is left.
bool Atlas::beginPiece(const Upload& upload) {
  while (!expected_.empty() && expected_.front()->isHeld) expected_.pop_front();
  auto missing = std::ranges::find(missing_, false, &Picture::isHeld);
  bool isNeeded = missing != missing_.end();
  if (!isNeeded && expected_.empty()) return false;

  PicturePtr picture = isNeeded ? *missing : expected_.front();
  bool isWorkNeeded = work_.picture && std::ranges::count(missing_, work_.picture);
  if (isWorkNeeded) picture = work_.picture;  // finish what has been begun

  // Expected pictures aren't worth a new page. One that has no room is given up.
  bool hasRoom =
      picture->isLarge() ? paintRowOfTiles(picture, /*mayGrow=*/isNeeded, upload) : place(picture, /*mayGrow=*/false);
  if (!hasRoom) expected_.pop_front();
  return true;
}

// Paints the next row of tiles of a large picture. Returns false if there is no room.
bool Atlas::paintRowOfTiles(const PicturePtr& picture, bool mayGrow, const Upload& upload) {
  if (work_.picture != picture) {
    if (work_.picture) drop(work_.picture);
    work_ = {picture, picture->painter()};
  }

  int rowsDone = static_cast<int>(picture->tiles.size()) / picture->columns();
  int top = rowsDone * tileSide;
  int height = tileSize(top, picture->height);

  // The tiles' borders need a row of pixels more on both sides.
  int firstRow = std::max(top - 1, 0);
  int endRow = std::min(top + height + 1, picture->height);
  rows_.clear(picture->width, endRow - firstRow);
  work_.painter(rows_, firstRow);

  for (int left = 0; left < picture->width; left += tileSide) {
    int width = tileSize(left, picture->width);
    copyWithBorder(rows_, left, top - firstRow, width, height, tilePixels_);
    if (isTransparent(tilePixels_)) {
      picture->tiles.emplace_back();  // needs no place
      continue;
    }

    auto tile = newTile(width, height, mayGrow);
    if (!tile) {
      drop(picture);
      work_ = {};
      return false;
    }
    picture->tiles.push_back(*tile);
    upload(tile->page, tile->x - 1, tile->y - 1, tilePixels_);
  }

  bool isFinished = top + height == picture->height;
  if (isFinished) {
    hold(picture);
    work_ = {};
  }
  return true;
}

// ---- Finding room

// Takes a place for a tile of this size. Returns nothing if there is none and the atlas may not grow.
std::optional<Picture::Tile> Atlas::newTile(int width, int height, bool mayGrow) {
  Grid grid{.columns = std::min(cellSide / (width + 2), mostSlotsAcross),
            .rows = std::min(cellSide / (height + 2), mostSlotsAcross)};
  Cell* cell = findCell(grid, mayGrow);
  if (!cell) return {};

  int slot = std::countr_one(cell->taken);
  cell->grid = grid;
  cell->taken |= uint64_t{1} << slot;

  // The border of one pixel lies around this place.
  int x = cell->x + slot % grid.columns * (cellSide / grid.columns) + 1;
  int y = cell->y + slot / grid.columns * (cellSide / grid.rows) + 1;

  Vec2 pageSize{pageWidth, static_cast<float>(pageHeights_[static_cast<size_t>(cell->page)])};
  auto shareOfPage = [&](int x, int y) { return Vec2{static_cast<float>(x), static_cast<float>(y)} / pageSize; };
  return Picture::Tile{.page = cell->page,
                       .cell = static_cast<int>(cell - cells_.data()),
                       .slot = slot,
                       .x = x,
                       .y = y,
                       .from = shareOfPage(x, y),
                       .to = shareOfPage(x + width, y + height)};
}

// Returns a cell with room for a tile, or null if there is none and the atlas may not grow. To make room it drops
// pictures that this drawing hasn't needed so far.
Atlas::Cell* Atlas::findCell(Grid grid, bool mayGrow) {
  reserve();
  auto cellsInBudget = static_cast<size_t>(budget() / cellSide * cellsAcross);
  auto usualCells = std::span(cells_).first(cellsInBudget);

  // Pictures that the last drawing didn't need either go first.
  Cell* cell = findRoom(usualCells, grid);
  if (!cell) cell = makeRoom(usualCells, grid, drawing_ - 1);

  // Cells beyond the budget come this late so that they fall out of use again. But they come before the pictures of
  // the last drawing, since this drawing may still need those.
  if (!cell && mayGrow) cell = findRoom(cells_, grid);
  if (!cell) cell = makeRoom(usualCells, grid, drawing_);
  if (!mayGrow) return cell;

  while (!cell) {
    cell = findRoom(cells_, grid);
    if (!cell) openPage();
  }
  return cell;
}

// Returns a cell that already has tiles of this size and a free slot, or else an empty one, or null.
Atlas::Cell* Atlas::findRoom(std::span<Cell> cells, Grid grid) {
  bool sharesCells = grid.slots() > 1;
  if (sharesCells) {
    auto hasFreeSlot = [grid](const Cell& cell) {
      return cell.grid == grid && std::countr_one(cell.taken) < grid.slots();
    };
    auto shared = std::ranges::find_if(cells, hasFreeSlot);
    if (shared != cells.end()) return &*shared;
  }
  auto empty = std::ranges::find(cells, 0, &Cell::taken);
  return empty == cells.end() ? nullptr : &*empty;
}

// Drops pictures that haven't been used since this drawing, until one of these cells has room.
// Returns null if that doesn't help.
Atlas::Cell* Atlas::makeRoom(std::span<Cell> cells, Grid grid, unsigned drawing) {
  while (!held_.empty() && held_.front()->lastUse < drawing) {
    auto freedTiles = held_.front()->tiles;
    drop(held_.front());

    for (const auto& tile : freedTiles) {
      bool isAmongCells = tile.page >= 0 && static_cast<size_t>(tile.cell) < cells.size();
      if (!isAmongCells) continue;
      Cell* cell = findRoom(cells.subspan(static_cast<size_t>(tile.cell), 1), grid);
      if (cell) return cell;
    }
  }
  return nullptr;
}

void Atlas::hold(const PicturePtr& picture) {
  picture->isHeld = true;
  picture->lastUse = drawing_;
  picture->amongHeld = held_.insert(held_.end(), picture);
}

// Frees the picture's tiles. Takes a copy of the pointer, because the caller's may stand in held_.
void Atlas::drop(PicturePtr picture) {
  for (const auto& tile : picture->tiles) {
    if (tile.page < 0) continue;
    cells_[static_cast<size_t>(tile.cell)].taken &= ~(uint64_t{1} << tile.slot);
  }
  picture->tiles.clear();

  if (picture->isHeld) {
    picture->isHeld = false;
    held_.erase(picture->amongHeld);
  }
}
