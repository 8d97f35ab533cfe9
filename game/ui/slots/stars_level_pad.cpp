#include "game/ui/slots/stars_level_pad.h"

#include "engine/ui/ref_helpers.h"

DESCRIBE_COMPONENT(StarsLevelPad);

namespace {
constexpr Color missingStar{1, 1, 1, 0.45f};
}

void StarsLevelPad::SetLevel(int level) {
  for (size_t i = 0; i < _itemsSwitch.size(); ++i) {
    bool isReached = static_cast<int>(i) < level;
    show(_itemsSwitch[i], isReached);
    _itemsSwitch[i]->get<Image>()->setColor(Color{});  // SetNextLevel() may have made the star pale
  }
}

void StarsLevelPad::SetNextLevel(int level) {
  SetLevel(level);

  // The player doesn't have star number `level` yet, so make it pale.
  bool hasStar = level >= 1 && level <= std::ssize(_itemsSwitch);
  if (hasStar) _itemsSwitch[static_cast<size_t>(level - 1)]->get<Image>()->setColor(missingStar);
}

void StarsLevelPad::Show(bool state) { show(_progressSwitch, state); }
