#include "game/ui/anims/hero_upgrade_text_anim.h"

#include <random>

#include "engine/motion/changes.h"
#include "engine/motion/sequence.h"
#include "engine/ui/parts.h"
#include "game/core/extensions.h"

DESCRIBE_COMPONENT(HeroUpgradeText_Anim);

namespace {
template <class T>
T Pick(std::initializer_list<T> choices) {
  static std::minstd_rand dice(std::random_device{}());
  return choices.begin()[dice() % choices.size()];
}
}  // namespace

void HeroUpgradeText_Anim::Init(Vec2 worldPosition, uint64_t damage, std::function<void()> complete) {
  object().setWorldPosition(worldPosition);
  setText(damageText, "+" + BigDigitFormat::Get(damage));
  if (hp) {
    hp->setLocalPosition({});
    hp->setScale(1);
    hp->setRotation(0);
  }

  auto [randomRotate, randomRotateEnd] = Pick({std::pair(14.f, 18.f), std::pair(24.f, -18.f)});
  float randomScale = Pick({1.f, 1.25f, 1.5f}), randomX = Pick({-10.f, 10.f}), randomY = Pick({100.f, 200.f, 300.f});
  animationSq.kill();
  animationSq = Sequence(this)
                    .append(moveXTo(hp, randomX, 0.45).ease(Ease::quint_out))
                    .join(scaleTo(hp, randomScale, 0.3).from(0.4f).ease(Ease::expo_out))
                    .join(moveYTo(hp, randomY, 1.5).ease(Ease::cubic_out))
                    .join(spinTo(hp, 0, 1).from(randomRotate).ease(Ease::back_out).delay(0.1))
                    .append(turnTo(hp, randomRotateEnd, 0.35).ease(Ease::back_in).delay(-1))
                    .join(scaleTo(hp, 0, 0.4).ease(Ease::back_in))
                    .then([complete = std::move(complete)] {
                      if (complete) complete();
                    });
}
