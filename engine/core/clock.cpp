/*
 * Reads the device's clocks for now() and wall(), while advance() moves the time fields; after
 * driveByHand(), both readings follow `real` instead.
 */
#include "engine/core/clock.h"

#include <algorithm>
#include <ctime>

namespace {
double secondsOf(clockid_t clock) {
  timespec time{};
  clock_gettime(clock, &time);
  return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
}
}  // namespace

Clock gameClock;

Clock::Clock() {
  // CLOCK_BOOTTIME also counts while the device sleeps.
  double start = secondsOf(CLOCK_BOOTTIME);
  readNow = [start] { return secondsOf(CLOCK_BOOTTIME) - start; };
  readWall = [] { return secondsOf(CLOCK_REALTIME); };
}

void Clock::driveByHand() {
  double wallAtProgramStart = handWallStart - real;      // so that wall() returns handWallStart now
  // Both functions keep this clock's address, so a copy would still read this one.
  readNow = [this] { return real; };
  readWall = [this, wallAtProgramStart] { return wallAtProgramStart + real; };
}

void Clock::advance(double realSeconds, double longest) {
  realFrame = realSeconds;
  // The limit applies before the scale: 5 seconds with `longest` 0.1 and scale 2 give 0.2.
  frame = std::min(realSeconds, longest) * scale;

  real += realFrame;
  game += frame;
}
