// All input of the player: touches, the mouse wheel and the keyboard. In Phase::input of each frame, the window
// passes it to `input`. Journeys (engine/app/journey.h), by which tests play the game, call the same functions:
//
//   input.press(pixels);       a finger comes down
//   input.move(pixels);
//   input.release(pixels);     clicks what was pressed, if the finger is still over it
//
// Input passes each touch to the PointerTargets (engine/ui/pointer.h) of the uppermost object below the finger.
//
// A touch is ignored if it may have been meant for something else: if another control, or the same control with
// another caption, was in that place less than 0.3 seconds ago. Otherwise the second tap of a quick double tap
// could buy something that only the first tap has brought up. Where there was no control before, a new one reacts
// at once.
#pragma once
#include <deque>

#include "engine/core/action.h"
#include "engine/scene/component.h"
#include "engine/ui/touch_map.h"

ENUM(Key, enter, backspace, delete_, left, right, home, end, escape, back);

// A component that receives text while it has the focus.
class TypingTarget {
 public:
  virtual void typed(const Text& text) = 0;
  // Receives unfinished text, such as a Japanese word that the player is still choosing. typed() gets the result.
  virtual void composed(const Text&) {}
  virtual void keyPressed(Key key) = 0;
  virtual void focusChanged(bool hasFocus) = 0;

 protected:
  ~TypingTarget() = default;
};

class Input {
 public:
  // ---- Touches
  //
  // A position is given in device pixels from the upper left corner of the screen.

  void press(Vec2 pixels, int finger = 0);
  void move(Vec2 pixels, int finger = 0);
  void release(Vec2 pixels, int finger = 0);
  void tap(Vec2 pixels, int finger = 0) { press(pixels, finger), release(pixels, finger); }
  void cancel(int finger = 0);  // ends a touch without a click
  void cancelAll();             // called when the player leaves the game and when he comes back

  // Scrolls what is below the mouse. `pixels` is the position of the mouse. `steps` tells how far its wheel has
  // turned: positive for up and right.
  void roll(Vec2 pixels, Vec2 steps);

  // ---- The keyboard
  //
  // Text and keys go to the component that has the focus.

  void text(const Text& typed);
  void compose(const Text& unfinished);
  void key(Key key);
  Action<Key> unusedKey;  // called for keys that are pressed while nothing has the focus

  // Gives the focus to a component that is a TypingTarget, or takes it away with nullptr.
  void focus(Ref<Component> target);
  const Ref<Component>& focused() const { return focus_; }
  Action<bool> onTypingChange;  // called when typing begins or ends, so that the window shows or hides the keyboard

  // ---- What a touch would do now

  // Returns the object that a touch in this place would reach.
  Ref<SceneObject> at(Vec2 pixels) const;
  // Returns false if a touch in this place would be ignored now, because the control there has appeared less than
  // 0.3 seconds ago in place of another one.
  bool acceptsTouch(Vec2 pixels) const;

  // Remembers which controls are on the screen, for acceptsTouch(). Called once a frame.
  void rememberControls();

 private:
  struct Finger {
    Pointer pointer;
    Vec2 screenSize;                 // when the finger came down
    TouchMap::Target target;         // what was below the finger when it came down
    Ref<SceneObject> pressedObject;  // the object of `target`, or null if the touch is ignored
    Vec2 placeOnObject;              // where the finger came down, in the space of the object of `target`
    Ref<SceneObject> hovered;        // the object that got `entered` last
    Ref<Component> dragging;         // the component that gets the drag
    bool hasMovedFar = false;        // far enough for a drag, even if no component wants to be dragged
    bool isParentDragged = false;    // a parent of the touched object got the drag
  };

  // The controls that were on the screen at this time.
  struct Snapshot {
    double time;
    TouchMap map;
  };

  void forgetOldSnapshots(double start);
  void forgetTimesAfter(double now);
  bool acceptsTouch(const TouchMap::Target& target, Vec2 pixels) const;

  void startTouch(Finger& finger, Vec2 pixels, int number);
  void endTypingOutside(const Ref<SceneObject>& touched);
  Finger& currentFinger(int number);
  void movePointer(Finger& finger, Vec2 pixels);
  void hover(Finger& finger, const Ref<SceneObject>& target);

  void beginDrag(Finger& finger);
  void cancelPress(Finger& finger);
  void pressAfterAll(Finger& finger);

  bool isClick(const Finger& finger) const;
  void endTouch(Finger& finger);
  void cancelTouch(Finger& finger);

  std::map<int, Finger> fingers_;
  std::deque<Snapshot> snapshots_;  // of the last 0.3 seconds, oldest first
  Ref<Component> focus_;
};

extern Input input;

// Takes all touches on the rectangle of its object, so that they don't reach the objects behind it.
class Blocker : public Component, public PointerTarget {
 public:
  static constexpr bool joinsParent = true;  // in a template, it belongs to the object of the element around it
  COMPONENT(Blocker, Component);
  Appearance appearance() const override { return seen_ ? Appearance::background : Appearance::invisible; }

 private:
  FIELD(seen_, bool) = true;  // false if the player can't see that touches are blocked
};
