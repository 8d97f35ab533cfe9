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

// When the player last left the game for an advertisement or another program, or came back from there. All that is on
// the screen is new to him then.
double lastReturn = -INFINITY;

FrameStep rememberControls(Phase::endOfFrame, [] { input.rememberControls(); });

// Calls the event for every target of an object. The list is copied, because an event may add or destroy components.
template <class Event>
void notify(const Ref<SceneObject>& object, const Event& event) {
  if (!object) return;
  for (const auto& component : List<Keep<Component>>(object->components())) {
    auto* target = targetOf(*component);
    if (!target || !component->isActive() || !component->isAlive()) continue;
    catchAndLog(component->dynamicType().name, [&] { event(*target); });
  }
}

// Calls the event for one component, which must be a target.
template <class Event>
void notify(const Ref<Component>& component, const Event& event) {
  if (!component || !component->isActive()) return;
  catchAndLog(component->dynamicType().name, [&] { event(*targetOf(*component)); });
}

// Lets the touched object and its parents intercept a touch. Returns true if one of them did.
bool isIntercepted(const Ref<SceneObject>& touched, const Pointer& pointer) {
  bool isIntercepted = false;
  for (Ref<SceneObject> object = touched; object; object = object->parent()) {
    notify(object, [&](PointerTarget& target) {
      if (target.interceptTouch(pointer)) isIntercepted = true;
    });
  }
  return isIntercepted;
}

// Returns the innermost component, from the touched object upwards, that wants a drag in this direction.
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

Ref<SceneObject> Input::at(Vec2 pixels) const { return TouchMap().at(pixels).object; }

bool Input::isSettled(Vec2 pixels) const { return isIntended(TouchMap().at(pixels), pixels); }

void Input::rememberControls() {
  double now = gameClock.now();

  // Each test sets its own clock, so an earlier test may have left times that lie in the future.
  std::erase_if(snapshots_, [&](const Snapshot& snapshot) { return snapshot.time > now; });
  if (lastReturn > now) lastReturn = -INFINITY;

  // The player doesn't see yet what has changed below the old picture.
  if (Scene::current().keepsPicture) return;

  bool isTooEarly = !snapshots_.empty() && now < snapshots_.back().time + secondsPerSnapshot;
  if (isTooEarly) return;
  snapshots_.push_back({now, TouchMap()});

  // A snapshot counts until the next one is old enough for the player to have noticed it.
  while (snapshots_.size() > 1 && snapshots_[1].time <= now - noticeSeconds) snapshots_.pop_front();
}

// Returns false if the player may have wanted to touch something else, which was in this place a moment ago.
bool Input::isIntended(const TouchMap::Target& target, Vec2 pixels) const {
  double now = gameClock.now();
  double sinceReturn = now - lastReturn;
  bool hasJustReturned = sinceReturn >= 0 && sinceReturn < noticeSeconds;
  if (hasJustReturned) return false;

  return std::ranges::none_of(snapshots_, [&](const Snapshot& snapshot) {
    return snapshot.time <= now && snapshot.map.offeredOther(target, pixels);
  });
}

// ---- Touches

void Input::press(Vec2 pixels, int number) {
  auto& finger = fingers_[number];
  if (finger.pointer.isDown) cancelTouch(finger);

  const auto& screen = Screen::current();
  Vec2 world = screen.toWorld(pixels);
  finger.pointer = {.finger = number, .isDown = true, .pixels = pixels, .world = world, .start = world};
  finger.hasDragBegun = false;
  finger.isTakenOver = false;
  finger.dragging = nullptr;
  finger.screenSize = screen.pixels();
  finger.target = TouchMap().at(pixels);

  // This is decided first, because the events below may already change the screen.
  bool isIgnored = !isIntended(finger.target, pixels);
  Ref<SceneObject> target = finger.target.object;

  // A touch outside of the text field ends typing.
  if (focus_) {
    bool isOnFocused = target && &focus_->object() == target.get();
    if (!isOnFocused) focus(nullptr);
  }

  Pointer pointer = finger.pointer;
  hover(finger, target);
  if (isIntercepted(target, pointer)) isIgnored = true;

  finger.pressed = isIgnored ? nullptr : target;
  if (target) finger.grip = pointer.in(*target);
  notify(finger.pressed, [&](PointerTarget& pressed) { pressed.pressed(pointer); });
}

void Input::move(Vec2 pixels, int number) {
  auto& finger = currentFinger(number);
  finger.pointer.finger = number;
  movePointer(finger, pixels);

  bool startsDrag = finger.pointer.isDown && !finger.hasDragBegun && finger.pointer.travelled.length() >= dragStart;
  if (startsDrag) beginDrag(finger);

  Pointer pointer = finger.pointer;
  notify(finger.dragging, [&](PointerTarget& target) { target.dragged(pointer); });
  if (!finger.isTakenOver) hover(finger, at(finger.pointer.pixels));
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
  lastReturn = gameClock.now();
}

// Returns the finger of this number. If the screen has changed its size since the finger came down, the touch is
// cancelled, because something else lies below the finger now.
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

void Input::hover(Finger& finger, const Ref<SceneObject>& target) {
  if (finger.hovered == target) return;

  Pointer pointer = finger.pointer;
  Ref<SceneObject> previous = std::exchange(finger.hovered, target);
  notify(previous, [&](PointerTarget& other) { other.left(pointer); });
  notify(target, [&](PointerTarget& other) { other.entered(pointer); });
}

// ---- Drags

void Input::beginDrag(Finger& finger) {
  finger.hasDragBegun = true;
  Ref<SceneObject> touched = finger.target.object;
  finger.dragging = findDragTarget(touched, finger.pointer.travelled);
  if (!finger.dragging) return;

  Pointer pointer = finger.pointer;
  bool isParent = &finger.dragging->object() != touched.get();
  if (isParent) takeOver(finger);
  else if (!finger.pressed) pressLate(finger);
  notify(finger.dragging, [&](PointerTarget& target) { target.dragBegan(pointer); });
}

// A parent of the touched object got the drag, so the touch can't click the object any more.
void Input::takeOver(Finger& finger) {
  finger.isTakenOver = true;
  finger.hovered = nullptr;

  Pointer pointer = finger.pointer;
  Ref<SceneObject> pressed = std::exchange(finger.pressed, nullptr);
  notify(pressed, [&](PointerTarget& target) { target.cancelled(pointer); });
}

// The touch was ignored, because it came soon after a change on the screen. But nobody drags by mistake. So the
// object is pressed after all, in the place where the finger came down.
void Input::pressLate(Finger& finger) {
  finger.pressed = finger.target.object;

  Pointer start = finger.pointer;
  start.world = start.start;
  notify(finger.pressed, [&](PointerTarget& target) { target.pressed(start); });
}

// ---- The end of a touch

// Returns true if the finger is lifted over the object that it has pressed, and the object still does the same.
bool Input::isClick(const Finger& finger) const {
  if (!finger.pressed || finger.dragging) return false;

  // If the pressed object slides on below a resting finger, the touch goes along with it.
  Vec2 place = finger.pointer.pixels;
  bool isResting = !finger.hasDragBegun;
  if (isResting) place = Screen::current().toPixels(finger.pressed->toWorld() * finger.grip);

  auto target = TouchMap().at(place);
  return target.object == finger.pressed && target.actionId == finger.target.actionId;
}

// The player has lifted the finger.
void Input::endTouch(Finger& finger) {
  finger.pointer.isDown = false;
  bool isClick = this->isClick(finger);

  // The finger is free before the events run, since they may touch the screen again.
  Pointer pointer = finger.pointer;
  Ref<SceneObject> pressed = std::exchange(finger.pressed, nullptr);
  Ref<Component> dragging = std::exchange(finger.dragging, nullptr);

  notify(dragging, [&](PointerTarget& target) { target.dragEnded(pointer); });
  notify(pressed, [&](PointerTarget& target) { target.released(pointer); });
  if (isClick) notify(pressed, [&](PointerTarget& target) { target.clicked(pointer); });
}

// The touch has ended, but not by the player: for example, another program has come to the front.
void Input::cancelTouch(Finger& finger) {
  finger.pointer.isDown = false;

  Pointer pointer = finger.pointer;
  Ref<SceneObject> pressed = std::exchange(finger.pressed, nullptr);
  Ref<Component> dragging = std::exchange(finger.dragging, nullptr);

  notify(dragging, [&](PointerTarget& target) { target.dragEnded(pointer); });
  notify(pressed, [&](PointerTarget& target) { target.cancelled(pointer); });
}

// ---- The mouse wheel and the keyboard

void Input::roll(Vec2 pixels, Vec2 steps) {
  for (Ref<SceneObject> object = at(pixels); object; object = object->parent()) {
    for (const auto& component : List<Keep<Component>>(object->components())) {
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

void Input::focus(Ref<Component> target) {
  if (focus_ == target) return;

  // A component that is just being destroyed still learns that it has lost the focus.
  Ref<Component> previous = std::exchange(focus_, target);
  bool wasTyping = previous.getUntilFrameEnd() != nullptr;
  if (auto* old = dynamic_cast<TypingTarget*>(previous.getUntilFrameEnd())) old->focusChanged(false);
  if (auto* next = dynamic_cast<TypingTarget*>(focus_.get())) next->focusChanged(true);

  bool isTyping = static_cast<bool>(focus_);
  if (isTyping != wasTyping) typing(isTyping);
}
