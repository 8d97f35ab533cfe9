#include "game/map/places/map_labels.h"

#include "engine/draw/view.h"
#include "engine/ui/button.h"

DESCRIBE_COMPONENT(MapLabel);
DESCRIBE_COMPONENT(MapLabels);

namespace {
constexpr double fadeSeconds = 0.15;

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
  List<Box> buttons;
  for (const auto& column : _buttons)
    for (const auto& button : column->all<Button>()) buttons.push_back(button->object().worldBox());

  auto step = static_cast<float>(gameClock.frame / fadeSeconds);
  for (const auto& place : _places->children()) {
    auto labels = place->all<MapLabel>();
    bool isCut = std::ranges::any_of(labels, [&](const auto& label) {
      return std::ranges::any_of(buttons, [shown = label->Shown()](const Box& button) { return Touch(shown, button); });
    });
    for (const auto& label : labels) {
      auto tint = label->object().getOrAdd<Tint>();
      tint->setAlpha(std::clamp(tint->alpha() + (isCut ? -step : step), 0.f, 1.f));
    }
  }
}
