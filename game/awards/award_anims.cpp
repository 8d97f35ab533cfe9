#include "game/awards/award_anims.h"

#include "engine/draw/label.h"
#include "engine/motion/changes.h"

DESCRIBE_COMPONENT(AwardAnim);
DESCRIBE_COMPONENT(ChestPopup_Anim);
DESCRIBE_COMPONENT(ItemPopup_Anim);
DESCRIBE_COMPONENT(WeaponPopup_Anim);

namespace {
constexpr Vec2 hugeScale{8, 8};
constexpr float pulseScale = 0.85f;

// Lets the picture float: it moves down and up again for as long as the screen is open.
void MoveUpAndDown(const Ref<SceneObject>& item) { moveYTo(item, -18, 2).relative().ease(Ease::linear).backAndForth(); }

// Lets a chest breathe: it becomes a little taller and shorter again for as long as the screen is open.
void Breathe(const Ref<SceneObject>& chest) { scaleYTo(chest, 0.07f, 1).relative().ease(Ease::linear).backAndForth(); }

// Moves a part of the screen from the middle of its parent to its place.
Tween Rise(const Ref<SceneObject>& part, double seconds) { return moveYFrom(part, 0, seconds).ease(Ease::expo_out); }
// Enlarges a part of the screen from nothing to its full size.
Tween Grow(const Ref<SceneObject>& part, double seconds) { return scaleFrom(part, 0, seconds).ease(Ease::expo_out); }
}  // namespace

Sequence AwardAnim::BeginIntro() {
  isPlaying = true;
  return Sequence(this).append(scaleFrom(bg, hugeScale, 0.3).ease(Ease::expo_out)).keep();
}

// Shows the background, the picture, the glow and the header, one after the other. The delays are negative, so that
// each part starts a little before the previous one has ended.
Sequence AwardAnim::BeginItemIntro() {
  return BeginIntro()
      .append(scaleFrom(itemIco, 0, 0.3).ease(Ease::back_out).delay(-0.1))
      .append(scaleFrom(shineGlow, 0, 0.2).ease(Ease::back_out).delay(-0.1))
      .call([this] { Spin(); })
      .append(Rise(headerText, 0.3).delay(-0.2))
      .join(Grow(headerText, 0.35));
}

void AwardAnim::Spin() { spinTo(shineGlow, -360, 3).ease(Ease::linear).repeat(); }

// Begins the endless animations that follow the intro: the glow pulses, and the footer blinks.
void AwardAnim::Idle() {
  isPlaying = false;
  scaleTo(shineGlow, pulseScale, 1).backAndForth();
  if (!footerInfoText) return;

  auto blink = [this] { _doAlpha = fadeTo(footerInfoText, 0.5f, 1).backAndForth(); };
  _doAlpha = fadeTo(footerInfoText, 1, 0.3).then(blink);
}

// Plays the intro from the beginning. The footer stays hidden until the intro is over.
void AwardAnim::StartAnimation() {
  tween::resetAll(shineGlow);
  tween::resetAll(itemIco);
  _doAlpha.kill();
  if (footerInfoText) footerInfoText->setAlpha(0);

  isPlaying = true;
  animationSq.restart();
}

void AwardAnim::destroyed() {
  animationSq.kill();
  _doAlpha.kill();
}

void ChestPopup_Anim::started() {
  auto afterIntro = [this] {
    Idle();
    Breathe(itemIco);
  };
  animationSq = BeginIntro()
                    .append(moveYFrom(itemIco, 1200, 0.5).ease(Ease::bounce_out).delay(-0.1))
                    .append(scaleFrom(shineGlow, 0, 0.2).ease(Ease::back_out).delay(-0.1))
                    .call([this] { Spin(); })
                    .then(afterIntro);
}

// Plays the common intro. After it, `block2` appears, which shows the amount or the properties of the award.
void ItemPopup_Anim::Init(std::function<void()> completeAction) {
  auto afterIntro = [this, completeAction] {
    Idle();
    MoveUpAndDown(itemIco);
    if (completeAction) completeAction();
  };
  animationSq = BeginItemIntro().append(Rise(block2, 0.2)).join(Grow(block2, 0.35)).then(afterIntro);
}

void ItemPopup_Anim::StartAnimation() {
  tween::resetAll(block2);
  AwardAnim::StartAnimation();
}

void WeaponPopup_Anim::Init(std::function<void()> completeAction) {
  auto afterCard = [this, completeAction] {
    Idle();
    MoveUpAndDown(itemIco);
    if (completeAction) completeAction();
  };

  // When the screen opens, the card appears after the intro. When the screen is shown again, StartAnimation() lets
  // the card appear together with the intro. So the card has a sequence of its own.
  animationSq2 = Sequence(this).append(Grow(valuesCard, 0.3)).then(afterCard).keep().pause();
  auto showCard = [this] { animationSq2.play(); };
  animationSq = BeginItemIntro().join(Grow(resPad, 0.35)).join(Rise(resPad, 0.3)).call(showCard);
}

void WeaponPopup_Anim::StartAnimation() {
  animationSq2.restart();
  AwardAnim::StartAnimation();
}
