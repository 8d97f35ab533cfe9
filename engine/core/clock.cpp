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
  double start = handWallStart - real;
  readNow = [this] { return real; };
  readWall = [this, start] { return start + real; };
}

void Clock::advance(double realSeconds, double longest) {
  realFrame = realSeconds;
  frame = std::min(realSeconds, longest) * scale;

  real += realFrame;
  game += frame;
}
