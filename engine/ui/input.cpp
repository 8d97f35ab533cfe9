#include "engine/ui/input.h"

#include <unordered_map>

#include "engine/draw/draw_list.h"
#include "engine/draw/screen.h"
#include "engine/draw/view.h"
#include "engine/scene/scene.h"

DESCRIBE_COMPONENT(Blocker);

Input input;

namespace {
constexpr float dragStart = 16;            // design pixels that a finger moves before it drags

// What matters of a component class for finding the object below a finger.
struct Role {
  ptrdiff_t target = -1;                   // bytes from the component to its PointerTarget
  bool clips, sortsTogether;
};

const Role& roleOf(Component& component) {
  static std::unordered_map<const Type*, Role> roles;
  auto [found, isNew] = roles.try_emplace(&component.dynamicType());
  if (isNew) {
    auto* target = dynamic_cast<PointerTarget*>(&component);
    found->second = {target ? reinterpret_cast<char*>(target) - reinterpret_cast<char*>(&component) : -1,
                     dynamic_cast<Clip*>(&component) != nullptr, dynamic_cast<SortingRoot*>(&component) != nullptr};
  }
  return found->second;
}

PointerTarget* targetOf(Component& component) {
  auto place = roleOf(component).target;
  return place < 0 ? nullptr : reinterpret_cast<PointerTarget*>(reinterpret_cast<char*>(&component) + place);
}

// Finds what is drawn last at a place, in the order in which the scene is drawn.
class Search {
 public:
  explicit Search(Vec2 world) : world_(world) {}

  struct Hit {
    const SceneObject* object = nullptr;
    int sorting = std::numeric_limits<int>::min();
    const SceneObject* near = nullptr;     // a small one above it that was just missed
    float miss = 0;                        // by so much

    void take(const Hit& other, int otherSorting) {
      if (otherSorting < sorting) return;
      if (other.object) *this = {other.object, otherSorting};
      if (other.near && (!near || other.miss <= miss)) near = other.near, miss = other.miss;
    }
    // The small one gets the touch from what lies beneath it, never from what lies beside it.
    const SceneObject* winner() const {
      return near && (!object || object->worldBox().contains(near->worldBox().centre())) ? near : object;
    }
  };

  // `together`: sorting numbers count among all that is below a SortingRoot.
  void visit(const SceneObject& object, Hit& best, int sorting, bool together) {
    if (!object.isActive() || object.scale().x * object.scale().y == 0) return;
    if (together && object.sorting()) sorting = object.sorting(), together = false;
    bool isRoot = false;
    for (const auto& component : object.components()) {
      if (!component->isActive()) continue;
      const auto& role = roleOf(*component);
      if (role.clips && !object.box().contains(placeIn(object))) return;
      isRoot |= role.sortsTogether;
      if (const auto* target = targetOf(*component); target) best.take(touch(object, *target), sorting);
    }
    if (!isRoot) return visitChildren(object, best, sorting, together);
    Hit within;
    visitChildren(object, within, 0, true);
    best.take(within, sorting);
  }

 private:
  Vec2 placeIn(const SceneObject& object) const { return object.toWorld().inverse() * world_; }

  Hit touch(const SceneObject& object, const PointerTarget& target) const {
    if (target.covers(object, placeIn(object))) return {.object = &object};
    if (target.smallestTouch() <= 0) return {};
    const auto& screen = Screen::current();
    float reach = target.smallestTouch() / 2 / Screen::pixelsPerUnit / screen.zoom();
    Box box = object.worldBox();
    Vec2 half = box.size() / 2, way = world_ - box.centre();
    if (std::abs(way.x) > std::max(half.x, reach) || std::abs(way.y) > std::max(half.y, reach)) return {};
    float miss = Vec2{std::max(0.f, std::abs(way.x) - half.x), std::max(0.f, std::abs(way.y) - half.y)}.length();
    return {.near = miss > 0 ? &object : nullptr, .miss = miss};
  }

  void visitChildren(const SceneObject& object, Hit& best, int sorting, bool together) {
    if (!together) return eachAsDrawn(object, [&](const SceneObject& child) { visit(child, best, sorting, false); });
    for (const auto& child : object.children()) visit(*child, best, sorting, true);
  }

  Vec2 world_;
};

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

Ref<SceneObject> Input::at(Vec2 pixels) const {
  Search::Hit hit;
  Search(Screen::current().toWorld(pixels)).visit(Scene::current().root(), hit, 0, false);
  return const_cast<SceneObject*>(hit.winner());
}

void Input::press(Vec2 pixels, int number) {
  auto& finger = fingers_[number];
  if (finger.pointer.isDown) end(finger, false);
  auto& pointer = finger.pointer;
  pointer = {.finger = number, .isDown = true, .pixels = pixels, .world = Screen::current().toWorld(pixels)};
  pointer.start = pointer.world;
  finger.isDecided = finger.isTaken = false;
  finger.dragging = nullptr;

  auto target = at(pixels);
  if (focus_ && (!target || &focus_->object() != target.get())) focus(nullptr);
  finger.pressed = target;
  Pointer now = pointer;
  if (finger.over != target) {
    auto before = std::exchange(finger.over, target);
    tell(before, [&](PointerTarget& other) { other.left(now); });
    tell(target, [&](PointerTarget& other) { other.entered(now); });
  }
  for (Ref<SceneObject> place = target; place; place = place->parent()) tell(place, [&](PointerTarget& other) { other.touched(now); });
  tell(target, [&](PointerTarget& pressed) { pressed.pressed(now); });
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
  auto& finger = fingers_[number];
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
  for (Ref<SceneObject> place = finger.pressed; place; place = place->parent())
    for (const auto& component : place->components()) {
      auto* target = targetOf(*component);
      if (!target || !component->isActive() || !target->takesDrag(now.travelled)) continue;
      finger.dragging = component;
      if (place != finger.pressed) {
        finger.isTaken = true;
        auto loser = std::exchange(finger.pressed, nullptr);
        finger.over = nullptr;
        tell(loser, [&](PointerTarget& pressed) { pressed.cancelled(now); });
      }
      return tell(finger.dragging, [&](PointerTarget& target) { target.dragBegan(now); });
    }
}

void Input::release(Vec2 pixels, int number) {
  auto& finger = fingers_[number];
  if (!finger.pointer.isDown) return;
  moveTo(finger, pixels);
  end(finger, true);
}

void Input::cancel(int number) {
  if (fingers_[number].pointer.isDown) end(fingers_[number], false);
}

void Input::end(Finger& finger, bool byPlayer) {
  finger.pointer.isDown = false;
  Pointer now = finger.pointer;
  auto pressed = std::exchange(finger.pressed, nullptr);
  auto dragging = std::exchange(finger.dragging, nullptr);
  bool isClick = byPlayer && pressed && !dragging && at(now.pixels) == pressed;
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
