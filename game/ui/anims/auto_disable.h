// Hides its object some seconds after the object has been shown. The countdown starts each time the object
// becomes active.
#pragma once
#include "engine/scene/component.h"

class Animator;

class AutoDisable : public Component {
 public:
  static constexpr bool joinsParent = true;  // in a template, the component belongs to the element around it
  COMPONENT(AutoDisable, Component);

  // Sets an action that runs after this component has hidden the object.
  void SetDisableEvent(std::function<void()> action) { _disableAction = std::move(action); }

  void created() override;
  void activated() override { start(Wait()); }

 private:
  Task<> Wait();

  FIELD(animator, Ref<Animator>);   // if it has clips, the first one's length replaces _timer
  FIELD(_timer, float) = 0;         // seconds until the object is hidden
  FIELD(_isDestroy, bool) = false;  // destroys the object afterwards
  std::function<void()> _disableAction;
};
