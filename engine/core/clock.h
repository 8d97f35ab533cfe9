// The program's clock. Its fields change only between two frames, so that all code in one frame sees the same time.
//
// Game time is for what happens in play: it can run slower or faster (`scale`), and it stops in a pause. Real time
// is for timeouts and server times: it also counts while the device sleeps.
#pragma once
#include <functional>

struct Clock {
  double game = 0;           // game time in seconds
  double real = 0;           // real time in seconds since the start of the program
  double frame = 0;          // how many seconds of game time this frame lasts
  double realFrame = 0;      // how many seconds of real time this frame lasts
  double scale = 1;          // the speed of game time; 0 stops it

  Clock();                   // makes now() and wall() follow the device's clock

  // Returns the current real time. `real` is older: it is the time when the frame began.
  double now() const { return readNow(); }
  // Returns the device's date and time (UTC) as seconds since 1970.
  double wall() const { return readWall(); }

  // Begins the next frame. `realSeconds` is the time since the last one. Game time advances by at most `longest`
  // seconds, so that animations don't jump ahead if the program was suspended for a while.
  void advance(double realSeconds, double longest = 1e9);

  // For tests: stops now() and wall() from following the device's clock. They then change only by advance(), and
  // wall() begins at handWallStart.
  void driveByHand();

  // now() and wall() call these functions. Tests may replace them.
  std::function<double()> readNow;
  std::function<double()> readWall;
};

// Thursday, 7 January 2027, 13:00, as seconds since 1970. Tests begin at this time, so that they give the same
// result on any day.
constexpr double handWallStart = 1799326800;

// How much game time passes between two calls of Component::fixedStep().
constexpr double fixedStepSeconds = 0.02;

extern Clock gameClock;
