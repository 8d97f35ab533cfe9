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
// Replaces the system's function, which unloads a library, by one that does nothing. If the graphics driver were
// unloaded, its global variables would be gone. The sanitizer would then report the memory to which they point as
// leaks.
extern "C" int dlclose(void*) { return 0; }
#endif

namespace {
Renderer* currentRenderer = nullptr;

constexpr SDL_Color background{0x10, 0x22, 0x2D, 255};

// A window can be as high as the display minus this many pixels. The title bar needs 40 pixels above the window.
// The system centres the window, so there are also 40 pixels below it.
constexpr float windowMargin = 80;

// While the player drags the window's edge, pictures keep their old scale. They are painted for the new size when
// the window hasn't changed for 0.3 seconds.
constexpr double settleSeconds = 0.3;

// A frame that has taken less than 8 ms paints large pictures until 8 ms are over. If 3 frames in a row had no
// time to paint, the next one paints for 4 ms anyway.
constexpr double frameMilliseconds = 8;
constexpr double leastPaintingMilliseconds = 4;
constexpr int mostFramesWithoutPainting = 3;

// A frame in which a screen opens takes long, and it would take even longer if it also painted all pictures of the
// new screen. So the next frame does this, and the window keeps its old picture until then. The rule applies if the
// game has worked for more than 5 ms in this frame, and more than 100 pictures are new.
constexpr double mostMillisecondsBeforePainting = 5;
constexpr size_t mostNewPictures = 100;

// While a dialog closes, its pictures and those behind it are on the screen together, and the atlas may have no
// room for all of them. That is soon over, so the atlas opens a new page only if pictures are missing in more
// than 24 frames in a row.
constexpr int framesBeforeNewPage = 24;

[[noreturn]] void fail(const char* what) { throw std::runtime_error(fmt::format("{}: {}", what, SDL_GetError())); }

// Returns the blend mode for colours that are already multiplied by their opacity.
SDL_BlendMode multipliedBlending() {
  return SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD,
                                    SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
}

// Returns the size of the window. That is `wanted`, or a smaller size with the same proportions if the display has no
// room for it.
Vec2 windowSize(Vec2 wanted) {
  SDL_Rect display;
  if (SDL_GetDisplayUsableBounds(0, &display) != 0) return wanted;

  float widthShare = static_cast<float>(display.w) / wanted.x;
  float heightShare = (static_cast<float>(display.h) - windowMargin) / wanted.y;
  return wanted * std::min({1.0f, widthShare, heightShare});
}
}  // namespace

// The window and its textures.
struct Renderer::Device {
  SDL_Window* window = nullptr;
  SDL_Renderer* renderer = nullptr;
  bool isHidden = false;

  std::vector<SDL_Texture*> pages;  // one for each page of the atlas
  SDL_Texture* picture = nullptr;   // see startPicture()
  Vec2 pictureSize;

  std::atomic<bool> isResized = false;  // events that the next frame handles
  std::atomic<bool> hasLostTextures = false;
  std::optional<double> resizedAt;      // set while pictures keep the scale of the old size

  std::vector<DrawList::Vertex> corners;  // only used within drawBatch(); a member so that its memory is reused

  explicit Device(const Options& options) {
    if (options.offscreen) SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
    SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "linear");
    SDL_SetHint(SDL_HINT_RENDER_BATCHING, "1");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO)) fail("There is no display");
    isHidden = std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen";

    Vec2 size = isHidden ? options.pixels : windowSize(options.pixels);
    uint32_t windowFlags = options.offscreen ? SDL_WINDOW_OPENGL : SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
    uint32_t rendererFlags = options.offscreen ? 0 : SDL_RENDERER_PRESENTVSYNC;
    window = SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                              static_cast<int>(size.x), static_cast<int>(size.y), windowFlags);
    if (window) renderer = SDL_CreateRenderer(window, /*index=*/-1, rendererFlags);
    if (!renderer) {
      Text reason = SDL_GetError();
      close();
      throw std::runtime_error("The screen can't be opened: " + reason);
    }
    SDL_AddEventWatch(handleEvent, this);
  }
  ~Device() {
    SDL_DelEventWatch(handleEvent, this);
    close();
  }

  void close() {
    if (renderer) SDL_DestroyRenderer(renderer);  // also destroys its textures
    if (window) SDL_DestroyWindow(window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
  }

  // Remembers events of the window, which the next frame then handles. They aren't handled here, because SDL may
  // call this function on another thread.
  static int handleEvent(void* data, SDL_Event* event) {
    auto& device = *static_cast<Device*>(data);
    if (event->type == SDL_WINDOWEVENT) {
      auto kind = event->window.event;
      if (kind == SDL_WINDOWEVENT_SIZE_CHANGED || kind == SDL_WINDOWEVENT_EXPOSED) device.isResized = true;
    }
    if (event->type == SDL_RENDER_DEVICE_RESET || event->type == SDL_RENDER_TARGETS_RESET)
      device.hasLostTextures = true;
    return 0;
  }

  // ---- Size

  Vec2 pixels() const {
    int width = 0, height = 0;
    SDL_GetRendererOutputSize(renderer, &width, &height);
    return {static_cast<float>(width), static_cast<float>(height)};
  }

  void updateScreen() const {
    auto& screen = Screen::current();
    screen.isFull = SDL_GetWindowFlags(window) & SDL_WINDOW_FULLSCREEN;
    screen.resize(pixels());
  }

  // Called when the window's size no longer changes. From now on, pictures are painted for the new size.
  void settleSize() {
    resizedAt.reset();
    Atlas::current().freezeScale(0);
    Scene::current().needsDrawing = true;
  }

  // ---- Drawing

  // Call this before you draw a frame of this size. If it has fewer pixels than the screen (Screen::setSharpness),
  // it is drawn into a texture of its own, which finishPicture() then enlarges to the whole screen.
  void startPicture(Vec2 size) {
    if (size == pixels()) return;

    bool hasRightSize = picture && pictureSize == size;
    if (!hasRightSize) {
      if (picture) SDL_DestroyTexture(picture);
      picture = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_TARGET, static_cast<int>(size.x),
                                  static_cast<int>(size.y));
      if (!picture) fail("No room for the picture");
      SDL_SetTextureBlendMode(picture, SDL_BLENDMODE_NONE);
      pictureSize = size;
    }
    SDL_SetRenderTarget(renderer, picture);
  }

  void finishPicture() {
    bool hasOwnTexture = SDL_GetRenderTarget(renderer) != nullptr;
    if (!hasOwnTexture) return;

    SDL_SetRenderTarget(renderer, nullptr);
    SDL_RenderCopy(renderer, picture, nullptr, nullptr);
  }

  void present() {
    // The driver of a hidden screen only draws when the program reads pixels. Without this, the drawing commands
    // of all frames would stay in memory.
    if (isHidden) {
      uint32_t pixel;
      SDL_Rect corner{0, 0, 1, 1};
      SDL_RenderReadPixels(renderer, &corner, SDL_PIXELFORMAT_RGBA32, &pixel, sizeof(pixel));
    }
    SDL_RenderPresent(renderer);
  }

  // ---- The textures of the atlas

  // Creates and destroys textures until there is one for each page of the atlas.
  void followAtlas() {
    const auto& heights = Atlas::current().pageHeights();
    auto fitsItsPage = [&](size_t page) {
      int height = 0;
      SDL_QueryTexture(pages[page], nullptr, nullptr, nullptr, &height);
      return page < heights.size() && heights[page] == height;
    };

    size_t kept = 0;
    while (kept < pages.size() && fitsItsPage(kept)) ++kept;
    while (pages.size() > kept) {
      SDL_DestroyTexture(pages.back());
      pages.pop_back();
    }
    while (pages.size() < heights.size()) pages.push_back(newPage(heights[pages.size()]));
  }

  SDL_Texture* newPage(int height) const {
    auto* texture =
        SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, Atlas::pageWidth, height);
    if (!texture) fail("No room for pictures");

    bool isSupported = SDL_SetTextureBlendMode(texture, multipliedBlending()) == 0;
    if (!isSupported) SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_BLEND);
    return texture;
  }

  // Copies pixels into a page of the atlas. Their upper left corner goes to x, y.
  const Atlas::Upload upload = [this](int page, int x, int y, const Pixels& pixels) {
    followAtlas();  // the atlas may have opened this page just now
    SDL_Rect place{x, y, pixels.width, pixels.height};
    SDL_UpdateTexture(pages[static_cast<size_t>(page)], &place, pixels.colors.data(), pixels.width * 4);
  };

  void destroyTextures() {
    if (picture) SDL_DestroyTexture(picture);
    picture = nullptr;
    for (auto* texture : pages) SDL_DestroyTexture(texture);
    pages.clear();
  }
};

Renderer::Renderer(const Options& options) : device_(std::make_unique<Device>(options)) {
  currentRenderer = this;
  Atlas::current().clear();  // its pictures were in the textures of another renderer, or nowhere
  device_->updateScreen();
  Scene::current().needsDrawing = true;
}

Renderer::~Renderer() {
  currentRenderer = nullptr;
  device_->settleSize();
}

Renderer* Renderer::current() { return currentRenderer; }

void Renderer::openTextures() {
  Atlas::current().openPermanentPages();
  device_->followAtlas();
}

// ---- Frames

bool Renderer::drawScene() {
  bool hasChanged = prepareScene();
  if (hasChanged) showPrepared();
  return hasChanged;
}

// Builds the list of what to draw if the scene has changed. Returns true if the window must show this now. The
// caller then calls showPrepared().
bool Renderer::prepareScene() {
  dropLostTextures();
  followWindowSize();

  auto& scene = Scene::current();
  bool hasChanged = scene.needsDrawing;
  scene.needsDrawing = false;  // before prepare(), because a component may ask for another drawing while it is drawn
  if (hasChanged) prepare(scene.root());

  // If the drawing may not be shown yet, or if pictures are missing in it, the next frame draws the scene again.
  bool mayBeShown = mayShowDrawing();
  if (!mayBeShown || Atlas::current().isMissingPictures()) scene.needsDrawing = true;

  countFrameWithMissingPictures();
  paintInSpareTime();
  startNextFrame();
  return hasChanged && mayBeShown;
}

// Returns false while the window must keep its old picture: while a new screen is loading, so that the player
// doesn't see it incomplete, and if this frame had no time to paint the new screen.
bool Renderer::mayShowDrawing() const { return !Scene::current().keepsPicture && !isLeftToNextFrame_; }

void Renderer::showPrepared() {
  draw();
  device_->present();
  startNextFrame();
}

// Called when the renderer has done its work. The time of the next frame counts from here, so it includes what the
// game does until it calls the renderer again.
void Renderer::startNextFrame() { frameStart_ = threadCpuMilliseconds(); }

// Drops all textures if the graphics device has lost their content. The next drawing then creates them again.
void Renderer::dropLostTextures() {
  bool hasLostTextures = device_->hasLostTextures.exchange(false);
  if (!hasLostTextures) return;

  device_->destroyTextures();
  Atlas::current().clear();
  Scene::current().needsDrawing = true;
}

// Adapts the picture to the window's size. While the player drags the window's edge, this size changes in every
// frame. Pictures keep their scale until the size has settled, so that they aren't painted again each time.
void Renderer::followWindowSize() {
  bool isResized = device_->isResized.exchange(false);
  if (isResized) {
    float scaleBefore = Atlas::current().screenScale();
    Atlas::current().freezeScale(scaleBefore);
    device_->resizedAt = gameClock.now();
    device_->updateScreen();
    Scene::current().needsDrawing = true;
  }

  bool isSettled = device_->resizedAt && gameClock.now() > *device_->resizedAt + settleSeconds;
  if (isSettled) device_->settleSize();
}

// Builds the list of everything that is visible of `top` and the objects below it. Then paints the small pictures
// that are new in this list.
void Renderer::prepare(const SceneObject& top) {
  list_.build(top);

  isLeftToNextFrame_ = !isLeftToNextFrame_ && isTooLateForPainting();  // leaves a drawing only once
  if (!mayShowDrawing()) Atlas::current().postponePainting();
  device_->followAtlas();
  Atlas::current().paintPlaced(device_->upload);
}

// Returns true if a new screen has opened in this frame, and painting its pictures, too, would take too long.
bool Renderer::isTooLateForPainting() const {
  bool isLate = threadCpuMilliseconds() > frameStart_ + mostMillisecondsBeforePainting;
  return isLate && Atlas::current().newPictureCount() > mostNewPictures;
}

// Like prepare(), but also paints all large pictures that are needed, however long that takes.
void Renderer::prepareSharp(const SceneObject& top) {
  auto& atlas = Atlas::current();
  prepare(top);
  while (atlas.isMissingPictures()) {
    while (atlas.isMissingPictures()) atlas.paintPiece(device_->upload);  // always succeeds, because it may open pages
    prepare(top);  // shows the sharp pictures instead of the coarse ones; this may need further pictures
  }
}

// Counts how many frames in a row need pictures that aren't painted yet.
void Renderer::countFrameWithMissingPictures() {
  if (Atlas::current().isMissingPictures()) ++framesWithMissingPictures_;
  else framesWithMissingPictures_ = 0;
}

// Paints pictures that are still missing, or that later frames may need, in the time that is left in this frame.
void Renderer::paintInSpareTime() {
  auto& atlas = Atlas::current();

  // If pictures have been missing for many frames, the atlas needs more room.
  bool mayOpenPage = framesWithMissingPictures_ > framesBeforeNewPage;
  double end = endOfPainting();

  bool hasPainted = false;
  while (threadCpuMilliseconds() < end) {
    bool isPainted = atlas.paintPiece(device_->upload, mayOpenPage);
    if (!isPainted) break;  // nothing is left to paint, or there is no room for it
    hasPainted = true;
  }

  // Count the frames in a row that had no time to paint. After several of them, endOfPainting() lets a frame paint
  // although it has no time left.
  bool isWorkLeft = atlas.isMissingPictures() || atlas.isExpecting();
  if (isWorkLeft && !hasPainted) ++framesWithoutPainting_;
  else framesWithoutPainting_ = 0;
}

// Returns the time until which this frame may paint, by threadCpuMilliseconds(). If several frames in a row had no
// time left for painting, this one paints for a short time anyway.
double Renderer::endOfPainting() const {
  double end = frameStart_ + frameMilliseconds;
  bool isOverdue = framesWithoutPainting_ >= mostFramesWithoutPainting;
  return isOverdue ? std::max(end, threadCpuMilliseconds() + leastPaintingMilliseconds) : end;
}

void Renderer::rest() {
  if (Atlas::current().hasSparePages()) rebuildAtlas();
  returnFreeMemory();
}

// Closes the extra textures (pages) that the atlas has opened for a frame with unusually many pictures. For this,
// drops all pictures and pages, opens the usual pages (Atlas::budget()), and paints the pictures that are on the
// screen now.
void Renderer::rebuildAtlas() {
  Atlas::current().clear();
  openTextures();
  prepareSharp(Scene::current().root());
  showPrepared();
}

// ---- Drawing the list

// Draws everything in list_, but doesn't show it in the window yet.
void Renderer::draw() {
  auto* renderer = device_->renderer;
  device_->startPicture(Screen::current().pixels());
  SDL_RenderSetClipRect(renderer, nullptr);
  SDL_SetRenderDrawColor(renderer, background.r, background.g, background.b, background.a);
  SDL_RenderClear(renderer);

  for (const auto& batch : list_.batches())
    if (batch.count > 0) drawBatch(batch);

  SDL_RenderSetClipRect(renderer, nullptr);  // so that finishPicture() isn't clipped like the last batch
  device_->finishPicture();
}

// Draws the triangles of one batch, which share their texture and their clip.
void Renderer::drawBatch(const DrawList::Batch& batch) {
  const auto& box = batch.clip;
  SDL_Rect clip{box.left, box.top, box.right - box.left, box.bottom - box.top};
  SDL_RenderSetClipRect(device_->renderer, &clip);

  // Copy the vertices of this batch, and pass only these to SDL. If SDL got the vertices of the whole frame, it
  // would go through all of them for each batch, which takes long.
  auto first = static_cast<size_t>(batch.firstIndex);
  auto indices = std::span(list_.indices()).subspan(first, static_cast<size_t>(batch.count));
  auto& corners = device_->corners;
  corners.clear();
  for (int index : indices) corners.push_back(list_.vertices()[static_cast<size_t>(index)]);

  constexpr int stride = sizeof(DrawList::Vertex);
  SDL_RenderGeometryRaw(device_->renderer, device_->pages[static_cast<size_t>(batch.page)], &corners[0].place.x, stride,
                        reinterpret_cast<const SDL_Color*>(&corners[0].color), stride, &corners[0].picture.x, stride,
                        batch.count, /*indices=*/nullptr, /*num_indices=*/0, /*size_indices=*/0);
}

// ---- Saving pictures

bool Renderer::savePicture(const Text& path) {
  device_->settleSize();
  Scene::current().needsDrawing = false;  // because this function draws the scene
  device_->isResized = false;
  device_->updateScreen();

  prepareSharp(Scene::current().root());
  draw();
  Vec2 size = device_->pixels();
  bool isSaved = write(path, {0, 0, static_cast<int>(size.x), static_cast<int>(size.y)});
  device_->present();
  return isSaved;
}

bool Renderer::savePart(const Text& path, const SceneObject& part, const SceneObject& frame) {
  device_->settleSize();
  prepareSharp(part);
  draw();
  Scene::current().needsDrawing = true;  // the next frame draws the whole scene over this

  auto [min, max] = Screen::current().worldToPixels().around(frame.worldBox());
  auto toPixel = [](float place) { return static_cast<int>(std::lround(place)); };
  return write(path, {toPixel(min.x), toPixel(min.y), toPixel(max.x), toPixel(max.y)});
}

// Writes a part of the picture that draw() has drawn to a PNG file. Call this before present().
bool Renderer::write(const Text& path, const DrawList::PixelBox& box) {
  SDL_Rect area{box.left, box.top, box.right - box.left, box.bottom - box.top};
  png_image image{.version = PNG_IMAGE_VERSION,
                  .width = static_cast<uint32_t>(area.w),
                  .height = static_cast<uint32_t>(area.h),
                  .format = PNG_FORMAT_RGB,
                  .flags = PNG_IMAGE_FLAG_FAST};
  std::vector<uint8_t> bytes(PNG_IMAGE_SIZE(image));
  auto bytesPerRow = static_cast<int>(PNG_IMAGE_ROW_STRIDE(image));

  if (SDL_RenderReadPixels(device_->renderer, &area, SDL_PIXELFORMAT_RGB24, bytes.data(), bytesPerRow)) {
    logError("The picture " + path + " can't be written: " + SDL_GetError());
    return false;
  }
  bool isWritten = png_image_write_to_file(&image, path.c_str(), /*convert_to_8bit=*/false, bytes.data(), bytesPerRow,
                                           /*colormap=*/nullptr);
  if (!isWritten) logError("The picture " + path + " can't be written: " + image.message);
  return isWritten;
}
