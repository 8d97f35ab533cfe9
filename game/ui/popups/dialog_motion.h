// How a popup comes and goes: its panel grows into place, its rows follow one after the other; at the end it shrinks
// away.
#pragma once
#include "game/ui/anims/darkening_popup_anim.h"

class DialogMotion : public DarkeningPopup_Anim {
 public:
  COMPONENT(DialogMotion, DarkeningPopup_Anim);

  void started() override;             // once: coming back from under another popup is no opening
  // Right before the popup is destroyed: only the panel's look stays for a moment, nothing on it lives on.
  void Leave(SceneObject& dialog);

 private:
  Tween Grow() override;
};
