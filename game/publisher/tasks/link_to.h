// LinkTo combines two cancellations. The result is cancelled as soon as one of them is:
//
//   Cancellation linked = LinkTo(untilDestroyed(), token);
//   co_await DoWork(linked);
//   linked.cancel();
//
// It waits for both of them until it is cancelled itself. So cancel it when you don't need it any more.
#pragma once
#include "engine/scene/component.h"

namespace Pellion {
Cancellation LinkTo(const Cancellation& self, const Cancellation& target);

// Here the first cancellation is the end of the component.
inline Cancellation LinkTo(const Component& self, const Cancellation& target) {
  return LinkTo(self.untilDestroyed(), target);
}
}  // namespace Pellion
