#include "engine/task/waits.h"

// This variable is never destroyed. When the program ends, tasks still wait in the queues, and the destructors of
// other static objects may add further tasks.
[[clang::no_destroy]] task::Queues task::queues;

// Returns a task that ends when `done` is called. The task also ends if all copies of `done` are destroyed without
// a call. Only these copies hold the Command `called`, so it is destroyed with the last of them, and this continues
// the tasks that wait for it.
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
