#include "engine/draw/renderer.h"

#include <SDL2/SDL.h>
#include <png.h>

#include <atomic>

#include "engine/core/clock.h"
#include "engine/core/log.h"
#include "engine/device/memory.h"
#include "engine/device/processor.h"
#include "engine/draw/atlas.h"
#include "engine/draw/screen.h"
#include "engine/scene/scene.h"

#if __has_feature(address_sanitizer)
// The graphics driver stays loaded: unloaded, what its globals hold would look lost, and its stacks would have no
// names.
extern "C" int dlclose(void*) { return 0; }
#endif

namespace {
Renderer* only = nullptr;

constexpr SDL_Color background{0x10, 0x22, 0x2D, 255};
constexpr float besideWindow = 80;  // its title, and as much below, since the system puts it in the middle without that
constexpr double settleSeconds = 0.3;  // a window that has kept its size so long is no longer being dragged
// Large pictures are painted until the frame has taken so long. When several in a row have no such time, the next takes
// some.
constexpr double frameMilliseconds = 8, leastMilliseconds = 4;
constexpr int mostFramesBehind = 3;

[[noreturn]] void fail(const char* what) { throw std::runtime_error(fmt::format("{}: {}", what, SDL_GetError())); }

SDL_BlendMode multipliedBlending() {
  return SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD,
                                    SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
}

// As large as asked, or as this screen has room for.
Vec2 fitting(Vec2 size) {
  SDL_Rect room;
  if (SDL_GetDisplayUsableBounds(0, &room) != 0) return size;
  return size *
         std::min({1.0f, static_cast<float>(room.w) / size.x, (static_cast<float>(room.h) - besideWindow) / size.y});
}
}  // namespace

struct Renderer::Device {
  SDL_Window* window = nullptr;
  SDL_Renderer* renderer = nullptr;
  std::vector<SDL_Texture*> textures;  // one for each page of the atlas
  std::vector<DrawList::Vertex>
      corners;  // of one batch: handed all vertices, the library would check them all each time
  SDL_Texture* picture = nullptr;
  Vec2 pictureSize;
  bool isHidden = false;
  std::optional<double> resizedAt;  // until pictures are painted for the new size
  std::atomic<bool> resized = false, texturesLost = false;

  explicit Device(const Options& options) {
    if (options.offscreen) SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
    SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "linear");
    SDL_SetHint(SDL_HINT_RENDER_BATCHING, "1");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO)) fail("There is no display");
    uint32_t flags = options.offscreen ? SDL_WINDOW_OPENGL : SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
    isHidden = std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen";
    auto size = isHidden ? options.pixels : fitting(options.pixels);
    window = SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                              static_cast<int>(size.x), static_cast<int>(size.y), flags);
    if (window) renderer = SDL_CreateRenderer(window, -1, options.offscreen ? 0 : SDL_RENDERER_PRESENTVSYNC);
    if (!renderer) {
      Text reason = SDL_GetError();
      close();
      throw std::runtime_error("The screen can't be opened: " + reason);
    }
    SDL_AddEventWatch(noticeEvent, this);
  }
  ~Device() {
    SDL_DelEventWatch(noticeEvent, this);
    close();
  }

  void close() {
    if (renderer) SDL_DestroyRenderer(renderer);  // with its textures
    if (window) SDL_DestroyWindow(window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
  }

  // May come from another thread; the next frame looks at it.
  static int noticeEvent(void* data, SDL_Event* event) {
    auto& device = *static_cast<Device*>(data);
    if (event->type == SDL_WINDOWEVENT &&
        (event->window.event == SDL_WINDOWEVENT_SIZE_CHANGED || event->window.event == SDL_WINDOWEVENT_EXPOSED))
      device.resized = true;
    if (event->type == SDL_RENDER_DEVICE_RESET || event->type == SDL_RENDER_TARGETS_RESET) device.texturesLost = true;
    return 0;
  }

  Vec2 pixels() const {
    int width = 0, height = 0;
    SDL_GetRendererOutputSize(renderer, &width, &height);
    return {static_cast<float>(width), static_cast<float>(height)};
  }

  // Tells the screen how large the device is now.
  void measure() const {
    auto& screen = Screen::current();
    screen.isFull = SDL_GetWindowFlags(window) & SDL_WINDOW_FULLSCREEN;
    screen.resize(pixels());
  }

  void settle() {
    resizedAt.reset();
    Atlas::current().holdScale(0);
    Scene::current().needsDrawing = true;
  }

  // A picture with fewer pixels than the screen is drawn apart, and then fills the screen.
  void startPicture(Vec2 size) {
    if (size == pixels()) return;
    if (!picture || pictureSize != size) {
      if (picture) SDL_DestroyTexture(picture);
      picture = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_TARGET, static_cast<int>(size.x),
                                  static_cast<int>(size.y));
      if (!picture) fail("No room for the picture");
      SDL_SetTextureBlendMode(picture, SDL_BLENDMODE_NONE);
      pictureSize = size;
    }
    SDL_SetRenderTarget(renderer, picture);
  }
  // A screen that nobody looks at never asks for its pictures: the driver would keep the work for all of them.
  void present() {
    uint32_t pixel;
    SDL_Rect corner{0, 0, 1, 1};
    if (isHidden) SDL_RenderReadPixels(renderer, &corner, SDL_PIXELFORMAT_RGBA32, &pixel, sizeof(pixel));
    SDL_RenderPresent(renderer);
  }
  void finishPicture() {
    if (!SDL_GetRenderTarget(renderer)) return;
    SDL_SetRenderTarget(renderer, nullptr);
    SDL_RenderCopy(renderer, picture, nullptr, nullptr);
  }

  void followPages() {
    const auto& heights = Atlas::current().pageHeights();
    auto hasItsPage = [&](size_t page) {
      int height = 0;
      SDL_QueryTexture(textures[page], nullptr, nullptr, nullptr, &height);
      return page < heights.size() && heights[page] == height;
    };
    size_t kept = 0;
    while (kept < textures.size() && hasItsPage(kept)) ++kept;
    for (; textures.size() > kept; textures.pop_back()) SDL_DestroyTexture(textures.back());
    while (textures.size() < heights.size()) {
      auto* texture = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, Atlas::pageWidth,
                                        heights[textures.size()]);
      if (!texture) fail("No room for pictures");
      if (SDL_SetTextureBlendMode(texture, multipliedBlending())) SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_BLEND);
      textures.push_back(texture);
    }
  }

  const Atlas::Upload upload = [this](int page, int x, int y, const Pixels& pixels) {
    followPages();
    SDL_Rect place{x, y, pixels.width, pixels.height};
    SDL_UpdateTexture(textures[static_cast<size_t>(page)], &place, pixels.colors.data(), pixels.width * 4);
  };

  void forgetTextures() {
    if (picture) SDL_DestroyTexture(std::exchange(picture, nullptr));
    for (auto* texture : std::exchange(textures, {})) SDL_DestroyTexture(texture);
  }
};

Renderer::Renderer(const Options& options) : device_(std::make_unique<Device>(options)) {
  only = this;
  Atlas::current().clear();
  device_->measure();
  Scene::current().needsDrawing = true;
}

Renderer::~Renderer() {
  only = nullptr;
  device_->settle();
}

Renderer* Renderer::current() { return only; }

bool Renderer::drawScene() {
  bool hasChanged = prepareScene();
  if (hasChanged) showPrepared();
  return hasChanged;
}

void Renderer::showPrepared() {
  draw();
  device_->present();
  frameStart_ = usedMilliseconds();
}

void Renderer::reserve() {
  Atlas::current().reserve();
  device_->followPages();
}

void Renderer::rest() {
  if (Atlas::current().hasSparePages()) {
    Atlas::current().clear();
    reserve();
    prepareWhole(Scene::current().root());
    showPrepared();
  }
  returnFreeMemory();
}

bool Renderer::prepareScene() {
  auto& scene = Scene::current();
  if (device_->texturesLost.exchange(false)) {
    device_->forgetTextures();
    Atlas::current().clear();
    scene.needsDrawing = true;
  }
  if (device_->resized.exchange(false)) {
    Atlas::current().holdScale(Atlas::current().screenScale());
    device_->resizedAt = gameClock.now();
    device_->measure();
    scene.needsDrawing = true;
  }
  if (device_->resizedAt && gameClock.now() > *device_->resizedAt + settleSeconds) device_->settle();
  bool hasChanged = std::exchange(scene.needsDrawing, scene.keepsPicture);
  if (hasChanged) prepare(scene.root());
  if (Atlas::current().isMissing()) scene.needsDrawing = true;
  paintInSpareTime();
  frameStart_ = usedMilliseconds();
  return hasChanged && !scene.keepsPicture;
}

void Renderer::prepare(const SceneObject& top) {
  list_.build(top);
  if (Scene::current().keepsPicture) Atlas::current().cover();
  device_->followPages();
  Atlas::current().paintPlaced(device_->upload);
}

// Without stand-ins, however long that takes.
void Renderer::prepareWhole(const SceneObject& top) {
  auto& atlas = Atlas::current();
  for (prepare(top); atlas.isMissing(); prepare(top))
    while (atlas.isMissing()) atlas.paintPiece(device_->upload);
}

void Renderer::paintInSpareTime() {
  auto& atlas = Atlas::current();
  double end = std::max(frameStart_ + frameMilliseconds,
                        framesBehind_ >= mostFramesBehind ? usedMilliseconds() + leastMilliseconds : 0);
  auto before = atlas.piecesPainted();
  while (usedMilliseconds() < end && atlas.paintPiece(device_->upload)) {
  }
  bool isBehind = atlas.piecesPainted() == before && (atlas.isMissing() || atlas.isExpecting());
  framesBehind_ = isBehind ? framesBehind_ + 1 : 0;
}

void Renderer::draw() {
  auto* renderer = device_->renderer;
  device_->startPicture(Screen::current().pixels());
  SDL_RenderSetClipRect(renderer, nullptr);
  SDL_SetRenderDrawColor(renderer, background.r, background.g, background.b, background.a);
  SDL_RenderClear(renderer);
  auto& corners = device_->corners;
  constexpr int stride = sizeof(DrawList::Vertex);
  for (const auto& batch : list_.batches()) {
    if (!batch.count) continue;
    SDL_Rect clip{batch.clip.left, batch.clip.top, batch.clip.right - batch.clip.left,
                  batch.clip.bottom - batch.clip.top};
    SDL_RenderSetClipRect(renderer, &clip);
    corners.clear();
    for (int index :
         std::span(list_.indices()).subspan(static_cast<size_t>(batch.firstIndex), static_cast<size_t>(batch.count)))
      corners.push_back(list_.vertices()[static_cast<size_t>(index)]);
    SDL_RenderGeometryRaw(renderer, device_->textures[static_cast<size_t>(batch.page)], &corners[0].place.x, stride,
                          reinterpret_cast<const SDL_Color*>(&corners[0].color), stride, &corners[0].picture.x, stride,
                          batch.count, nullptr, 0, 0);
  }
  SDL_RenderSetClipRect(renderer, nullptr);
  device_->finishPicture();
}

bool Renderer::savePicture(const Text& path) {
  device_->settle();
  Scene::current().needsDrawing = false;
  device_->resized = false;
  device_->measure();
  prepareWhole(Scene::current().root());
  draw();
  bool saved = write(path, {0, 0, static_cast<int>(device_->pixels().x), static_cast<int>(device_->pixels().y)});
  device_->present();
  return saved;
}

bool Renderer::savePart(const Text& path, const SceneObject& part, const SceneObject& frame) {
  device_->settle();
  prepareWhole(part);
  draw();
  Scene::current().needsDrawing = true;
  auto [min, max] = Screen::current().worldToPixels().around(frame.worldBox());
  auto pixel = [](float place) { return static_cast<int>(std::lround(place)); };
  return write(path, {pixel(min.x), pixel(min.y), pixel(max.x), pixel(max.y)});
}

bool Renderer::write(const Text& path, const DrawList::PixelBox& box) {
  SDL_Rect area{box.left, box.top, box.right - box.left, box.bottom - box.top};
  png_image format{.version = PNG_IMAGE_VERSION,
                   .width = static_cast<uint32_t>(area.w),
                   .height = static_cast<uint32_t>(area.h),
                   .format = PNG_FORMAT_RGB,
                   .flags = PNG_IMAGE_FLAG_FAST};
  std::vector<uint8_t> bytes(PNG_IMAGE_SIZE(format));
  auto row = static_cast<int>(PNG_IMAGE_ROW_STRIDE(format));
  bool isRead = !SDL_RenderReadPixels(device_->renderer, &area, SDL_PIXELFORMAT_RGB24, bytes.data(), row);
  bool saved = isRead && png_image_write_to_file(&format, path.c_str(), false, bytes.data(), row, nullptr);
  if (!saved) logError("The picture " + path + " can't be written: " + (isRead ? format.message : SDL_GetError()));
  return saved;
}
