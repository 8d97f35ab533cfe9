#include "engine/draw/atlas.h"

#include <bit>
#include <numeric>
#include <span>

#include "engine/device/processor.h"
#include "engine/draw/screen.h"

namespace {
constexpr int tileSide = Picture::tileSide;
constexpr int mostSlotsAcross = 8;
constexpr size_t smallInPiece = 24;
constexpr unsigned drawingsBetweenTidying = 64;
constexpr float screensHeld = 5.25;
constexpr int leastRows = 12, mostRows = Atlas::cellsAcross, rowsBeyondBudget = 1;      // of cells

// The width or height of a picture's tile that starts there.
int sideFrom(int start, int whole) { return std::min(tileSide, whole - start); }

// Copies a rectangle and its border. Where that lies outside, the edge is repeated.
void cutOut(const Pixels& whole, int left, int top, int width, int height, Pixels& piece) {
  piece.width = width + 2, piece.height = height + 2;
  piece.colors.resize(static_cast<size_t>(piece.width * piece.height));
  for (int y = 0; y < piece.height; ++y) {
    const auto* from = whole.row(std::clamp(top + y - 1, 0, whole.height - 1));
    auto* to = piece.row(y);
    to[0] = from[std::max(left - 1, 0)];
    std::copy_n(from + left, width, to + 1);
    to[width + 1] = from[std::min(left + width, whole.width - 1)];
  }
}

bool isClear(const Pixels& pixels) {
  for (int y = 0; y < pixels.height; ++y)
    if (std::reduce(pixels.row(y), pixels.row(y + 1), 0u, std::bit_or())) return false;
  return true;
}

Picture::Painter whitePainter() {
  return [](Pixels& rows, int) { std::ranges::fill(rows.colors, ~0u); };
}
}  // namespace

Atlas::Atlas() : white_(std::make_shared<Picture>(1, 1, whitePainter)) {}

Atlas& Atlas::current() {
  static auto* atlas = new Atlas;
  return *atlas;
}

float Atlas::screenScale() const { return heldScale_ > 0 ? heldScale_ : Screen::current().scale(); }

int Atlas::budget() {
  Vec2 screen = Screen::current().pixels();
  int rows = static_cast<int>(std::ceil(screen.x * screen.y * screensHeld / (pageWidth * cellSide)));
  return std::max(rows, leastRows) * cellSide;
}

int Atlas::height() const { return std::reduce(pageHeights_.begin(), pageHeights_.end()); }

// The budget's last page may reach a little beyond it.
bool Atlas::hasSparePages() const { return height() >= budget() + rowsBeyondBudget * cellSide; }

void Atlas::reserve() {
  while (height() < budget()) openPage();
}

// One page for all lets the device draw a whole screen at one go.
void Atlas::openPage() {
  int rows = std::clamp((budget() - height()) / cellSide, rowsBeyondBudget, mostRows);
  for (int i = 0; i < rows * cellsAcross; ++i)
    cells_.push_back({.page = static_cast<int>(pageHeights_.size()),
                      .x = i % cellsAcross * cellSide,
                      .y = i / cellsAcross * cellSide});
  pageHeights_.push_back(rows * cellSide);
}

// Unless the last drawing has needed it.
void Atlas::closeLastPage() {
  int last = static_cast<int>(pageHeights_.size()) - 1;
  std::vector<PicturePtr> onIt;
  std::ranges::copy_if(held_, std::back_inserter(onIt), [last](const PicturePtr& picture) {
    return std::ranges::count(picture->tiles, last, &Picture::Tile::page) > 0;
  });
  if (work_.picture ||
      std::ranges::any_of(onIt, [this](const PicturePtr& picture) { return picture->lastUse + 1 >= drawing_; }))
    return;
  for (const auto& picture : onIt) drop(picture);
  std::erase_if(cells_, [last](const Cell& cell) { return cell.page == last; });
  pageHeights_.pop_back();
}

void Atlas::clear() {
  while (!held_.empty()) drop(held_.front());
  if (work_.picture) drop(std::exchange(work_, {}).picture);
  placed_.clear();
  covered_.clear();
  missing_.clear();
  expected_.clear();
  cells_.clear();
  pageHeights_.clear();
}

void Atlas::startDrawing() {
  if (++drawing_ % drawingsBetweenTidying == 0 && hasSparePages()) closeLastPage();
  missing_.clear();
  cover();
  placed_.swap(covered_);
  std::erase_if(placed_, [](const PicturePtr& picture) { return !picture->isHeld; });      // where nobody paints
}

bool Atlas::use(const PicturePtr& picture) {
  if (!picture->isHeld && !picture->isLarge()) return place(picture, true);
  if (std::erase(covered_, picture)) placed_.push_back(picture);
  if (std::exchange(picture->lastUse, drawing_) != drawing_ && picture->isHeld)
    held_.splice(held_.end(), held_, picture->amongHeld);
  if (!picture->isHeld && !std::ranges::count(missing_, picture)) missing_.push_back(picture);
  return picture->isHeld;
}

void Atlas::expect(const PicturePtr& picture) {
  if (picture->isHeld) use(picture);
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
  return !covered_.empty() || std::ranges::any_of(missing_, [](const PicturePtr& picture) { return !picture->isHeld; });
}

bool Atlas::place(const PicturePtr& picture, bool mayGrow) {
  for (int top = 0; top < picture->height; top += tileSide)
    for (int left = 0; left < picture->width; left += tileSide) {
      auto tile = newTile(sideFrom(left, picture->width), sideFrom(top, picture->height), mayGrow);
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
  std::vector<Pixels> painted(pictures.size());
  auto paint = [&](size_t i) { painted[i] = pictures[i]->paint(); };
  workTogether(pictures.size(), paint, [&](size_t i) {
    auto pixels = std::move(painted[i]);
    const auto* tile = pictures[i]->tiles.data();
    for (int top = 0; top < pixels.height; top += tileSide)
      for (int left = 0; left < pixels.width; left += tileSide, ++tile) {
        cutOut(pixels, left, top, sideFrom(left, pixels.width), sideFrom(top, pixels.height), piece_);
        upload(tile->page, tile->x - 1, tile->y - 1, piece_);
      }
  });
}

bool Atlas::paintPiece(const Upload& upload) {
  for (; !covered_.empty() && placed_.size() < smallInPiece; covered_.pop_back()) placed_.push_back(covered_.back());
  if (placed_.empty() && !beginPiece(upload)) return false;
  paintPlaced(upload);
  ++piecesPainted_;
  return true;
}

// What the last drawing has missed comes before what is expected.
bool Atlas::beginPiece(const Upload& upload) {
  while (!expected_.empty() && expected_.front()->isHeld) expected_.pop_front();
  auto missing = std::ranges::find(missing_, false, &Picture::isHeld);
  bool isNeeded = missing != missing_.end();
  if (!isNeeded && expected_.empty()) return false;
  bool goesOn = work_.picture && std::ranges::count(missing_, work_.picture);
  PicturePtr picture = goesOn ? work_.picture : isNeeded ? *missing : expected_.front();
  bool hasRoom = picture->isLarge() ? paintRowOfTiles(picture, isNeeded, upload) : place(picture, false);
  if (!hasRoom) expected_.pop_front();
  return true;
}

bool Atlas::paintRowOfTiles(const PicturePtr& picture, bool mayGrow, const Upload& upload) {
  if (work_.picture != picture) {
    if (work_.picture) drop(work_.picture);
    work_ = {picture, picture->painter()};
  }
  int top = static_cast<int>(picture->tiles.size()) / picture->columns() * tileSide,
      height = sideFrom(top, picture->height);
  int first = std::max(top - 1, 0), end = std::min(top + height + 1, picture->height);      // with the borders
  rows_.clear(picture->width, end - first);
  work_.painter(rows_, first);
  for (int left = 0; left < picture->width; left += tileSide) {
    int width = sideFrom(left, picture->width);
    cutOut(rows_, left, top - first, width, height, piece_);
    auto tile = isClear(piece_) ? Picture::Tile() : newTile(width, height, mayGrow);
    if (!tile) {
      drop(std::exchange(work_, {}).picture);
      return false;
    }
    picture->tiles.push_back(*tile);
    if (tile->page >= 0) upload(tile->page, tile->x - 1, tile->y - 1, piece_);
  }
  if (top + height == picture->height) hold(std::exchange(work_, {}).picture);
  return true;
}

// A free slot of its size, or else an empty cell; for those, pictures go that this drawing hasn't needed. What lies
// beyond the budget comes late, so that it falls out of use again; but before what the last drawing has shown, since
// this one may just not have come to that yet.
std::optional<Picture::Tile> Atlas::newTile(int width, int height, bool mayGrow) {
  int columns = std::min(cellSide / (width + 2), mostSlotsAcross),
      rows = std::min(cellSide / (height + 2), mostSlotsAcross);
  auto hasSlot = [&](const Cell& cell) {
    return cell.columns == columns && cell.rows == rows && std::countr_one(cell.taken) < columns * rows;
  };
  auto findAmong = [&](std::span<Cell> cells) -> Cell* {
    auto cell = columns * rows > 1 ? std::ranges::find_if(cells, hasSlot) : cells.end();
    if (cell == cells.end()) cell = std::ranges::find(cells, 0, &Cell::taken);
    return cell == cells.end() ? nullptr : &*cell;
  };
  reserve();
  auto usual = std::span(cells_).first(static_cast<size_t>(budget() / cellSide * cellsAcross));
  auto* cell = findAmong(usual);
  auto dropUsedBefore = [&](unsigned drawing) {
    while (!cell && !held_.empty() && held_.front()->lastUse < drawing) {
      auto freed = held_.front()->tiles;
      drop(held_.front());
      for (const auto& tile : freed)
        if (!cell && tile.page >= 0 && static_cast<size_t>(tile.cell) < usual.size())
          cell = findAmong(usual.subspan(static_cast<size_t>(tile.cell), 1));
    }
  };
  dropUsedBefore(drawing_ - 1);
  if (!cell && mayGrow) cell = findAmong(cells_);
  dropUsedBefore(drawing_);
  if (!cell && !mayGrow) return {};
  while (!cell && !(cell = findAmong(cells_))) openPage();
  int index = static_cast<int>(cell - cells_.data()), slot = std::countr_one(cell->taken);
  cell->columns = columns, cell->rows = rows;
  cell->taken |= uint64_t{1} << slot;
  int x = cell->x + slot % columns * (cellSide / columns) + 1, y = cell->y + slot / columns * (cellSide / rows) + 1;
  Vec2 page{pageWidth, static_cast<float>(pageHeights_[static_cast<size_t>(cell->page)])};
  auto share = [page](int x, int y) { return Vec2{static_cast<float>(x), static_cast<float>(y)} / page; };
  return Picture::Tile{cell->page, index, slot, x, y, share(x, y), share(x + width, y + height)};
}

void Atlas::hold(const PicturePtr& picture) {
  picture->isHeld = true;
  picture->lastUse = drawing_;
  picture->amongHeld = held_.insert(held_.end(), picture);
}

void Atlas::drop(PicturePtr picture) {
  for (const auto& tile : std::exchange(picture->tiles, {}))
    if (tile.page >= 0) cells_[static_cast<size_t>(tile.cell)].taken &= ~(uint64_t{1} << tile.slot);
  if (std::exchange(picture->isHeld, false)) held_.erase(picture->amongHeld);
}
