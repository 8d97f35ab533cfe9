// How components react to fingers and to the mouse. A component that wants to be touched also derives from
// PointerTarget and overrides the events that it needs:
//
//   class Bell : public Component, public PointerTarget {
//    public:
//     COMPONENT(Bell, Component);
//     void clicked(const Pointer&) override { ring(); }
//   };
//
// Input (engine/ui/input.h) finds the object below the finger and calls the events.
#pragma once
#include "engine/scene/scene_object.h"

// The position and movement of a finger or the mouse when an event is called.
struct Pointer {
  int finger = 0;       // the mouse is finger 0
  bool isDown = false;  // false while the mouse only moves
  Vec2 pixels;          // the position on the screen in device pixels, from the upper left corner
  Vec2 world;           // the same position in the scene
  Vec2 start;           // where the finger came down, in the scene
  Vec2 moved;           // the movement since the last event, in design pixels, y up
  Vec2 travelled;       // the movement since the finger came down, in design pixels, y up

  // Returns the position in the space of an object.
  Vec2 in(const SceneObject& object) const { return object.toWorld().inverse() * world; }
};

// Receives the touches on the rectangle of its object, even if nothing is drawn there. If an object has several
// PointerTargets, each of them gets every event. Hidden and destroyed components get no events.
class PointerTarget {
 public:
  // A touch begins with `pressed` and ends with `released`, wherever the finger is lifted. If the finger is lifted
  // over the same object, `clicked` follows. `cancelled` replaces both if the touch can't become a click any more,
  // for example because a list that contains the object scrolls with the finger.
  virtual void pressed(const Pointer&) {}
  virtual void released(const Pointer&) {}
  virtual void clicked(const Pointer&) {}
  virtual void cancelled(const Pointer&) {}

  // Called when a finger or the mouse moves onto the object or away from it, whether it is pressed or not.
  virtual void entered(const Pointer&) {}
  virtual void left(const Pointer&) {}

  // Once the finger has moved a little, `takesDrag` is called for the touched object and then for each of its
  // parents. The first target that returns true gets the drag.
  virtual bool takesDrag(Vec2 /*direction*/) const { return false; }
  virtual void dragBegan(const Pointer&) {}
  virtual void dragged(const Pointer&) {}
  virtual void dragEnded(const Pointer&) {}

  // Called before `pressed` when a finger comes down on the object or on a child. If it returns true, the touch
  // presses nothing. For example, a touch on a sliding list stops the list and doesn't press the button below the
  // finger.
  virtual bool interceptTouch(const Pointer&) { return false; }

  // Called when the mouse wheel turns over the object, and then for each of its parents until one returns true.
  virtual bool rolled(Vec2 /*steps*/) { return false; }

  // Returns the rectangle that takes touches, in the space of the object. Return `nowhere` if the target takes no
  // touches now.
  virtual Box reach(const SceneObject& object) const { return object.box(); }
  static constexpr Box nowhere{{1, 1}, {-1, -1}};
  // Returns whether a place inside this rectangle takes touches. Override this if the touch area isn't a rectangle.
  virtual bool covers(const SceneObject& object, Vec2 place) const { return reach(object).contains(place); }

  // Enlarges the touch area of a small target to this width and height, in design pixels. A touch beside the target
  // counts only if it hits nothing else than the background behind it.
  virtual float minTouchSize() const { return 0; }

  // What the player sees where the target is. Input uses this to decide whether a touch was meant for the target.
  enum class Appearance {
    control,     // something to touch
    background,  // an area around controls, such as the panel of a popup
    invisible,   // nothing: the player sees what lies behind
  };
  virtual Appearance appearance() const { return Appearance::control; }

  // Returns a number that changes when a touch would do something else, for example when a button shows another
  // price. Input then ignores touches that were meant for the old price.
  virtual uint64_t actionId(const SceneObject&) const { return 0; }

 protected:
  ~PointerTarget() = default;
};

// A component derives from this class if its text changes by itself, as a countdown does. A button ignores such
// text when it decides whether its caption has changed (PointerTarget::actionId).
class RunningText {
 protected:
  ~RunningText() = default;
};
