#include "engine/ui/touch_map.h"

#include <ranges>
#include <unordered_map>

#include "engine/draw/draw_order.h"
#include "engine/draw/screen.h"
#include "engine/draw/view.h"
#include "engine/scene/scene.h"

namespace {
// The properties of a component class that decide how a TouchMap treats its components.
struct ClassTraits {
  ptrdiff_t targetOffset;  // in bytes, from the component to its PointerTarget; noTarget if it has none
  bool isClip;
  bool isSortingRoot;
};
constexpr ptrdiff_t noTarget = -1;

// Returns how many bytes the PointerTarget part of a component lies behind the component's start. This is the same
// for all components of a class. So targetOf() can add this number, which is much faster than a dynamic_cast.
ptrdiff_t measureTargetOffset(Component& component) {
  auto* target = dynamic_cast<PointerTarget*>(&component);
  if (!target) return noTarget;
  return reinterpret_cast<char*>(target) - reinterpret_cast<char*>(&component);
}

ClassTraits findTraits(Component& component) {
  bool isClip = dynamic_cast<Clip*>(&component) != nullptr;
  bool isSortingRoot = dynamic_cast<SortingRoot*>(&component) != nullptr;
  return {measureTargetOffset(component), isClip, isSortingRoot};
}

// Returns the traits of the component's class. They are cached, because each TouchMap needs them for every
// component in the scene, many times a second.
const ClassTraits& traitsOf(Component& component) {
  static std::unordered_map<const Type*, ClassTraits> cache;
  const Type* type = &component.dynamicType();
  auto found = cache.find(type);
  if (found == cache.end()) found = cache.emplace(type, findTraits(component)).first;
  return found->second;
}

bool isShown(const SceneObject& object) {
  bool hasNoSize = object.scale().x * object.scale().y == 0;
  return object.isActive() && !hasNoSize;
}

// Returns a place inside the box: the nearest one to `place`, moved a little towards the centre.
Vec2 movedInside(const Box& box, Vec2 place) {
  constexpr float inwards = 0.1f;
  Vec2 nearest{std::clamp(place.x, box.min.x, box.max.x), std::clamp(place.y, box.min.y, box.max.y)};
  return mix(nearest, box.centre(), inwards);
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

// ---- Collecting the targets, in the order in which the objects are drawn

TouchMap::TouchMap() : toPixels_(Screen::current().worldToPixels()) {
  Box wholeScreen{{}, Screen::current().pixels()};
  addObject(Scene::current().root(), wholeScreen, /*sorting=*/0);
}

// Adds the targets of an object and of all objects below it. They all get the same sorting number, which is only
// used if they are below a SortingRoot.
void TouchMap::addObject(const SceneObject& object, const Box& clip, int sorting) {
  if (!isShown(object)) return;

  ForChildren forChildren = visitComponents(object, clip, sorting);
  if (forChildren.isSortingRoot) return addSorted(object, forChildren.clip, sorting);
  forEachInDrawOrder(object, [&](const SceneObject& child) { addObject(child, forChildren.clip, sorting); });
}

// Goes through the object's components. Adds those that are targets, and returns how the others affect the
// children.
TouchMap::ForChildren TouchMap::visitComponents(const SceneObject& object, const Box& clip, int sorting) {
  Box visiblePart = clip;  // of the screen; a Clip reduces it for all that is drawn after the Clip
  bool isSortingRoot = false;
  for (const auto& component : object.components()) {
    if (!component->isActive()) continue;

    const auto& traits = traitsOf(*component);
    if (traits.isSortingRoot) isSortingRoot = true;
    if (traits.isClip) visiblePart = visiblePart.shared(onScreen(object, object.box()));
    if (targetOf(*component)) addTarget(object, *component, visiblePart, sorting);
  }
  return {.clip = visiblePart, .isSortingRoot = isSortingRoot};
}

// Adds a component that is a PointerTarget, unless it takes no touches now.
void TouchMap::addTarget(const SceneObject& object, Component& component, const Box& clip, int sorting) {
  const auto& target = *targetOf(component);
  Box reach = target.reach(object);
  if (reach == PointerTarget::nowhere) return;

  Target entry{const_cast<SceneObject*>(&object), onScreen(object, reach), target.actionId(object)};
  areas_.push_back({entry, component, target.appearance(), clip, sorting});
}

// Adds all targets below a SortingRoot, and sorts them. A SortingRoot draws the objects below it in the order of
// their sorting numbers, even if they have different parents.
void TouchMap::addSorted(const SceneObject& root, const Box& clip, int rootSorting) {
  size_t countBefore = areas_.size();
  for (const auto& child : root.children()) addBelowRoot(*child, clip);

  auto added = std::span(areas_).subspan(countBefore);
  sortStably(added);

  // If `root` itself is below another SortingRoot, all these targets stay together there. So they get the sorting
  // number of `root`.
  for (auto& area : added) area.sorting = rootSorting;
}

// Sorts the areas by their sorting numbers. Areas with the same number keep their order. This isn't
// std::stable_sort, because our compiler warns about that.
void TouchMap::sortStably(std::span<Area> areas) {
  for (auto area = areas.begin(); area != areas.end(); ++area) {
    auto place = std::ranges::upper_bound(areas.begin(), area, area->sorting, {}, &Area::sorting);
    std::rotate(place, area, area + 1);  // moves the area to its place among those before it
  }
}

// Adds the targets of an object below a SortingRoot, and of all objects below it. Each gets the sorting number of
// the outermost object that has one: if a fighter has the number 5, his hands and his hat are sorted by 5, too.
void TouchMap::addBelowRoot(const SceneObject& object, const Box& clip) {
  if (!isShown(object)) return;
  if (object.sorting() != 0) return addObject(object, clip, object.sorting());

  ForChildren forChildren = visitComponents(object, clip, /*sorting=*/0);
  if (forChildren.isSortingRoot) return addSorted(object, forChildren.clip, /*sorting=*/0);
  for (const auto& child : object.children()) addBelowRoot(*child, forChildren.clip);
}

Box TouchMap::onScreen(const SceneObject& object, const Box& box) const {
  return (toPixels_ * object.toWorld()).around(box);
}

// ---- Finding a target

bool TouchMap::Area::covers(Vec2 pixels) const {
  if (!target.box.contains(pixels)) return false;

  Vec2 world = Screen::current().toWorld(pixels);
  return targetOf(*component)->covers(*target.object, target.object->toWorld().inverse() * world);
}

// Returns the distance in pixels between the finger and a small target that it has only just missed: the finger is
// outside of the target's box, but within its minTouchSize(). Otherwise returns none.
std::optional<float> TouchMap::Area::missDistance(Vec2 pixels) const {
  float minHalfSize = targetOf(*component)->minTouchSize() / 2 * Screen::current().scale();
  Vec2 halfSize = target.box.size() / 2;
  Vec2 fromCentre = pixels - target.box.centre();
  float distanceX = std::abs(fromCentre.x);
  float distanceY = std::abs(fromCentre.y);

  bool isTooFar = distanceX > std::max(halfSize.x, minHalfSize) || distanceY > std::max(halfSize.y, minHalfSize);
  if (isTooFar) return {};

  Vec2 fromBox{std::max(0.f, distanceX - halfSize.x), std::max(0.f, distanceY - halfSize.y)};
  bool isInsideBox = fromBox == Vec2{};
  if (isInsideBox) return {};
  return fromBox.length();
}

// Returns the target that the finger means: the one below it, or a small one that it has only just missed.
TouchMap::Target TouchMap::targetAt(Vec2 pixels) {
  TouchMap map;  // collects the targets that are on the screen now
  const Area* below = map.findBelow(pixels);
  const Area* beside = map.findBeside(pixels, below);
  if (!below) return beside ? beside->target : Target();
  if (!beside) return below->target;

  // If the finger is on the panel around a small button, the player means this button. If the finger is on another
  // button, he means the button below his finger.
  bool isOnPanelAround = below->target.box.contains(beside->target.box.centre());
  return isOnPanelAround ? beside->target : below->target;
}

// Returns the uppermost target below the finger, or null.
const TouchMap::Area* TouchMap::findBelow(Vec2 pixels) const {
  for (const auto& area : std::views::reverse(areas_))
    if (area.clip.contains(pixels) && area.covers(pixels)) return &area;
  return nullptr;
}

// Returns the nearest target that the finger has only just missed, or null. `below` is the target that the finger
// touches, or null. Targets that are drawn behind this one don't count.
const TouchMap::Area* TouchMap::findBeside(Vec2 pixels, const Area* below) const {
  const Area* nearest = nullptr;
  float nearestDistance = INFINITY;
  for (const auto& area : std::views::reverse(areas_)) {
    if (&area == below) break;
    if (!area.clip.contains(pixels)) continue;

    auto distance = area.missDistance(pixels);
    if (distance && *distance < nearestDistance) {
      nearest = &area;
      nearestDistance = *distance;
    }
  }
  return nearest;
}

// Returns true if the touch may have been meant for something that is no longer there. This map holds the targets
// of an earlier moment, and `targetNow` is what the finger touches now. If the map shows another control in this
// place, or the same control with another price, the touch may have been meant for that.
bool TouchMap::showsOtherControl(const Target& targetNow, Vec2 pixels) const {
  const Area* earlier = findEarlierTarget(targetNow, pixels);
  if (!earlier) return false;

  bool isSameObject = earlier->target.object == targetNow.object;
  if (isSameObject) return earlier->target.actionId != targetNow.actionId;
  return earlier->appearance == PointerTarget::Appearance::control;
}

// Returns the uppermost target that the player could see in this place when this map was made, or null. `targetNow`
// is the target that is there now.
const TouchMap::Area* TouchMap::findEarlierTarget(const Target& targetNow, Vec2 pixels) const {
  for (const auto& earlier : std::views::reverse(areas_)) {
    // A button shrinks a little while it is pressed. If it was pressed when this map was made, a touch at its edge
    // would miss the smaller box of that moment. So search a little closer to the centre.
    bool isSameObject = earlier.target.object == targetNow.object;
    if (isSameObject) {
      Vec2 closerToCentre = movedInside(targetNow.box, pixels);
      if (earlier.showsBoxAt(closerToCentre)) return &earlier;
      continue;
    }

    // Skip other targets that were invisible, because the player can't have meant them.
    bool wasInvisible = earlier.appearance == PointerTarget::Appearance::invisible;
    if (!wasInvisible && earlier.showsBoxAt(pixels)) return &earlier;
  }
  return nullptr;
}
