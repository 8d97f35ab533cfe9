#include "game/ui/slots/stars_level_pad.h"

#include "engine/ui/ref_helpers.h"

DESCRIBE_COMPONENT(StarsLevelPad);

void StarsLevelPad::SetLevel(int level) {
  for (size_t i = 0; i < _itemsSwitch.size(); ++i) {
    bool isReached = static_cast<int>(i) < level;
    show(_itemsSwitch[i], isReached);
    if (_star) _itemsSwitch[i]->get<Image>()->setSprite(_star);  // SetNextLevel() may have changed it
  }
}

void StarsLevelPad::SetNextLevel(int level) {
  SetLevel(level);

  // The player doesn't have star number `level` yet, so show only its outline.
  bool hasStar = level >= 1 && level <= std::ssize(_itemsSwitch);
  if (hasStar) _itemsSwitch[static_cast<size_t>(level - 1)]->get<Image>()->setSprite(_nextStar);
}

void StarsLevelPad::Show(bool state) { show(_progressSwitch, state); }
