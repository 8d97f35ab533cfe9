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

// Sprites are drawn in steps of a factor of two, at least as large as they are shown.
struct SpriteFile {
  Text path;
  Text file;                     // "" while it isn't found
  Text largeFile;  // "NAME_large.svg": a drawing with more detail, for where it is shown large; few have one
  Vec2 size;
  float inset = 0;
  float finestStep = 0;  // more would sharpen nothing
  unsigned searched = 0;  // the version of the resources when it was looked for last
  bool missed = false;  // the log has it already
  float screenScale = 0;  // the pictures were drawn for
  std::vector<std::pair<float, PicturePtr>> pictures;  // by scale
  PicturePtr sketch;  // the largest that isn't large
};

namespace {
constexpr float smallestStep = 1 / 8.f, largestStep = 8;  // of the screen's own scale
constexpr float largestRaysStep = 4, largestGlowStep = 1;  // of what fades out from its middle
constexpr float enough = 1.02f;  // a picture may be enlarged that much
constexpr float overshoot = 1.15f;  // and that much when it is there: things that pop up swing beyond their size
constexpr float costlyOvershoot = 1.5f;  // or that much when it is large
constexpr float costlyPixels = 512 * 512;  // painting more would be felt in the frame
constexpr int largestSide = 4096;

struct Folders {
  List<Text> paths;  // the first counts most
  Map<Text, float> insets;
};

void readInsets(Folders& folders, const Text& folder) {
  auto table = readTable(readFile(folder + "/nine_slice.json"));
  if (!table) return;
  for (const auto& [name, value] : *table) folders.insets.insert_or_assign(name, std::strtof(value.c_str(), nullptr));
}

void join(Folders& folders, const Text& folder) {
  std::erase(folders.paths, folder);
  folders.paths.insert(folders.paths.begin(), folder);
  readInsets(folders, folder);
  noteNewResource();
}

Folders& folders() {
  static auto* folders = [] {
    auto* folders = new Folders;
    join(*folders, contentFolder() + "/builtin/sprites");
    return folders;
  }();
  return *folders;
}

Map<Text, std::unique_ptr<SpriteFile>>& files() {
  static auto* files = new Map<Text, std::unique_ptr<SpriteFile>>;
  return *files;
}

bool isPhoto(std::string_view content) { return content.starts_with("\x89PNG"); }

SDL_Surface* loadPhoto(std::string_view content) {
  return IMG_Load_RW(SDL_RWFromConstMem(content.data(), static_cast<int>(content.size())), true);
}

Vec2 sizeOf(std::string_view content) {
  auto* photo = isPhoto(content) ? loadPhoto(content) : nullptr;
  if (!photo) return svgSize(content);
  Vec2 size{static_cast<float>(photo->w), static_cast<float>(photo->h)};
  SDL_FreeSurface(photo);
  return size;
}

SpriteFile& found(SpriteFile& sprite) {
  auto& places = folders();
  if (!sprite.file.empty() || sprite.searched == resourceVersion()) return sprite;
  sprite.searched = resourceVersion();
  Text file = spriteFile(sprite.path.ends_with(".png") ? sprite.path : sprite.path + ".svg");
  Text svg = file.empty() ? "" : readFile(file);
  Vec2 size = sizeOf(svg);
  if (size.x > 0 && size.y > 0) {
    sprite.file = file;
    sprite.largeFile = spriteFile(sprite.path + "_large.svg");
    sprite.size = size;
    bool fadesOut = svg.contains("radialGradient") && !svg.contains("stroke");
    sprite.finestStep = !fadesOut ? largestStep : svg.contains("<path") ? largestRaysStep : largestGlowStep;
    auto inset = places.insets.find(sprite.path);
    sprite.inset = inset == places.insets.end() ? 0 : inset->second;
    return sprite;
  }
  if (!std::exchange(sprite.missed, true)) logWarning("There is no sprite " + sprite.path);
  return sprite;
}

std::optional<Text> paintPhoto(std::string_view content, Pixels& pixels) {
  static std::mutex oneAtATime;  // the library's loaders share their state
  std::lock_guard lock(oneAtATime);
  constexpr auto format = SDL_PIXELFORMAT_RGBA32;
  auto* photo = loadPhoto(content);
  auto* plain = photo ? SDL_ConvertSurfaceFormat(photo, format, 0) : nullptr;
  auto* sized = SDL_CreateRGBSurfaceWithFormatFrom(pixels.colors.data(), pixels.width, pixels.height, 32,
                                                   pixels.width * 4, format);
  bool isDone = plain && sized && !SDL_SoftStretchLinear(plain, nullptr, sized, nullptr);
  for (auto* surface : {photo, plain, sized}) SDL_FreeSurface(surface);
  for (auto& color : pixels.colors) {
    auto part = [color](int shift) { return ((color >> shift & 255) * (color >> 24) + 127) / 255 << shift; };
    color = part(0) | part(8) | part(16) | (color & 0xFF000000);
  }
  return isDone ? std::optional<Text>() : SDL_GetError();
}

Picture::Painter painterOf(const Text& path, int width, int height, float outlineShare) {
  Text content = readFile(path);
  auto warn = [&](const std::optional<Text>& problem) {
    if (problem && !content.empty())
      logWarning("The sprite " + path + " can't be drawn: " + *problem);  // empty: it has gone meanwhile
  };
  if (isPhoto(content)) {
    Pixels photo(width, height);
    warn(paintPhoto(content, photo));
    return [photo = std::move(photo)](Pixels& rows, int top) {
      std::copy_n(photo.row(top), rows.colors.size(), rows.row(0));
    };
  }
  SvgDrawing drawing(content, width, height, outlineShare);
  warn(drawing.problem);
  return [drawing = std::move(drawing)](Pixels& rows, int top) { drawing.paint(rows, top); };
}

PicturePtr newPicture(const SpriteFile& sprite, float scale) {
  Vec2 size = sprite.size * std::min(scale, largestSide / std::max(sprite.size.x, sprite.size.y));
  int width = std::max(1, static_cast<int>(std::ceil(size.x))),
      height = std::max(1, static_cast<int>(std::ceil(size.y)));

  float timesItsSize = scale / sprite.screenScale;
  bool isLarge = timesItsSize > 2 && !sprite.largeFile.empty();
  float share = sprite.inset > 0 ? 1 : outlineShare(sprite.size, timesItsSize);
  return std::make_shared<Picture>(width, height,
                                   [path = isLarge ? sprite.largeFile : sprite.file, width, height, share] {
                                     return painterOf(path, width, height, share);
                                   });
}

// The picture for this step, or one of the step beside it that will do.
PicturePtr painted(const SpriteFile& sprite, float step, float scale, bool isCostly) {
  PicturePtr near;
  for (const auto& [drawnFor, picture] : sprite.pictures) {
    if (drawnFor == step) return picture;
    if (drawnFor == step / 2 && scale <= drawnFor * (isCostly ? costlyOvershoot : overshoot)) near = picture;
    if (drawnFor == step * 2 && isCostly && !near) near = picture;
  }
  return near;
}

bool spansScreen(const SpriteFile& sprite) { return sprite.size.x >= Screen::design.x; }
}  // namespace

Sprite::Sprite(std::string_view path) {
  if (path.empty()) return;
  auto& all = files();
  auto place = all.find(path);
  if (place == all.end()) {
    place = all.emplace(Text(path), std::make_unique<SpriteFile>()).first;
    place->second->path = path;
  }
  file_ = place->second.get();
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
  float screen = Atlas::current().screenScale(), base = screen * file_->finestStep;
  if (std::exchange(file_->screenScale, screen) != screen) file_->pictures.clear(), file_->sketch = nullptr;
  if (spansScreen(*file_)) base = screen;  // it lies behind everything, and would need four times the memory
  while (base > screen * smallestStep && base / 2 * enough >= scale) base /= 2;
  Vec2 size = file_->size * base;
  if (auto picture = painted(*file_, base, scale, size.x * size.y > costlyPixels)) return picture;
  return file_->pictures.emplace_back(base, newPicture(*file_, base)).second;
}

PicturePtr Sprite::standIn() const {
  PicturePtr best;
  for (const auto& [drawnFor, picture] : file_->pictures)
    if (picture->isHeld && picture->isLarge() && (!best || picture->width > best->width)) best = picture;
  if (best) return best;
  for (float step = file_->screenScale * largestStep; !file_->sketch || file_->sketch->isLarge(); step /= 2)
    file_->sketch = newPicture(*file_, step);
  return file_->sketch;
}

bool parseValue(std::string_view text, Sprite& value) {
  value = Sprite(text);
  return true;
}
Text printValue(const Sprite& value) { return value.path(); }

// Names come from data; none may lead out of the folders.
Text spriteFile(std::string_view path) {
  if (!isSafePath(path)) return "";
  for (const auto& folder : folders().paths)
    if (Text file = fmt::format("{}/{}", folder, path); fileExists(file)) return file;
  return "";
}

void addSpriteFolder(const Text& folder) { join(folders(), folder); }
