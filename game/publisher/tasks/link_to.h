// LinkTo combines two cancellations. The result is cancelled as soon as one of them is:
//
//   Cancellation linked = LinkTo(untilDestroyed(), token);
//   co_await DoWork(linked);
//   linked.cancel();
//
// Cancel the result when you don't need it any more, as in the last line. Otherwise two tasks wait for the
// original cancellations for ever.
#pragma once
#include "engine/scene/component.h"

namespace Pellion {
Cancellation LinkTo(const Cancellation& self, const Cancellation& target);

// Returns a cancellation that is cancelled when the component is destroyed, or when `target` is cancelled.
inline Cancellation LinkTo(const Component& self, const Cancellation& target) {
  return LinkTo(self.untilDestroyed(), target);
}
}  // namespace Pellion
