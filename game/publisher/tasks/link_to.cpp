#include "game/publisher/tasks/link_to.h"

namespace Pellion {
namespace {
// Cancels `linked` when `source` is cancelled. Ends when one of the two is cancelled.
//
// The parameter `source` is a copy that keeps the cancellation alive. Otherwise the wait for it would end when
// its last owner is destroyed, and `linked` would be cancelled by mistake.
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
