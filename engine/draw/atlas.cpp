#include "engine/draw/atlas.h"

#include <bit>
#include <numeric>

#include "engine/device/processor.h"
#include "engine/draw/screen.h"

namespace {
constexpr int tileSide = Picture::tileSide;
constexpr int mostSlotsAcross = 8;  // a cell has at most 8 x 8 slots, because Cell::taken has 64 bits
constexpr size_t smallPicturesInPiece = 24;
constexpr unsigned framesBetweenTidying = 64;
constexpr unsigned framesThatSmallTilesStay = 1000;

// The budget is the room that the atlas usually has.
constexpr float screensInBudget = 5.0f;  // the pictures of so many full screens have room
constexpr int leastRowsInBudget = 12;    // rows of cells; the least budget, for small screens

// The height of a page, in rows of cells.
constexpr int leastRowsOfPage = 1;  // of a page that is opened beyond the budget
constexpr int mostRowsOfPage = Atlas::cellsAcross;

constexpr int borders = 2;  // the width of a tile's borders together: one pixel on each side

// Returns the width or height of the tile that begins at `start`. The last one may be smaller than the others.
int tileSize(int start, int pictureSize) { return std::min(tileSide, pictureSize - start); }

// Copies a rectangle with a border of one pixel. At the edge of `source` the border repeats the outermost pixels.
void copyWithBorder(const Pixels& source, int left, int top, int width, int height, Pixels& result) {
  result.width = width + borders;
  result.height = height + borders;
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

// Copies a tile with its border to its page of the atlas. The border begins one pixel before the tile.
void uploadTile(const Picture::Tile& tile, const Pixels& pixelsWithBorder, const Atlas::Upload& upload) {
  upload(tile.page, tile.x - 1, tile.y - 1, pixelsWithBorder);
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

// Returns the scale for which pictures are painted. While the player drags the window's edge, this scale is frozen,
// so that the pictures aren't painted again in every frame.
float Atlas::screenScale() const {
  bool isFrozen = frozenScale_ > 0;
  return isFrozen ? frozenScale_ : Screen::current().scale();
}

// ---- Pages

// Returns the height in pixels that all pages together usually have. It is large enough for the pictures of several
// full screens.
int Atlas::budget() {
  Vec2 screen = Screen::current().pixels();
  float pixels = screen.x * screen.y * screensInBudget;
  int rows = static_cast<int>(std::ceil(pixels / (pageWidth * cellSide)));
  return std::max(rows, leastRowsInBudget) * cellSide;
}

int Atlas::height() const { return std::reduce(pageHeights_.begin(), pageHeights_.end()); }

bool Atlas::hasSparePages() const { return height() >= budget() + leastRowsOfPage * cellSide; }

void Atlas::openPermanentPages() {
  while (height() < budget()) openPage();
}

// Opens a page that is large enough to fill the budget, if possible. One large page is better than several small
// ones, because the graphics device can then draw the whole screen at once. If the budget is used up, the page is as
// small as possible.
void Atlas::openPage() {
  int rowsLeftInBudget = (budget() - height()) / cellSide;
  int rows = std::clamp(rowsLeftInBudget, leastRowsOfPage, mostRowsOfPage);

  int page = static_cast<int>(pageHeights_.size());
  for (int y = 0; y < rows; ++y)
    for (int x = 0; x < cellsAcross; ++x) cells_.push_back({.page = page, .x = x * cellSide, .y = y * cellSide});
  pageHeights_.push_back(rows * cellSide);
}

// Removes the last page if the last frame needed none of its pictures. Called only if there are more pages than the
// permanent ones.
void Atlas::removeSparePageIfUnused() {
  // picturesOn() only finds finished pictures. An unfinished one may have tiles on the page, too.
  bool hasUnfinishedPicture = work_.picture != nullptr;
  if (hasUnfinishedPicture) return;

  int lastPage = static_cast<int>(pageHeights_.size()) - 1;
  auto pictures = picturesOn(lastPage);
  unsigned lastFrame = frame_ - 1;
  auto wasNeeded = [lastFrame](const PicturePtr& picture) { return picture->lastUse >= lastFrame; };
  if (std::ranges::any_of(pictures, wasNeeded)) return;

  for (const auto& picture : pictures) drop(picture);
  std::erase_if(cells_, [lastPage](const Cell& cell) { return cell.page == lastPage; });
  pageHeights_.pop_back();
}

std::vector<PicturePtr> Atlas::picturesOn(int page) const {
  std::vector<PicturePtr> pictures;
  for (const auto& cell : cells_)
    if (cell.page == page) pictures.insert(pictures.end(), cell.pictures.begin(), cell.pictures.end());
  return pictures;
}

void Atlas::clear() {
  unsigned nextFrame = frame_ + 1;  // so that the pictures of the present frame are dropped, too
  for (auto& cell : cells_) dropPicturesIn(cell, /*keepUsedSince=*/nextFrame);
  if (work_.picture) drop(work_.picture);  // is painted only in part, so no cell lists it
  work_ = {};
  toPaintNow_.clear();
  toPaintLater_.clear();
  neededLarge_.clear();
  expected_.clear();
  cells_.clear();
  pageHeights_.clear();
}

// ---- While DrawList builds a frame

// Called before the pictures of a new frame are used.
void Atlas::startDrawing() {
  ++frame_;
  neededLarge_.clear();

  bool isTimeToTidy = frame_ % framesBetweenTidying == 0;
  if (isTimeToTidy && hasSparePages()) removeSparePageIfUnused();

  endPostponement();
}

// The player couldn't see the pictures in toPaintLater_ in the last frame (see postponePainting()). The new
// frame may show them, so they are painted together with its own pictures.
void Atlas::endPostponement() {
  toPaintNow_.insert(toPaintNow_.begin(), toPaintLater_.begin(), toPaintLater_.end());
  toPaintLater_.clear();

  // Some pictures may have been dropped from the atlas in the meantime.
  std::erase_if(toPaintNow_, [](const PicturePtr& picture) { return !picture->isInAtlas; });
}

// Drops all pictures that have a place in the atlas but aren't painted yet. If the next frame needs one of them,
// the picture gets a new place.
void Atlas::cancelDrawing() {
  for (const auto& picture : toPaintNow_) drop(picture);
  for (const auto& picture : toPaintLater_) drop(picture);
  toPaintNow_.clear();
  toPaintLater_.clear();
}

// Returns true if the picture can be drawn now. A small one only gets its room here, and paintPlaced() paints it
// before the frame is shown. A large one is painted bit by bit in the spare time of the next frames.
bool Atlas::use(const PicturePtr& picture) {
  if (picture->isInAtlas) {
    markAsUsed(picture);
    return true;
  }
  if (!picture->isLarge()) return place(picture, /*mayUseExtraPages=*/true);  // always finds room

  if (!std::ranges::count(neededLarge_, picture)) neededLarge_.push_back(picture);
  return false;
}

// Called when this frame needs a picture that is already in the atlas. Makes sure that the picture isn't dropped.
void Atlas::markAsUsed(const PicturePtr& picture) {
  paintIfPostponed(picture);
  if (picture->lastUse == frame_) return;

  picture->lastUse = frame_;
  for (const auto& tile : picture->tiles)
    if (!tile.isTransparent()) cellOf(tile).lastUse = frame_;
}

// If the picture is in toPaintLater_, moves it to toPaintNow_. This is necessary if a frame shows the same picture
// twice: behind a rectangle that fills the screen, and in front of this rectangle.
void Atlas::paintIfPostponed(const PicturePtr& picture) {
  bool wasPostponed = std::erase(toPaintLater_, picture) > 0;
  if (wasPostponed) toPaintNow_.push_back(picture);
}

void Atlas::expect(const PicturePtr& picture) {
  if (picture->isInAtlas) markAsUsed(picture);
  else if (!std::ranges::count(expected_, picture)) expected_.push_back(picture);
}

void Atlas::postponePainting() {
  toPaintLater_.insert(toPaintLater_.end(), toPaintNow_.begin(), toPaintNow_.end());
  toPaintNow_.clear();
}

const Picture& Atlas::white() {
  use(white_);
  return *white_;
}

bool Atlas::isMissingPictures() const {
  if (!toPaintLater_.empty()) return true;
  return std::ranges::any_of(neededLarge_, [](const PicturePtr& picture) { return !picture->isInAtlas; });
}

// ---- Painting

// Reserves room for the tiles of a small picture. paintPlaced() paints them later. Returns false if there is no room.
bool Atlas::place(const PicturePtr& picture, bool mayUseExtraPages) {
  for (int top = 0; top < picture->height; top += tileSide)
    for (int left = 0; left < picture->width; left += tileSide) {
      auto tile = newTile(tileSize(left, picture->width), tileSize(top, picture->height), mayUseExtraPages);
      if (!tile) {
        drop(picture);  // frees the tiles that it has got so far
        return false;
      }
      picture->tiles.push_back(*tile);
    }

  markAsInAtlas(picture);
  toPaintNow_.push_back(picture);
  return true;
}

void Atlas::paintPlaced(const Upload& upload) {
  // Some pictures may have been dropped from the atlas since they were placed.
  auto pictures = std::exchange(toPaintNow_, {});
  std::erase_if(pictures, [](const PicturePtr& picture) { return !picture->isInAtlas; });

  // All cores paint pictures. Only this thread uploads them, as soon as each one is ready.
  std::vector<Pixels> painted(pictures.size());
  auto paint = [&](size_t i) { painted[i] = pictures[i]->paint(); };
  auto uploadAndFree = [&](size_t i) {
    Pixels pixels = std::move(painted[i]);
    uploadTiles(*pictures[i], pixels, upload);
  };
  workTogether(pictures.size(), paint, uploadAndFree);
}

// Cuts a painted picture into its tiles and uploads them.
void Atlas::uploadTiles(const Picture& picture, const Pixels& pixels, const Upload& upload) {
  const auto* tile = picture.tiles.data();
  for (int top = 0; top < pixels.height; top += tileSide)
    for (int left = 0; left < pixels.width; left += tileSide) {
      copyWithBorder(pixels, left, top, tileSize(left, pixels.width), tileSize(top, pixels.height), tilePixels_);
      uploadTile(*tile, tilePixels_, upload);
      ++tile;
    }
}

// Paints some of the small pictures that are waiting. If there are none, paints a part of another picture. Returns
// false if nothing is left to paint, or if the open pages have no room for it and `mayOpenPage` is false. (A page
// is a texture.)
bool Atlas::paintPiece(const Upload& upload, bool mayOpenPage) {
  // The small pictures come first, because a frame has time for several of them.
  bool hasSmallPictures = !toPaintNow_.empty() || !toPaintLater_.empty();
  if (hasSmallPictures) {
    fillToPaintNow();
    paintPlaced(upload);  // paints all pictures in toPaintNow_
  } else {
    bool hasPainted = paintNeededOrExpected(upload, mayOpenPage);
    if (!hasPainted) return false;
  }

  ++piecesPainted_;
  return true;
}

// Moves pictures from toPaintLater_ to toPaintNow_ until there are enough for one call of paintPlaced().
void Atlas::fillToPaintNow() {
  while (!toPaintLater_.empty() && toPaintNow_.size() < smallPicturesInPiece) {
    toPaintNow_.push_back(toPaintLater_.back());
    toPaintLater_.pop_back();
  }
}

// Paints a part of a large picture that the last frame needed. If all of these are painted, paints a part of a
// picture that a later frame may need. Returns false if no picture is left, or if there is no room for the one that
// the last frame needed.
bool Atlas::paintNeededOrExpected(const Upload& upload, bool mayOpenPage) {
  removeFinishedFromExpected();

  PicturePtr needed = nextNeeded();
  if (needed) return continueNeeded(needed, upload, mayOpenPage);
  if (expected_.empty()) return false;

  continueExpected(upload);
  return true;  // even if that picture had no room, because the next call can paint another one
}

void Atlas::removeFinishedFromExpected() {
  while (!expected_.empty() && expected_.front()->isInAtlas) expected_.pop_front();
}

// Paints the next row of tiles of a picture that the last frame needed. Returns false if the open pages have no
// room for it and `mayOpenPage` is false.
bool Atlas::continueNeeded(const PicturePtr& needed, const Upload& upload, bool mayOpenPage) {
  bool hasRoom = mayOpenPage || hasRoomForRowOf(*needed);
  if (hasRoom) paintRowOfTiles(needed, /*mayUseExtraPages=*/true, upload);
  return hasRoom;
}

// Returns whether the open pages have room for one more row of the picture's tiles. The tiles can lie in any
// cells, even on different pages. The pictures that this frame doesn't need can make room.
bool Atlas::hasRoomForRowOf(const Picture& picture) const {
  auto canBeTaken = [this](const Cell& cell) {
    bool isEmpty = cell.taken == 0;
    bool isUnused = !cell.pictures.empty() && cell.lastUse < frame_;
    return isEmpty || isUnused;
  };
  return std::ranges::count_if(cells_, canBeTaken) >= picture.columns();
}

// Paints a part of the first picture in expected_, which a later frame may need: one row of tiles if it is large,
// or the whole picture if it is small. When it is finished, removeFinishedFromExpected() removes it from the list.
void Atlas::continueExpected(const Upload& upload) {
  PicturePtr expected = expected_.front();
  bool hasRoom;
  if (expected->isLarge()) {
    hasRoom = paintRowOfTiles(expected, /*mayUseExtraPages=*/false, upload);
  } else {
    hasRoom = place(expected, /*mayUseExtraPages=*/false);  // finds a place in the atlas
    if (hasRoom) paintPlaced(upload);
  }

  // Painting in advance isn't worth an extra page. So if there is no room, give up this picture. It is painted when
  // a frame needs it.
  if (!hasRoom) expected_.pop_front();
}

// Returns the next large picture that the last frame needed, or null if all are painted. A picture that is
// already painted in part comes first.
PicturePtr Atlas::nextNeeded() const {
  bool isWorkNeeded = work_.picture && std::ranges::count(neededLarge_, work_.picture);
  if (isWorkNeeded) return work_.picture;

  auto unfinished = std::ranges::find(neededLarge_, false, &Picture::isInAtlas);
  return unfinished == neededLarge_.end() ? nullptr : *unfinished;
}

// Begins to paint a large picture. Only one picture can be unfinished, so this drops the tiles of another one.
void Atlas::startWork(const PicturePtr& picture) {
  if (work_.picture) drop(work_.picture);
  work_ = {picture, picture->createPainter()};
}

// Paints the next row of tiles of a large picture. work_ remembers the picture until all of its rows are painted.
// Returns false if there is no room.
bool Atlas::paintRowOfTiles(const PicturePtr& picture, bool mayUseExtraPages, const Upload& upload) {
  if (work_.picture != picture) startWork(picture);

  bool hasRoom = addRowOfTiles(*picture, mayUseExtraPages, upload);
  if (!hasRoom) {
    drop(picture);
    work_ = {};
    return false;
  }

  bool isFinished = std::ssize(picture->tiles) == picture->columns() * picture->rows();
  if (isFinished) {
    markAsInAtlas(picture);
    work_ = {};
  }
  return true;
}

// Paints and uploads the next row of the picture's tiles. Returns false if there is no room.
bool Atlas::addRowOfTiles(Picture& picture, bool mayUseExtraPages, const Upload& upload) {
  int finishedRows = static_cast<int>(picture.tiles.size()) / picture.columns();
  int top = finishedRows * tileSide;
  int height = tileSize(top, picture.height);

  // Paint all tiles of the row together, as one strip. Each tile gets a border, which shows the pixels around the
  // tile. So the strip also has the line of pixels above the row and the one below it, if the picture has them.
  int stripTop = std::max(top - 1, 0);
  int stripBottom = std::min(top + height + 1, picture.height);
  strip_.clear(picture.width, stripBottom - stripTop);
  work_.painter(strip_, stripTop);

  // Cut the strip into tiles.
  int topInStrip = top - stripTop;
  for (int left = 0; left < picture.width; left += tileSide) {
    copyWithBorder(strip_, left, topInStrip, tileSize(left, picture.width), height, tilePixels_);
    bool hasRoom = addTile(picture, tilePixels_, mayUseExtraPages, upload);
    if (!hasRoom) return false;  // the caller then drops all tiles of the picture
  }
  return true;
}

// Adds the next tile to the picture, and uploads its pixels. Returns false if there is no room.
bool Atlas::addTile(Picture& picture, const Pixels& pixelsWithBorder, bool mayUseExtraPages, const Upload& upload) {
  if (isTransparent(pixelsWithBorder)) {
    picture.tiles.emplace_back();  // a transparent tile needs no room in the atlas
    return true;
  }

  auto tile = newTile(pixelsWithBorder.width - borders, pixelsWithBorder.height - borders, mayUseExtraPages);
  if (!tile) return false;

  picture.tiles.push_back(*tile);
  uploadTile(*tile, pixelsWithBorder, upload);
  return true;
}

// ---- Finding room

// Slot 0 is the lowest bit of `taken`. If only the slots 0 and 1 are taken, the two lowest bits are 1, and the result
// is 2.
int Atlas::Cell::firstFreeSlot() const { return std::countr_one(taken); }

bool Atlas::Cell::hasFreeSlotFor(Grid tiles) const { return grid == tiles && firstFreeSlot() < tiles.slots(); }

// Reserves room for a tile of this size. Returns nothing if there is no room, which can only happen without
// `mayUseExtraPages`.
std::optional<Picture::Tile> Atlas::newTile(int width, int height, bool mayUseExtraPages) {
  // Calculate how many tiles of this size fit into a cell beside each other, and how many below each other.
  Grid grid{.columns = std::min(cellSide / (width + borders), mostSlotsAcross),
            .rows = std::min(cellSide / (height + borders), mostSlotsAcross)};
  Cell* cell = findCell(grid, mayUseExtraPages);
  if (!cell) return {};

  int slot = cell->firstFreeSlot();
  cell->grid = grid;
  cell->taken |= uint64_t{1} << slot;
  return tileIn(*cell, slot, width, height);
}

// Describes a tile of this size that lies in a slot of a cell.
Picture::Tile Atlas::tileIn(const Cell& cell, int slot, int width, int height) const {
  // The slots are counted row by row. With 4 columns, slot 5 is the second one in the second row.
  const Grid& grid = cell.grid;
  int column = slot % grid.columns;
  int row = slot / grid.columns;
  int slotWidth = cellSide / grid.columns;
  int slotHeight = cellSide / grid.rows;

  constexpr int border = 1;
  int x = cell.x + column * slotWidth + border;
  int y = cell.y + row * slotHeight + border;

  Vec2 pageSize{pageWidth, static_cast<float>(pageHeights_[static_cast<size_t>(cell.page)])};
  auto shareOfPage = [&](int x, int y) { return Vec2{static_cast<float>(x), static_cast<float>(y)} / pageSize; };
  return {.page = cell.page,
          .cell = static_cast<int>(&cell - cells_.data()),
          .slot = slot,
          .x = x,
          .y = y,
          .from = shareOfPage(x, y),
          .to = shareOfPage(x + width, y + height)};
}

// Returns a cell with room for a tile. To make room, drops pictures that this frame hasn't needed so far, or
// opens a new page. If `mayUseExtraPages` is false, tries only the permanent pages, and returns null if they have
// no room. This is for pictures that are painted in advance, which aren't worth an extra page.
Atlas::Cell* Atlas::findCell(Grid grid, bool mayUseExtraPages) {
  openPermanentPages();

  // First keep the pictures of the last frame, because this frame probably needs the same ones.
  unsigned lastFrame = frame_ - 1;
  Cell* cell = findOrMakeRoom(permanentCells(), grid, /*keepUsedSince=*/lastFrame);
  if (cell) return cell;

  // Use the extra pages only if the permanent ones are full, so that the extra ones are soon unused and can be
  // removed.
  if (mayUseExtraPages) {
    cell = findOrMakeRoom(extraCells(), grid, /*keepUsedSince=*/lastFrame);
    if (cell) return cell;
  }

  // If that gives no room, keep only the pictures that this frame has used already.
  unsigned thisFrame = frame_;
  cell = findOrMakeRoom(permanentCells(), grid, /*keepUsedSince=*/thisFrame);
  if (cell) return cell;

  if (!mayUseExtraPages) return nullptr;
  return clearUnusedOrOpenPage(grid);  // makes room on the extra pages in the same way, or opens another one
}

// The permanent pages are always open. Together, they are as high as budget(). Their cells come first in cells_.
// The extra pages are opened only if a single frame needs more room.
size_t Atlas::permanentCellCount() const {
  int rowsOfCells = budget() / cellSide;
  return static_cast<size_t>(rowsOfCells * cellsAcross);
}

std::span<Atlas::Cell> Atlas::permanentCells() { return std::span(cells_).first(permanentCellCount()); }

std::span<Atlas::Cell> Atlas::extraCells() { return std::span(cells_).subspan(permanentCellCount()); }

// Returns a cell that has room for one more tile, or null. `grid` tells how many tiles of this size fit into a cell.
Atlas::Cell* Atlas::findRoom(std::span<Cell> cells, Grid grid) {
  // Small tiles share a cell with others of the same size, so that empty cells remain for large ones.
  bool isSmallTile = grid.slots() > 1;
  if (isSmallTile) {
    auto shared = std::ranges::find_if(cells, [grid](const Cell& cell) { return cell.hasFreeSlotFor(grid); });
    if (shared != cells.end()) return &*shared;
  }
  auto empty = std::ranges::find(cells, 0, &Cell::taken);
  return empty == cells.end() ? nullptr : &*empty;
}

// Returns a cell that has room for one more tile. If there is none, empties cells until one has room. The pictures
// that have been used since the frame `keepUsedSince` stay. Returns null if the others aren't enough.
//
// Cells are emptied as a whole, because a cell can hold many small pictures, such as letters. If old letters were
// dropped one by one, hundreds could be dropped from different cells, and still no cell would have room for a large
// tile.
Atlas::Cell* Atlas::findOrMakeRoom(std::span<Cell> cells, Grid grid, unsigned keepUsedSince) {
  if (Cell* cell = findRoom(cells, grid)) return cell;

  while (Cell* cell = nextToEmpty(cells, keepUsedSince)) {
    dropPicturesIn(*cell, keepUsedSince);  // drops them all, so nextToEmpty() won't return this cell again

    // The cell may still hold a tile of a picture that is only painted in part, because such pictures are never
    // dropped here. If this tile leaves no room, try the next cell.
    bool isEmpty = cell->taken == 0;
    if (isEmpty || cell->hasFreeSlotFor(grid)) return cell;
  }
  return nullptr;
}

// Drops all pictures in the atlas that the present frame hasn't needed so far. If no cell has room even then, opens
// new pages until one has.
Atlas::Cell* Atlas::clearUnusedOrOpenPage(Grid grid) {
  for (auto& cell : cells_) dropPicturesIn(cell, /*keepUsedSince=*/frame_);
  while (true) {
    if (Cell* cell = findRoom(cells_, grid)) return cell;
    openPage();
  }
}

// Returns the cell whose pictures will be missed the least. Skips the cells that have been used since the frame
// `keepUsedSince`. Returns null if no other cell holds a picture.
Atlas::Cell* Atlas::nextToEmpty(std::span<Cell> cells, unsigned keepUsedSince) {
  // Keep small tiles for some more frames. If a small tile is needed again, the frame can't be shown until
  // the tile is painted. A large picture causes no delay, because it may be coarse at first.
  auto staysUntil = [](const Cell& cell) {
    bool hasSmallTiles = cell.grid.slots() > 1;  // a large tile needs the whole cell
    return cell.lastUse + (hasSmallTiles ? framesThatSmallTilesStay : 0);
  };

  Cell* leastNeeded = nullptr;
  for (auto& cell : cells) {
    bool mayBeEmptied = !cell.pictures.empty() && cell.lastUse < keepUsedSince;
    if (!mayBeEmptied) continue;

    bool isNeededLess = !leastNeeded || staysUntil(cell) < staysUntil(*leastNeeded);
    if (isNeededLess) leastNeeded = &cell;
  }
  return leastNeeded;
}

// Call this when the picture has got all of its tiles. It can then be drawn until it is dropped.
void Atlas::markAsInAtlas(const PicturePtr& picture) {
  picture->isInAtlas = true;
  picture->lastUse = frame_;
  for (const auto& tile : picture->tiles) {
    if (tile.isTransparent()) continue;
    Cell& cell = cellOf(tile);
    cell.lastUse = frame_;
    cell.pictures.push_back(picture);
  }
}

// Drops the pictures in a cell, except those that have been used since the frame `keepUsedSince`.
void Atlas::dropPicturesIn(Cell& cell, unsigned keepUsedSince) {
  auto pictures = cell.pictures;  // a copy, because drop() changes the cell's own list
  for (const auto& picture : pictures)
    if (picture->lastUse < keepUsedSince) drop(picture);
}

// Frees the places of the picture's tiles. If the picture is needed again, it must be painted again.
void Atlas::drop(const PicturePtr& picture) {
  for (const auto& tile : picture->tiles) {
    if (tile.isTransparent()) continue;
    Cell& cell = cellOf(tile);
    uint64_t slotBit = uint64_t{1} << tile.slot;
    cell.taken &= ~slotBit;
    std::erase(cell.pictures, picture);
  }
  picture->tiles.clear();
  picture->isInAtlas = false;
}
