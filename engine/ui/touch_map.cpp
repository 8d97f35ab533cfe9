#include "engine/ui/touch_map.h"

#include <ranges>
#include <unordered_map>

#include "engine/draw/draw_list.h"
#include "engine/draw/screen.h"
#include "engine/draw/view.h"
#include "engine/scene/scene.h"

namespace {
// What a TouchMap needs to know about a component class.
struct ClassTraits {
  ptrdiff_t targetOffset;  // in bytes, from the component to its PointerTarget; noTarget if it has none
  bool isClip;
  bool isSortingRoot;
};
constexpr ptrdiff_t noTarget = -1;

ClassTraits findTraits(Component& component) {
  ptrdiff_t targetOffset = noTarget;
  if (auto* target = dynamic_cast<PointerTarget*>(&component))
    targetOffset = reinterpret_cast<char*>(target) - reinterpret_cast<char*>(&component);

  bool isClip = dynamic_cast<Clip*>(&component) != nullptr;
  bool isSortingRoot = dynamic_cast<SortingRoot*>(&component) != nullptr;
  return {targetOffset, isClip, isSortingRoot};
}

// Returns the traits of the component's class. They are cached, because each TouchMap needs them for every component
// in the scene, many times a second.
const ClassTraits& traitsOf(Component& component) {
  static std::unordered_map<const Type*, ClassTraits> cache;
  const Type* type = &component.dynamicType();
  auto found = cache.find(type);
  if (found == cache.end()) found = cache.emplace(type, findTraits(component)).first;
  return found->second;
}
}  // namespace

PointerTarget* targetOf(Component& component) {
  ptrdiff_t offset = traitsOf(component).targetOffset;
  if (offset == noTarget) return nullptr;
  return reinterpret_cast<PointerTarget*>(reinterpret_cast<char*>(&component) + offset);
}

bool isForTouch(const SceneObject& object) {
  return std::ranges::any_of(object.components(), [](const auto& component) {
    const auto* target = targetOf(*component);
    return target && target->appearance() == PointerTarget::Appearance::control;
  });
}

// ---- Collecting the targets

TouchMap::TouchMap() : toPixels_(Screen::current().worldToPixels()) {
  Box wholeScreen{{}, Screen::current().pixels()};
  addObject(Scene::current().root(), wholeScreen, /*sorting=*/0, /*isSortedByRoot=*/false);
}

// Adds the targets of an object and of all its children, in drawing order. `isSortedByRoot` is true if the object is
// below a SortingRoot, which compares the sorting numbers of all objects below it, not only those of siblings.
void TouchMap::addObject(const SceneObject& object, Box clip, int sorting, bool isSortedByRoot) {
  bool hasNoSize = object.scale().x * object.scale().y == 0;
  if (!object.isActive() || hasNoSize) return;

  // If the object has a sorting number, all of its children are sorted together with it. Their own numbers only
  // decide their order within the object.
  if (isSortedByRoot && object.sorting() != 0) {
    sorting = object.sorting();
    isSortedByRoot = false;
  }

  bool isSortingRoot = false;
  for (const auto& component : object.components()) {
    if (!component->isActive()) continue;

    const auto& traits = traitsOf(*component);
    if (traits.isSortingRoot) isSortingRoot = true;
    if (traits.isClip) clip = clip.shared(onScreen(object, object.box()));
    if (const auto* target = targetOf(*component)) addTarget(object, *target, clip, sorting);
  }

  if (isSortingRoot) {
    addSortingRoot(object, clip, sorting);
  } else if (isSortedByRoot) {
    for (const auto& child : object.children()) addObject(*child, clip, sorting, true);
  } else {
    forEachInDrawOrder(object, [&](const SceneObject& child) { addObject(child, clip, sorting, false); });
  }
}

void TouchMap::addTarget(const SceneObject& object, const PointerTarget& target, const Box& clip, int sorting) {
  Box reach = target.reach(object);
  if (reach == PointerTarget::nowhere) return;

  Target entry{const_cast<SceneObject*>(&object), onScreen(object, reach), target.actionId(object)};
  areas_.push_back({entry, clip, sorting, target.appearance(), &target});
}

// Adds the targets below a SortingRoot, sorted by the sorting numbers of all objects at any depth.
void TouchMap::addSortingRoot(const SceneObject& root, const Box& clip, int sorting) {
  auto countBefore = static_cast<ptrdiff_t>(areas_.size());
  for (const auto& child : root.children()) addObject(*child, clip, /*sorting=*/0, /*isSortedByRoot=*/true);

  // An insertion sort, which keeps the order of equal numbers. (std::stable_sort gives a warning with our compiler.)
  auto firstAdded = areas_.begin() + countBefore;
  for (auto area = firstAdded; area != areas_.end(); ++area) {
    auto place = std::ranges::upper_bound(firstAdded, area, area->sorting, {}, &Area::sorting);
    std::rotate(place, area, area + 1);
  }

  // If this root is below another SortingRoot, that one sorts all these targets by the number of this root.
  for (auto area = firstAdded; area != areas_.end(); ++area) area->sorting = sorting;
}

Box TouchMap::onScreen(const SceneObject& object, const Box& box) const {
  return (toPixels_ * object.toWorld()).around(box);
}

// ---- Finding a target

bool TouchMap::Area::covers(Vec2 pixels) const {
  if (!target.box.contains(pixels)) return false;

  Vec2 world = Screen::current().toWorld(pixels);
  return component->covers(*target.object, target.object->toWorld().inverse() * world);
}

// Returns how far the finger is beside a target that is smaller than its minTouchSize. Returns 0 if the finger is
// outside of the minTouchSize, too.
float TouchMap::Area::missDistance(Vec2 pixels) const {
  float minHalfSize = component->minTouchSize() / 2 * Screen::current().scale();
  Vec2 halfSize = target.box.size() / 2;
  Vec2 fromCentre = pixels - target.box.centre();
  float distanceX = std::abs(fromCentre.x);
  float distanceY = std::abs(fromCentre.y);

  bool isTooFar = distanceX > std::max(halfSize.x, minHalfSize) || distanceY > std::max(halfSize.y, minHalfSize);
  if (isTooFar) return 0;

  Vec2 outside{std::max(0.f, distanceX - halfSize.x), std::max(0.f, distanceY - halfSize.y)};
  return outside.length();
}

// Returns the target that a finger in this place touches. A finger may also miss a small target by a little.
TouchMap::Target TouchMap::at(Vec2 pixels) const {
  const Area* hit = nullptr;     // the uppermost target below the finger
  const Area* nearby = nullptr;  // the nearest small target beside the finger, among those that lie above `hit`
  float nearbyDistance = 0;

  for (const auto& area : areas_) {
    if (!area.clip.contains(pixels)) continue;

    if (area.covers(pixels)) {
      hit = &area;
      nearby = nullptr;
      continue;
    }

    float distance = area.missDistance(pixels);
    bool isNearest = !nearby || distance <= nearbyDistance;
    if (distance > 0 && isNearest) {
      nearby = &area;
      nearbyDistance = distance;
    }
  }

  // A finger beside a small button touches the button if only a panel behind the button is below the finger. If
  // another button is below the finger, it touches that one.
  if (nearby) {
    bool liesOnHit = hit && hit->target.box.contains(nearby->target.box.centre());
    if (!hit || liesOnHit) return nearby->target;
  }
  return hit ? hit->target : Target();
}

// Returns whether the player would have touched another control here when this map was made.
bool TouchMap::showsOtherControl(const Target& target, Vec2 pixels) const {
  // A button is drawn a little smaller while it is pressed. If this map was made then, a finger at the button's
  // edge would miss it. So look for the target itself in a place that is a little closer to its centre.
  constexpr float inwards = 0.1f;
  const auto& [min, max] = target.box;
  Vec2 nearestInBox{std::clamp(pixels.x, min.x, max.x), std::clamp(pixels.y, min.y, max.y)};
  Vec2 placeInTarget = mix(nearestInBox, target.box.centre(), inwards);

  // Begin with the uppermost area. The first one that the player could see in this place decides.
  for (const auto& area : std::views::reverse(areas_)) {
    bool isTarget = area.target.object == target.object;
    Vec2 place = isTarget ? placeInTarget : pixels;
    if (!area.clip.contains(place) || !area.target.box.contains(place)) continue;

    if (isTarget) return area.target.actionId != target.actionId;
    if (area.appearance == PointerTarget::Appearance::control) return true;
    if (area.appearance == PointerTarget::Appearance::background) return false;
  }
  return false;
}
