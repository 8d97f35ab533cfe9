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
  Text largeFile;  // "NAME_large.svg", a drawing with more detail for large pictures; most sprites have none
  bool isGrey = false;
  std::unique_ptr<SpriteFile> grey;  // the same sprite in greys; null until it is needed
  Vec2 size;
  float inset = 0;
  float largestFactor = 0;  // the largest useful scale, as a multiple of the screen's scale

  unsigned searchedVersion = 0;  // the resourceVersion() of the last search
  bool isReportedMissing = false;

  float screenScale = 0;  // the screen's scale for which the pictures were made
  std::vector<std::pair<float, PicturePtr>> pictures;  // each with the scale at which it is painted
  PicturePtr sketch;      // the largest picture that is still small enough to be painted at once
};

namespace {
// A factor compares the size at which a sprite is painted with its usual size on this screen: 2 means twice as
// large. A sprite that is shown smaller or larger than usual is also painted smaller or larger, but only within
// these limits.
constexpr float smallestFactor = 1 / 8.f;
constexpr float largestFactorOfAll = 8;

// Some sprites only show light, such as a glow or a ray. They have no sharp edges, so they needn't be painted for
// every size: a small picture can be stretched. A glow is painted for its usual size at most. Rays, and transparent
// shapes of a single colour, have faint edges, so they are painted for up to 4 times their usual size.
constexpr float largestFactorOfGlow = 1;
constexpr float largestFactorOfRays = 4;
constexpr float largestFactorOfFlatLight = 4;

// A picture can be enlarged by 2 % without a visible difference. Beyond that, a larger one is painted.
constexpr float invisibleEnlargement = 1.02f;
// A large picture is enlarged by up to 30 %. The next larger one would have twice its width and height, and so take
// four times the memory.
constexpr float invisibleEnlargementOfLarge = 1.3f;
// If a smaller picture exists already, it is enlarged by up to 15 % before a larger one is painted. When a dialog
// pops up, its sprites are a little too large for a moment, and they shouldn't all be painted again for that.
constexpr float acceptedEnlargement = 1.15f;
constexpr float acceptedEnlargementOfLarge = 1.5f;
constexpr float largePixels = 512 * 512;  // painting more pixels than this takes the spare time of many frames

constexpr int largestSide = 4096;  // pixels

// Up to twice its usual size, a drawing has enough detail. Beyond that, the drawing "NAME_large.svg" replaces it.
constexpr float largestEnlargementOfSmallFile = 2;

// ---- Folders

struct Folders {
  List<Text> paths;  // in the order in which they are searched
  Map<Text, float> insets;  // the widths of the frames' borders
};

// Reads the widths of the frames' borders from a file of the folder, such as {"frames/panel": 56}.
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

enum class DrawingKind { object, flatLight, rays, glow };

// Returns what a drawing shows: an object, or one of three kinds of light. The file doesn't say it. But all
// drawings follow the same rules (art/look.md), so each kind uses other elements of SVG.
DrawingKind kindOf(std::string_view svg) {
  bool hasOutlines = svg.contains("stroke");
  if (hasOutlines) return DrawingKind::object;  // light has no outlines

  bool isSeeThrough = svg.contains(" opacity=");  // the space leaves out "stop-opacity"
  if (isSeeThrough) return DrawingKind::flatLight;

  bool fadesOut = svg.contains("radialGradient");
  if (!fadesOut) return DrawingKind::object;

  bool hasRays = svg.contains("<path");
  return hasRays ? DrawingKind::rays : DrawingKind::glow;
}

// Returns the largest scale for which it is worth painting this drawing, as a multiple of the screen's scale.
float largestUsefulFactor(std::string_view svg) {
  switch (kindOf(svg)) {
    case DrawingKind::flatLight: return largestFactorOfFlatLight;
    case DrawingKind::rays: return largestFactorOfRays;
    case DrawingKind::glow: return largestFactorOfGlow;
    default: return largestFactorOfAll;
  }
}

void reportMissing(SpriteFile& sprite) {
  if (sprite.isReportedMissing) return;

  sprite.isReportedMissing = true;
  logWarning("There is no sprite " + sprite.path);
}

// Returns a number that changes when the game gets new files. It is then worth searching again for missing sprites.
unsigned versionOfFiles() {
  folders();  // the first call adds the built-in folder, which changes resourceVersion()
  return resourceVersion();
}

// Looks for the sprite's file and reads its size, unless they are known already. If the file is missing, searches
// again after the game has downloaded further files.
SpriteFile& findFile(SpriteFile& sprite) {
  bool isFound = !sprite.file.empty();
  if (isFound) return sprite;

  unsigned version = versionOfFiles();
  bool hasNewFiles = sprite.searchedVersion != version;
  if (!hasNewFiles) return sprite;
  sprite.searchedVersion = version;

  bool hasEnding = sprite.path.ends_with(".png");  // only the paths of photos have one
  Text file = spriteFile(hasEnding ? sprite.path : sprite.path + ".svg");
  Text content = file.empty() ? "" : readFile(file);
  Vec2 size = sizeOf(content);
  bool isUsable = size.x > 0 && size.y > 0;
  if (!isUsable) {
    reportMissing(sprite);
    return sprite;
  }

  sprite.file = file;
  sprite.largeFile = spriteFile(sprite.path + "_large.svg");  // has more detail; most sprites have none
  sprite.size = size;

  // How many times larger than usual the sprite is painted at most. A glow has no sharp edges, so a small picture
  // of it can be stretched.
  sprite.largestFactor = largestUsefulFactor(content);

  // Only a frame has an inset. This is the width of its border, which keeps its width when the frame is stretched.
  const auto& insets = folders().insets;
  auto inset = insets.find(sprite.path);
  sprite.inset = inset == insets.end() ? 0 : inset->second;
  return sprite;
}

// ---- Painting

// Multiplies the colours by their opacity, because Pixels always hold such colours. The colours in a PNG file aren't
// multiplied.
void multiplyByAlpha(Pixels& pixels) {
  for (auto& color : pixels.colors) {
    uint32_t alpha = color >> 24;
    auto multiplied = [&](int shift) { return ((color >> shift & 255) * alpha + 127) / 255 << shift; };
    color = multiplied(0) | multiplied(8) | multiplied(16) | (color & 0xFF000000);
  }
}

// Fills the pixels with the whole photo. Returns the error message if that fails.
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

  if (!isPainted) return SDL_GetError();
  multiplyByAlpha(pixels);
  return {};
}

void reportProblem(const Text& path, const Text& problem) {
  logWarning("The sprite " + path + " can't be drawn: " + problem);
}

// Replaces all colours of a drawing by greys, so that it looks like dark metal: the facets and the outlines remain,
// but only what was nearly white stays light.
void turnGrey(Text& svg) {
  constexpr float lightestMetal = 190, white = 255;  // tones from 0 to 255
  constexpr size_t colorLength = 7;  // "#3398D6"

  for (size_t start = svg.find('#'); start != svg.npos; start = svg.find('#', start + 1)) {
    auto color = colorOf(std::string_view(svg).substr(start, colorLength));
    if (!color) continue;  // it is the name of a gradient

    float whiteness = std::min({color->r, color->g, color->b});
    float lightness = (whiteness + std::max({color->r, color->g, color->b})) / 2;
    float metal = lightestMetal * lightness;
    float shareOfWhite = whiteness * whiteness * whiteness;  // small, unless the colour is nearly white
    int tone = static_cast<int>(std::lerp(metal, white, shareOfWhite));
    svg.replace(start, colorLength, fmt::format("#{0:02X}{0:02X}{0:02X}", tone));
  }
}

// Reads a sprite's file and returns the function that paints it. `outlineWidth` is the width of the dark
// outlines; 1 is their width in the file (see outlineShare).
Picture::Painter painterOf(const Text& path, int width, int height, float outlineWidth, bool isGrey) {
  Text content = readFile(path);
  bool wasDeleted = content.empty();  // the file may have been deleted since it was found, which isn't reported

  if (isPhoto(content)) {
    Pixels photo(width, height);
    auto problem = paintPhoto(content, photo);
    if (problem) reportProblem(path, *problem);
    return [photo = std::move(photo)](Pixels& rows, int top) {
      std::copy_n(photo.row(top), rows.colors.size(), rows.row(0));
    };
  }

  if (isGrey) turnGrey(content);
  SvgDrawing drawing(content, width, height, outlineWidth);
  if (drawing.problem && !wasDeleted) reportProblem(path, *drawing.problem);
  return [drawing = std::move(drawing)](Pixels& rows, int top) { drawing.paint(rows, top); };
}

// Returns a picture of the sprite for this scale, which isn't painted yet.
PicturePtr newPicture(const SpriteFile& sprite, float scale) {
  float largestScale = largestSide / std::max(sprite.size.x, sprite.size.y);
  Vec2 size = sprite.size * std::min(scale, largestScale);
  int width = std::max(1, static_cast<int>(std::ceil(size.x)));
  int height = std::max(1, static_cast<int>(std::ceil(size.y)));

  // The dark outlines of an enlarged icon would be too thick beside the other pictures, so they are painted
  // thinner. Frames keep the outlines of their file.
  float enlargement = scale / sprite.screenScale;  // compared with the sprite's usual size on this screen
  bool isFrame = sprite.inset > 0;  // only frames have a border of a fixed width (`inset`)
  float outlineWidth = isFrame ? 1 : outlineShare(sprite.size, enlargement);  // 1: as wide as in the file

  bool needsMoreDetail = enlargement > largestEnlargementOfSmallFile;
  const Text& file = needsMoreDetail && !sprite.largeFile.empty() ? sprite.largeFile : sprite.file;
  auto createPainter = [file, width, height, outlineWidth, isGrey = sprite.isGrey] {
    return painterOf(file, width, height, outlineWidth, isGrey);
  };
  return std::make_shared<Picture>(width, height, createPainter);
}

// ---- Choosing a picture

bool isLarge(const SpriteFile& sprite, float scale) {
  Vec2 size = sprite.size * scale;
  return size.x * size.y > largePixels;
}

// Returns whether the sprite looks sharp enough if it is painted for half of this scale. Its picture is then
// enlarged to `shownScale`, by so little that nobody sees it.
bool isHalfEnough(const SpriteFile& sprite, float scale, float shownScale) {
  float invisible = isLarge(sprite, scale) ? invisibleEnlargementOfLarge : invisibleEnlargement;
  return scale / 2 * invisible >= shownScale;
}

// Returns the scale for which a sprite is painted if it is shown at `shownScale`. (2 means two pixels of the screen
// for each pixel of the design.) Only the screen's own scale, its double, its half and so on are used, so that a
// sprite of changing size needs few pictures.
float scaleToPaint(const SpriteFile& sprite, float shownScale) {
  // Scenery as wide as the screen is never painted larger than the screen's scale: that would take four times the
  // memory, and it lies behind everything else anyway.
  bool spansScreen = sprite.size.x >= Screen::design.x;
  float largestFactor = spansScreen ? 1 : sprite.largestFactor;

  // Begin with the largest scale, and halve it as often as possible.
  float scale = sprite.screenScale * largestFactor;
  float smallestScale = sprite.screenScale * smallestFactor;
  while (scale > smallestScale && isHalfEnough(sprite, scale, shownScale)) scale /= 2;
  return scale;
}

// Returns a picture of the sprite that exists already, or null if none is good enough. `shownScale` is the scale at
// which the sprite is shown. Pictures are painted only for a few scales, of which `wantedScale` is the best one.
PicturePtr existingPicture(const SpriteFile& sprite, float wantedScale, float shownScale) {
  float smallerScale = wantedScale / 2;
  float largerScale = wantedScale * 2;
  PicturePtr smaller, larger;
  for (const auto& [scale, picture] : sprite.pictures) {
    if (scale == wantedScale) return picture;
    if (scale == smallerScale) smaller = picture;
    if (scale == largerScale) larger = picture;
  }

  // The smaller picture is good enough if it isn't enlarged too much.
  bool isWantedLarge = isLarge(sprite, wantedScale);
  float mostEnlargement = isWantedLarge ? acceptedEnlargementOfLarge : acceptedEnlargement;
  if (smaller && shownScale <= smallerScale * mostEnlargement) return smaller;

  // A new picture of a large sprite would only be ready after some frames, and the sprite would look coarse until
  // then. So the larger picture is used instead. A small sprite is painted quickly, so it gets a new picture of the
  // right size.
  return isWantedLarge ? larger : nullptr;
}

// Returns the largest of the sprite's large pictures that are painted already, or null if there is none. The sprite
// is shown by this picture until one of the right size has been painted, which takes several frames. Small pictures
// don't count, because newSketch() makes a better one that can be painted at once.
PicturePtr largestPaintedPicture(const SpriteFile& sprite) {
  PicturePtr largest;
  for (const auto& [scale, picture] : sprite.pictures) {
    bool isPainted = picture->isInAtlas;
    if (!isPainted) continue;
    if (!picture->isLarge()) continue;

    bool isLarger = !largest || picture->width > largest->width;
    if (isLarger) largest = picture;
  }
  return largest;
}

// Returns the largest picture of the sprite that is small enough to be painted at once. Halves the scale until it
// is. That costs little, because newPicture() doesn't paint yet.
PicturePtr newSketch(const SpriteFile& sprite) {
  float scale = sprite.screenScale * largestFactorOfAll;
  auto sketch = newPicture(sprite, scale);
  while (sketch->isLarge()) {
    scale /= 2;
    sketch = newPicture(sprite, scale);
  }
  return sketch;
}

// Forgets the sprite's pictures if the screen's scale has changed since they were made.
void dropOutdatedPictures(SpriteFile& sprite) {
  float screenScale = Atlas::current().screenScale();
  if (sprite.screenScale == screenScale) return;

  sprite.screenScale = screenScale;
  sprite.pictures.clear();
  sprite.sketch = nullptr;
}
}  // namespace

// All sprites with the same path share one SpriteFile.
Sprite::Sprite(std::string_view path) {
  if (path.empty()) return;

  auto entry = files().find(path);
  if (entry == files().end()) {
    entry = files().emplace(Text(path), std::make_unique<SpriteFile>()).first;
    entry->second->path = path;
  }
  file_ = entry->second.get();
}

bool Sprite::exists() const { return file_ && !findFile(*file_).file.empty(); }

const Text& Sprite::path() const {
  static const Text none;
  return file_ ? file_->path : none;
}

Text Sprite::name() const { return Text(lastPart(path())); }
Vec2 Sprite::size() const { return file_ ? findFile(*file_).size : Vec2{}; }
float Sprite::inset() const { return file_ ? findFile(*file_).inset : 0; }

Sprite Sprite::grey() const {
  if (!file_ || file_->isGrey) return *this;

  if (!file_->grey) {
    file_->grey = std::make_unique<SpriteFile>();
    file_->grey->path = file_->path;
    file_->grey->isGrey = true;
  }
  Sprite grey;
  grey.file_ = file_->grey.get();
  return grey;
}

// Returns an existing picture, or a new one that isn't painted yet.
PicturePtr Sprite::picture(float shownScale) const {
  if (!exists()) return nullptr;
  dropOutdatedPictures(*file_);

  float wantedScale = scaleToPaint(*file_, shownScale);
  auto existing = existingPicture(*file_, wantedScale, shownScale);  // it may be a little smaller than wanted
  if (existing) return existing;

  auto created = newPicture(*file_, wantedScale);
  file_->pictures.emplace_back(wantedScale, created);
  return created;
}

// Returns a coarser picture, which is shown until the right one has been painted.
PicturePtr Sprite::standIn() const {
  auto painted = largestPaintedPicture(*file_);
  if (painted) return painted;

  // If there is none, show a sketch: a picture with so few pixels that it can be painted at once.
  if (!file_->sketch) file_->sketch = newSketch(*file_);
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
