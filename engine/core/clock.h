// The four clocks. Within a frame the first three stand still; tests set all of them.
#pragma once
#include <functional>

struct Clock {
  double game = 0;           // seconds of play: follows the scale, stands still at 0
  double real = 0;           // seconds since the start, also those spent asleep or in the background
  double frame = 0;          // how long this frame lasts in game time
  double realFrame = 0;      // how long this frame lasts in real time
  double scale = 1;

  // The real time at this very moment.
  double now() const { return readNow(); }
  // Seconds since 1970 by the wall clock (UTC).
  double wall() const { return readWall(); }

  std::function<double()> readNow;
  std::function<double()> readWall;

  Clock();                   // runs on the device's own clocks
  void driveByHand();        // from now on only advance() moves it, and the wall clock begins at handWallStart
  // The next frame. At most `longest` of it counts as game time, however long the program stood still.
  void advance(double realSeconds, double longest = 1e9);
};

// Thursday, 7 January 2027, 13:00: tests and journeys give the same result on any day.
constexpr double handWallStart = 1799326800;

// One step of the fixed-step stage, in game seconds.
constexpr double fixedStepSeconds = 0.02;

extern Clock gameClock;
