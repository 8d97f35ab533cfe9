// Runs the scene frame by frame on clocks that only the test moves, and leaves an empty scene behind.
#pragma once
#include "engine/scene/scene.h"

class Frames {
 public:
  Frames() {
    gameClock = Clock();
    gameClock.driveByHand();
  }
  ~Frames() { Scene::current().clear(); }

  void run(int count, double length = 1 / 60.0) {
    while (count-- > 0) {
      gameClock.advance(length);
      Scene::current().frame();
    }
  }
  void pass(double time) { run(static_cast<int>(time * 60 + 0.5)); }
};
