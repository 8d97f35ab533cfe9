#include "game/publisher/tasks/link_to.h"

namespace Pellion {
namespace {
// Cancels `linked` when `source` is cancelled. Ends when one of the two is cancelled.
Task<> CancelTogether(Cancellation source, Cancellation linked) {
  // `source` is a copy, not a reference, and must stay one. When the last copy of a Cancellation is destroyed, all
  // waits for it end. This function would then cancel `linked` by mistake.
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
