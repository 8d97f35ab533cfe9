// What a purchase has cost, for the analytics.
#pragma once
#include "game/core/analytics/stat_data.h"
#include "game/player/main_server_data.h"

// Before the answer is merged: by how much its total is less than the player's. One below 0 says that nothing has
// changed.
uint64_t Spent(ResourceType type, int64_t total);

// The player has come by tickets or keys, which admit him to battles.
using BattleCurrencyReason = BattleCurrencyStatData::ReasonType;
void ReportBattleCurrency(ResourceType type, uint64_t count, BattleCurrencyReason reason, const Text& screen,
                          uint64_t price, ResourceType currency = ResourceType::ruby);
