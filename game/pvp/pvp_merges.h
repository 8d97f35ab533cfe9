// Functions that store the server's answers about the arena and the clan duels in the player's state.
#pragma once
#include "game/pvp/arena/arena_answers.h"
#include "game/pvp/duels/duels_answers.h"

struct MainPack;

// --- The arena ---

void SetFromArena(MainPack& main, const ArenaPack& answer);
void SetFromChangeRival(MainPack& main, const ArenaChangeRivalsPack& answer);
void SetFromArenaAddHealth(MainPack& main, const ArenaAddHealthPack& answer);
// `inBattle` is true if the player has bought the booster on the victory screen of a battle, and false if he has
// bought it in the shop.
void SetFromArenaBuyRatingBooster(MainPack& main, const ArenaBuyRatingBoosterPack& answer, bool inBattle);
void SetFromArenaBuyShop(MainPack& main, const ArenaShopBuyPack& answer);

// --- The clan duels ---

void SetFromDuelsData(MainPack& main, const DuelsPack& answer);
void SetFromDuelsRivalChange(MainPack& main, const DuelsRivalChangePack& answer);
void SetFromDuelsSubHealth(MainPack& main, const DuelsBuyWeakHdPack& answer);  // the player has weakened his rival
// Stores a purchase in the duels' shop. `type` is what the player has bought.
void SetFromDuelsBuyShop(MainPack& main, const DuelsShopBuyPack& answer, AwardType type);
