// Points at a button for the guide. All parts of the screen except for the button become dark, and an arrow
// points to the button. A text can be shown, too. In spite of its name, this is no Popup, but a part of the
// scene.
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

  // Points at the target until the player has pressed it, and then returns true. Returns false if `target` is
  // null, or if it is destroyed meanwhile. At times when the player can't press the target, the popup is hidden.
  Task<bool> Init(Ref<GuideTargetArrow> target);

  void created() override;

 private:
  void Show(bool state);
  void ShowArrowIfPossible(GuideTargetArrow& target);
  bool HasSpaceBelow(const Box& targetBox) const;
  void PointAt(const GuideTargetArrow& target);
  void PlaceFrame(const Box& targetBox);
  void PlaceArrow(const Box& targetBox, bool isTextAbove);
  void TurnCharacter(const Box& targetBox, bool isTextAbove);
  void PointWing(const GuideTargetArrow& target);

  REQUIRED_FIELD(_switch, Ref<SceneObject>);
  REQUIRED_FIELD(_arrow, Ref<SceneObject>);
  REQUIRED_FIELD(_containerButtons, Ref<SceneObject>);  // contains the target while the arrow points at it
  REQUIRED_FIELD(_dimmer, Ref<SceneObject>);
  REQUIRED_FIELD(_glow, Ref<SceneObject>);
  REQUIRED_FIELD(_coach, Ref<SceneObject>);  // the text, and the character who says it
  REQUIRED_FIELD(_character, Ref<SceneObject>);
  REQUIRED_FIELD(_pointingUp, Ref<SceneObject>);    // the character in two poses, of which one is shown
  REQUIRED_FIELD(_pointingDown, Ref<SceneObject>);
  REQUIRED_FIELD(_wing, Ref<SceneObject>);  // the character's wing, which turns about his shoulder
  REQUIRED_FIELD(_wordsText, Ref<Label>);
};
