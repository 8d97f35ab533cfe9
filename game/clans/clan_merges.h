// Functions that store the answers of the clans' requests in a player's state.
#pragma once
#include "game/clans/clan_answers.h"

struct MainPack;

// These store the clan of the player on this device. `main` is his state.
void SetFromClanData(MainPack& main, const ClansPack& answer);  // takes only the duel; FromUpdateClan takes the clan
void FromUpdateClan(MainPack& main, const Ptr<Clan>& own);
void FromCreateClan(MainPack& main, const ClansCreatePack& answer);  // takes only the payment
void FromClanLeave(MainPack& main);
// Sets the id in the Clan object to empty, so that all users of this object see the change.
void DeleteClan(MainPack& main);

// These change the state of another player, after the player on this device has invited, promoted or demoted him.
void FromClanInvite(MainPack& otherPlayer);
void FromClanChangeRank(MainPack& otherPlayer, const ClansChangeRankPack& answer);

// Answers about the clan's fort.
void SetFromBuildRoom(MainPack& main, const ClansBuildStartPack& answer);
void SetFromBuildSpeedup(MainPack& main, const ClansBuildSpeedupPack& answer);
void SetFromBuyClanTokens(MainPack& main, const ClansBuyTokensPack& answer, int32_t count);
