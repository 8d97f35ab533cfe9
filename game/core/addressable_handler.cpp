/*
 * Computes download progress as a fraction from 0 to 1.
 */
#include "game/core/addressable_handler.h"

float AddressableHandler::GetPercent() const {
  if (IsEmpty()) return 0;
  double missing = 0;
  // A handle with a total of 0 bytes adds nothing, which avoids a division by zero.
  for (const auto& handle : *_handles)
    if (handle->TotalBytes) missing += 1 - static_cast<double>(handle->DownloadedBytes) / static_cast<double>(handle->TotalBytes);
  return std::clamp(static_cast<float>(1 - missing), 0.f, 1.f);
}
