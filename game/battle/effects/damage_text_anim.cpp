#include "game/battle/effects/damage_text_anim.h"

#include <random>

#include "engine/motion/changes.h"
#include "engine/motion/sequence.h"
#include "engine/ui/parts.h"
#include "game/core/extensions.h"
#include "game/core/sound_manager.h"

DESCRIBE_COMPONENT(DamageText_Anim);

namespace {
template <class T>
T OneOf(std::initializer_list<T> choices) {
  static std::minstd_rand random{std::random_device()()};
  return choices.begin()[std::uniform_int_distribution<size_t>(0, choices.size() - 1)(random)];
}
}  // namespace

void DamageText_Anim::Init(Vec2 worldPosition, uint64_t damage, bool isLeft, bool isStrong) {
  SetPosion(worldPosition);
  damageText->setText("-" + BigDigitFormat::Get(damage));
  show(_strongSwitch, isStrong);
  if (isStrong) SoundManager::PlaySound("Hit_Strong");
  object().moveLast();
  myHp = isLeft;
  StartAnimation();
}

void DamageText_Anim::ResetPosition() {
  hp->setPosition({});
  hp->setScale(1);
  hp->setRotation(0);
}

void DamageText_Anim::DoRandomize() {
  std::tie(randomRotate, randomRotateEnd) = OneOf<std::pair<float, float>>({{14, 18}, {24, -18}});
  randomScale = OneOf({1.f, 1.25f, 1.5f});
  randomY = OneOf({100.f, 200.f, 300.f});
  randomX = OneOf({300.f, 150.f});
}

void DamageText_Anim::StartAnimation() {
  animationSq.kill();
  ResetPosition();
  DoRandomize();
  if (myHp) randomX = -randomX, randomRotate = -randomRotate;
  animationSq = Sequence(this)
                    .insert(0, moveXTo(hp, randomX, 0.45).ease(Ease::quint_out))
                    .insert(0, scaleTo(hp, randomScale, 0.3).from(0.4f).ease(Ease::expo_out))
                    .insert(0, moveYTo(hp, randomY, 1.5).ease(Ease::cubic_out))
                    .insert(0.1, spinTo(hp, 0, 1).from(randomRotate).ease(Ease::back_out))
                    .insert(0.5, turnTo(hp, randomRotateEnd, 0.35).ease(Ease::back_in))
                    .insert(0.5, scaleTo(hp, 0, 0.4).ease(Ease::back_in))
                    .then([this] { OnFinish(); });
}

void DamageText_Anim::OnFinish() {
  animationSq.kill();
  if (auto action = _completeAction) action();
}
