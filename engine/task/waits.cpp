#include "engine/task/waits.h"

// This variable is never destroyed. When the program ends, tasks still wait in the queues, and the destructors of
// other static objects may add further tasks.
[[clang::no_destroy]] task::Queues task::queues;

// Returns a task that ends when `done` is called. Each copy of `done` holds a copy of the Command `called`. If all
// of them are destroyed without a call, the task ends, too, because a Command continues the waiting tasks when its
// last copy is destroyed.
Task<> untilCalled(const std::function<void(std::function<void()> done)>& begin) {
  Command called;
  begin([called] { called.execute(); });
  return called.wait();
}

void Cancellation::cancelAfter(double seconds) {
  run([](this auto, Command cancelled, double seconds) -> Task<> {
    co_await realSeconds(seconds);
    cancelled.execute();
  }(cancelled_, seconds));
}
