// The animated introduction that a new player sees first. It closes itself at the end of the animation, or when
// the player skips it.
#pragma once
#include "game/ui/popups/popup.h"

class Animator;
class Button;
struct ClipEvent;

// Passes the events of the object's animation clips to a callback. The clips call the function by its name,
// BattleEvent. They use this name everywhere, not only in battles.
class AnimationListener : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(AnimationListener, Component);

  std::function<void(const ClipEvent&)> BattleEventAction;

  void BattleEvent(const ClipEvent& event);
};

class IntroPopup : public Popup {
 public:
  COMPONENT(IntroPopup, Popup);

  void Init();

 private:
  void OnSkip() { Close(); }
  void OnIntroComplete(const ClipEvent& event);  // closes the popup when the animation has reached its end

  REQUIRED_FIELD(_skipButton, Ref<Button>);
  REQUIRED_FIELD(_animator, Ref<Animator>);
};
