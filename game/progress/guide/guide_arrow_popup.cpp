#include "game/progress/guide/guide_arrow_popup.h"

#include <numbers>

#include "engine/draw/view.h"
#include "engine/motion/changes.h"
#include "engine/task/waits.h"
#include "engine/template/styles.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/text/json_localization.h"
#include "game/progress/guide/guide_target_arrow.h"

DESCRIBE_COMPONENT(GuideArrowPopup);

namespace {
// The distance from the target to the centre of the text. If the text is above the target, only the arrow is
// between them. If it is below, the guide's character also stands between them, and needs more room.
constexpr float distanceAbove = 254, distanceBelow = 530;
constexpr float arrowLength = 180;  // includes the distance by which the arrow moves back and forth

// Returns the box around `object`, in the coordinates of `parent`.
Box BoxWithin(const SceneObject& parent, const SceneObject& object) {
  return parent.toWorld().inverse().around(object.worldBox());
}
}  // namespace

void GuideArrowPopup::created() {
  Instance = this;
  Show(false);
}

// Shows or hides the popup. Only its own parts fade in. The popup also contains the target, to which it points,
// but the target was visible before and mustn't disappear.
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

// Shows the arrow until the player has pressed the target, and then returns true. Returns false if the target is
// destroyed before.
Task<bool> GuideArrowPopup::Init(Ref<GuideTargetArrow> target) {
  if (!target) co_return false;

  AtScopeExit stopPointing([self = Ref(this), target] {
    if (target) target->PutBack();
    if (self) self->Show(false);
  });

  auto isPressed = std::make_shared<bool>(false);
  auto onPress = [self = Ref(this), isPressed] {
    if (self) self->Show(false);  // in the same frame; the loop below ends only in the next one
    *isPressed = true;
  };
  co_await target->InitButton(onPress);  // waits until the target is visible

  while (target && isAlive() && !*isPressed) {
    ShowArrowIfPossible(*target);
    co_await nextFrame();
  }
  co_return *isPressed;
}

// Points at the place where the target is now. While the player can't press the target, hides the arrow.
void GuideArrowPopup::ShowArrowIfPossible(GuideTargetArrow& target) {
  bool mayBePressed = target.MayBePressed();
  Show(mayBePressed);

  if (mayBePressed) {
    target.Lift(*_containerButtons);
    PointAt(target);
  } else {
    target.PutBack();
  }
}

// Returns whether there is enough space for the text below the target.
bool GuideArrowPopup::HasSpaceBelow(const Box& targetBox) const {
  float bottomOfScreen = _switch->box().min.y;
  float centreOfText = targetBox.min.y - distanceBelow;
  float bottomOfText = centreOfText - _coach->size().y / 2;
  return bottomOfText > bottomOfScreen;
}

// Places the arrow between the target and the guide's text if the text is above. If the text is below, the guide's
// character stands between them. So the arrow then goes to the right of the target, if possible.
void GuideArrowPopup::PlaceArrow(const Box& targetBox, bool isTextAbove) {
  constexpr float pointDown = 0, pointLeft = -90, pointUp = 180;
  Vec2 centre = targetBox.centre();
  bool hasSpaceOnRight = targetBox.max.x + arrowLength < _switch->box().max.x;

  if (isTextAbove) {
    _arrow->setLocalPosition({centre.x, targetBox.max.y});
    _arrow->setRotation(pointDown);
  } else if (hasSpaceOnRight) {
    _arrow->setLocalPosition({targetBox.max.x, centre.y});
    _arrow->setRotation(pointLeft);
  } else {
    // This is the last choice, because the arrow covers what is below the target.
    _arrow->setLocalPosition({centre.x, targetBox.min.y});
    _arrow->setRotation(pointUp);
  }
}

// Places a frame around the target. At the edge of the screen, the frame stays on the screen.
void GuideArrowPopup::PlaceFrame(const Box& targetBox) {
  constexpr Vec2 gap{18, 18}, fromEdge{4, 4};
  Box screen = _switch->box();
  Box frame = Box{targetBox.min - gap, targetBox.max + gap}.shared({screen.min + fromEdge, screen.max - fromEdge});
  _glow->setLocalPosition(frame.centre());
  _glow->setSize(frame.size());
}

// Has the character look at the target. In both pictures he stands on the left and looks to the right, so he is
// mirrored if the target is on the left.
void GuideArrowPopup::TurnCharacter(const Box& targetBox, bool isTextAbove) {
  show(_pointingDown, isTextAbove);
  show(_pointingUp, !isTextAbove);

  bool isTargetLeft = targetBox.centre().x < _switch->box().centre().x;
  _character->setScale({isTargetLeft ? -1.f : 1.f, 1});
}

// Has the character's wing point exactly at the target. Without a rotation, it points to the right.
void GuideArrowPopup::PointWing(const GuideTargetArrow& target) {
  Vec2 toTarget = BoxWithin(*_character, target.object()).centre() - _wing->localPosition();
  _wing->setRotation(std::atan2(toTarget.y, toTarget.x) * 180 / std::numbers::pi_v<float>);
}

// Places the text below the target, because what explains the target usually stands above it. If there isn't
// enough space below, the text is placed above the target.
void GuideArrowPopup::PointAt(const GuideTargetArrow& target) {
  // `_switch` fills the screen. It contains the arrow and the text, so their positions are relative to it.
  Box targetBox = BoxWithin(*_switch, target.object());
  bool isTextAbove = !HasSpaceBelow(targetBox);
  PlaceFrame(targetBox);
  PlaceArrow(targetBox, isTextAbove);

  TurnCharacter(targetBox, isTextAbove);
  auto words = JsonLocalization::Extra(target.WordsKey());
  _wordsText->setText(words);
  show(_coach, !words.empty());
  float centreOfText = isTextAbove ? targetBox.max.y + distanceAbove : targetBox.min.y - distanceBelow;
  _coach->setLocalPosition({0, centreOfText});
  PointWing(target);
}
