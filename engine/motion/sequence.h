// Plays tweens, pauses and callbacks one after the other, or at the same time:
//
//   _intro = Sequence(this)
//                .append(scaleFrom(_background, 8, 0.3).ease(Ease::expo_out))
//                .append(moveYFrom(_icon, 1200, 0.5).delay(-0.1).ease(Ease::bounce_out))
//                .call([this] { spin(); })
//                .keep();
//   _intro.restart();      plays it again later, which keep() allows
//
// A sequence starts by itself, as soon as it is created.
//
// A negative delay starts a tween earlier. Here the icon starts 0.1 seconds before the background has reached its
// size.
#pragma once
#include "engine/motion/tween.h"

namespace tween {
class Timeline;
}

class Sequence : public Tween {
 public:
  // When the owner is destroyed, the sequence ends and calls no further callbacks. Without an owner, it ends when
  // all objects that it changes have been destroyed.
  explicit Sequence(Object* owner);

  Sequence append(Tween tween) const;                   // starts when everything before has ended
  Sequence join(Tween tween) const;                     // starts together with the tween that was appended last
  Sequence insert(double at, Tween tween) const;        // starts at this time of the sequence
  Sequence interval(double seconds) const;              // adds a pause at the end
  Sequence call(std::function<void()> callback) const;  // runs when everything before has ended
  Sequence callAt(double at, std::function<void()> callback) const;

 private:
  tween::Timeline& timeline() const;
};
