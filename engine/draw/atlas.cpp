#include "engine/draw/atlas.h"

namespace {
constexpr int pageSize = 1024;
constexpr int largestShared = 510;                        // larger pictures get pages of their own
constexpr size_t spriteBudget = 24u << 20, textBudget = 4u << 20;      // pixels; beyond them the oldest page is given up
constexpr unsigned sweepPause = 60;                       // drawings between two such steps when all pages are in use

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
  if (picture->page >= 0) {
    page(picture->page).lastUse = drawing_;
    return;
  }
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
  found.lastUse = drawing_;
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
  size_t index = 0;
  while (index < pages_.size() && pages_[index].width) ++index;
  if (index == pages_.size()) pages_.emplace_back();
  auto& page = pages_[index];
  page.width = width;
  page.height = height;
  page.kind = kind;
  page.single = single;
  page.lastUse = page.opened = drawing_;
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

int Atlas::anyPage() {
  for (size_t i = 0; i < pages_.size(); ++i)
    if (pages_[i].width && !pages_[i].single) {
      pages_[i].lastUse = drawing_;
      return static_cast<int>(i);
    }
  return openPage(pageSize, pageSize, sprites, false);
}

void Atlas::empty(Page& page) {
  for (const auto& picture : page.pictures) picture->page = -1;
  page = {.version = page.version + 1};
}

void Atlas::startDrawing() {
  ++drawing_;
  sweep(texts, textBudget);
  sweep(sprites, spriteBudget);
}

// What is still needed of the page finds itself a new place.
void Atlas::sweep(Kind kind, size_t budget) {
  size_t pixels = 0;
  Page* oldest = nullptr;
  for (auto& page : pages_) {
    if (!page.width || page.kind != kind) continue;
    pixels += static_cast<size_t>(page.width) * static_cast<size_t>(page.height);
    if (!oldest || std::pair(page.lastUse, page.opened) < std::pair(oldest->lastUse, oldest->opened)) oldest = &page;
  }
  if (pixels <= budget) return;
  bool isInUse = oldest->lastUse + 1 >= drawing_;
  if (isInUse && drawing_ < nextSweep_) return;
  if (isInUse) nextSweep_ = drawing_ + sweepPause;
  empty(*oldest);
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
