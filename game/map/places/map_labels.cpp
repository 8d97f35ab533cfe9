#include "game/map/places/map_labels.h"

#include "engine/draw/screen.h"
#include "engine/draw/view.h"
#include "engine/ui/button.h"
#include "engine/ui/input.h"

DESCRIBE_COMPONENT(MapLabel);
DESCRIBE_COMPONENT(MapLabels);

namespace {
constexpr double fadeSeconds = 0.15;
constexpr float rim = 12 / Screen::pixelsPerUnit;      // of a panel may lie over a name's plate: it covers no letter

bool Touch(const Box& one, const Box& other) {
  auto shared = one.shared(other).size();
  return shared.x > 0 && shared.y > 0;
}
}  // namespace

Box MapLabel::Shown() const {
  Box all = object().worldBox();
  for (const auto& part : object().all<Colored>()) {
    auto box = part->object().worldBox();
    all = {{std::min(all.min.x, box.min.x), std::min(all.min.y, box.min.y)},
           {std::max(all.max.x, box.max.x), std::max(all.max.y, box.max.y)}};
  }
  return all;
}

void MapLabels::update() {
  List<Box> covers;
  for (const auto& fixed : _fixed) {
    for (const auto& button : fixed->all<Button>()) covers.push_back(button->object().worldBox());
    for (const auto& panel : fixed->all<Blocker>()) {
      auto box = panel->object().worldBox();
      covers.push_back({box.min + Vec2{rim, rim}, box.max - Vec2{rim, rim}});
    }
  }

  auto step = static_cast<float>(gameClock.frame / fadeSeconds);
  for (const auto& place : _places->children()) {
    auto labels = place->all<MapLabel>();
    bool isCut = std::ranges::any_of(labels, [&](const auto& label) {
      return std::ranges::any_of(covers, [shown = label->Shown()](const Box& cover) { return Touch(shown, cover); });
    });
    for (const auto& label : labels) {
      auto tint = label->object().getOrAdd<Tint>();
      tint->setAlpha(std::clamp(tint->alpha() + (isCut ? -step : step), 0.f, 1.f));
    }
  }
}
