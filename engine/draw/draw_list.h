// Everything that a frame shows, as textured triangles. The list needs no display, so tests can read it.
//
//   DrawList list;
//   list.build(Scene::current().root());
//
// build() visits the active objects in tree order and calls draw() of each component, which adds its picture:
//
//   void ColorBox::draw(DrawList& list) { list.rectangle(object().box(), color_); }
//
// Pictures outside the screen, or outside the current clip, are left out.
#pragma once
#include <span>

#include "engine/core/color.h"
#include "engine/core/enum.h"
#include "engine/draw/sprite.h"
#include "engine/scene/scene_object.h"

// Which part of a picture is visible if its Fill::amount is 0.25: with `horizontal` the left quarter, with
// `vertical` the lowest quarter, with `radial` the sector from 12 to 3 o'clock.
ENUM(FillMode, whole, horizontal, vertical, radial);

struct Fill {
  FillMode mode = FillMode::whole;
  float amount = 1;       // how much of the picture is visible, from 0 to 1
  bool reversed = false;  // begins at the opposite side, or runs counter-clockwise
};

class DrawList {
 public:
  struct Vertex {
    Vec2 place;      // device pixels, from the upper left corner of the screen
    uint32_t color;  // a byte each for red, green, blue and alpha; the first three are multiplied by alpha
    Vec2 picture;    // the place in the texture: 0 0 is its upper left corner, 1 1 the lower right one
  };
  struct PixelBox {
    int left, top, right, bottom;
    bool operator==(const PixelBox&) const = default;
  };
  // Triangles that are drawn by one call, because they share their texture and their clip.
  struct Batch {
    int page;               // the page of the atlas that is the texture
    PixelBox clip;
    int firstIndex, count;  // in indices()
    int order;              // the sorting number, only used while the list is built
  };
  struct MeshPoint {
    Vec2 place;    // in the object's space
    Vec2 picture;  // the place in the sprite: 0 0 is its upper left corner, 1 1 the lower right one
    Color color;
  };

  // Replaces the content by everything that is visible below `root`.
  void build(const SceneObject& root);
  void clear();

  // ---- For Component::draw. Boxes and points are in the space of the component's object.

  void sprite(const Sprite& sprite, const Box& box, const Color& color = {}, const Fill& fill = {});
  // Draws a sprite whose border keeps its width, while the middle stretches. With a `borderScale` of 0.5, the
  // border is half as wide.
  void frame(const Sprite& sprite, const Box& box, const Color& color = {}, float borderScale = 1);
  // Draws a rectangle of one colour. If it is opaque and fills the screen, it hides everything that was added
  // before. So all of that is removed from the list.
  void rectangle(const Box& box, const Color& color);
  // Draws the background of a screen that hides all others. If it is opaque and fills the screen, build() skips
  // the objects behind it, so that their pictures can leave the atlas. Don't use it for the loading overlay: while
  // that is shown, the pictures of the next screen must be painted.
  void backdrop(const Box& box, const Color& color);
  // Draws triangles. `corners` has three indices of `points` for each triangle. If the sprite is empty, the
  // triangles only have the colours of their points.
  void mesh(const Sprite& sprite, std::span<const MeshPoint> points, std::span<const uint16_t> corners);
  // Draws a picture that isn't a sprite, such as a letter. It doesn't check whether the box is visible: if you
  // add many pictures, call isVisible() once for all of them.
  void picture(const PicturePtr& picture, const Box& box, const Color& color);

  // Chooses the space of all boxes and points for the rest of this draw() call. By default, it is the space of the
  // component's object. Particles choose another one, so that they don't move with their object.
  void setSpace(const Matrix& toWorld);

  // clip(), tint() and sortTogether() affect everything that the object draws afterwards, and all
  // objects below it.
  void clip(const Box& box);
  void tint(const Color& color);
  void sortTogether();  // see SortingRoot

  // Returns how many device pixels one unit of the current space has.
  float scale();
  // Returns the scale for which pictures are painted. It leaves out the camera's zoom, so that the pictures don't
  // have to be painted again when the camera zooms.
  float paintingScale() { return scale() / state_.zoom; }
  // Returns whether the box lies at least partly within the clip. Also returns false if build() will start again
  // anyway, because drawing the box would then be a waste of time.
  bool isVisible(const Box& box);

  // ---- For the renderer and for tests

  const std::vector<Vertex>& vertices() const { return vertices_; }
  const std::vector<int>& indices() const { return indices_; }  // of vertices; each three form a triangle
  const std::vector<Batch>& batches() const { return batches_; }

 private:
  // Settings that apply to an object and all objects below it.
  struct State {
    PixelBox clip;
    Color tint;
    float zoom = 1;  // the camera's zoom; 1 in the interface, which doesn't follow it
    bool isClipped = false;
    // The object whose SortingRoot sorts everything below it by the sorting numbers. If it is null, only siblings
    // are sorted.
    const SceneObject* sortingRoot = nullptr;
    bool mayBeReordered = false;  // the SortingRoot of an ancestor will sort this object, alone or within a group
  };

  // ---- Visiting the scene

  bool tryToBuild(const SceneObject& root);
  void visitAll(const SceneObject& root);
  void visit(const SceneObject& object);
  void visitAsGroup(const SceneObject& object);
  void visitContents(const SceneObject& object);
  bool drawComponents(const SceneObject& object);
  void visitChildren(const SceneObject& object);
  bool isHiddenByBackdrop(const SceneObject& object) const;
  void handleBackdrop();
  bool isFarOutside(const SceneObject& object);

  // ---- Sorting

  void setOrder(size_t firstBatch, int sorting);
  void sortBatches(size_t firstBatch);
  void reorderIndices();

  // ---- Adding triangles

  const Matrix& toPixels();
  uint32_t packed(const Color& color) const;
  void openBatch(int page);
  void triangles(const Picture* picture, std::span<const Vertex> points, std::span<const uint16_t> corners);
  void tiledTriangles(const Picture& picture, std::span<const Vertex> points, std::span<const uint16_t> corners);
  void addPartOfTile(const Picture& picture, int column, int row, std::span<const Vertex> polygonInTiles);
  void quad(const Picture* picture, const Box& box, uint32_t color, const Box& shown, bool snap);
  void radial(const Picture& picture, const Box& box, uint32_t color, const Fill& fill);
  bool fillsScreen(const Box& box);
  void removeAllTriangles();

  std::vector<Vertex> vertices_;
  std::vector<int> indices_;
  std::vector<Batch> batches_;
  std::vector<Vertex> meshPoints_;  // only used within a call; a member so that its memory is reused
  std::vector<int> reordered_;      // only used in reorderIndices(); a member for the same reason

  State state_;
  bool needsNewBatch_ = false;    // the last batch mustn't grow, because it may be sorted
  bool needsReordering_ = false;  // batches have changed places

  Matrix worldToPixels_;
  Matrix toPixels_;  // from the current space to device pixels; only valid if isToPixelsKnown_
  bool isToPixelsKnown_ = false;
  const SceneObject* object_ = nullptr;  // the object whose components are drawing now
  const SceneObject* canvas_ = nullptr;

  // The object that was the last to call backdrop() when the scene was last drawn, and all of its ancestors. Some
  // of them may no longer exist, so the pointers are only compared.
  std::vector<const SceneObject*> pathToFrontBackdrop_;
  bool isFrontBackdropAhead_ = false;  // that object hasn't been reached yet, so the objects behind it are skipped
  bool hasNewFrontBackdrop_ = false;   // a later object has called backdrop(), so the list must be built again
};
