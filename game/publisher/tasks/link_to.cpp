#include "game/publisher/tasks/link_to.h"

namespace Pellion {
namespace {
// Cancels `linked` when `source` is cancelled. Ends when one of the two is cancelled.
Task<> CancelTogether(Cancellation source, Cancellation linked) {
  // A wait for a cancellation also ends when the last copy of the Cancellation is destroyed. `source` is a copy
  // that prevents this. Otherwise `linked` would be cancelled by mistake.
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
