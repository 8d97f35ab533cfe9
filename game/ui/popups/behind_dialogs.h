// The picture of a place, such as a boxing ring, that is shown behind dialogs. A template sets the picture for a
// screen, a page or a single dialog: <ArenaPopup BehindDialogs.picture="places/ring">. A dialog without a picture
// shows that of the screen or page from which it was opened.
#pragma once
#include "engine/draw/sprite.h"
#include "engine/scene/component.h"

class BehindDialogs : public Component {
 public:
  static constexpr bool joinsParent = true;  // in a template, the component belongs to the element around it
  COMPONENT(BehindDialogs, Component);
  FIELD(picture, Sprite);
};
