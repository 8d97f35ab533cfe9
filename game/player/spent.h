// Helpers for analytics: what the player has spent, and how the player got tickets and keys for battles.
#pragma once
#include "game/core/analytics/stat_data.h"
#include "game/player/main_server_data.h"

// Returns how much of a resource the player has spent: the amount in the player's state minus `total`, the new amount
// in the server's answer. Call it before the answer is written to the player's state. Returns 0 if `total` is
// negative, which means that the answer has no new amount.
uint64_t Spent(ResourceType type, int64_t total);

using BattleCurrencyReason = BattleCurrencyStatData::ReasonType;

// Reports that the player has got tickets or keys, and what has been paid for them.
void ReportBattleCurrency(ResourceType type, uint64_t count, BattleCurrencyReason reason, const Text& screen,
                          uint64_t price, ResourceType currency = ResourceType::ruby);
