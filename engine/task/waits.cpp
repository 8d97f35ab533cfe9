#include "engine/task/waits.h"

#include "engine/core/log.h"

// They own the flows that still wait when the program ends, and are joined by those that the end of other statics
// wakes.
[[clang::no_destroy]] task::Queues task::queues;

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

AtExit::~AtExit() {
  if (last_) guarded("end of a scope", last_);
}
