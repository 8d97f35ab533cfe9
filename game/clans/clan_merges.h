// Functions that store the answers of the clans' requests in a player's state.
#pragma once
#include "game/clans/clan_answers.h"

struct MainPack;

// These update `main`, the state of the player on this device, after an answer about his clan.
void SetFromClanData(MainPack& main, const ClansPack& answer);       // stores the clan's current duel
void FromUpdateClan(MainPack& main, const Ptr<Clan>& own);           // stores the clan
void FromCreateClan(MainPack& main, const ClansCreatePack& answer);  // stores how many rubies are left
void FromClanLeave(MainPack& main);                                  // removes the clan
// Empties the id in the player's Clan object, which means that he has no clan. Unlike FromClanLeave(), this also
// tells the screens that show the same Clan object.
void DeleteClan(MainPack& main);

// These change the state of another player, after the player on this device has invited, promoted or demoted him.
void FromClanInvite(MainPack& otherPlayer);
void FromClanChangeRank(MainPack& otherPlayer, const ClansChangeRankPack& answer);

// Answers about the clan's fort.
void SetFromBuildRoom(MainPack& main, const ClansBuildStartPack& answer);
void SetFromBuildSpeedup(MainPack& main, const ClansBuildSpeedupPack& answer);
void SetFromBuyClanTokens(MainPack& main, const ClansBuyTokensPack& answer, int32_t count);
