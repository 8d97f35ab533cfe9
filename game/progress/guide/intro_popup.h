// The first thing that a new player sees: where he is, who is in the way, and what to do about it. It closes itself at
// its end.
#pragma once
#include "game/ui/popups/popup.h"

class Animator;
class Button;
struct ClipEvent;

// Hands the events of the clips beside it to code.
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
