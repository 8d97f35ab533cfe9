#include "game/map/places/map_labels.h"

#include "engine/draw/view.h"
#include "engine/ui/button.h"

DESCRIBE_COMPONENT(MapLabel);
DESCRIBE_COMPONENT(MapLabels);

namespace {
constexpr double fadeSeconds = 0.15;
}

bool MapLabel::IsUnder(const Box& button) const {
  return std::ranges::any_of(object().all<Colored>(), [&](const auto& part) {
    auto shared = part->object().worldBox().shared(button).size();
    return shared.x > 0 && shared.y > 0;
  });
}

void MapLabels::update() {
  List<Box> buttons;
  for (const auto& column : _buttons)
    for (const auto& button : column->all<Button>()) buttons.push_back(button->object().worldBox());

  auto step = static_cast<float>(gameClock.frame / fadeSeconds);
  for (const auto& label : _places->all<MapLabel>()) {
    bool isCut = std::ranges::any_of(buttons, [&](const Box& button) { return label->IsUnder(button); });
    auto tint = label->object().getOrAdd<Tint>();
    tint->setAlpha(std::clamp(tint->alpha() + (isCut ? -step : step), 0.f, 1.f));
  }
}
