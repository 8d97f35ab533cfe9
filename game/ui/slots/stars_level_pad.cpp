#include "game/ui/slots/stars_level_pad.h"

#include "engine/ui/ref_helpers.h"

DESCRIBE_COMPONENT(StarsLevelPad);

void StarsLevelPad::SetLevel(int level) {
  for (size_t i = 0; i < _itemsSwitch.size(); ++i) {
    bool isReached = static_cast<int>(i) < level;
    show(_itemsSwitch[i], isReached);
  }
}

void StarsLevelPad::Show(bool state) { show(_progressSwitch, state); }
