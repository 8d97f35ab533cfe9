#include "game/core/content/addressable_handler.h"

// Returns 1 minus what each download still misses, but at least 0. For 70 % and 80 %, this is 1 - 0.3 - 0.2.
//
// A finished download misses nothing. So the progress bar stays where it is when this download leaves the list. An
// average would fall.
float AddressableHandler::GetPercent() const {
  if (IsEmpty()) return 0;

  double missingShares = 0;
  for (const auto& handle : *_handles) {
    auto total = static_cast<double>(handle->totalBytes());
    auto received = static_cast<double>(handle->receivedBytes());
    bool isSizeKnown = total != 0;
    if (isSizeKnown) missingShares += 1 - received / total;
  }
  return std::clamp(1 - static_cast<float>(missingShares), 0.f, 1.f);
}
