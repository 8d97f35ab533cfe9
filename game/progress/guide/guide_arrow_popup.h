// The guide's layer over the scene: dims everything but one control, points an arrow at it, and lets Skerry say why.
#pragma once
#include "engine/scene/component.h"

class GuideTargetArrow;
class Label;

class GuideArrowPopup : public Component {
 public:
  COMPONENT(GuideArrowPopup, Component);

  static inline Ref<GuideArrowPopup> Instance;

  // Points at the target until it is pressed, and gives whether it was: false when there is none, or when it goes away.
  // While something else is in front of the target, the arrow waits unseen.
  Task<bool> Init(Ref<GuideTargetArrow> target);
  void Show(bool state);

  void created() override;

 private:
  void PointAt(const GuideTargetArrow& target);

  REQUIRED_FIELD(_switch, Ref<SceneObject>);
  REQUIRED_FIELD(_arrow, Ref<SceneObject>);
  REQUIRED_FIELD(_containerButtons, Ref<SceneObject>);
  REQUIRED_FIELD(_dimmer, Ref<SceneObject>);
  REQUIRED_FIELD(_glow, Ref<SceneObject>);
  REQUIRED_FIELD(_coach, Ref<SceneObject>);
  REQUIRED_FIELD(_wordsText, Ref<Label>);
};
