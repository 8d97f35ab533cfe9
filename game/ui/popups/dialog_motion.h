// The animations of a dialog. When it opens, its panel grows, and the rows of the panel rise one after the other.
// When it closes, the panel shrinks. The component belongs to the panel. The style sheet has the durations.
#pragma once
#include "game/ui/anims/darkening_popup_anim.h"

class DialogMotion : public DarkeningPopup_Anim {
 public:
  COMPONENT(DialogMotion, DarkeningPopup_Anim);

  // Plays the closing animation. Call it right before `dialog` is destroyed. The panel moves out of the dialog and
  // stays as a picture until the animation has ended. Its buttons and other behaviours are gone at once.
  void Leave(SceneObject& dialog);

  void started() override;

 private:
  Tween Grow() override;
};
