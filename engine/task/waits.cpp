#include "engine/task/waits.h"

#include "engine/core/log.h"

// Never destroyed: when the program ends, tasks still wait in these queues, and the destructors of other static
// objects may add some more.
[[clang::no_destroy]] task::Queues task::queues;

// The returned task doesn't hold the Command, only the callback does. So the task also ends when the
// callback is dropped.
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

AtScopeExit::~AtScopeExit() {
  if (last_) catchAndLog("end of a scope", last_);
}
