#include "engine/draw/atlas.h"

#include "engine/core/clock.h"
#include "engine/draw/screen.h"

namespace {
constexpr int pageSize = 1024;
constexpr int largestShared = 510;                        // larger pictures get pages of their own
constexpr size_t textBudget = 4u << 20;                   // pixels
constexpr size_t screensOfSprites = 12, leastSpriteBudget = 8u << 20;
// What has rested so long is kept only within a part of the budget.
constexpr double restSeconds = 30;
constexpr size_t restingPart = 5;
constexpr unsigned sparsePause = 60;                      // drawings between two pages that are given up though in use
constexpr double idleSeconds = 1;                         // after which a page may have to make way for a new one
constexpr size_t mostOversize = 3;

Pixels paintWhite() {
  Pixels white(2, 2);
  std::fill(white.colors.begin(), white.colors.end(), ~0u);
  return white;
}
}  // namespace

Atlas& Atlas::current() {
  static auto* atlas = new Atlas;
  return *atlas;
}

void Atlas::use(const PicturePtr& picture) {
  picture->lastUse = drawing_;
  if (picture->page >= 0) return touch(page(picture->page));
  int index = -1;
  Kind kind = picture->isLetter ? texts : sprites;
  if (std::max(picture->width, picture->height) > largestShared) {
    index = openPage(picture->width, picture->height, kind, true);
    place(page(index), *picture);
  } else {
    for (size_t i = 0; i < pages_.size() && index < 0; ++i)
      if (pages_[i].width && pages_[i].kind == kind && !pages_[i].single && place(pages_[i], *picture)) index = static_cast<int>(i);
    if (index < 0) {
      index = openPage(pageSize, pageSize, kind, false);
      place(page(index), *picture);
    }
  }
  auto& found = page(index);
  picture->page = index;
  picture->from = {static_cast<float>(picture->x) / static_cast<float>(found.width),
                   static_cast<float>(picture->y) / static_cast<float>(found.height)};
  picture->to = {static_cast<float>(picture->x + picture->width) / static_cast<float>(found.width),
                 static_cast<float>(picture->y + picture->height) / static_cast<float>(found.height)};
  found.pictures.push_back(picture);
  touch(found);
}

void Atlas::touch(Page& page) const {
  page.lastUse = drawing_;
  page.usedAt = gameClock.real;
}

// Pictures stand in rows; each goes to the row that wastes the least height.
bool Atlas::place(Page& page, Picture& picture) {
  int border = page.border(), width = picture.width + 2 * border, height = picture.height + 2 * border;
  Page::Shelf* best = nullptr;
  for (auto& shelf : page.shelves) {
    bool fits = shelf.height >= height && page.width - shelf.filled >= width;
    if (fits && shelf.height <= height * 5 / 4 + 4 && (!best || shelf.height < best->height)) best = &shelf;
  }
  if (!best) {
    if (page.height - page.filled < height || page.width < width) return false;
    best = &page.shelves.emplace_back(Page::Shelf{page.filled, height, 0});
    page.filled += height;
  }
  picture.x = best->filled + border;
  picture.y = best->top + border;
  best->filled += width;
  return true;
}

int Atlas::openPage(int width, int height, Kind kind, bool single) {
  size_t most = budget(kind) - std::min(budget(kind), static_cast<size_t>(width) * static_cast<size_t>(height));
  if (auto* idle = pixels(kind) > most ? idlePageFor(width, height, kind, single) : nullptr) {
    width = idle->width, height = idle->height;
    empty(*idle);
  } else {
    shrink(kind, most, 0);
  }
  size_t index = 0;
  while (index < pages_.size() && pages_[index].width) ++index;
  if (index == pages_.size()) pages_.emplace_back();
  auto& page = pages_[index];
  page.width = width;
  page.height = height;
  page.kind = kind;
  page.single = single;
  touch(page);
  if (!single) {
    auto white = std::make_shared<Picture>(2, 2, paintWhite);
    place(page, *white);
    white->page = static_cast<int>(index);
    page.white = {static_cast<float>(white->x + 1) / static_cast<float>(width),
                  static_cast<float>(white->y + 1) / static_cast<float>(height)};
    page.pictures.push_back(white);
  }
  return static_cast<int>(index);
}

// A page that hands its texture on. That costs less than a new one, even if its pictures have to be painted again later.
Atlas::Page* Atlas::idlePageFor(int width, int height, Kind kind, bool single) {
  size_t most = static_cast<size_t>(width) * static_cast<size_t>(height) * (single ? mostOversize : 1);
  Page* oldest = nullptr;
  for (auto& page : pages_) {
    bool fits = page.kind == kind && page.width >= width && page.height >= height && page.pixels() <= most;
    bool isIdle = page.lastUse + 1 < drawing_ && gameClock.real - page.usedAt > idleSeconds;
    if (fits && isIdle && (!oldest || page.lastUse < oldest->lastUse)) oldest = &page;
  }
  return oldest;
}

int Atlas::anyPage() {
  for (size_t i = 0; i < pages_.size(); ++i)
    if (pages_[i].width && !pages_[i].single) {
      touch(pages_[i]);
      return static_cast<int>(i);
    }
  return openPage(pageSize, pageSize, sprites, false);
}

void Atlas::empty(Page& page) {
  for (const auto& picture : page.pictures) picture->page = -1;
  page = {.version = page.version + 1};
}

size_t Atlas::budget(Kind kind) {
  Vec2 screen = Screen::current().pixels();
  return kind == texts ? textBudget : std::max(leastSpriteBudget, static_cast<size_t>(screen.x * screen.y) * screensOfSprites);
}

size_t Atlas::pixels(Kind kind) const {
  size_t pixels = 0;
  for (const auto& page : pages_) pixels += page.kind == kind ? page.pixels() : 0;
  return pixels;
}

float Atlas::screenScale() const { return heldScale_ > 0 ? heldScale_ : Screen::current().scale(); }

void Atlas::startDrawing() {
  ++drawing_;
  for (Kind kind : {sprites, texts}) {
    shrink(kind, budget(kind) / restingPart, restSeconds);
    shrink(kind, budget(kind), 0);
    if (pixels(kind) > budget(kind) && drawing_ >= nextSparseDrop_) dropSparsePage(kind);
  }
}

// Gives up the pages that were used longest ago, but none that this drawing or the one before has needed.
void Atlas::shrink(Kind kind, size_t most, double restedSeconds) {
  while (pixels(kind) > most) {
    Page* oldest = nullptr;
    for (auto& page : pages_)
      if (page.width && page.kind == kind && (!oldest || page.lastUse < oldest->lastUse)) oldest = &page;
    if (oldest->lastUse + 1 >= drawing_ || (restedSeconds > 0 && gameClock.real - oldest->usedAt < restedSeconds)) return;
    empty(*oldest);
  }
}

// A few pictures that are always shown can hold many pages. They move, page by page; a full page would only come back as it is.
void Atlas::dropSparsePage(Kind kind) {
  nextSparseDrop_ = drawing_ + sparsePause;
  Page* sparsest = nullptr;
  int fewest = pageSize * pageSize / 4;
  for (auto& page : pages_) {
    if (!page.width || page.kind != kind || page.single) continue;
    int needed = 0;
    for (const auto& picture : page.pictures) needed += picture->lastUse + 1 >= drawing_ ? picture->width * picture->height : 0;
    bool isCrowded = page.filled > pageSize / 2;
    if (isCrowded && needed < fewest) fewest = needed, sparsest = &page;
  }
  if (sparsest) empty(*sparsest);
}

void Atlas::forgetUploads() {
  for (auto& page : pages_) {
    ++page.version;
    page.uploaded = 0;
  }
}

void Atlas::clear() {
  for (auto& page : pages_) empty(page);
}
