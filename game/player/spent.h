// What a purchase has cost, for the analytics.
#pragma once
#include "game/player/main_server_data.h"

// Before the answer is merged: by how much its total is less than the player's. One below 0 says that nothing has changed.
inline uint64_t Spent(ResourceType type, int64_t total) {
  uint64_t before = MainServerData::Own()->GetResource(type);
  return total < 0 ? 0 : before - std::min<uint64_t>(before, total);
}
