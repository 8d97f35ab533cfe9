#include "game/publisher/tasks/link_to.h"

namespace Pellion {
namespace {
// Cancels `linked` when `source` is cancelled, and ends when one of them is.
//
// The parameter `source` keeps the cancellation alive. If all its owners dropped it, the waits on it would end as if
// it had been cancelled. The two waits themselves keep nothing alive: whenAny() leaves one of them running, and that
// one would otherwise keep its own cancellation for ever.
Task<> CancelTogether(Cancellation source, Cancellation linked) {
  co_await whenAny(source.command().wait(), linked.command().wait());
  linked.cancel();
}
}  // namespace

Cancellation LinkTo(const Cancellation& self, const Cancellation& target) {
  Cancellation linked;
  run(CancelTogether(self, linked));
  run(CancelTogether(target, linked));
  return linked;
}
}  // namespace Pellion
