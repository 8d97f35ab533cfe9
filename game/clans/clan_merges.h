// Functions that merge the clans' answers into the player's state.
#pragma once
#include "game/clans/clan_answers.h"

struct MainPack;

// The player's own clan.
void SetFromClanData(MainPack& main, const ClansPack& answer);             // only the clan's duel
void FromUpdateClan(MainPack& main, const Ptr<Clan>& own);                 // the clan itself
void FromCreateClan(MainPack& main, const ClansCreatePack& answer);        // only the payment
void FromClanLeave(MainPack& main);
void DeleteClan(MainPack& main);       // empties the id of the clan's record, also for those who share the record

// Another player. `main` is his state.
void FromClanInvite(MainPack& main);
void FromClanChangeRank(MainPack& main, const ClansChangeRankPack& answer);

// The fort.
void SetFromBuildRoom(MainPack& main, const ClansBuildStartPack& answer);
void SetFromBuildSpeedup(MainPack& main, const ClansBuildSpeedupPack& answer);
void SetFromBuyClanTokens(MainPack& main, const ClansBuyTokensPack& answer, int32_t count);
