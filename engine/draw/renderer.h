// Opens the game's window, or a hidden screen for tests, and draws the scene into it.
//
//   Renderer renderer({.title = "Kestrow"});
//   renderer.openTextures();
//   while (isRunning) {
//     Scene::current().frame();
//     renderer.drawScene();
//   }
//
// A frame is drawn only if something in the scene has changed. Sprites are painted while the game runs. Small
// ones are painted in the first frame that shows them. Large ones are painted in the spare time of the next
// frames, which show a coarser picture instead. To avoid the coarse pictures, call paintAhead() or untilPainted()
// (engine/app/paint_ahead.h) while the loading overlay hides the scene.
//
// There is at most one Renderer. A program without one needs no display.
#pragma once
#include "engine/draw/draw_list.h"

class Renderer {
 public:
  struct Options {
    Text title;
    Vec2 pixels{540, 960};   // the size of the window; it becomes smaller if the screen has no room for it
    bool offscreen = false;  // draws into a hidden screen
  };

  explicit Renderer(const Options& options);  // throws std::runtime_error if there is no display
  ~Renderer();
  Renderer(const Renderer&) = delete;
  Renderer& operator=(const Renderer&) = delete;

  static Renderer* current();  // null if there is none

  // Opens the textures for all pictures. Otherwise the first frames would have to wait for them.
  void openTextures();

  // Draws the scene if something in it has changed. Returns true if it was drawn.
  bool drawScene();
  // drawScene() in two steps, for measurements: `if (prepareScene()) showPrepared();`
  bool prepareScene();  // builds the DrawList and paints new pictures; returns whether the window must show them
  void showPrepared();

  // Frees unused memory, and textures that the atlas no longer needs. This takes longer than a frame. So call it
  // only when the player hasn't touched the screen for a while.
  void rest();

  // Draws the scene and saves it as a PNG file. All pictures in it are sharp, however long painting takes.
  // Returns false if the file can't be written.
  bool savePicture(const Text& path);
  // Saves a picture of a single object, cut to the rectangle of `frame`. The player doesn't see this drawing.
  bool savePart(const Text& path, const SceneObject& part, const SceneObject& frame);

  const DrawList& list() const { return list_; }

 private:
  struct Device;
  void dropLostTextures();
  void followWindowSize();
  void prepare(const SceneObject& top);
  bool isTooLateForPainting() const;
  bool mayShowDrawing() const;
  void prepareSharp(const SceneObject& top);
  void startNextFrame();
  void countFrameWithMissingPictures();
  void paintInSpareTime();
  double endOfPainting() const;
  void rebuildAtlas();
  void draw();
  void drawBatch(const DrawList::Batch& batch);
  bool write(const Text& path, const DrawList::PixelBox& box);

  std::unique_ptr<Device> device_;
  DrawList list_;
  double frameStart_ = 0;          // by threadCpuMilliseconds(); see startNextFrame()
  bool isLeftToNextFrame_ = false;  // there was no time to paint and show the last drawing
  int framesWithoutPainting_ = 0;  // in a row, although something had to be painted
  int framesWithMissingPictures_ = 0;  // in a row
};
