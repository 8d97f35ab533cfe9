// Runs the scene frame by frame, on a screen of 1080 x 1920 pixels. The game's clock moves only when the test runs
// frames, and stands still while a server answers. The destructor empties the scene.
//
//   Frames frames;
//   frames.pass(0.5);                                  // half a second of game time
//   auto answer = frames.result(DownloadSomething());  // runs until the task is done
#pragma once
#include <cmath>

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

  // Runs this many frames of `length` seconds each.
  void run(int count, double length = 1 / 60.0) {
    for (int i = 0; i < count; ++i) {
      http::waitForAll();
      gameClock.advance(length);
      Scene::current().frame();
    }
  }
  // Runs frames for this many seconds. Game time passes at the same speed, unless a test changes gameClock.scale.
  void pass(double time) { run(static_cast<int>(std::lround(time * 60))); }

  // Runs frames until the task is done, and returns its result. Throws if the task takes more than `longest` seconds.
  template <class T>
  T result(Task<T> task, double longest = 60) {
    double end = gameClock.real + longest;
    while (!task.isDone() && gameClock.real < end) run(1);

    if (!task.isDone()) throw std::runtime_error("the task does not end");
    return task.await_resume();  // if the task has ended by an exception, this throws it
  }
};
