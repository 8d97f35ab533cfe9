// Waiting for a condition, giving up on a task, and keeping its failure quiet. All times are seconds of real time.
#pragma once
#include <limits>

#include "engine/core/log.h"
#include "engine/task/waits.h"

namespace Pellion {
constexpr double forever = std::numeric_limits<double>::infinity();

// "00:00:02", "00:00:00.1230000"
Text TimeSpanText(double seconds);

struct TimedOut : std::runtime_error {
  using std::runtime_error::runtime_error;
};

namespace Tasks {
constexpr double PollingInterval = 0.016;

using Condition = std::function<bool()>;
struct Waiting {
  double timeout = forever;
  Cancellation token;
  double pollingInterval = PollingInterval;
};
struct Ending {
  bool IsTimeout = false;
  bool IsCancelled = false;
  bool operator==(const Ending&) const = default;
};

// These throw TimedOut or Cancelled.
Task<> WaitWhile(Condition predicate, Waiting how = {});
Task<> WaitUntil(Condition predicate, Waiting how = {});
// These tell instead.
Task<Ending> WaitWhileOrTimeout(Condition predicate, Waiting how);
Task<Ending> WaitUntilOrTimeout(Condition predicate, Waiting how);

// The task's result, or Cancelled as soon as the token is; the task goes on.
template <class T>
Task<T> WithCancellation(Task<T> task, Cancellation token) {
  return orCancelled(share(std::move(task)), token);
}

// The primary's result if it comes in time and nobody cancels, else the secondary's.
template <class T>
Task<T> PrimaryOrSecondary(Task<T> primary, Task<T> secondary, double timeout, Cancellation token = {}) {
  auto ending = co_await WaitUntilOrTimeout([&primary] { return primary.isDone(); }, {timeout, token, 0});
  auto& chosen = ending == Ending() ? primary : secondary;
  co_return co_await chosen;
}

// Never fails: a cancelled task ends it quietly, any other failure is logged. Both give T's default.
template <class T>
Task<T> Catch(Task<T> task) {
  try {
    co_return co_await task;
  } catch (const Cancelled&) {
  } catch (...) {
    logException(std::current_exception(), "task");
  }
  co_return T();
}
}  // namespace Tasks
}  // namespace Pellion
