// Helpers for analytics: what the player has spent, and how the player got tickets and keys for battles.
#pragma once
#include "game/core/analytics/stat_data.h"
#include "game/player/main_server_data.h"

// Returns how much of a resource the player has spent. `total` is what is left, as the server's answer says.
// Example: the player had 50 rubies, and `total` is 30, so the result is 20. Call this before the answer changes
// the player's state. If `total` is negative, the answer doesn't contain the resource, and the result is 0.
uint64_t Spent(ResourceType type, int64_t total);

using BattleCurrencyReason = BattleCurrencyStatData::ReasonType;

// Tells analytics that the player has got tickets or keys, and what he has paid for them.
void ReportBattleCurrency(ResourceType type, uint64_t count, BattleCurrencyReason reason, const Text& screen,
                          uint64_t price, ResourceType currency = ResourceType::ruby);
