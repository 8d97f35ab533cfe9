// A tool for animators. It shows clips of a fighter one after the other: the enter key replaces the clip "idle" by
// the next clip of the list.
#pragma once
#include "engine/motion/animator.h"
#include "engine/ui/input.h"

class AnimationOvveride : public Component {
 public:
  static constexpr bool joinsParent = true;  // in a template, the component belongs to the element around it
  COMPONENT(AnimationOvveride, Component);
  void started() override;

 private:
  void ShowNext();

  FIELD(weaponAnimationClip, List<Text>);
  size_t weaponIndex = 0;
  Ref<Animator> _animator;
};
