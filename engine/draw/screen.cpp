/*
 * Works out the sizes of the canvas and the picture from the device's size, and keeps the canvas
 * filling the camera's view. A setter returns early if its value stays the same. Otherwise the
 * camera's setters call placeCanvas(), while the screen's go through update(), which places the
 * canvas before it announces `changed`.
 */
#include "engine/draw/screen.h"

#include "engine/scene/scene.h"

void Camera::setPosition(Vec2 position) {
  if (position_ == position) return;

  position_ = position;
  Screen::current().placeCanvas();
}

float Camera::size() const {
  // A taller phone shows more of the world: a height of 2400 design pixels gives 2400 / 64 / 2 =
  // 18.75.
  float usualSize = Screen::current().size().y / Screen::pixelsPerUnit / 2;
  return size_ > 0 ? size_ : usualSize;
}

void Camera::setSize(float halfHeight) {
  if (size_ == halfHeight) return;

  size_ = halfHeight;
  Screen::current().placeCanvas();
}

void Camera::setShake(Vec2 offset) {
  if (shake_ == offset) return;

  shake_ = offset;
  Screen::current().placeCanvas();
}

Screen& Screen::current() {
  static auto* screen = new Screen;
  return *screen;
}

void Screen::resize(Vec2 pixels) {
  if (pixels.x < 1 || pixels.y < 1) return;
  if (pixels == devicePixels_) return;

  devicePixels_ = pixels;
  // One side keeps the design's length and the other grows: 1536 x 2048 device pixels give a size
  // of 1440 x 1920.
  bool isWiderThanDesign = pixels.x / pixels.y > design.x / design.y;
  if (isWiderThanDesign) size_ = {design.y * pixels.x / pixels.y, design.y};
  else size_ = {design.x, design.x * pixels.y / pixels.x};
  update();
}

void Screen::setSharpness(float share) {
  if (share <= 0 || share == sharpness_) return;

  sharpness_ = share;
  update();
}

void Screen::setSafeMargins(float left, float top, float right, float bottom) {
  Box margins{{left, bottom}, {right, top}};
  if (margins == margins_) return;

  margins_ = margins;
  update();
}

Box Screen::safeArea() const {
  // Margins are in device pixels, so the sharpness plays no part. With 2560 device pixels for 1920
  // design pixels, a margin of 80 becomes 60.
  float deviceScale = devicePixels_.y / size_.y;
  Vec2 lowerLeft = size_ * -0.5f;
  Vec2 upperRight = size_ * 0.5f;
  return {lowerLeft + margins_.min / deviceScale, upperRight - margins_.max / deviceScale};
}

// Called when the device's size, the sharpness or the safe margins have changed.
void Screen::update() {
  pixels_.x = std::max(1.f, std::round(devicePixels_.x * sharpness_));
  pixels_.y = std::max(1.f, std::round(devicePixels_.y * sharpness_));
  placeCanvas();
  changed();
}

SceneObject& Screen::canvas() {
  if (canvas_) return *canvas_;

  canvas_ = Scene::current().root().addChild("canvas");
  placeCanvas();
  return *canvas_;
}

// Makes the canvas fill exactly what the camera shows.
void Screen::placeCanvas() {
  // Even without a canvas, the world must be drawn again.
  Scene::current().needsDrawing = true;
  if (!canvas_) return;

  float visibleHeight = 2 * camera.size();  // size() is only half of it
  float unitsPerDesignPixel = visibleHeight / size_.y;
  // The shake is included because worldToPixels() subtracts it again, so the interface stands
  // still while the world shakes.
  canvas_->place({.position = camera.position() + camera.shake(),
                  .size = size_,
                  .scale = {unitsPerDesignPixel, unitsPerDesignPixel}});
}

Matrix Screen::worldToPixels() const {
  float visibleHeight = 2 * camera.size();
  float pixelsPerWorldUnit = pixels_.y / visibleHeight;
  Vec2 centre = camera.position() + camera.shake();
  // The pixel at which the world's 0 0 lands. In a picture of 1080 x 1920 with 64 pixels per unit
  // and the centre at 2 1, it is 412 1024.
  Vec2 origin{pixels_.x / 2 - centre.x * pixelsPerWorldUnit, pixels_.y / 2 + centre.y * pixelsPerWorldUnit};
  return {.a = pixelsPerWorldUnit, .b = 0, .c = 0, .d = -pixelsPerWorldUnit, .move = origin};
}

Box Screen::view() const {
  Vec2 half{camera.size() * pixels_.x / pixels_.y, camera.size()};
  Vec2 centre = camera.position() + camera.shake();
  return {centre - half, centre + half};
}
