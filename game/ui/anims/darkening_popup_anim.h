// A popup grows into place and its main things bounce, once in its life. What points at something in it waits for the
// end.
#pragma once
#include "engine/motion/tween.h"

class DarkeningPopup_Anim : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(DarkeningPopup_Anim, Component);

  void StartAnimation() { animationSq.restart(); }         // nothing once it has ended
  Task<> FinishTask() const { return _finishCommand.wait(); }

  void started() override;
  void activated() override { StartAnimation(); }
  void destroyed() override { _finishCommand.dispose(); }

 protected:
  virtual Tween Grow();

 private:
  FIELD(bouncingItems, List<Ref<SceneObject>>);
  Tween animationSq, bounceAnimationSq;
  Command _finishCommand;
};
