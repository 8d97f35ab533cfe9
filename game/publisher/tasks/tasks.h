// Helpers for tasks: wait for a condition, stop waiting for another task, or ignore its failure. All times are in
// seconds of real time.
//
//   co_await Tasks::WaitUntil([&] { return server.isReady(); }, {.timeout = 5});
#pragma once
#include <limits>

#include "engine/core/log.h"
#include "engine/task/waits.h"

namespace Pellion {
constexpr double forever = std::numeric_limits<double>::infinity();

// Writes a duration as hours, minutes and seconds: "00:00:02". If the seconds aren't whole, seven more digits
// follow: "00:00:00.1230000".
Text TimeSpanText(double seconds);

struct TimedOut : std::runtime_error {
  using std::runtime_error::runtime_error;
};

namespace Tasks {
constexpr double PollingInterval = 0.016;

using Condition = std::function<bool()>;

struct WaitOptions {
  double timeout = forever;
  Cancellation token;
  double pollingInterval = PollingInterval;      // the time between two calls of the condition
};

// Wait while the condition is true, or until it is true. Throw TimedOut after the timeout, and Cancelled when the
// token is cancelled.
Task<> WaitWhile(Condition predicate, WaitOptions options = {});
Task<> WaitUntil(Condition predicate, WaitOptions options = {});

// How a wait has ended. If both fields are false, the condition has ended it.
struct WaitOutcome {
  bool IsTimeout = false;
  bool IsCancelled = false;
  bool operator==(const WaitOutcome&) const = default;
};

// Wait like WaitWhile() and WaitUntil(), but don't throw after a timeout or a cancellation. The result says how
// the wait has ended.
Task<WaitOutcome> WaitWhileOrTimeout(Condition predicate, WaitOptions options);
Task<WaitOutcome> WaitUntilOrTimeout(Condition predicate, WaitOptions options);

// Waits for the task's result. Throws Cancelled when the token is cancelled, but the task itself continues.
template <class T>
Task<T> WithCancellation(Task<T> task, Cancellation token) {
  return orCancelled(share(std::move(task)), token);
}

// Returns the result of `primary` if it ends before the timeout. After the timeout, or when the token is
// cancelled, this returns the result of `secondary` instead. Both tasks run at the same time.
template <class T>
Task<T> PrimaryOrSecondary(Task<T> primary, Task<T> secondary, double timeout, Cancellation token = {}) {
  auto isPrimaryDone = [&primary] { return primary.isDone(); };
  auto ending = co_await WaitUntilOrTimeout(isPrimaryDone, {.timeout = timeout, .token = token, .pollingInterval = 0});

  bool isInTime = ending == WaitOutcome();
  if (isInTime) co_return co_await primary;
  co_return co_await secondary;
}

// Returns the result of the task. If the task fails or is cancelled, the result is T(). A failure is also logged.
template <class T>
Task<T> Catch(Task<T> task) {
  try {
    co_return co_await task;
  } catch (const Cancelled&) {
    // A cancelled task is no error, so this exception isn't logged.
  } catch (...) {
    logException(std::current_exception(), "task");
  }
  co_return T();
}
}  // namespace Tasks
}  // namespace Pellion
