#include "engine/task/waits.h"

// This variable is never destroyed. When the program ends, tasks still wait in the queues, and the destructors of
// other static objects may add further tasks.
[[clang::no_destroy]] task::Queues task::queues;

// The returned task ends when `done` is called. It also ends if all copies of `done` are destroyed without a
// call, because only they keep the Command alive.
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
