// The opening and closing animation of a dialog. When the dialog opens, its panel grows, and the panel's rows
// appear one after the other. When it closes, the panel shrinks. Templates add this component to the panel. The
// durations are in the style sheet.
#pragma once
#include "game/ui/anims/darkening_popup_anim.h"

class DialogMotion : public DarkeningPopup_Anim {
 public:
  COMPONENT(DialogMotion, DarkeningPopup_Anim);

  // Plays the closing animation. Call it right before `dialog` is destroyed. The panel is moved out of the
  // dialog, so that it stays visible until the animation has ended. Its buttons stop working at once.
  void Leave(SceneObject& dialog);

  void started() override;

 private:
  Tween Grow() override;
};
