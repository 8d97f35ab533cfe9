/*
 * Connects the popup to its animation: Init puts an AnimationListener on the animator's object,
 * and the clip event "intro_complete" then reaches Close() through its callback, just as a press
 * on the skip button does.
 */
#include "game/progress/guide/intro_popup.h"

#include "engine/motion/animator.h"
#include "engine/motion/operation.h"
#include "engine/ui/ref_helpers.h"

DESCRIBE_COMPONENT(AnimationListener);
OPERATION(AnimationListener, BattleEvent);
DESCRIBE_COMPONENT(IntroPopup);

void AnimationListener::BattleEvent(const ClipEvent& event) {
  if (BattleEventAction) BattleEventAction(event);
}

void IntroPopup::Init() {
  setClick(_skipButton, this, [this] { OnSkip(); });
  _animator->object().getOrAdd<AnimationListener>()->BattleEventAction = [this](const ClipEvent& event) {
    OnIntroComplete(event);
  };
}

void IntroPopup::OnIntroComplete(const ClipEvent& event) {
  if (event.text == "intro_complete") Close();
}
