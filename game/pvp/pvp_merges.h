// Functions that merge the answers of the arena and of the clan duels into the player's state.
#pragma once
#include "game/pvp/arena/arena_answers.h"
#include "game/pvp/duels/duels_answers.h"

struct MainPack;

// The arena.
void SetFromArena(MainPack& main, const ArenaPack& answer);
void SetFromChangeRival(MainPack& main, const ArenaChangeRivalsPack& answer);
void SetFromArenaAddHealth(MainPack& main, const ArenaAddHealthPack& answer);
void SetFromArenaBuyRatingBooster(MainPack& main, const ArenaBuyRatingBoosterPack& answer, bool inBattle);
void SetFromArenaBuyShop(MainPack& main, const ArenaShopBuyPack& answer);

// Duels.
void SetFromDuelsData(MainPack& main, const DuelsPack& answer);
void SetFromDuelsRivalChange(MainPack& main, const DuelsRivalChangePack& answer);
void SetFromDuelsSubHealth(MainPack& main, const DuelsBuyWeakHdPack& answer);        // paid to weaken the rival
void SetFromDuelsBuyShop(MainPack& main, const DuelsShopBuyPack& answer, AwardType type);
