// The opening animation of a popup: the popup grows to its full size, and some of its items bounce. It starts by
// itself when the popup opens. In spite of the name, nothing gets darker. PopupBackground does that.
//
//   co_await animation->FinishTask();            // before something points at a part of the popup
#pragma once
#include "engine/motion/tween.h"

class DarkeningPopup_Anim : public Component {
 public:
  static constexpr bool joinsParent = true;  // in a template, the component belongs to the element around it
  COMPONENT(DarkeningPopup_Anim, Component);

  // Called each time the popup becomes visible. If the animation hasn't reached its end yet, plays it again from
  // the beginning. Otherwise does nothing.
  void StartAnimation() { animationSq.restart(); }
  // Waits until the popup has grown to its full size.
  Task<> FinishTask() const { return _finishCommand.wait(); }

  void started() override;
  void activated() override { StartAnimation(); }
  void destroyed() override { _finishCommand.dispose(); }

 protected:
  // Returns the animation in which the popup grows. Derived classes can replace it.
  virtual Tween Grow();

 private:
  FIELD(bouncingItems, List<Ref<SceneObject>>);
  Tween animationSq;        // the whole animation
  Tween bounceAnimationSq;  // the part in which the items bounce
  Command _finishCommand;   // executed when the popup has its full size
};
