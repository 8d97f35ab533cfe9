#include "game/core/content/addressable_handler.h"

// Counts what is missing, in downloads: 1.5 means one and a half. The bar shows only the last download: it is
// empty while one or more are missing, and full when nothing is.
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
