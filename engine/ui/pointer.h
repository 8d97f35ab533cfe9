// Fingers (and the mouse) on the screen, as components see them.
#pragma once
#include "engine/scene/scene_object.h"

struct Pointer {
  int finger = 0;
  bool isDown = false;
  Vec2 pixels;                   // on the device's screen, counted from the upper left corner
  Vec2 world;                    // the place below it
  Vec2 start;                    // where it came down, in the world
  Vec2 moved;                    // since the last event, in design pixels, y up
  Vec2 travelled;                // since it came down

  Vec2 in(const SceneObject& object) const { return object.toWorld().inverse() * world; }
};

// A clock or a counter: that its text goes on gives the button around it no other meaning.
class RunningText {
 protected:
  ~RunningText() = default;
};

// What a component that wants to be touched derives from, beside Component. Its object's rectangle takes the touches,
// also when nothing is drawn there. All such components of one object get every event; a hidden or destroyed one gets
// nothing.
class PointerTarget {
 public:
  virtual void pressed(const Pointer&) {}
  virtual void released(const Pointer&) {}       // wherever the finger leaves the screen
  virtual void clicked(const Pointer&) {}        // it does so over the object that was pressed
  virtual void cancelled(const Pointer&) {}      // another one has taken the finger over: no release will come

  // A finger or the mouse comes over it or leaves it, pressed (`isDown`) or not, whoever was pressed.
  virtual void entered(const Pointer&) {}
  virtual void left(const Pointer&) {}

  // Drags: the pressed object and those above it are asked, from the inside out, once the finger has moved a little.
  virtual bool takesDrag(Vec2 /*direction*/) const { return false; }
  virtual void dragBegan(const Pointer&) {}
  virtual void dragged(const Pointer&) {}
  virtual void dragEnded(const Pointer&) {}
  // A finger has come down on it or on something in it. True: that was all it came for, and nobody is pressed.
  virtual bool touched(const Pointer&) { return false; }

  // The mouse's wheel has been turned over it; asked like drags, until one takes it.
  virtual bool rolled(Vec2 /*steps*/) { return false; }

  // Where it takes touches, in its object's space: within a rectangle, or in a shape inside of that.
  static constexpr Box nowhere{{1, 1}, {-1, -1}};
  virtual Box reach(const SceneObject& object) const { return object.box(); }
  virtual bool covers(const SceneObject& object, Vec2 place) const { return reach(object).contains(place); }
  // What the player's eye finds there: something to touch, the ground around such things, or what lies behind.
  enum class Look { thing, ground, glass };
  virtual Look look() const { return Look::thing; }
  // Another number once a touch means something else, such as another price. Touches that were meant for the old one
  // don't count.
  virtual uint64_t meaning(const SceneObject&) const { return 0; }
  // In design pixels on the screen. What is smaller can be touched a little beside it, where no neighbour lies.
  virtual float smallestTouch() const { return 0; }

 protected:
  ~PointerTarget() = default;
};
