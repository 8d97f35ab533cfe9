// Points at a button for the guide. It dims the screen except the button, draws an arrow to it and shows an optional
// text.
//
//   bool isPressed = co_await GuideArrowPopup::Instance->Init(target);
#pragma once
#include "engine/scene/component.h"

class GuideTargetArrow;
class Label;

class GuideArrowPopup : public Component {
 public:
  COMPONENT(GuideArrowPopup, Component);

  static inline Ref<GuideArrowPopup> Instance;

  // Points at the target until the player has pressed it, and returns true then. Returns false if there is no target,
  // or if the target is destroyed. While the player can't press the target, the arrow and the dimming are hidden.
  Task<bool> Init(Ref<GuideTargetArrow> target);
  void Show(bool state);

  void created() override;

 private:
  void FollowTarget(GuideTargetArrow& target);
  void PointAt(const GuideTargetArrow& target);

  REQUIRED_FIELD(_switch, Ref<SceneObject>);
  REQUIRED_FIELD(_arrow, Ref<SceneObject>);
  REQUIRED_FIELD(_containerButtons, Ref<SceneObject>);  // contains the target while the arrow points at it
  REQUIRED_FIELD(_dimmer, Ref<SceneObject>);
  REQUIRED_FIELD(_glow, Ref<SceneObject>);
  REQUIRED_FIELD(_coach, Ref<SceneObject>);  // the character who says the text
  REQUIRED_FIELD(_wordsText, Ref<Label>);
};
