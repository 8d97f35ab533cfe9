#include "engine/draw/atlas.h"

#include <numeric>

#include "engine/draw/screen.h"

namespace {
// Each picture and each tile has a border of one pixel, so that filtering finds the right colours beyond its edge.
constexpr int cellSide = Picture::tileSide + 2, cellsAcross = 16;
constexpr int shelvedSide = 1024, tiledSide = cellSide * cellsAcross;
constexpr float screensHeld[] = {2, 1, 4};                // by kind
constexpr int leastPages[] = {2, 3, 1};
constexpr unsigned sparsePause = 60;                      // drawings between two pages that are given up though in use

int sideOf(Atlas::Kind kind) { return kind == Atlas::tiles ? tiledSide : shelvedSide; }

Picture::Spot spotAt(int page, int side, int x, int y, int width, int height) {
  auto share = [side](int x, int y) { return Vec2{static_cast<float>(x), static_cast<float>(y)} / static_cast<float>(side); };
  return {page, x, y, share(x, y), share(x + width, y + height)};
}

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

Atlas& Atlas::current() {
  static auto* atlas = new Atlas;
  return *atlas;
}

float Atlas::screenScale() const { return heldScale_ > 0 ? heldScale_ : Screen::current().scale(); }

int Atlas::budget(Kind kind) {
  Vec2 screen = Screen::current().pixels();
  float pages = screen.x * screen.y * screensHeld[kind] / static_cast<float>(sideOf(kind) * sideOf(kind));
  return std::max(leastPages[kind], static_cast<int>(std::ceil(pages)));
}

int Atlas::pageCount(Kind kind) const {
  return static_cast<int>(std::ranges::count_if(pages_, [kind](const Page& page) { return page.side && page.kind == kind; }));
}

void Atlas::reserve() {
  for (Kind kind : {sprites, texts, tiles})
    while (pageCount(kind) < budget(kind)) openPage(kind);
}

void Atlas::clear() {
  for (auto& page : pages_)
    for (const auto& picture : page.pictures) picture->isHeld = false;
  for (const auto& picture : tiled_) dropTiles(*picture);
  if (work_.picture) dropTiles(*work_.picture);
  work_ = {};
  tiled_.clear();
  missing_.clear();
  expected_.clear();
  freeTiles_.clear();
  pages_.clear();
}

int Atlas::openPage(Kind kind) {
  int index = static_cast<int>(std::ranges::find(pages_, 0, &Page::side) - pages_.begin());
  if (index == pageCount()) pages_.emplace_back();
  page(index) = {.side = sideOf(kind), .kind = kind};
  if (kind != tiles) empty(index);
  else
    for (int cell = 0; cell < cellsAcross * cellsAcross; ++cell)
      freeTiles_.push_back({index, cell % cellsAcross * cellSide + 1, cell / cellsAcross * cellSide + 1});
  return index;
}

void Atlas::startDrawing() {
  ++drawing_;
  missing_.clear();
}

bool Atlas::use(const PicturePtr& picture) {
  picture->lastUse = drawing_;
  if (picture->isLarge()) {
    if (!picture->isHeld && !std::ranges::count(missing_, picture)) missing_.push_back(picture);
    return picture->isHeld;
  }
  if (!picture->isHeld && !shelve(picture, true)) return false;
  page(picture->spot.page).lastUse = drawing_;
  return true;
}

void Atlas::expect(const PicturePtr& picture) {
  if (picture->isHeld) use(picture);
  else if (!std::ranges::count(expected_, picture)) expected_.push_back(picture);
}

int Atlas::anyPage() {
  auto newest = std::ranges::max_element(pages_, {}, [](const Page& page) { return page.pictures.empty() ? 0 : page.lastUse + 1; });
  int index = newest == pages_.end() || newest->pictures.empty() ? openPage(sprites) : static_cast<int>(newest - pages_.begin());
  page(index).lastUse = drawing_;
  return index;
}

// Small pictures

bool Atlas::shelve(const PicturePtr& picture, bool mayGrow) {
  if (std::max(picture->width, picture->height) > shelvedSide - 6) return false;      // a letter that would fill the screen
  Kind kind = picture->isLetter ? texts : sprites;
  for (int i = 0; i < pageCount(); ++i)
    if (page(i).side && page(i).kind == kind && placeOn(i, picture)) return true;
  bool hasRoom = pageCount(kind) < budget(kind);
  auto* idle = hasRoom ? nullptr : idlePage(kind);
  if (!idle) return (hasRoom || mayGrow) && placeOn(openPage(kind), picture);
  int index = static_cast<int>(idle - pages_.data());
  empty(index);
  return placeOn(index, picture);
}

// Each goes to the shelf that wastes the least height.
bool Atlas::placeOn(int index, const PicturePtr& picture) {
  auto& page = this->page(index);
  int width = picture->width + 2, height = picture->height + 2;
  Page::Shelf* best = nullptr;
  for (auto& shelf : page.shelves) {
    bool fits = shelf.height >= height && page.side - shelf.filled >= width;
    if (fits && shelf.height <= height * 5 / 4 + 4 && (!best || shelf.height < best->height)) best = &shelf;
  }
  if (!best) {
    if (page.side - page.filled < height) return false;
    best = &page.shelves.emplace_back(Page::Shelf{page.filled, height, 0});
    page.filled += height;
  }
  picture->spot = spotAt(index, page.side, best->filled + 1, best->top + 1, picture->width, picture->height);
  picture->isHeld = true;
  best->filled += width;
  page.pictures.push_back(picture);
  return true;
}

void Atlas::empty(int index) {
  auto& page = this->page(index);
  for (const auto& picture : page.pictures) picture->isHeld = false;
  page = {.side = page.side, .kind = page.kind};
  auto white = std::make_shared<Picture>(2, 2, whitePainter);
  placeOn(index, white);
  page.white = (white->spot.from + white->spot.to) / 2;
}

// The one that was used longest ago, but none that this drawing or the one before has needed.
Atlas::Page* Atlas::idlePage(Kind kind) {
  Page* oldest = nullptr;
  for (auto& page : pages_)
    if (page.side && page.kind == kind && page.lastUse + 1 < drawing_ && (!oldest || page.lastUse < oldest->lastUse)) oldest = &page;
  return oldest;
}

// A few pictures that are always shown can hold many pages. They move, page by page; a full page would only come back as it is.
void Atlas::dropSparsePage(Kind kind) {
  nextSparseDrop_ = drawing_ + sparsePause;
  int sparsest = -1, fewest = shelvedSide * shelvedSide / 4;
  for (int i = 0; i < pageCount(); ++i) {
    if (!page(i).side || page(i).kind != kind) continue;
    int needed = 0;
    for (const auto& picture : page(i).pictures) needed += picture->lastUse + 1 >= drawing_ ? picture->width * picture->height : 0;
    bool isCrowded = page(i).filled > shelvedSide / 2;
    if (isCrowded && needed < fewest) fewest = needed, sparsest = i;
  }
  if (sparsest >= 0) empty(sparsest);
}

void Atlas::paintPlaced(const Upload& upload) {
  for (int i = 0; i < pageCount(); ++i)
    for (auto& page = this->page(i); page.painted < page.pictures.size();) {
      const auto& picture = *page.pictures[page.painted++];
      rows_.clear(picture.width, picture.height);
      picture.painter()(rows_, 0);
      cutOut(rows_, 0, 0, picture.width, picture.height, piece_);
      upload(i, picture.spot.x - 1, picture.spot.y - 1, piece_);
    }
}

// Large pictures

bool Atlas::isMissing() const {
  return std::ranges::any_of(missing_, [](const PicturePtr& picture) { return !picture->isHeld; });
}

bool Atlas::paintPiece(const Upload& upload) {
  while (!expected_.empty() && expected_.front()->isHeld) expected_.pop_front();
  auto missing = std::ranges::find(missing_, false, &Picture::isHeld);
  bool isNeeded = missing != missing_.end();
  if (!isNeeded && expected_.empty()) return false;
  bool goesOn = work_.picture && std::ranges::count(missing_, work_.picture);
  PicturePtr picture = goesOn ? work_.picture : isNeeded ? *missing : expected_.front();
  picture->lastUse = drawing_;
  bool hasRoom = picture->isLarge() ? paintRowOfTiles(picture, isNeeded, upload) : shelve(picture, false) && use(picture);
  if (!hasRoom) expected_.pop_front();
  paintPlaced(upload);
  ++piecesPainted_;
  return true;
}

bool Atlas::paintRowOfTiles(const PicturePtr& picture, bool mayGrow, const Upload& upload) {
  if (work_.picture != picture) {
    if (work_.picture) dropTiles(*work_.picture);
    work_ = {picture, picture->painter()};
  }
  int top = static_cast<int>(picture->tiles.size()) / picture->columns() * Picture::tileSide;
  int height = std::min(Picture::tileSide, picture->height - top);
  int first = std::max(top - 1, 0), end = std::min(top + height + 1, picture->height);      // with the borders
  rows_.clear(picture->width, end - first);
  work_.painter(rows_, first);
  for (int left = 0; left < picture->width; left += Picture::tileSide) {
    int width = std::min(Picture::tileSide, picture->width - left);
    cutOut(rows_, left, top - first, width, height, piece_);
    auto& tile = picture->tiles.emplace_back();
    if (isClear(piece_)) continue;
    auto cell = freeTile(mayGrow);
    if (!cell) {
      dropTiles(*std::exchange(work_, {}).picture);
      return false;
    }
    tile = spotAt(cell->page, tiledSide, cell->x, cell->y, width, height);
    upload(tile.page, tile.x - 1, tile.y - 1, piece_);
  }
  picture->isHeld = top + height == picture->height;
  if (picture->isHeld) tiled_.push_back(std::exchange(work_, {}).picture);
  return true;
}

// Those of the first page go first, so that a picture's tiles can be drawn from few pages.
std::optional<Picture::Spot> Atlas::freeTile(bool mayGrow) {
  while (freeTiles_.empty()) {
    auto oldest = std::ranges::min_element(tiled_, {}, &Picture::lastUse);
    bool isIdle = oldest != tiled_.end() && (*oldest)->lastUse < drawing_;
    if (pageCount(tiles) < budget(tiles) || (!isIdle && mayGrow)) {
      openPage(tiles);
    } else if (isIdle) {
      dropTiles(**oldest);
      tiled_.erase(oldest);
    } else {
      return {};
    }
  }
  std::iter_swap(std::ranges::min_element(freeTiles_, {}, &Picture::Spot::page), freeTiles_.end() - 1);
  auto cell = freeTiles_.back();
  freeTiles_.pop_back();
  return cell;
}

void Atlas::dropTiles(Picture& picture) {
  std::ranges::copy_if(picture.tiles, std::back_inserter(freeTiles_), [](const auto& tile) { return tile.page >= 0; });
  picture.tiles.clear();
  picture.isHeld = false;
}
