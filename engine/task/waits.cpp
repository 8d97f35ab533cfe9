#include "engine/task/waits.h"

// This variable is never destroyed. When the program ends, tasks still wait in the queues, and the destructors of
// other static objects may add further tasks.
[[clang::no_destroy]] task::Queues task::queues;

// Only the callback holds a copy of the Command. If all copies of the callback are destroyed without a call, the
// Command is destroyed with them, and that ends the returned task.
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
