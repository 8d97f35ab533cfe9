#include "engine/ui/touch_map.h"

#include <ranges>
#include <unordered_map>

#include "engine/draw/draw_list.h"
#include "engine/draw/screen.h"
#include "engine/draw/view.h"
#include "engine/scene/scene.h"

namespace {
// What matters of a component class here.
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
}  // namespace

PointerTarget* targetOf(Component& component) {
  auto place = roleOf(component).target;
  return place < 0 ? nullptr : reinterpret_cast<PointerTarget*>(reinterpret_cast<char*>(&component) + place);
}

bool isForTouch(const SceneObject& object) {
  return std::ranges::any_of(object.components(), [](const auto& component) {
    const auto* target = targetOf(*component);
    return target && target->look() == PointerTarget::Look::thing;
  });
}

TouchMap::TouchMap() : toPixels_(Screen::current().worldToPixels()) {
  visit(Scene::current().root(), {{}, Screen::current().pixels()}, 0, false);
}

// `together`: sorting numbers count among all that is below a SortingRoot.
void TouchMap::visit(const SceneObject& object, Box clip, int sorting, bool together) {
  if (!object.isActive() || object.scale().x * object.scale().y == 0) return;
  if (together && object.sorting()) sorting = object.sorting(), together = false;
  bool isRoot = false;
  for (const auto& component : object.components()) {
    if (!component->isActive()) continue;
    const auto& role = roleOf(*component);
    isRoot |= role.sortsTogether;
    if (role.clips) clip = clip.shared((toPixels_ * object.toWorld()).around(object.box()));
    const auto* target = targetOf(*component);
    if (!target) continue;
    Box own = target->reach(object);
    if (own == PointerTarget::nowhere) continue;
    Box box = (toPixels_ * object.toWorld()).around(own);
    areas_.push_back(
        {{const_cast<SceneObject*>(&object), box, target->meaning(object)}, clip, sorting, target->look(), target});
  }
  if (isRoot) return visitTogether(object, clip, sorting);
  if (!together) return eachAsDrawn(object, [&](const SceneObject& child) { visit(child, clip, sorting, false); });
  for (const auto& child : object.children()) visit(*child, clip, sorting, true);
}

void TouchMap::visitTogether(const SceneObject& object, const Box& clip, int sorting) {
  auto count = static_cast<ptrdiff_t>(areas_.size());
  for (const auto& child : object.children()) visit(*child, clip, 0, true);
  auto first = areas_.begin() + count;
  for (auto area = first; area != areas_.end(); ++area)
    std::rotate(std::ranges::upper_bound(first, area, area->sorting, {}, &Area::sorting), area, area + 1);
  for (auto area = first; area != areas_.end(); ++area) area->sorting = sorting;
}

bool TouchMap::Area::covers(Vec2 pixels) const {
  if (!target.box.contains(pixels)) return false;
  return component->covers(*target.object, target.object->toWorld().inverse() * Screen::current().toWorld(pixels));
}

// By how much the finger is beside something small that still gets its touch; 0 when it isn't that near.
float TouchMap::Area::miss(Vec2 pixels) const {
  float reach = component->smallestTouch() / 2 * Screen::current().scale();
  Vec2 half = target.box.size() / 2, way = pixels - target.box.centre();
  if (std::abs(way.x) > std::max(half.x, reach) || std::abs(way.y) > std::max(half.y, reach)) return 0;
  return Vec2{std::max(0.f, std::abs(way.x) - half.x), std::max(0.f, std::abs(way.y) - half.y)}.length();
}

TouchMap::Target TouchMap::at(Vec2 pixels) const {
  const Area *hit = nullptr, *near = nullptr;
  float least = 0;
  for (const auto& area : areas_) {
    if (!area.clip.contains(pixels)) continue;
    if (area.covers(pixels)) {
      hit = &area;
      near = nullptr;
    } else if (float miss = area.miss(pixels); miss > 0 && (!near || miss <= least)) {
      near = &area;
      least = miss;
    }
  }
  // The small one gets the touch from what lies beneath it, never from what lies beside it.
  if (near && (!hit || hit->target.box.contains(near->target.box.centre()))) hit = near;
  return hit ? hit->target : Target();
}

bool TouchMap::offeredOther(const Target& target, Vec2 pixels) const {
  constexpr float inwards = 0.1f;          // edges move when a button gives way
  const auto& [min, max] = target.box;
  Vec2 nearest{std::clamp(pixels.x, min.x, max.x), std::clamp(pixels.y, min.y, max.y)};
  Vec2 within = mix(nearest, target.box.centre(), inwards);
  for (const auto& area : std::views::reverse(areas_)) {
    bool isSame = area.target.object == target.object;
    Vec2 place = isSame ? within : pixels;
    if (!area.clip.contains(place) || !area.target.box.contains(place)) continue;
    if (isSame) return area.target.meaning != target.meaning;
    if (area.look != PointerTarget::Look::glass) return area.look == PointerTarget::Look::thing;
  }
  return false;
}
