#include "engine/draw/sprite.h"

#include <SDL2/SDL_image.h>

#include <mutex>

#include "engine/core/json.h"
#include "engine/core/log.h"
#include "engine/core/text.h"
#include "engine/draw/atlas.h"
#include "engine/draw/screen.h"
#include "engine/draw/svg.h"
#include "engine/files/files.h"

// The file that a sprite's path leads to, and the pictures that were made from it.
struct SpriteFile {
  Text path;
  Text file;       // empty until it has been found
  Text largeFile;  // "NAME_large.svg", a drawing with more detail for large pictures. Only few sprites have one.
  Vec2 size;
  float inset = 0;
  float largestStep = 0;  // the largest useful scale, as a multiple of the screen's scale

  unsigned searchedVersion = 0;  // the resourceVersion() of the last search
  bool isReportedMissing = false;

  float screenScale = 0;  // the screen's scale for which the pictures were made
  std::vector<std::pair<float, PicturePtr>> pictures;  // each with the scale at which it is painted
  PicturePtr sketch;      // the largest picture that is still small enough to be painted at once
};

namespace {
// The scales for which pictures are painted, as multiples of the screen's scale.
constexpr float smallestStep = 1 / 8.f, largestStep = 8;
// Glows have no sharp edges, so they look good even if a small picture is enlarged. Rays need a larger picture.
constexpr float largestRaysStep = 4, largestGlowStep = 1;

// A picture can be enlarged by 2 % without a visible difference. Beyond that, a larger one is painted.
constexpr float invisibleEnlargement = 1.02f;
// A picture that is already painted can be enlarged more. When a dialog pops up, it is too large for a moment. Its
// sprites shouldn't all be painted again for that.
constexpr float momentaryEnlargement = 1.15f;
constexpr float momentaryEnlargementOfLarge = 1.5f;
constexpr float largePixels = 512 * 512;  // painting more pixels than this would delay the frame noticeably

constexpr int largestSide = 4096;  // pixels

// ---- Folders

struct Folders {
  List<Text> paths;         // in the order in which they are searched
  Map<Text, float> insets;  // the widths of the frames' borders
};

void readInsets(Folders& folders, const Text& folder) {
  auto table = readTable(readFile(folder + "/nine_slice.json"));
  if (!table) return;
  for (const auto& [name, value] : *table) folders.insets.insert_or_assign(name, std::strtof(value.c_str(), nullptr));
}

void addFolder(Folders& folders, const Text& folder) {
  std::erase(folders.paths, folder);
  folders.paths.insert(folders.paths.begin(), folder);
  readInsets(folders, folder);
  noteNewResource();
}

Folders& folders() {
  static auto* folders = [] {
    auto* created = new Folders;
    addFolder(*created, contentFolder() + "/builtin/sprites");
    return created;
  }();
  return *folders;
}

// ---- Files

Map<Text, std::unique_ptr<SpriteFile>>& files() {
  static auto* files = new Map<Text, std::unique_ptr<SpriteFile>>;
  return *files;
}

// Most sprites are SVG drawings. Photos, such as the saved picture of a hero, are PNG files.
bool isPhoto(std::string_view content) { return content.starts_with("\x89PNG"); }

SDL_Surface* loadPhoto(std::string_view content) {
  auto* stream = SDL_RWFromConstMem(content.data(), static_cast<int>(content.size()));
  return IMG_Load_RW(stream, /*freesrc=*/true);
}

Vec2 sizeOf(std::string_view content) {
  auto* photo = isPhoto(content) ? loadPhoto(content) : nullptr;
  if (!photo) return svgSize(content);

  Vec2 size{static_cast<float>(photo->w), static_cast<float>(photo->h)};
  SDL_FreeSurface(photo);
  return size;
}

// Returns the largest scale at which painting this drawing makes it look sharper.
float largestUsefulStep(std::string_view svg) {
  bool fadesOut = svg.contains("radialGradient") && !svg.contains("stroke");
  if (!fadesOut) return largestStep;

  bool hasRays = svg.contains("<path");
  return hasRays ? largestRaysStep : largestGlowStep;
}

// Fills in the sprite's file and size, if they aren't known yet. If the file is missing, searches again after the game
// has downloaded further files.
SpriteFile& found(SpriteFile& sprite) {
  const auto& insets = folders().insets;  // must come first, because the first call changes resourceVersion()
  if (!sprite.file.empty() || sprite.searchedVersion == resourceVersion()) return sprite;
  sprite.searchedVersion = resourceVersion();

  Text file = spriteFile(sprite.path.ends_with(".png") ? sprite.path : sprite.path + ".svg");
  Text content = file.empty() ? "" : readFile(file);
  Vec2 size = sizeOf(content);
  bool isUsable = size.x > 0 && size.y > 0;
  if (!isUsable) {
    if (!sprite.isReportedMissing) {
      sprite.isReportedMissing = true;
      logWarning("There is no sprite " + sprite.path);
    }
    return sprite;
  }

  sprite.file = file;
  sprite.largeFile = spriteFile(sprite.path + "_large.svg");
  sprite.size = size;
  sprite.largestStep = largestUsefulStep(content);
  auto inset = insets.find(sprite.path);
  sprite.inset = inset == insets.end() ? 0 : inset->second;
  return sprite;
}

// ---- Painting

// Multiplies the colours by their opacity, as Pixels need it.
void multiplyByAlpha(Pixels& pixels) {
  for (auto& color : pixels.colors) {
    uint32_t alpha = color >> 24;
    auto multiplied = [&](int shift) { return ((color >> shift & 255) * alpha + 127) / 255 << shift; };
    color = multiplied(0) | multiplied(8) | multiplied(16) | (color & 0xFF000000);
  }
}

// Fills the pixels with the whole photo. Returns what went wrong, if anything.
std::optional<Text> paintPhoto(std::string_view content, Pixels& pixels) {
  static std::mutex libraryInUse;  // the library's loaders share state, but pictures are painted on several threads
  std::lock_guard lock(libraryInUse);

  constexpr auto format = SDL_PIXELFORMAT_RGBA32;
  auto* photo = loadPhoto(content);
  auto* converted = photo ? SDL_ConvertSurfaceFormat(photo, format, 0) : nullptr;
  auto* target = SDL_CreateRGBSurfaceWithFormatFrom(pixels.colors.data(), pixels.width, pixels.height, /*depth=*/32,
                                                    pixels.width * 4, format);
  bool isPainted = converted && target && !SDL_SoftStretchLinear(converted, nullptr, target, nullptr);
  for (auto* surface : {photo, converted, target}) SDL_FreeSurface(surface);

  multiplyByAlpha(pixels);
  if (isPainted) return {};
  return SDL_GetError();
}

void reportProblem(const Text& path, const Text& problem) {
  logWarning("The sprite " + path + " can't be drawn: " + problem);
}

Picture::Painter painterOf(const Text& path, int width, int height, float outlineShare) {
  Text content = readFile(path);
  bool wasDeleted = content.empty();  // since it was found; that is no fault

  if (isPhoto(content)) {
    Pixels photo(width, height);
    auto problem = paintPhoto(content, photo);
    if (problem) reportProblem(path, *problem);
    return [photo = std::move(photo)](Pixels& rows, int top) {
      std::copy_n(photo.row(top), rows.colors.size(), rows.row(0));
    };
  }

  SvgDrawing drawing(content, width, height, outlineShare);
  if (drawing.problem && !wasDeleted) reportProblem(path, *drawing.problem);
  return [drawing = std::move(drawing)](Pixels& rows, int top) { drawing.paint(rows, top); };
}

PicturePtr newPicture(const SpriteFile& sprite, float scale) {
  float largestScale = largestSide / std::max(sprite.size.x, sprite.size.y);
  Vec2 size = sprite.size * std::min(scale, largestScale);
  int width = std::max(1, static_cast<int>(std::ceil(size.x)));
  int height = std::max(1, static_cast<int>(std::ceil(size.y)));

  // Sprites with an inset are frames, whose outlines keep their width.
  float timesItsSize = scale / sprite.screenScale;
  float share = sprite.inset > 0 ? 1 : outlineShare(sprite.size, timesItsSize);

  bool hasMoreDetail = timesItsSize > 2 && !sprite.largeFile.empty();
  const Text& file = hasMoreDetail ? sprite.largeFile : sprite.file;
  auto painter = [file, width, height, share] { return painterOf(file, width, height, share); };
  return std::make_shared<Picture>(width, height, painter);
}

// ---- Choosing a picture

// Returns the scale for which a sprite is painted if it is shown at `shownScale`. Only a few scales are used, so that
// a sprite of changing size needs few pictures.
float paintedScale(const SpriteFile& sprite, float shownScale) {
  float screenScale = sprite.screenScale;
  float scale = screenScale * sprite.largestStep;

  // Scenery as wide as the screen is never painted larger: that would take four times the memory, and it
  // lies behind everything else anyway.
  bool spansScreen = sprite.size.x >= Screen::design.x;
  if (spansScreen) scale = screenScale;

  while (scale > screenScale * smallestStep && scale / 2 * invisibleEnlargement >= shownScale) scale /= 2;
  return scale;
}

// Returns an existing picture, so that no new one has to be painted. The best one has the right scale. Otherwise the
// next smaller one is good enough if it isn't enlarged too much. If both are missing, a large sprite uses the next
// larger picture, because painting a new one would delay the frame. Returns null if there is no such picture.
PicturePtr existingPicture(const SpriteFile& sprite, float scale, float shownScale) {
  Vec2 size = sprite.size * scale;
  bool isLarge = size.x * size.y > largePixels;
  float enlargement = isLarge ? momentaryEnlargementOfLarge : momentaryEnlargement;

  PicturePtr smaller, larger;
  for (const auto& [pictureScale, picture] : sprite.pictures) {
    if (pictureScale == scale) return picture;
    if (pictureScale == scale / 2) smaller = picture;
    if (pictureScale == scale * 2) larger = picture;
  }

  bool isSharpEnough = shownScale <= scale / 2 * enlargement;
  if (smaller && isSharpEnough) return smaller;
  return isLarge ? larger : nullptr;
}
}  // namespace

Sprite::Sprite(std::string_view path) {
  if (path.empty()) return;

  auto entry = files().find(path);
  if (entry == files().end()) {
    entry = files().emplace(Text(path), std::make_unique<SpriteFile>()).first;
    entry->second->path = path;
  }
  file_ = entry->second.get();
}

bool Sprite::exists() const { return file_ && !found(*file_).file.empty(); }

const Text& Sprite::path() const {
  static const Text none;
  return file_ ? file_->path : none;
}

Text Sprite::name() const { return Text(lastPart(path())); }
Vec2 Sprite::size() const { return file_ ? found(*file_).size : Vec2{}; }
float Sprite::inset() const { return file_ ? found(*file_).inset : 0; }

PicturePtr Sprite::picture(float scale) const {
  if (!exists()) return nullptr;

  // When the screen has changed its size, all pictures are of the wrong size.
  float screenScale = Atlas::current().screenScale();
  if (file_->screenScale != screenScale) {
    file_->screenScale = screenScale;
    file_->pictures.clear();
    file_->sketch = nullptr;
  }

  float scaleToPaint = paintedScale(*file_, scale);
  auto existing = existingPicture(*file_, scaleToPaint, scale);
  if (existing) return existing;

  auto created = newPicture(*file_, scaleToPaint);
  file_->pictures.emplace_back(scaleToPaint, created);
  return created;
}

PicturePtr Sprite::standIn() const {
  // The best choice is a large picture of another scale that is already in the atlas.
  PicturePtr best;
  for (const auto& [scale, picture] : file_->pictures) {
    bool isReady = picture->isHeld && picture->isLarge();
    if (isReady && (!best || picture->width > best->width)) best = picture;
  }
  if (best) return best;

  float scale = file_->screenScale * largestStep;
  while (!file_->sketch || file_->sketch->isLarge()) {
    file_->sketch = newPicture(*file_, scale);
    scale /= 2;
  }
  return file_->sketch;
}

bool parseValue(std::string_view text, Sprite& value) {
  value = Sprite(text);
  return true;
}
Text printValue(const Sprite& value) { return value.path(); }

Text spriteFile(std::string_view path) {
  // Some paths come from downloaded data. They mustn't lead out of the sprite folders.
  if (!isSafePath(path)) return "";

  for (const auto& folder : folders().paths) {
    Text file = fmt::format("{}/{}", folder, path);
    if (fileExists(file)) return file;
  }
  return "";
}

void addSpriteFolder(const Text& folder) { addFolder(folders(), folder); }
