// Cancellations that follow others.
#pragma once
#include "engine/scene/component.h"

namespace Pellion {
// Cancelled as soon as one of the two is. It follows them until then, so whoever is done with it cancels it.
Cancellation LinkTo(const Cancellation& self, const Cancellation& target);
inline Cancellation LinkTo(const Component& self, const Cancellation& target) {
  return LinkTo(self.untilDestroyed(), target);
}
}  // namespace Pellion
