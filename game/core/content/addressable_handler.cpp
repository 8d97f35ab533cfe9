#include "game/core/content/addressable_handler.h"

// Returns the progress from 0 to 1. It is 1 minus the shares that are still missing: if 30 % of one download and 20 %
// of another are missing, the progress is 0.5. Unlike an average, it doesn't fall when a finished download leaves the
// list.
float AddressableHandler::GetPercent() const {
  if (IsEmpty()) return 0;

  double missingShares = 0;  // more than 1 if several downloads have just begun
  for (const auto& handle : *_handles) {
    auto total = static_cast<double>(handle->totalBytes());
    auto received = static_cast<double>(handle->receivedBytes());
    bool isSizeKnown = total != 0;
    if (isSizeKnown) missingShares += 1 - received / total;
  }
  return std::clamp(1 - static_cast<float>(missingShares), 0.f, 1.f);
}
