#include "game/core/content/addressable_handler.h"

// Returns the progress from 0 to 1. If 30 % of one download and 20 % of another are missing, half is missing, so the
// progress is 0.5.
//
// The average of all downloads would jump back whenever a finished download leaves the list: from 0.6 to 0.2, if one
// download is finished and the other has 20 %.
float AddressableHandler::GetPercent() const {
  if (IsEmpty()) return 0;

  double missing = 0;  // 1 for each download that has just begun, so the sum can be more than 1
  for (const auto& handle : *_handles) {
    auto total = static_cast<double>(handle->totalBytes());
    auto received = static_cast<double>(handle->receivedBytes());
    bool isSizeKnown = total != 0;
    if (isSizeKnown) missing += 1 - received / total;
  }
  return std::clamp(1 - static_cast<float>(missing), 0.f, 1.f);
}
