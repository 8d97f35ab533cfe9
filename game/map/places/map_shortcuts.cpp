#include "game/map/places/map_shortcuts.h"

#include "engine/draw/view.h"
#include "game/map/places/map_labels.h"

DESCRIBE(MapShortcut);
DESCRIBE_COMPONENT(MapShortcuts);

namespace {
constexpr double fadeSeconds = 0.15;

// Returns whether the object contains something to show. For example, the arena has no button before it opens.
bool HasContent(const SceneObject& object) {
  return std::ranges::any_of(object.children(), [](const auto& child) { return child->isActiveSelf(); });
}

// Fades the object in or out a little more. An invisible object is switched off, so that it takes no touches.
void Fade(SceneObject& object, bool isShown) {
  auto tint = object.getOrAdd<Tint>();
  auto step = static_cast<float>(gameClock.frame / fadeSeconds);
  float currentAlpha = object.isActiveSelf() ? tint->alpha() : 0;
  float alpha = std::clamp(isShown ? currentAlpha + step : currentAlpha - step, 0.f, 1.f);

  tint->setAlpha(alpha);
  object.setActive(alpha > 0);
}
}  // namespace

void MapShortcuts::update() {
  for (const auto& [button, place] : _shortcuts) {
    bool isNeeded = HasContent(*button) && !IsInSight(*place);
    Fade(*button, isNeeded);
  }
}

// Returns whether the player can read the place's name. A place that is still loading has no name yet.
bool MapShortcuts::IsInSight(const SceneObject& place) const {
  auto labels = place.all<MapLabel>();
  if (labels.empty()) return false;

  Vec2 name = labels.front()->object().worldBox().centre();
  bool isCovered = std::ranges::any_of(_covered, [&](const auto& area) { return area->worldBox().contains(name); });
  return _free->worldBox().contains(name) && !isCovered;
}
