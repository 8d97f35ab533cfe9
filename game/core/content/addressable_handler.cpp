#include "game/core/content/addressable_handler.h"

// Returns the progress of all downloads together: 1 minus the share that each of them still misses, but at least 0.
// Example: for downloads at 70 % and 80 %, the progress is 1 - 0.3 - 0.2 = 0.5.
//
// This isn't the average, because an average would fall when a finished download leaves the list. Here, a finished
// download misses nothing, so the result doesn't change when it leaves.
float AddressableHandler::GetPercent() const {
  if (IsEmpty()) return 0;

  double missingShares = 0;
  for (const auto& handle : *_handles) {
    auto total = static_cast<double>(handle->totalBytes());
    auto received = static_cast<double>(handle->receivedBytes());
    bool hasAllFiles = total == 0;  // the device had them already, so there is nothing to download
    if (!hasAllFiles) missingShares += 1 - received / total;
  }
  return std::clamp(1 - static_cast<float>(missingShares), 0.f, 1.f);
}
