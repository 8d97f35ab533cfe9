#include "game/publisher/tasks/link_to.h"

namespace Pellion {
namespace {
// Holds the source: one that is merely dropped has not been cancelled. The waits hold nothing, or the one that loses
// would keep its own command alive for ever.
Task<> Follow(Cancellation source, Cancellation linked) {
  co_await whenAny(source.command().wait(), linked.command().wait());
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
