#include "game/map/places/map_shortcuts.h"

#include "game/map/places/map_labels.h"
#include "game/progress/guide/guide_controller.h"
#include "game/ui/loading/circle_loading.h"

DESCRIBE(MapShortcut);
DESCRIBE_COMPONENT(MapShortcuts);

namespace {
constexpr double growSeconds = 0.15;

// Returns whether the object contains something to show. For example, the arena has no button before it opens.
bool HasContent(const SceneObject& object) {
  return std::ranges::any_of(object.children(), [](const auto& child) { return child->isActiveSelf(); });
}

bool IsLoading(const SceneObject& place) { return !place.all<CircleLoading>().empty(); }

// Lets the object grow or shrink a little more. At the size 0, it takes no touches. It stays active all the same,
// so that it keeps its place between the other buttons.
void Resize(SceneObject& object, bool isShown) {
  auto step = static_cast<float>(gameClock.frame / growSeconds);
  float scale = isShown ? object.scale().x + step : object.scale().x - step;
  object.setScale(std::clamp(scale, 0.f, 1.f));
}
}  // namespace

void MapShortcuts::update() {
  // The guide may point at any of the buttons.
  bool isGuideWaiting = GuideController::Instance().IsWaiting();

  for (const auto& [button, place] : _shortcuts) {
    button->setActive(HasContent(*button));
    if (!IsLoading(*place)) Resize(*button, isGuideWaiting || !IsInSight(*place));
  }
}

// Returns whether the player can read the place's name. A place that isn't on the map now has no name.
bool MapShortcuts::IsInSight(const SceneObject& place) const {
  auto labels = place.all<MapLabel>();
  if (labels.empty()) return false;

  Vec2 name = labels.front()->object().worldBox().centre();
  bool isCovered = std::ranges::any_of(_covered, [&](const auto& area) { return area->worldBox().contains(name); });
  return _free->worldBox().contains(name) && !isCovered;
}
