// Shows a part of something larger, such as a long list. The player moves the content with a finger. When the
// finger is lifted, the content slides on and slows down. If it was pulled beyond one of its ends, it springs
// back. A touch on content that is still sliding stops it and presses nothing.
//
// Ways to scroll by code:
//
//   _scrollView->show(row->object(), 40);      until a row and 40 pixels around it are visible
//   _scrollView->setVerticalShare(1);          to the top; 0 is the bottom, and 0.5 the middle
//   _scrollView->jumpTo(300);                  to 300 pixels below the top of a list
//   _scrollView->setContentPosition(saved);    back to an earlier contentPosition()
#pragma once
#include "engine/draw/view.h"
#include "engine/ui/input.h"

// What happens at the ends of the content. elastic: the content can be pulled further and springs back. clamped:
// it stops there. free: there are no ends.
ENUM(ScrollMovement, elastic, clamped, free);

class ScrollView : public Clip, public PointerTarget {
 public:
  static constexpr bool joinsParent = false;  // in a template, it creates an object of its own, unlike Clip
  COMPONENT(ScrollView, Clip);

  Action<Vec2> onScroll;  // called with share() after every movement, also if code has moved the content
  Action<> onDragBegin;   // called before the content moves
  Action<> onDragEnd;     // called before the content slides on

  SceneObject& content() const { return *content_; }
  Vec2 contentPosition() const { return content_->position(); }
  void setContentPosition(Vec2 position);
  Vec2 viewSize() const { return object().size(); }

  // Returns how far the content is scrolled: {0, 0} if its lower left end is visible, {1, 1} if its upper right end
  // is. While the content is pulled beyond an end, the value is below 0 or above 1.
  Vec2 share() const;
  void setShare(Vec2 share);
  void setVerticalShare(float share) { setShare({this->share().x, share}); }

  // Scrolls as little as needed until an object in the content is visible, with `margin` around it.
  void show(const SceneObject& part, float margin = 0);

  // Scrolls a list so that the view begins `distance` pixels below the list's top. Works only if the content is
  // anchored at the top.
  void jumpTo(float distance);
  // Limits a distance for jumpTo() to the range in which the list can be scrolled.
  float withinEnds(float distance) const {
    float maxDistance = std::max(content().size().y - viewSize().y, 0.f);
    return std::clamp(distance, 0.f, maxDistance);
  }

  // Stops content that is still sliding.
  void stop() { velocity_ = {}; }
  ScrollMovement movement() const { return movement_; }
  void setMovement(ScrollMovement movement) { movement_ = movement; }
  void setDirections(bool horizontal, bool vertical) { horizontal_ = horizontal, vertical_ = vertical; }

  void created() override;
  void activated() override;
  void deactivated() override;
  Appearance appearance() const override { return Appearance::background; }
  bool interceptTouch(const Pointer&) override;
  bool takesDrag(Vec2 direction) const override;
  void dragBegan(const Pointer& pointer) override;
  void dragged(const Pointer& pointer) override;
  void dragEnded(const Pointer& pointer) override;
  bool rolled(Vec2 steps) override;

  // Moves sliding content and calls onScroll. This runs once a frame, after the tweens, because they may also
  // move the content.
  void updateScrolling();

 protected:
  FIELD(content_, Ref<SceneObject>);  // by default the first child
  FIELD(horizontal_, bool) = false;
  FIELD(vertical_, bool) = true;
  FIELD(movement_, ScrollMovement) = ScrollMovement::elastic;
  FIELD(inertia_, bool) = true;       // the content slides on when the finger is lifted

 private:
  Box contentBox() const;
  Vec2 movementBack() const;
  Vec2 inScrollDirections(Vec2 movement) const;
  void moveBy(Vec2 movement);
  void stayWithinEnds();
  void resistPull();
  void measureDragSpeed(Vec2 step);
  void slide(float time);
  void springBack(float time);

  Vec2 velocity_;                // of the sliding content, in pixels a second
  Vec2 lastPosition_{NAN, NAN};  // the content's position in the last frame; NAN before the first frame

  List<int> fingers_;  // the fingers that drag the view; only the first one moves the content
  Vec2 dragStart_;     // the content's position when the drag began
  Vec2 dragDistance_;  // how far the finger has moved since the drag began
  Vec2 dragSpeed_;
  double lastDragTime_ = 0;
};

// Lets the content of a ScrollView fade into the ground where it goes on beyond the upper or the lower edge. So
// nothing looks cut off, and players see that there is more. `above` and `below` are the colours of the ground:
//
//   <ScrollView><Column/><ScrollFade anchor="stretch" above="#643A20" below="#371C12"/></ScrollView>
class ScrollFade : public Component {
 public:
  COMPONENT(ScrollFade, Component);
  void draw(DrawList& list) override;

 private:
  void drawStrip(DrawList& list, const Color& ground, float edge, float inner) const;

  FIELD(above_, Color);
  FIELD(below_, Color);
  FIELD(height_, float) = 52;
};
