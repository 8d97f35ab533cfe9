#include "game/publisher/tasks/link_to.h"

namespace Pellion {
namespace {
// Holds the source: one that is merely dropped has not been cancelled.
Task<> Follow(Cancellation source, Cancellation linked) {
  co_await whenAny(source.command(), linked.command());
  linked.cancel();
}
}  // namespace

Cancellation LinkTo(const Cancellation& self, const Cancellation& target) {
  Cancellation linked;
  run(Follow(self, linked));
  run(Follow(target, linked));
  return linked;
}
}  // namespace Pellion
