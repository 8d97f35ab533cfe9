/*
 * Plays a scripted bout in which two paths run side by side. Spar() awaits each walk, strike and
 * flight in turn, while hits come from the clips: an event reaches SparringRelay, whose action
 * calls CountHit(). The paths meet in _isCharged.
 */
#include "game/dev/sparring_test.h"

#include "engine/draw/label.h"
#include "engine/motion/animator.h"
#include "engine/motion/changes.h"
#include "engine/motion/operation.h"

DESCRIBE_COMPONENT(SparringTest);
DESCRIBE_COMPONENT(SparringRelay);
OPERATION(SparringRelay, BattleEvent);

namespace {
constexpr float walkSeconds = 1.2f, flightSeconds = 0.6f;
constexpr Vec2 fightingPlace{-310, -420};
}  // namespace

void SparringRelay::BattleEvent(const Text& event) {
  if (event == "attack") AttackAction();
}

void SparringTest::started() {
  // Subscribes before the bout starts, so that the first hit is counted.
  _fighter->get<SparringRelay>()->AttackAction.add(this, &SparringTest::CountHit);
  start(Spar());
}

Task<> SparringTest::Spar() {
  _fighter->setWhole("walk", 1);
  co_await moveTo(_fighter->object(), fightingPlace, walkSeconds).ease(Ease::linear);
  _fighter->setWhole("walk", 0);
  co_await Strike("attack_jab");
  co_await Strike("attack_combo");

  auto glove = _fighter->object().find("glove_near");
  co_await flyTo(_figure, glove->worldPosition(), flightSeconds).ease(Ease::cubic_in);
  _figure->setActive(false);
  _fighter->setTrigger("chargeCharacter");
  co_await seconds(0.5);
  // Set after the jab and the combo, whose hits therefore just count and shake the sack.
  _isCharged = true;
  co_await Strike("attack_smash");
  _fighter->setTrigger("victory");
}

Task<> SparringTest::Strike(Text attack) {
  // The trigger and the state must share this name, or the loop below never ends. It waits for the
  // new state so that untilOver() doesn't refer to the previous clip.
  _fighter->setTrigger(attack);
  while (_fighter->state() != attack) co_await nextFrame();
  co_await _fighter->untilOver();
}

void SparringTest::CountHit() {
  _hitText->setText(fmt::format("{}", ++_hits));
  shake(_sack, 8, 0.18);
  if (!_isCharged) return;
  _sack->setActive(false);
  _burst->setActive(true);
}
