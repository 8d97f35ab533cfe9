// Runs the scene frame by frame on clocks that only the test moves, on a screen of the design's size, and leaves an
// empty scene behind. Time stands still while a server answers.
#pragma once
#include "engine/draw/screen.h"
#include "engine/net/http.h"
#include "engine/scene/scene.h"

class Frames {
 public:
  Frames() {
    gameClock = Clock();
    gameClock.driveByHand();
    Screen::current().camera = {};
    Screen::current().resize(Screen::design);
  }
  ~Frames() {
    http::forgetAll();
    Scene::current().clear();
  }

  void run(int count, double length = 1 / 60.0) {
    while (count-- > 0) {
      http::waitForAll();
      gameClock.advance(length);
      Scene::current().frame();
    }
  }
  void pass(double time) { run(static_cast<int>(time * 60 + 0.5)); }

  // What the task yields, at the latest after this much time.
  template <class T>
  T result(Task<T> task, double longest = 60) {
    for (auto end = gameClock.real + longest; !task.isDone() && gameClock.real < end;) run(1);
    if (!task.isDone()) throw std::runtime_error("the task does not end");
    return task.await_resume();
  }
};
