#include "engine/draw/renderer.h"

#include <SDL2/SDL.h>
#include <png.h>

#include <atomic>

#include "engine/core/clock.h"
#include "engine/core/log.h"
#include "engine/device/memory.h"
#include "engine/draw/atlas.h"
#include "engine/draw/screen.h"
#include "engine/scene/scene.h"

#if __has_feature(address_sanitizer)
// The graphics driver stays loaded: unloaded, what its globals hold would look lost, and its stacks would have no names.
extern "C" int dlclose(void*) { return 0; }
#endif

namespace {
Renderer* only = nullptr;

constexpr SDL_Color background{0x10, 0x22, 0x2D, 255};
constexpr double settleSeconds = 0.3;          // a window that has kept its size so long is no longer being dragged

[[noreturn]] void fail(const char* what) { throw std::runtime_error(fmt::format("{}: {}", what, SDL_GetError())); }

SDL_BlendMode multipliedBlending() {
  return SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD, SDL_BLENDFACTOR_ONE,
                                    SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
}

// Good until the next call.
const uint32_t* withBorder(const Pixels& picture) {
  static std::vector<uint32_t> wide;
  wide.clear();
  for (int y = -1; y <= picture.height; ++y) {
    const auto* row = picture.row(std::clamp(y, 0, picture.height - 1));
    wide.push_back(row[0]);
    wide.insert(wide.end(), row, row + picture.width);
    wide.push_back(row[picture.width - 1]);
  }
  return wide.data();
}

// Where a picture doesn't fill its own page, filtering must not find what was there before.
void repeatFarEdges(SDL_Texture* texture, const Atlas::Page& page, const Pixels& picture) {
  int width = picture.width, height = picture.height;
  for (SDL_Rect edge : {SDL_Rect{width, 0, 1, height}, {0, height, width, 1}, {width, height, 1, 1}})
    if (edge.x < page.width && edge.y < page.height)
      SDL_UpdateTexture(texture, &edge, picture.row(std::min(edge.y, height - 1)) + std::min(edge.x, width - 1), width * 4);
}
}  // namespace

struct Renderer::Device {
  struct Texture {
    SDL_Texture* texture = nullptr;
    uint32_t version = 0;
  };

  SDL_Window* window = nullptr;
  SDL_Renderer* renderer = nullptr;
  std::vector<Texture> textures;
  SDL_Texture* picture = nullptr;
  Vec2 pictureSize;
  bool isHidden = false;
  std::optional<double> resizedAt;             // until pictures are painted for the new size
  std::atomic<bool> resized = false, texturesLost = false;

  explicit Device(const Options& options) {
    if (options.offscreen) SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
    SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "linear");
    SDL_SetHint(SDL_HINT_RENDER_BATCHING, "1");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO)) fail("There is no display");
    uint32_t flags = options.offscreen ? SDL_WINDOW_OPENGL : SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
    window = SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, static_cast<int>(options.pixels.x),
                              static_cast<int>(options.pixels.y), flags);
    if (window) renderer = SDL_CreateRenderer(window, -1, options.offscreen ? 0 : SDL_RENDERER_PRESENTVSYNC);
    if (!renderer) {
      Text reason = SDL_GetError();
      close();
      throw std::runtime_error("The screen can't be opened: " + reason);
    }
    isHidden = std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen";
    SDL_AddEventWatch(noticeEvent, this);
  }
  ~Device() {
    SDL_DelEventWatch(noticeEvent, this);
    close();
  }

  void close() {
    if (renderer) SDL_DestroyRenderer(renderer);      // with its textures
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
      picture =
          SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_TARGET, static_cast<int>(size.x), static_cast<int>(size.y));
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

  // Those of pages that the atlas has given up go to new pages of their size, or away.
  void passOnStaleTextures() {
    auto& atlas = Atlas::current();
    textures.resize(atlas.pageCount());
    auto pageOf = [&](Texture& each) -> auto& { return atlas.page(static_cast<int>(&each - textures.data())); };
    std::vector<SDL_Texture*> stale;
    for (auto& each : textures)
      if (each.texture && each.version != pageOf(each).version) stale.push_back(std::exchange(each.texture, nullptr));
    for (auto* texture : stale) {
      int width = 0, height = 0;
      SDL_QueryTexture(texture, nullptr, nullptr, &width, &height);
      auto heir = std::ranges::find_if(
          textures, [&](Texture& each) { return !each.texture && pageOf(each).width == width && pageOf(each).height == height; });
      if (heir == textures.end()) SDL_DestroyTexture(texture);
      else *heir = {texture, pageOf(*heir).version};
    }
  }

  void forgetTextures() {
    if (picture) SDL_DestroyTexture(std::exchange(picture, nullptr));
    for (auto& texture : textures)
      if (texture.texture) SDL_DestroyTexture(texture.texture);
    textures.clear();
  }
};

Renderer::Renderer(const Options& options) : device_(std::make_unique<Device>(options)) {
  only = this;
  Atlas::current().forgetUploads();
  device_->measure();
  Scene::current().needsDrawing = true;
}

Renderer::~Renderer() {
  only = nullptr;
  device_->settle();
}

Renderer* Renderer::current() { return only; }

bool Renderer::drawScene() {
  if (!prepareScene()) return false;
  draw();
  device_->present();
  return true;
}

void Renderer::rest() {
  Atlas::current().clear();
  Scene::current().needsDrawing = true;
  drawScene();
  Pixels::dropRecycled();
  returnFreeMemory();
}

bool Renderer::prepareScene() {
  auto& scene = Scene::current();
  if (device_->texturesLost.exchange(false)) {
    device_->forgetTextures();
    Atlas::current().forgetUploads();
    scene.needsDrawing = true;
  }
  if (device_->resized.exchange(false)) {
    Atlas::current().holdScale(Atlas::current().screenScale());
    device_->resizedAt = gameClock.now();
    device_->measure();
    scene.needsDrawing = true;
  }
  if (device_->resizedAt && gameClock.now() > *device_->resizedAt + settleSeconds) device_->settle();
  if (!scene.needsDrawing) return false;
  scene.needsDrawing = false;
  prepare(scene.root());
  return true;
}

void Renderer::prepare(const SceneObject& top) {
  list_.build(top);
  device_->passOnStaleTextures();
  for (int page = 0; page < static_cast<int>(Atlas::current().pageCount()); ++page) upload(page);
}

void Renderer::draw() {
  auto* renderer = device_->renderer;
  device_->startPicture(Screen::current().pixels());
  SDL_RenderSetClipRect(renderer, nullptr);
  SDL_SetRenderDrawColor(renderer, background.r, background.g, background.b, background.a);
  SDL_RenderClear(renderer);
  const auto* vertices = list_.vertices().data();
  constexpr int stride = sizeof(DrawList::Vertex);
  for (const auto& batch : list_.batches()) {
    if (!batch.count) continue;
    SDL_Rect clip{batch.clip.left, batch.clip.top, batch.clip.right - batch.clip.left, batch.clip.bottom - batch.clip.top};
    SDL_RenderSetClipRect(renderer, &clip);
    SDL_RenderGeometryRaw(renderer, device_->textures[static_cast<size_t>(batch.page)].texture, &vertices->place.x, stride,
                          reinterpret_cast<const SDL_Color*>(&vertices->color), stride, &vertices->picture.x, stride,
                          static_cast<int>(list_.vertices().size()), list_.indices().data() + batch.firstIndex, batch.count, sizeof(int));
  }
  SDL_RenderSetClipRect(renderer, nullptr);
  device_->finishPicture();
}

// Brings the page's texture up to date: most frames have nothing to do here.
void Renderer::upload(int index) {
  auto& page = Atlas::current().page(index);
  if (!page.width) return;
  auto& target = device_->textures[static_cast<size_t>(index)];
  if (!target.texture) {
    target.texture = SDL_CreateTexture(device_->renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, page.width, page.height);
    if (!target.texture) fail("No room for pictures");
    target.version = page.version;
    page.uploaded = 0;
    if (SDL_SetTextureBlendMode(target.texture, multipliedBlending())) SDL_SetTextureBlendMode(target.texture, SDL_BLENDMODE_BLEND);
  }
  for (; page.uploaded < page.pictures.size(); ++page.uploaded) {
    const auto& picture = *page.pictures[page.uploaded];
    auto pixels = picture.paint();
    int border = page.border();
    SDL_Rect place{picture.x - border, picture.y - border, pixels.width + 2 * border, pixels.height + 2 * border};
    SDL_UpdateTexture(target.texture, &place, border ? withBorder(pixels) : pixels.colors.data(), place.w * 4);
    if (page.single) repeatFarEdges(target.texture, page, pixels);
    std::move(pixels).recycle();
  }
}

bool Renderer::savePicture(const Text& path) {
  device_->settle();
  Scene::current().needsDrawing = false;
  device_->resized = false;
  device_->measure();
  prepare(Scene::current().root());
  draw();
  bool saved = write(path, {0, 0, static_cast<int>(device_->pixels().x), static_cast<int>(device_->pixels().y)});
  device_->present();
  return saved;
}

bool Renderer::savePart(const Text& path, const SceneObject& part, const SceneObject& frame) {
  device_->settle();
  prepare(part);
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
