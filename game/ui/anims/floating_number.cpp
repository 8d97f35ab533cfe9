#include "game/ui/anims/floating_number.h"

#include <random>

#include "engine/draw/label.h"
#include "engine/motion/changes.h"
#include "engine/motion/sequence.h"
#include "game/core/call.h"

DESCRIBE_COMPONENT(FloatingNumber);

namespace {
template <class T>
T OneOf(std::initializer_list<T> choices) {
  static std::minstd_rand random{std::random_device()()};
  std::uniform_int_distribution<size_t> anyIndex(0, choices.size() - 1);
  return choices.begin()[anyIndex(random)];
}
}  // namespace

FloatingNumber::Flight FloatingNumber::DoRandomize(std::initializer_list<float> sideways) {
  using Tilts = std::pair<float, float>;  // degrees at the beginning and at the end
  auto [tilt, lastTilt] = OneOf<Tilts>({{14, 18}, {24, -18}});

  return {.randomX = OneOf(sideways),
          .randomY = OneOf({100.f, 200.f, 300.f}),
          .randomScale = OneOf({1.f, 1.25f, 1.5f}),
          .randomRotate = tilt,
          .randomRotateEnd = lastTilt};
}

void FloatingNumber::ResetPosition() {
  hp->setActive(true);
  hp->setPosition({});
  hp->setScale(1);
  hp->setRotation(0);
}

void FloatingNumber::SetColor(Color color) { damageText->setColor(color); }

// Shows the text and lets it fly. At first it grows and moves away, after half a second it shrinks and
// disappears.
void FloatingNumber::StartAnimation(const Text& text, const Flight& flight) {
  animationSq.kill();
  ResetPosition();
  damageText->setText(text);

  // The first parameter of `insert` is the time at which the step begins, in seconds.
  animationSq = Sequence(this)
                    .insert(0, moveXTo(hp, flight.randomX, 0.45).ease(Ease::quint_out))
                    .insert(0, scaleTo(hp, flight.randomScale, 0.3).from(0.4f).ease(Ease::expo_out))
                    .insert(0, moveYTo(hp, flight.randomY, 1.5).ease(Ease::cubic_out))
                    .insert(0.1, spinTo(hp, 0, 1).from(flight.randomRotate).ease(Ease::back_out))
                    .insert(0.5, turnTo(hp, flight.randomRotateEnd, 0.35).ease(Ease::back_in))
                    .insert(0.5, scaleTo(hp, 0, 0.4).ease(Ease::back_in))
                    .then([this] { OnFinish(); });
}

void FloatingNumber::OnFinish() {
  animationSq.kill();
  CallIfSet(_completeAction);
}
