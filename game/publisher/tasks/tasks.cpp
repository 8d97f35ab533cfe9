#include "game/publisher/tasks/tasks.h"

#include <cmath>

#include <fmt/format.h>

namespace Pellion {
Text TimeSpanText(double seconds) {
  constexpr int64_t ticksPerSecond = 10'000'000;
  auto [whole, ticks] = std::div(static_cast<int64_t>(std::llround(seconds * ticksPerSecond)), ticksPerSecond);
  auto text = fmt::format("{:02}:{:02}:{:02}", whole / 3600, whole / 60 % 60, whole % 60);
  return ticks == 0 ? text : fmt::format("{}.{:07}", text, ticks);
}

// The token and the time are looked at in every frame, the condition only at its interval.
Task<Tasks::Ending> Tasks::WaitWhileOrTimeout(Condition predicate, Waiting how) {
  double end = gameClock.now() + how.timeout;
  while (predicate()) {
    double nextCheck = gameClock.now() + how.pollingInterval;
    do {
      if (how.token.isCancelled()) co_return Ending{.IsCancelled = true};
      if (gameClock.now() >= end) co_return Ending{.IsTimeout = true};
      co_await nextFrame();
    } while (gameClock.now() < nextCheck);
  }
  co_return Ending();
}

Task<Tasks::Ending> Tasks::WaitUntilOrTimeout(Condition predicate, Waiting how) {
  return WaitWhileOrTimeout(std::not_fn(predicate), how);
}

Task<> Tasks::WaitWhile(Condition predicate, Waiting how) {
  auto ending = co_await WaitWhileOrTimeout(predicate, how);
  if (ending.IsCancelled) throw Cancelled();
  if (ending.IsTimeout) throw TimedOut("[WaitWhile]: Timeout threshold [" + TimeSpanText(how.timeout) + "] reached");
}

Task<> Tasks::WaitUntil(Condition predicate, Waiting how) { return WaitWhile(std::not_fn(predicate), how); }
}  // namespace Pellion
