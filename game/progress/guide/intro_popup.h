// The animated introduction that a new player sees first. It closes itself at the end of the animation, or when the
// player skips it.
#pragma once
#include "game/ui/popups/popup.h"

class Animator;
class Button;
struct ClipEvent;

// Passes the events of the object's animation clips to a callback.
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
  void OnSkip() { Close(); }
  void OnIntroComplete(const ClipEvent& event);

 private:
  REQUIRED_FIELD(_skipButton, Ref<Button>);
  REQUIRED_FIELD(_animator, Ref<Animator>);
};
