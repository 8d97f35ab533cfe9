#include "game/publisher/tasks/tasks.h"

#include <cmath>

#include <fmt/format.h>

namespace Pellion {
Text TimeSpanText(double seconds) {
  constexpr int64_t unitsPerSecond = 10'000'000;  // one unit is the last of the seven digits behind the point
  int64_t units = std::llround(seconds * unitsPerSecond);
  int64_t wholeSeconds = units / unitsPerSecond;
  int64_t fraction = units % unitsPerSecond;

  auto text = fmt::format("{:02}:{:02}:{:02}", wholeSeconds / 3600, wholeSeconds / 60 % 60, wholeSeconds % 60);
  if (fraction != 0) text += fmt::format(".{:07}", fraction);
  return text;
}

// Checks the token and the timeout in every frame, but the condition only once in each polling interval.
Task<Tasks::WaitOutcome> Tasks::WaitWhileOrTimeout(Condition predicate, WaitOptions options) {
  double end = gameClock.now() + options.timeout;

  while (predicate()) {
    double nextCheck = gameClock.now() + options.pollingInterval;
    do {
      if (options.token.isCancelled()) co_return WaitOutcome{.IsCancelled = true};
      if (gameClock.now() >= end) co_return WaitOutcome{.IsTimeout = true};
      co_await nextFrame();
    } while (gameClock.now() < nextCheck);
  }
  co_return WaitOutcome();
}

Task<Tasks::WaitOutcome> Tasks::WaitUntilOrTimeout(Condition predicate, WaitOptions options) {
  return WaitWhileOrTimeout(std::not_fn(predicate), options);
}

Task<> Tasks::WaitWhile(Condition predicate, WaitOptions options) {
  auto ending = co_await WaitWhileOrTimeout(predicate, options);
  if (ending.IsCancelled) throw Cancelled();
  if (ending.IsTimeout)
    throw TimedOut("[WaitWhile]: Timeout threshold [" + TimeSpanText(options.timeout) + "] reached");
}

Task<> Tasks::WaitUntil(Condition predicate, WaitOptions options) { return WaitWhile(std::not_fn(predicate), options); }
}  // namespace Pellion
