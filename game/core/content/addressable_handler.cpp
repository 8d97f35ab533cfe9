#include "game/core/content/addressable_handler.h"

// The progress stays 0 until less than one whole download is missing. Example: if one download is half done, and
// another one hasn't begun, 1.5 downloads are missing.
float AddressableHandler::GetPercent() const {
  if (IsEmpty()) return 0;

  double missingDownloads = 0;
  for (const auto& handle : *_handles) {
    auto total = static_cast<double>(handle->totalBytes());
    auto received = static_cast<double>(handle->receivedBytes());
    if (total != 0) missingDownloads += 1 - received / total;
  }
  return std::clamp(1 - static_cast<float>(missingDownloads), 0.f, 1.f);
}
