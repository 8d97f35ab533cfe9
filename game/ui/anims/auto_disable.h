// An effect that is shown for a while and then switches itself off, each time anew.
#pragma once
#include "engine/scene/component.h"

class Animator;

class AutoDisable : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(AutoDisable, Component);

  void SetDisableEvent(std::function<void()> action) { _disableAction = std::move(action); }

  void created() override;
  void activated() override { start(Wait()); }

 private:
  Task<> Wait();

  FIELD(animator, Ref<Animator>);                          // it lasts as long as the first clip of this one
  FIELD(_timer, float) = 0;                                // seconds
  FIELD(_isDestroy, bool) = false;                         // gone for good afterwards
  std::function<void()> _disableAction;
};
