// A window onto something larger. The finger moves its content; let go, it slides on, and beyond its ends it springs
// back. A touch while it slides only stops it.
#pragma once
#include "engine/draw/view.h"
#include "engine/ui/input.h"

ENUM(ScrollMovement, elastic, clamped, free);

class ScrollView : public Clip, public PointerTarget {
 public:
  static constexpr bool joinsParent = false;
  COMPONENT(ScrollView, Clip);

  // The share of the way: 0 0 shows the lower left end, 1 1 the upper right one. Told after every move, whoever moved
  // it.
  Action<Vec2> onScroll;
  Action<> onDragBegin, onDragEnd;  // before the view itself reacts

  SceneObject& content() const { return *content_; }
  Vec2 contentPosition() const { return content_->position(); }
  void setContentPosition(Vec2 position);
  Vec2 share() const;  // below 0 or above 1 while it is pulled beyond an end
  void setShare(Vec2 share);
  void setVerticalShare(float share) { setShare({this->share().x, share}); }  // 1: top
  Vec2 viewSize() const { return object().size(); }
  void show(const SceneObject& part, float margin = 0);  // moves as little as needed until it is seen
  // For a list that hangs from the top: ways are counted from there, and end where the list does.
  float within(float way) const { return std::clamp(way, 0.f, std::max(content().size().y - viewSize().y, 0.f)); }
  void jumpTo(float way);

  void stop() { velocity_ = {}; }
  ScrollMovement movement() const { return movement_; }
  void setMovement(ScrollMovement movement) { movement_ = movement; }
  void setDirections(bool horizontal, bool vertical) { horizontal_ = horizontal, vertical_ = vertical; }

  void created() override;
  void activated() override;
  void deactivated() override;
  Look look() const override { return Look::ground; }
  bool touched(const Pointer&) override;
  bool takesDrag(Vec2 direction) const override;
  void dragBegan(const Pointer& pointer) override;
  void dragged(const Pointer& pointer) override;
  void dragEnded(const Pointer& pointer) override;
  bool rolled(Vec2 steps) override;

  // Slides on and tells of moves: once a frame, after all tweens.
  void step();

 protected:
  FIELD(content_, Ref<SceneObject>);  // its first child, if nothing else is said
  FIELD(horizontal_, bool) = false;
  FIELD(vertical_, bool) = true;
  FIELD(movement_, ScrollMovement) = ScrollMovement::elastic;
  FIELD(inertia_, bool) = true;

 private:
  Box contentBox() const;  // in the view's own space
  Vec2 missing(const Box& content) const;  // what it must move by to lie within its ends
  void moveBy(Vec2 way);

  Vec2 velocity_, told_{NAN, NAN};
  Vec2 dragStart_, dragWay_, dragSpeed_;
  double lastDrag_ = 0;
  List<int> fingers_;  // on it; the first one leads
};
