#include "engine/ui/input.h"

#include "engine/core/clock.h"
#include "engine/draw/screen.h"
#include "engine/scene/scene.h"

DESCRIBE_COMPONENT(Blocker);

Input input;

namespace {
constexpr float dragStart = 16;            // design pixels that a finger moves before it drags
constexpr double noticeSeconds =
    0.3;      // a finger that comes down earlier was meant for what could be touched there before
constexpr double betweenGlances = 0.03;

double lastReturn = -INFINITY;  // to the game, from an advertisement or another program: all of it is new to him

FrameStep look(Phase::endOfFrame, [] { input.look(); });

// Calls every target of an object; each may end or hide the others.
template <class Call>
void tell(const Ref<SceneObject>& object, const Call& call) {
  if (!object) return;
  for (const auto& component : List<Keep<Component>>(object->components())) {
    auto* target = targetOf(*component);
    if (!target || !component->isActive() || !component->isAlive()) continue;
    guarded(component->dynamicType().name, [&] { call(*target); });
  }
}
template <class Call>
void tell(const Ref<Component>& component, const Call& call) {
  if (component && component->isActive()) guarded(component->dynamicType().name, [&] { call(*targetOf(*component)); });
}
}  // namespace

Ref<SceneObject> Input::at(Vec2 pixels) const { return TouchMap().at(pixels).object; }

bool Input::isSettled(Vec2 pixels) const { return isMeant(TouchMap().at(pixels), pixels); }

// What the player sees from now on is remembered until he has had the time to notice it.
void Input::look() {
  double now = gameClock.now();
  std::erase_if(glances_,
                [&](const Glance& glance) { return glance.time > now; });  // of another test, by another clock
  if (lastReturn > now) lastReturn = -INFINITY;
  if (Scene::current().keepsPicture) return;  // he still sees what he has seen
  if (!glances_.empty() && now < glances_.back().time + betweenGlances) return;
  glances_.push_back({now, TouchMap()});
  while (glances_.size() > 1 && glances_[1].time <= now - noticeSeconds) glances_.pop_front();
}

bool Input::isMeant(const TouchMap::Target& target, Vec2 pixels) const {
  double now = gameClock.now(), sinceReturn = now - lastReturn;
  if (sinceReturn >= 0 && sinceReturn < noticeSeconds) return false;
  return std::ranges::none_of(
      glances_, [&](const Glance& glance) { return glance.time <= now && glance.map.offeredOther(target, pixels); });
}

void Input::press(Vec2 pixels, int number) {
  auto& finger = fingers_[number];
  if (finger.pointer.isDown) end(finger, false);
  auto& pointer = finger.pointer;
  pointer = {.finger = number, .isDown = true, .pixels = pixels, .world = Screen::current().toWorld(pixels)};
  pointer.start = pointer.world;
  finger.isDecided = finger.isTaken = false;
  finger.dragging = nullptr;

  finger.screen = Screen::current().pixels();
  finger.target = TouchMap().at(pixels);
  auto target = finger.target.object;
  bool isMeant = this->isMeant(finger.target, pixels);
  if (focus_ && (!target || &focus_->object() != target.get())) focus(nullptr);
  Pointer now = pointer;
  if (finger.over != target) {
    auto before = std::exchange(finger.over, target);
    tell(before, [&](PointerTarget& other) { other.left(now); });
    tell(target, [&](PointerTarget& other) { other.entered(now); });
  }
  for (Ref<SceneObject> place = target; place; place = place->parent())
    tell(place, [&](PointerTarget& other) { isMeant &= !other.touched(now); });
  finger.pressed = isMeant ? target : nullptr;
  if (target) finger.grip = now.in(*target);
  tell(finger.pressed, [&](PointerTarget& pressed) { pressed.pressed(now); });
}

// One that came down on a screen of another size is lost: something else lies below it now.
Input::Finger& Input::tracked(int number) {
  auto& finger = fingers_[number];
  if (finger.pointer.isDown && finger.screen != Screen::current().pixels()) end(finger, false);
  return finger;
}

void Input::moveTo(Finger& finger, Vec2 pixels) {
  auto& pointer = finger.pointer;
  const auto& screen = Screen::current();
  Vec2 step = (pixels - pointer.pixels) / screen.scale();
  pointer.moved = {step.x, -step.y};
  pointer.travelled += pointer.moved;
  pointer.pixels = pixels;
  pointer.world = screen.toWorld(pixels);
}

void Input::move(Vec2 pixels, int number) {
  auto& finger = tracked(number);
  finger.pointer.finger = number;
  moveTo(finger, pixels);
  if (finger.pointer.isDown && !finger.isDecided && finger.pointer.travelled.length() >= dragStart) beginDrag(finger);
  Pointer now = finger.pointer;
  tell(finger.dragging, [&](PointerTarget& target) { target.dragged(now); });
  if (!finger.isTaken) hover(finger);
}

void Input::hover(Finger& finger) {
  auto target = at(finger.pointer.pixels);
  if (finger.over == target) return;
  auto before = std::exchange(finger.over, target);
  Pointer now = finger.pointer;
  tell(before, [&](PointerTarget& other) { other.left(now); });
  tell(target, [&](PointerTarget& other) { other.entered(now); });
}

// The innermost one that wants a drag in this direction gets it; who was pressed loses the finger to it.
void Input::beginDrag(Finger& finger) {
  finger.isDecided = true;
  Pointer now = finger.pointer;
  for (Ref<SceneObject> place = finger.target.object; place; place = place->parent())
    for (const auto& component : place->components()) {
      auto* target = targetOf(*component);
      if (!target || !component->isActive() || !target->takesDrag(now.travelled)) continue;
      finger.dragging = component;
      if (place != finger.target.object) {
        finger.isTaken = true;
        auto loser = std::exchange(finger.pressed, nullptr);
        finger.over = nullptr;
        tell(loser, [&](PointerTarget& pressed) { pressed.cancelled(now); });
      } else if (!finger.pressed) {  // nobody draws by mistake: a quick stroke counts from its beginning
        finger.pressed = place;
        Pointer start = now;
        start.world = now.start;
        tell(place, [&](PointerTarget& pressed) { pressed.pressed(start); });
      }
      return tell(finger.dragging, [&](PointerTarget& target) { target.dragBegan(now); });
    }
}

void Input::release(Vec2 pixels, int number) {
  auto& finger = tracked(number);
  if (!finger.pointer.isDown) return;
  moveTo(finger, pixels);
  end(finger, true);
}

void Input::cancel(int number) {
  if (fingers_[number].pointer.isDown) end(fingers_[number], false);
}

void Input::cancelAll() {
  for (auto& [number, finger] : fingers_) cancel(number);
  lastReturn = gameClock.now();
}

void Input::end(Finger& finger, bool byPlayer) {
  finger.pointer.isDown = false;
  Pointer now = finger.pointer;
  auto pressed = std::exchange(finger.pressed, nullptr);
  auto dragging = std::exchange(finger.dragging, nullptr);
  // A finger that rests goes along with what slides on below it.
  bool rests = pressed && !finger.isDecided;
  auto target = TouchMap().at(rests ? Screen::current().toPixels(pressed->toWorld() * finger.grip) : now.pixels);
  bool isClick =
      byPlayer && pressed && !dragging && target.object == pressed && target.meaning == finger.target.meaning;
  tell(dragging, [&](PointerTarget& target) { target.dragEnded(now); });
  if (!byPlayer) return tell(pressed, [&](PointerTarget& target) { target.cancelled(now); });
  tell(pressed, [&](PointerTarget& target) { target.released(now); });
  if (isClick) tell(pressed, [&](PointerTarget& target) { target.clicked(now); });
}

void Input::roll(Vec2 pixels, Vec2 steps) {
  for (Ref<SceneObject> place = at(pixels); place; place = place->parent())
    for (const auto& component : List<Keep<Component>>(place->components()))
      if (auto* target = targetOf(*component); target && component->isActive() && target->rolled(steps)) return;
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
  bool wasTyping = focus_.evenEnding();
  auto before = std::exchange(focus_, target);
  if (auto* old = dynamic_cast<TypingTarget*>(before.evenEnding())) old->focusChanged(false);
  if (auto* next = dynamic_cast<TypingTarget*>(focus_.get())) next->focusChanged(true);
  if (wasTyping != static_cast<bool>(focus_)) typing(static_cast<bool>(focus_));
}
