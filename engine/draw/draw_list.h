// What a frame shows. The scene is walked in tree order and every component adds its picture, in the space of its own
// object. Whatever lies outside of the screen or the current clip is left out at once.
#pragma once
#include <span>

#include "engine/core/color.h"
#include "engine/core/enum.h"
#include "engine/draw/sprite.h"
#include "engine/scene/scene_object.h"

ENUM(FillMode, whole, horizontal, vertical, radial);

// How much of a picture is shown: from the left, from the bottom, or clockwise from the top; reversed: from the other
// end.
struct Fill {
  FillMode mode = FillMode::whole;
  float amount = 1;
  bool reversed = false;
};

// Calls visit(child) for the children of an object in the order in which they are drawn: by their sorting numbers,
// equals as they stand.
template <class Visit>
void eachAsDrawn(const SceneObject& object, const Visit& visit) {
  const auto& children = object.children();
  if (std::none_of(children.begin(), children.end(), [](const auto& child) { return child->sorting(); })) {
    for (const auto& child : children) visit(*child);
    return;
  }
  static std::vector<const SceneObject*> order;      // of all levels that are being visited
  size_t first = order.size();
  for (const auto& child : children) {
    order.push_back(child.get());
    for (size_t i = order.size() - 1; i > first && order[i - 1]->sorting() > order[i]->sorting(); --i)
      std::swap(order[i - 1], order[i]);
  }
  for (size_t i = first, end = order.size(); i < end; ++i) visit(*order[i]);
  order.resize(first);
}

class DrawList {
 public:
  struct Vertex {
    Vec2 place;                // device pixels
    uint32_t color;
    Vec2 picture;              // share of the texture
  };
  struct PixelBox {
    int left, top, right, bottom;
    bool operator==(const PixelBox&) const = default;
  };
  struct Batch {
    int page;                  // of the atlas
    PixelBox clip;
    int firstIndex, count;
    int order;
  };
  struct MeshPoint {
    Vec2 place;                // in the object's space
    Vec2 picture;              // share of the sprite, from its upper left corner
    Color color;
  };

  // Starts anew with all that is visible below `root`.
  void build(const SceneObject& root);
  void clear();

  // For Component::draw. Places are those of the component's object, unless setPlace() has chosen others.
  void sprite(const Sprite& sprite, const Box& box, const Color& color = {}, const Fill& fill = {});
  // A frame whose border keeps its width; `corner` scales the border.
  void frame(const Sprite& sprite, const Box& box, const Color& color = {}, float corner = 1);
  void rectangle(const Box& box, const Color& color);
  // Triangles, three corners each; without a sprite in plain colours.
  void mesh(const Sprite& sprite, std::span<const MeshPoint> points, std::span<const uint16_t> corners);
  // A finished picture, such as a letter. Whoever adds many has asked once whether they can be seen.
  void picture(const PicturePtr& picture, const Box& box, const Color& color);

  // From here on this component draws in another space: where one of these stands in the world.
  void setPlace(const Matrix& toWorld);

  // These hold for what the object adds after them and for all that hangs below it.
  void clip(const Box& box);
  void tint(const Color& color);
  void sortTogether();         // sorting numbers count among all that is below, however deep they lie

  // Device pixels per unit of the current space.
  float scale();
  // The same without the camera's zoom: what pictures are painted for, so that zooming paints none anew.
  float paintScale() { return scale() / state_.zoom; }
  bool isVisible(const Box& box);

  const std::vector<Vertex>& vertices() const { return vertices_; }
  const std::vector<int>& indices() const { return indices_; }
  const std::vector<Batch>& batches() const { return batches_; }

 private:
  struct State {
    PixelBox clip;
    Color tint;
    float zoom = 1;            // of the camera; it doesn't hold for the canvas
    bool clipped = false;
    bool together = false;
    bool sorted = false;       // together, here or further up
  };

  void visit(const SceneObject& object);
  void visitContents(const SceneObject& object);
  bool isFarOutside(const SceneObject& object);
  bool coversAll(const Box& box);
  void liftOut(size_t firstBatch, int sorting);
  void sortFrom(size_t firstBatch);
  void reorderIndices();

  const Matrix& place();
  uint32_t packed(const Color& color) const;
  void openBatch(int page);
  // The places in the picture are shares of it; without a picture the colours are plain.
  void triangles(const Picture* picture, std::span<const Vertex> points, std::span<const uint16_t> corners);
  void tiles(const Picture& picture, std::span<const Vertex> points, std::span<const uint16_t> corners);
  void quad(const Picture* picture, const Box& box, uint32_t color, const Box& shown, bool snap);
  void radial(const Picture& picture, const Box& box, uint32_t color, const Fill& fill);

  std::vector<Vertex> vertices_, meshPoints_;
  std::vector<int> indices_, reordered_;
  std::vector<Batch> batches_;
  State state_;
  Matrix view_, place_;
  const SceneObject* object_ = nullptr;
  const SceneObject* canvas_ = nullptr;
  bool placed_ = false;        // place_ is that of the current object
  bool newBatch_ = false;
  bool sorted_ = false;
};
