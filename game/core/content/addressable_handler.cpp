#include "game/core/content/addressable_handler.h"

// Returns the progress from 0 to 1. It mustn't jump back when a finished download leaves the list. An average
// would: if one download is finished and the other has 20 %, it falls from 0.6 to 0.2.
//
// So this subtracts each missing share from 1. Two downloads with 70 % and 80 % give 1 - 0.3 - 0.2, or 0.5.
float AddressableHandler::GetPercent() const {
  if (IsEmpty()) return 0;

  double missing = 0;  // can be more than 1, because each download that has just begun adds 1
  for (const auto& handle : *_handles) {
    auto total = static_cast<double>(handle->totalBytes());
    auto received = static_cast<double>(handle->receivedBytes());
    bool isSizeKnown = total != 0;
    if (isSizeKnown) missing += 1 - received / total;
  }
  return std::clamp(1 - static_cast<float>(missing), 0.f, 1.f);
}
