// The window, or a hidden screen of the same size, and what draws into it. Code that never makes one needs no display.
#pragma once
#include "engine/draw/draw_list.h"

class Renderer {
 public:
  struct Options {
    Text title;
    Vec2 pixels{540, 960};
    bool offscreen = false;
  };

  explicit Renderer(const Options& options);     // throws std::runtime_error when the device can't draw
  ~Renderer();
  Renderer(const Renderer&) = delete;
  Renderer& operator=(const Renderer&) = delete;

  // Gets the memory for pictures now, which a frame would otherwise have to wait for.
  void reserve();
  // Draws the scene when something in it has changed since the last time; true when it has. Large pictures that are new
  // in it are coarse for the few frames that it takes to paint them.
  bool drawScene();
  // The same in two steps. The first finds what is to be drawn, and paints what is new in that.
  bool prepareScene();
  void showPrepared();
  // For a moment in which a long frame goes unnoticed: hands back free memory, and the pages that the atlas has beyond
  // its budget.
  void rest();
  const DrawList& list() const { return list_; }
  // Draws the scene and writes what is seen as a PNG file; false when that fails.
  bool savePicture(const Text& path);
  // The same for one object alone, cut to the rectangle of `frame`; the player sees nothing of it.
  bool savePart(const Text& path, const SceneObject& part, const SceneObject& frame);

  static Renderer* current();  // null without one

 private:
  struct Device;
  void prepare(const SceneObject& top);
  void prepareWhole(const SceneObject& top);
  void paintInSpareTime();
  void draw();
  bool write(const Text& path, const DrawList::PixelBox& box);

  std::unique_ptr<Device> device_;
  DrawList list_;
  double frameStart_ = 0;  // in milliseconds of work
  int framesBehind_ = 0;  // in a row, that had no time for painting
};
