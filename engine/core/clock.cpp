#include "engine/core/clock.h"

#include <algorithm>
#include <ctime>

namespace {
double read(clockid_t id) {
  timespec time{};
  clock_gettime(id, &time);
  return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
}
}  // namespace

Clock gameClock;

Clock::Clock() {
  readNow = [start = read(CLOCK_BOOTTIME)] { return read(CLOCK_BOOTTIME) - start; };
  readWall = [] { return read(CLOCK_REALTIME); };
}

void Clock::driveByHand() {
  readNow = [this] { return real; };
  readWall = [this, start = handWallStart - real] { return start + real; };
}

void Clock::advance(double realSeconds, double longest) {
  realFrame = realSeconds;
  frame = std::min(realSeconds, longest) * scale;
  real += realFrame;
  game += frame;
}
