#include "game/core/content/addressable_handler.h"

float AddressableHandler::GetPercent() const {
  if (IsEmpty()) return 0;
  double missing = 0;
  for (const auto& handle : *_handles)
    if (auto total = static_cast<double>(handle->totalBytes()))
      missing += 1 - static_cast<double>(handle->receivedBytes()) / total;
  return std::clamp(1 - static_cast<float>(missing), 0.f, 1.f);
}
