#include "game/core/content/addressable_handler.h"

float AddressableHandler::GetPercent() const {
  if (IsEmpty()) return 0;

  double missingShares = 0;
  for (const auto& handle : *_handles) {
    auto total = static_cast<double>(handle->totalBytes());
    auto received = static_cast<double>(handle->receivedBytes());
    if (total != 0) missingShares += 1 - received / total;
  }
  return std::clamp(1 - static_cast<float>(missingShares), 0.f, 1.f);
}
