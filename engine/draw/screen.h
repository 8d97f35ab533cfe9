// The device's screen and the part of the world that it shows. The interface hangs under the canvas: an object as large
// as the screen in design pixels, which stays in front of the main camera wherever that looks.
#pragma once
#include "engine/core/action.h"
#include "engine/scene/scene_object.h"

// What the player sees of the world.
class Camera {
 public:
  Vec2 position() const { return position_; }
  void setPosition(Vec2 position);
  // Half of the visible height in world units. 0 stands for the menus' view: as much as the canvas covers at 64 pixels
  // per unit, which is 15 on a screen of the design's shape.
  float size() const;
  void setSize(float halfHeight);
  // Moves the picture of the world without moving the camera; the interface stands still.
  Vec2 shake() const { return shake_; }
  void setShake(Vec2 offset);

 private:
  Vec2 position_, shake_;
  float size_ = 0;
};

class Screen {
 public:
  static constexpr Vec2 design{1080, 1920};
  static constexpr float pixelsPerUnit = 64;

  static Screen& current();

  Camera camera;
  Action<> changed;  // size or safe area

  void resize(Vec2 pixels);  // the device's, by the renderer or by a test
  // A device with more pixels than it can draw in time draws a smaller picture, which is then scaled up: as many pixels
  // as this for each of its own, along one side.
  void setSharpness(float share);
  Vec2 pixels() const { return pixels_; }  // of the picture
  Vec2 devicePixels() const { return devicePixels_; }
  bool isFull = false;  // the game has the whole screen to itself, as on a phone
  // In design pixels: 1080 wide and as high as the screen's shape asks, or 1920 high and wider than 1080.
  Vec2 size() const { return size_; }
  float scale() const { return pixels_.y / size_.y; }  // pixels of the picture per design pixel

  // What no notch or system bar covers, in the canvas's own space. The margins are device pixels.
  Box safeArea() const;
  void setSafeMargins(float left, float top, float right, float bottom);

  SceneObject& canvas();
  const SceneObject* canvasIfAny() const { return canvas_.get(); }
  // How much larger the camera shows the world than the menus' view does.
  float zoom() const { return size_.y / pixelsPerUnit / 2 / camera.size(); }

  // Pixels count from the picture's upper left corner.
  Matrix worldToPixels() const;
  Vec2 toPixels(Vec2 world) const { return worldToPixels() * world; }
  Vec2 toWorld(Vec2 pixels) const { return worldToPixels().inverse() * pixels; }
  Vec2 pixelsToCanvas(Vec2 pixels) { return canvas().toWorld().inverse() * toWorld(pixels); }
  Vec2 canvasToPixels(Vec2 place) { return toPixels(canvas().toWorld() * place); }
  // What the camera shows, in world units.
  Box view() const;

 private:
  friend class Camera;
  void update();
  void placeCanvas();

  Vec2 devicePixels_ = design, pixels_ = design, size_ = design;
  float sharpness_ = 1;
  Box margins_;
  Ref<SceneObject> canvas_;
};
