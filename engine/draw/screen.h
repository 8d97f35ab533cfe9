// The device's screen, and the camera that decides which part of the world it shows.
//
// There are three spaces. Screen and Camera convert between them:
// - The world, in which fighters and the map stand. A position is measured in units, and y points up.
// - The canvas, the object that holds the whole interface. A position is measured in design pixels from the
//   middle of the screen, and y points up. The design is 1080 design pixels wide on every phone. The canvas
//   follows the camera, so that the interface always fills the screen. In the camera's usual view, a unit of the
//   world is 64 design pixels.
// - The picture that is drawn. A position is measured in pixels from its upper left corner, and y points down.
//
// Usually the picture has as many pixels as the device. Only setSharpness() makes it smaller.
#pragma once
#include "engine/core/action.h"
#include "engine/scene/scene_object.h"

class Camera {
 public:
  Vec2 position() const { return position_; }
  void setPosition(Vec2 position);
  // Returns half of the visible height, in world units. setSize(0) chooses the usual view, in which a world unit is
  // 64 design pixels. On a screen of 1080 x 1920 pixels, size() is then 15.
  float size() const;
  void setSize(float halfHeight);
  // An offset from position(), in world units. It shakes the picture of the world, but not the interface.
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
  Action<> changed;  // the size or the safe area has changed

  // The size in design pixels. A phone is 1080 wide and at least 1920 high. A wider screen, such as that of a
  // tablet, is 1920 high and more than 1080 wide.
  Vec2 size() const { return size_; }
  // The size of the picture that is drawn. It is smaller than devicePixels() if setSharpness() says so.
  Vec2 pixels() const { return pixels_; }
  Vec2 devicePixels() const { return devicePixels_; }
  float scale() const { return pixels_.y / size_.y; }  // pixels of the picture per design pixel
  bool isFull = false;  // set by the renderer: the game fills the whole screen, as on a phone

  // Sets the device's size in pixels. The renderer calls this, or a test.
  void resize(Vec2 pixels);
  // Sets how large the drawn picture is: 1 is the device's full width and height, and 0.5 is half of them. A
  // smaller picture is enlarged to the whole screen. This helps devices that are too slow to draw all of their
  // pixels.
  void setSharpness(float share);

  // Returns the part of the canvas that no notch or system bar covers.
  Box safeArea() const;
  void setSafeMargins(float left, float top, float right, float bottom);  // in device pixels

  // Both return the object that contains the whole interface. If it doesn't exist yet, canvas() creates it, and
  // canvasIfAny() returns null.
  SceneObject& canvas();
  const SceneObject* canvasIfAny() const { return canvas_.get(); }

  // Returns the zoom of the camera: 2 if everything in the world is twice as large as in the camera's usual view.
  float zoom() const { return size_.y / pixelsPerUnit / 2 / camera.size(); }
  // Returns the part of the world that the camera shows.
  Box view() const;

  // ---- Converting positions between the world, the canvas and the pixels of the picture

  Matrix worldToPixels() const;
  Vec2 toPixels(Vec2 world) const { return worldToPixels() * world; }
  Vec2 toWorld(Vec2 pixels) const { return worldToPixels().inverse() * pixels; }
  Vec2 pixelsToCanvas(Vec2 pixels) { return canvas().toWorld().inverse() * toWorld(pixels); }
  Vec2 canvasToPixels(Vec2 place) { return toPixels(canvas().toWorld() * place); }

 private:
  friend class Camera;
  void update();
  void placeCanvas();

  Vec2 devicePixels_ = design, pixels_ = design, size_ = design;
  float sharpness_ = 1;
  Box margins_;  // min: left and bottom, max: right and top
  Ref<SceneObject> canvas_;
};
