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
constexpr float coachFromTarget = 400;     // beyond the arrow
}

void GuideArrowPopup::created() {
  Instance = this;
  Show(false);
}

// The button that it lifts stays seen; all else fades in.
void GuideArrowPopup::Show(bool state) {
  bool comesUp = state && !isShown(_switch);
  show(_switch, state);
  if (!comesUp) return;
  for (const auto& part : {_dimmer, _glow, _arrow, _coach}) {
    auto tint = part->getOrAdd<Tint>();
    tint->setAlpha(0);
    fadeTo(tint, 1, styleNumber("dimmer_seconds"));
  }
}

Task<bool> GuideArrowPopup::Init(Ref<GuideTargetArrow> target) {
  if (!target) co_return false;
  Command pressed;
  auto end = [self = Ref(this), target] {
    if (target) target->PutBack();
    if (self) self->Show(false);
  };
  AtScopeExit atEnd(end);
  co_await target->InitButton([pressed, end] { end(), pressed.execute(); });
  for (; target && isAlive() && !pressed.isDone(); co_await nextFrame()) {
    Show(target->MayBePressed());
    if (!isShown(_switch)) {
      target->PutBack();
      continue;
    }
    target->Lift(*_containerButtons);
    PointAt(*target);
  }
  co_return pressed.isDone();
}

// From the side on which there is more room.
void GuideArrowPopup::PointAt(const GuideTargetArrow& target) {
  Box place = _switch->toWorld().inverse().around(target.object().worldBox());
  bool isFromAbove = place.centre().y < _switch->box().max.y / 4;
  float edge = isFromAbove ? place.max.y : place.min.y;
  _glow->setLocalPosition(place.centre());
  _arrow->setLocalPosition({place.centre().x, edge});
  _arrow->setRotation(isFromAbove ? 0 : 180);
  auto words = JsonLocalization::Extra(target.WordsKey());
  show(_coach, !words.empty());
  _coach->setLocalPosition({0, edge + (isFromAbove ? coachFromTarget : -coachFromTarget)});
  _wordsText->setText(words);
}
