#include "engine/ui/input.h"

#include "engine/core/clock.h"
#include "engine/draw/screen.h"
#include "engine/scene/scene.h"

DESCRIBE_COMPONENT(Blocker);

Input input;

namespace {
constexpr float dragStart = 16;        // the design pixels that a finger moves before a drag begins
constexpr double noticeSeconds = 0.3;  // the time that the player needs to notice a change on the screen
constexpr double secondsPerSnapshot = 0.03;

// The time when the player last left the game for an advertisement or another program, or came back. Input
// ignores all touches for noticeSeconds after that, because the player hasn't seen yet what is on the screen.
double lastAppSwitch = -INFINITY;

FrameStep rememberControls(Phase::endOfFrame, [] { input.rememberControls(); });

// Calls event(target) for every PointerTarget of an object. The list of components is copied, because the event
// may add or destroy some.
template <class Event>
void notify(const Ref<SceneObject>& object, const Event& event) {
  if (!object) return;
  for (const auto& component : List<Keep<Component>>(object->components())) {
    auto* target = targetOf(*component);
    if (!target || !component->isActive() || !component->isAlive()) continue;
    catchAndLog(component->dynamicType().name, [&] { event(*target); });
  }
}

// Calls event(target) for one component, which must be a PointerTarget.
template <class Event>
void notify(const Ref<Component>& component, const Event& event) {
  if (!component || !component->isActive()) return;
  catchAndLog(component->dynamicType().name, [&] { event(*targetOf(*component)); });
}

// Calls interceptTouch() of the touched object and of all its parents. Returns true if one of them intercepts the
// touch.
bool tryIntercept(const Ref<SceneObject>& touched, const Pointer& pointer) {
  bool isIntercepted = false;
  for (Ref<SceneObject> object = touched; object; object = object->parent()) {
    notify(object, [&](PointerTarget& target) {
      if (target.interceptTouch(pointer)) isIntercepted = true;
    });
  }
  return isIntercepted;
}

// Returns the component that gets a drag in this direction, or null. Asks the components of the touched object
// first, and then those of its parents.
Ref<Component> findDragTarget(const Ref<SceneObject>& touched, Vec2 direction) {
  for (Ref<SceneObject> object = touched; object; object = object->parent()) {
    for (const auto& component : object->components()) {
      const auto* target = targetOf(*component);
      if (target && component->isActive() && target->takesDrag(direction)) return component;
    }
  }
  return {};
}
}  // namespace

// ---- What a touch was meant for

Ref<SceneObject> Input::at(Vec2 pixels) const { return TouchMap::targetAt(pixels).object; }

bool Input::acceptsTouch(Vec2 pixels) const { return acceptsTouch(TouchMap::targetAt(pixels), pixels); }

// Stores which controls are on the screen. If the player touches the screen soon afterwards, acceptsTouch()
// compares the touch with these controls.
void Input::rememberControls() {
  double now = gameClock.now();
  forgetTimesAfter(now);  // a test may have set the clock back

  // While the screen keeps its old picture, the player can't see the current controls.
  if (Scene::current().keepsPicture) return;

  bool isTooEarly = !snapshots_.empty() && now < snapshots_.back().time + secondsPerSnapshot;
  if (isTooEarly) return;

  snapshots_.push_back({now, TouchMap()});
  forgetOldSnapshots(now - noticeSeconds);
}

// Forgets the snapshots from before `start`. Keeps the newest of them, which shows what was on the screen then.
void Input::forgetOldSnapshots(double start) {
  auto oldCount = std::ranges::count_if(snapshots_, [&](const Snapshot& snapshot) { return snapshot.time <= start; });
  if (oldCount > 1) snapshots_.erase(snapshots_.begin(), snapshots_.begin() + (oldCount - 1));
}

// Forgets times in the future. They come from an earlier test, because each test sets its own clock.
void Input::forgetTimesAfter(double now) {
  std::erase_if(snapshots_, [&](const Snapshot& snapshot) { return snapshot.time > now; });
  if (lastAppSwitch > now) lastAppSwitch = -INFINITY;
}

// Returns false if the touch may have been meant for another control, which was in this place less than 0.3
// seconds ago. Also returns false if the player has only just left the game or come back to it.
bool Input::acceptsTouch(const TouchMap::Target& target, Vec2 pixels) const {
  double now = gameClock.now();
  double sinceAppSwitch = now - lastAppSwitch;  // negative if a test has set the clock back
  bool hasJustSwitched = sinceAppSwitch >= 0 && sinceAppSwitch < noticeSeconds;
  if (hasJustSwitched) return false;

  // snapshots_ only goes back by 0.3 seconds, see forgetOldSnapshots().
  return std::ranges::none_of(snapshots_, [&](const Snapshot& snapshot) {
    return snapshot.time <= now && snapshot.map.showsOtherControl(target, pixels);
  });
}

// ---- Touches

// A finger comes down. Presses the object below it, unless the touch is ignored or a parent of the object
// intercepts it.
void Input::press(Vec2 pixels, int number) {
  auto& finger = fingers_[number];
  if (finger.pointer.isDown) cancelTouch(finger);  // the system hasn't reported the end of the last touch
  startTouch(finger, pixels, number);

  // Find out what the player has touched before any event runs, because events may change the screen.
  finger.target = TouchMap::targetAt(pixels);
  bool isAccepted = acceptsTouch(finger.target, pixels);
  Ref<SceneObject> touched = finger.target.object;

  endTypingOutside(touched);

  // Events get a copy of the pointer, because they may call Input again, which changes finger.pointer.
  Pointer pointer = finger.pointer;
  hover(finger, touched);

  // Also tell the parents about a touch that will be ignored, because any touch stops a sliding list.
  bool isIntercepted = tryIntercept(touched, pointer);

  bool pressesObject = isAccepted && !isIntercepted;
  finger.pressedObject = pressesObject ? touched : nullptr;
  if (touched) finger.placeOnObject = pointer.in(*touched);
  notify(finger.pressedObject, [&](PointerTarget& target) { target.pressed(pointer); });
}

// Stores where a finger has come down, and resets what is known of its previous touch.
void Input::startTouch(Finger& finger, Vec2 pixels, int number) {
  const auto& screen = Screen::current();
  Vec2 world = screen.toWorld(pixels);
  finger.pointer = {.finger = number, .isDown = true, .pixels = pixels, .world = world, .start = world};
  finger.hasMovedFar = false;
  finger.isParentDragged = false;
  finger.dragging = nullptr;
  finger.screenSize = screen.pixels();
}

// Takes the focus from a text field if the player touches something else.
void Input::endTypingOutside(const Ref<SceneObject>& touched) {
  if (!focus_) return;
  bool isOnFocused = touched && &focus_->object() == touched.get();
  if (!isOnFocused) focus(nullptr);
}

// A finger or the mouse moves. If it is down and has moved far enough, a drag begins.
void Input::move(Vec2 pixels, int number) {
  auto& finger = currentFinger(number);
  finger.pointer.finger = number;
  movePointer(finger, pixels);

  bool hasJustMovedFar = !finger.hasMovedFar && finger.pointer.travelled.length() >= dragStart;
  if (finger.pointer.isDown && hasJustMovedFar) {
    finger.hasMovedFar = true;
    beginDrag(finger);
  }

  Pointer pointer = finger.pointer;  // a copy, because dragged() may begin or end a touch
  notify(finger.dragging, [&](PointerTarget& target) { target.dragged(pointer); });

  // While the player scrolls a list, the buttons that pass below the finger don't react to it.
  if (!finger.isParentDragged) hover(finger, at(finger.pointer.pixels));
}

void Input::release(Vec2 pixels, int number) {
  auto& finger = currentFinger(number);
  if (!finger.pointer.isDown) return;

  movePointer(finger, pixels);
  endTouch(finger);
}

void Input::cancel(int number) {
  auto& finger = fingers_[number];
  if (finger.pointer.isDown) cancelTouch(finger);
}

void Input::cancelAll() {
  for (auto& [number, finger] : fingers_) cancel(number);
  lastAppSwitch = gameClock.now();
}

// Returns the finger with this number. If the screen has changed its size since the finger came down, this
// cancels the touch, because another object is below the finger now.
Input::Finger& Input::currentFinger(int number) {
  auto& finger = fingers_[number];
  bool hasScreenChanged = finger.screenSize != Screen::current().pixels();
  if (finger.pointer.isDown && hasScreenChanged) cancelTouch(finger);
  return finger;
}

void Input::movePointer(Finger& finger, Vec2 pixels) {
  auto& pointer = finger.pointer;
  const auto& screen = Screen::current();

  Vec2 step = (pixels - pointer.pixels) / screen.scale();
  pointer.moved = {step.x, -step.y};  // device pixels count downwards, design pixels upwards
  pointer.travelled += pointer.moved;
  pointer.pixels = pixels;
  pointer.world = screen.toWorld(pixels);
}

// Calls left() and entered() if the finger has moved from one object to another.
void Input::hover(Finger& finger, const Ref<SceneObject>& target) {
  if (finger.hovered == target) return;

  Pointer pointer = finger.pointer;  // a copy, because left() and entered() may begin or end a touch
  Ref<SceneObject> previous = std::exchange(finger.hovered, target);
  notify(previous, [&](PointerTarget& other) { other.left(pointer); });
  notify(target, [&](PointerTarget& other) { other.entered(pointer); });
}

// ---- Drags

// Gives the drag to the first component that wants it. Asks the components of the touched object first, and then
// those of its parents.
void Input::beginDrag(Finger& finger) {
  Ref<SceneObject> touched = finger.target.object;
  finger.dragging = findDragTarget(touched, finger.pointer.travelled);
  if (!finger.dragging) return;

  Pointer pointer = finger.pointer;  // a copy, because the functions that are called below may begin or end a touch
  finger.isParentDragged = &finger.dragging->object() != touched.get();
  if (finger.isParentDragged) {
    cancelPress(finger);  // the finger drags a list, so it no longer presses the button in the list
  } else if (!finger.pressedObject) {
    // The touch was ignored, because the player may have meant another object. Now he drags this one, so he means
    // it.
    pressAfterAll(finger);
  }
  notify(finger.dragging, [&](PointerTarget& target) { target.dragBegan(pointer); });
}

// Called when a parent of the touched object gets the drag. For example, a finger that has touched a button and now
// drags the list around it no longer presses the button.
void Input::cancelPress(Finger& finger) {
  finger.hovered = nullptr;

  Pointer pointer = finger.pointer;  // a copy, because cancelled() may begin a new touch
  Ref<SceneObject> pressed = std::exchange(finger.pressedObject, nullptr);
  notify(pressed, [&](PointerTarget& target) { target.cancelled(pointer); });
}

// Presses an object whose touch was ignored at first. That happens if the object has only just appeared, or if the
// touch has stopped a sliding list.
void Input::pressAfterAll(Finger& finger) {
  finger.pressedObject = finger.target.object;

  Pointer start = finger.pointer;
  start.world = start.start;  // the object is pressed where the finger came down, not where it is now
  notify(finger.pressedObject, [&](PointerTarget& target) { target.pressed(start); });
}

// ---- The end of a touch

// Returns true if the finger is over the object that it has pressed. Returns false if a click would now do
// something else than when the finger came down, for example because the button shows another price.
bool Input::isClick(const Finger& finger) const {
  if (!finger.pressedObject || finger.dragging) return false;

  // If the finger rests while the object moves, for example in a sliding list, the player still means this
  // object. So check the place on the object where the finger came down.
  Vec2 place = finger.pointer.pixels;
  bool isResting = !finger.hasMovedFar;
  if (isResting) place = Screen::current().toPixels(finger.pressedObject->toWorld() * finger.placeOnObject);

  auto targetNow = TouchMap::targetAt(place);
  bool isSameObject = targetNow.object == finger.pressedObject;
  bool isSameAction = targetNow.actionId == finger.target.actionId;
  return isSameObject && isSameAction;
}

// Called when the player lifts the finger. Clicks the pressed object if the finger is still over it.
void Input::endTouch(Finger& finger) {
  finger.pointer.isDown = false;
  bool clicks = isClick(finger);

  // Reset the finger before the events run, because an event may begin a new touch with it.
  Pointer pointer = finger.pointer;
  Ref<SceneObject> pressed = std::exchange(finger.pressedObject, nullptr);
  Ref<Component> dragging = std::exchange(finger.dragging, nullptr);

  notify(dragging, [&](PointerTarget& target) { target.dragEnded(pointer); });
  notify(pressed, [&](PointerTarget& target) { target.released(pointer); });
  if (clicks) notify(pressed, [&](PointerTarget& target) { target.clicked(pointer); });
}

// Ends a touch without a click, for example when another program covers the game.
void Input::cancelTouch(Finger& finger) {
  finger.pointer.isDown = false;

  // Reset the finger before the events run, because an event may begin a new touch with it.
  Pointer pointer = finger.pointer;
  Ref<SceneObject> pressed = std::exchange(finger.pressedObject, nullptr);
  Ref<Component> dragging = std::exchange(finger.dragging, nullptr);

  notify(dragging, [&](PointerTarget& target) { target.dragEnded(pointer); });
  notify(pressed, [&](PointerTarget& target) { target.cancelled(pointer); });
}

// ---- The mouse wheel and the keyboard

// The player turns the mouse wheel. Asks the object below the mouse and then its parents, until one of them takes
// the movement.
void Input::roll(Vec2 pixels, Vec2 steps) {
  for (Ref<SceneObject> object = at(pixels); object; object = object->parent()) {
    List<Keep<Component>> components = object->components();  // a copy, because rolled() may add or destroy some
    for (const auto& component : components) {
      auto* target = targetOf(*component);
      if (!target || !component->isActive()) continue;

      bool isTaken = target->rolled(steps);
      if (isTaken) return;
    }
  }
}

void Input::text(const Text& typed) {
  if (auto* target = dynamic_cast<TypingTarget*>(focus_.get())) target->typed(typed);
}

void Input::compose(const Text& unfinished) {
  if (auto* target = dynamic_cast<TypingTarget*>(focus_.get())) target->composed(unfinished);
}

void Input::key(Key key) {
  if (auto* target = dynamic_cast<TypingTarget*>(focus_.get())) target->keyPressed(key);
  else unusedKey(key);
}

// Gives the keyboard to another component, or to none, and tells both components.
void Input::focus(Ref<Component> target) {
  if (focus_ == target) return;

  // The previous component may be calling this function because it is being destroyed. focus_.get() would then
  // return null, but getUntilFrameEnd() still returns the component, so that it can be told.
  Component* previous = focus_.getUntilFrameEnd();
  focus_ = target;
  if (auto* loser = dynamic_cast<TypingTarget*>(previous)) loser->focusChanged(false);
  if (auto* winner = dynamic_cast<TypingTarget*>(focus_.get())) winner->focusChanged(true);

  bool wasTyping = previous != nullptr;
  bool isTyping = focus_ != nullptr;
  if (isTyping != wasTyping) onTypingChange(isTyping);
}
