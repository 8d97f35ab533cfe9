// Everything that comes in from the player. The window and recorded journeys call it alike, in Phase::input.
#pragma once
#include <deque>

#include "engine/core/action.h"
#include "engine/scene/component.h"
#include "engine/ui/touch_map.h"

ENUM(Key, enter, backspace, delete_, left, right, home, end, escape, back);

// Who gets what is typed.
class TypingTarget {
 public:
  virtual void typed(const Text& text) = 0;
  virtual void composed(const Text&) {}  // still being put together, as Japanese and Chinese are; `typed` ends it
  virtual void keyPressed(Key key) = 0;
  virtual void focusChanged(bool hasFocus) = 0;

 protected:
  ~TypingTarget() = default;
};

class Input {
 public:
  // Places are device pixels, counted from the upper left corner of the screen.
  void press(Vec2 pixels, int finger = 0);
  void move(Vec2 pixels, int finger = 0);
  void release(Vec2 pixels, int finger = 0);
  void cancel(int finger = 0);  // the system has taken the finger away
  void cancelAll();
  void tap(Vec2 pixels, int finger = 0) { press(pixels, finger), release(pixels, finger); }

  void roll(Vec2 pixels, Vec2 steps);  // the mouse's wheel; up and right count positive

  void text(const Text& typed);
  void compose(const Text& unfinished);
  void key(Key key);
  Action<Key> unusedKey;  // keys that no text input has taken

  void focus(Ref<Component> target);  // a TypingTarget; none ends typing
  const Ref<Component>& focused() const { return focus_; }
  Action<bool> typing;  // the window shows the keyboard or hides it

  // The object that a touch there would reach.
  Ref<SceneObject> at(Vec2 pixels) const;
  // False while a touch there may still be meant for something else that could be touched in that place a moment ago.
  bool isSettled(Vec2 pixels) const;
  void look();  // once a frame: this is what he sees now

 private:
  struct Finger {
    Pointer pointer;
    TouchMap::Target target;  // below it when it came down
    Ref<SceneObject> pressed;  // the same, unless it wasn't meant
    Vec2 grip;  // where, in its own space
    Ref<SceneObject> over;
    Vec2 screen;  // its size then
    Ref<Component> dragging;
    bool isDecided = false;  // whether somebody takes the drag
    bool isTaken = false;  // by another object than the pressed one
  };

  struct Glance {
    double time;
    TouchMap map;
  };

  bool isMeant(const TouchMap::Target& target, Vec2 pixels) const;
  Finger& tracked(int number);
  void moveTo(Finger& finger, Vec2 pixels);
  void hover(Finger& finger);
  void beginDrag(Finger& finger);
  void end(Finger& finger, bool byPlayer);

  std::map<int, Finger> fingers_;
  std::deque<Glance> glances_;  // of the last moment
  Ref<Component> focus_;
};

extern Input input;

// Takes all touches on its object's rectangle, so that they don't reach what lies behind.
class Blocker : public Component, public PointerTarget {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(Blocker, Component);
  Look look() const override { return seen_ ? Look::ground : Look::glass; }

 private:
  FIELD(seen_, bool) = true;  // false: nothing shows that it is there
};
