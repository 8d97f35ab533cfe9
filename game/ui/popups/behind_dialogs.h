// Names the place that is seen behind dialogs. A template gives it to a screen, to a page or to a single dialog:
// <ArenaPopup BehindDialogs.picture="places/ring">. Dialogs that name none show the place from which they were opened.
#pragma once
#include "engine/draw/sprite.h"
#include "engine/scene/component.h"

class BehindDialogs : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(BehindDialogs, Component);
  FIELD(picture, Sprite);
};
