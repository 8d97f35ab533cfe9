#include "game/progress/guide/guide_arrow_popup.h"

#include "engine/draw/view.h"
#include "engine/motion/changes.h"
#include "engine/task/waits.h"
#include "engine/template/styles.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/text/json_localization.h"
#include "game/progress/guide/guide_target_arrow.h"

DESCRIBE_COMPONENT(GuideArrowPopup);

namespace {
constexpr float coachDistance = 400;  // the distance between the target and the character; the arrow is between them
}

void GuideArrowPopup::created() {
  Instance = this;
  Show(false);
}

// Shows or hides the popup. Everything except the button is faded in.
void GuideArrowPopup::Show(bool state) {
  bool isAppearing = state && !isShown(_switch);
  show(_switch, state);
  if (!isAppearing) return;

  for (const auto& part : {_dimmer, _glow, _arrow, _coach}) {
    auto tint = part->getOrAdd<Tint>();
    tint->setAlpha(0);
    fadeTo(tint, 1, styleNumber("dimmer_seconds"));
  }
}

// Points at the target in each frame until the player has pressed it, or until the target is destroyed.
Task<bool> GuideArrowPopup::Init(Ref<GuideTargetArrow> target) {
  if (!target) co_return false;

  // Runs when the player presses the target. It also runs at the end of this function, because the function can
  // end without a press.
  auto stopPointing = [self = Ref(this), target] {
    if (target) target->PutBack();
    if (self) self->Show(false);
  };
  AtScopeExit atEnd(stopPointing);

  Command pressed;
  auto onPress = [pressed, stopPointing] {
    stopPointing();
    pressed.execute();
  };
  co_await target->InitButton(onPress);  // waits until the popup around the target has opened, not for the press

  while (target && isAlive() && !pressed.isDone()) {
    FollowTarget(*target);
    co_await nextFrame();
  }
  co_return pressed.isDone();
}

// Points at the place where the target is now. While the player can't press it, nothing is shown.
void GuideArrowPopup::FollowTarget(GuideTargetArrow& target) {
  Show(target.MayBePressed());
  if (isShown(_switch)) {
    target.Lift(*_containerButtons);
    PointAt(target);
  } else {
    target.PutBack();
  }
}

// Places the arrow and the text above the target. If there isn't enough space above it, they are placed below it.
void GuideArrowPopup::PointAt(const GuideTargetArrow& target) {
  Box targetBox = _switch->toWorld().inverse().around(target.object().worldBox());
  // `max.y` is half the height of the screen. Above this limit, there isn't enough space for the
  // arrow and the text.
  float highestCentre = _switch->box().max.y / 4;
  bool isAbove = targetBox.centre().y < highestCentre;
  float edge = isAbove ? targetBox.max.y : targetBox.min.y;

  _glow->setLocalPosition(targetBox.centre());
  _arrow->setLocalPosition({targetBox.centre().x, edge});
  _arrow->setRotation(isAbove ? 0 : 180);

  auto words = JsonLocalization::Extra(target.WordsKey());
  show(_coach, !words.empty());
  _coach->setLocalPosition({0, isAbove ? edge + coachDistance : edge - coachDistance});
  _wordsText->setText(words);
}
