// Functions that copy the server's answers about the arena and the clan duels into the player's state.
#pragma once
#include "game/pvp/arena/arena_answers.h"
#include "game/pvp/duels/duels_answers.h"

struct MainPack;

// Arena
void SetFromArena(MainPack& main, const ArenaPack& answer);
void SetFromChangeRival(MainPack& main, const ArenaChangeRivalsPack& answer);
void SetFromArenaAddHealth(MainPack& main, const ArenaAddHealthPack& answer);
// `inBattle`: the booster was bought on the victory screen of a battle, not in the shop.
void SetFromArenaBuyRatingBooster(MainPack& main, const ArenaBuyRatingBoosterPack& answer, bool inBattle);
void SetFromArenaBuyShop(MainPack& main, const ArenaShopBuyPack& answer);

// Duels
void SetFromDuelsData(MainPack& main, const DuelsPack& answer);
void SetFromDuelsRivalChange(MainPack& main, const DuelsRivalChangePack& answer);
// The player has paid to weaken the rival.
void SetFromDuelsSubHealth(MainPack& main, const DuelsBuyWeakHdPack& answer);
// `type` is what the player has bought.
void SetFromDuelsBuyShop(MainPack& main, const DuelsShopBuyPack& answer, AwardType type);
