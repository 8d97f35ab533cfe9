#include "game/core/content/addressable_handler.h"

// Returns the progress from 0 to 1: 1 minus the missing parts of all downloads. So it stays at 0 while these
// parts add up to more than one whole download. But unlike an average, it doesn't fall when a finished download
// leaves the list.
float AddressableHandler::GetPercent() const {
  if (IsEmpty()) return 0;

  double missingParts = 0;
  for (const auto& handle : *_handles) {
    auto total = static_cast<double>(handle->totalBytes());
    auto received = static_cast<double>(handle->receivedBytes());
    bool isSizeKnown = total != 0;
    if (isSizeKnown) missingParts += 1 - received / total;
  }
  return std::clamp(1 - static_cast<float>(missingParts), 0.f, 1.f);
}
