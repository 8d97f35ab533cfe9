#include "game/awards/award_anims.h"

#include "engine/draw/label.h"
#include "engine/motion/changes.h"

DESCRIBE_COMPONENT(AwardAnim);
DESCRIBE_COMPONENT(ChestPopup_Anim);
DESCRIBE_COMPONENT(ItemPopup_Anim);
DESCRIBE_COMPONENT(WeaponPopup_Anim);

namespace {
constexpr Vec2 hugeScale{8, 8};
constexpr float glowBreath = 0.85f;

// Up and down while it waits to be taken.
void Bob(const Ref<SceneObject>& item) { moveYTo(item, -18, 2).relative().ease(Ease::linear).backAndForth(); }

// From the middle of its parent to its own place, growing on the way.
Tween Rise(const Ref<SceneObject>& part, double seconds) { return moveYFrom(part, 0, seconds).ease(Ease::expo_out); }
Tween Grow(const Ref<SceneObject>& part, double seconds) { return scaleFrom(part, 0, seconds).ease(Ease::expo_out); }
}  // namespace

Sequence AwardAnim::BeginIntro() {
  isPlaying = true;
  return Sequence(this).append(scaleFrom(bg, hugeScale, 0.3).ease(Ease::expo_out)).keep();
}

Sequence AwardAnim::BeginItemIntro() {
  return BeginIntro()
      .append(scaleFrom(itemIco, 0, 0.3).ease(Ease::back_out).delay(-0.1))
      .append(scaleFrom(shineGlow, 0, 0.2).ease(Ease::back_out).delay(-0.1))
      .call([this] { Spin(); })
      .append(Rise(headerText, 0.3).delay(-0.2))
      .join(Grow(headerText, 0.35));
}

void AwardAnim::Spin() { spinTo(shineGlow, -360, 3).ease(Ease::linear).repeat(); }

void AwardAnim::Idle() {
  isPlaying = false;
  scaleTo(shineGlow, glowBreath, 1).backAndForth();
  if (!footerInfoText) return;
  _doAlpha = fadeTo(footerInfoText, 1, 0.3).then([this] { _doAlpha = fadeTo(footerInfoText, 0.5f, 1).backAndForth(); });
}

void AwardAnim::StartAnimation() {
  tween::resetAll(shineGlow);
  tween::resetAll(itemIco);
  _doAlpha.kill();
  if (footerInfoText) footerInfoText->setAlpha(0);       // comes last
  isPlaying = true;
  animationSq.restart();
}

void AwardAnim::destroyed() {
  animationSq.kill();
  _doAlpha.kill();
}

void ChestPopup_Anim::started() {
  animationSq = BeginIntro()
                    .append(moveYFrom(itemIco, 1200, 0.5).ease(Ease::bounce_out).delay(-0.1))
                    .append(scaleFrom(shineGlow, 0, 0.2).ease(Ease::back_out).delay(-0.1))
                    .call([this] { Spin(); })
                    .then([this] {
                      Idle();
                      scaleYTo(itemIco, 0.07f, 1).relative().ease(Ease::linear).backAndForth();
                    });
}

void ItemPopup_Anim::Init(std::function<void()> completeAction) {
  animationSq = BeginItemIntro().append(Rise(block2, 0.2)).join(Grow(block2, 0.35)).then([this, completeAction] {
    Idle();
    Bob(itemIco);
    if (completeAction) completeAction();
  });
}

void ItemPopup_Anim::StartAnimation() {
  tween::resetAll(block2);
  AwardAnim::StartAnimation();
}

void WeaponPopup_Anim::Init(std::function<void()> completeAction) {
  animationSq2 = Sequence(this)
                     .append(Grow(valuesCard, 0.3))
                     .then([this, completeAction] {
                       Idle();
                       Bob(itemIco);
                       if (completeAction) completeAction();
                     })
                     .keep()
                     .pause();
  animationSq = BeginItemIntro().join(Grow(resPad, 0.35)).join(Rise(resPad, 0.3)).call([this] { animationSq2.play(); });
}

void WeaponPopup_Anim::StartAnimation() {
  animationSq2.restart();
  AwardAnim::StartAnimation();
}
