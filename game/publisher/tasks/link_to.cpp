#include "game/publisher/tasks/link_to.h"

namespace Pellion {
namespace {
// Cancels `linked` when `source` is cancelled. Ends when one of the two is cancelled.
Task<> CancelTogether(Cancellation source, Cancellation linked) {
  // `source` must be a copy, and not a reference. When the last copy of a Cancellation is destroyed, all waits for
  // it end, although nobody has cancelled it. The copy in this function prevents that.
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
