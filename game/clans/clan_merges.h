// Functions that store the answers of the clans' requests in a player's state.
#pragma once
#include "game/clans/clan_answers.h"

struct MainPack;

// --- The state of the player on this device (`main`) ---

void SetFromClanData(MainPack& main, const ClansPack& answer);       // stores the clan's current duel
void FromUpdateClan(MainPack& main, const Ptr<Clan>& own);           // stores the clan
void FromCreateClan(MainPack& main, const ClansCreatePack& answer);  // stores how many rubies are left
void FromClanLeave(MainPack& main);                                  // replaces the clan by an empty one
// Removes the clan by emptying the id of the player's Clan object. Screens that still use this object then notice
// that he has no clan.
void DeleteClan(MainPack& main);

void SetFromBuildRoom(MainPack& main, const ClansBuildStartPack& answer);       // subtracts the price of the room
void SetFromBuildSpeedup(MainPack& main, const ClansBuildSpeedupPack& answer);  // stores rubies and the time left
void SetFromBuyClanTokens(MainPack& main, const ClansBuyTokensPack& answer, int32_t count);  // adds `count` tokens

// --- The state of another player, whom the player on this device has invited, promoted or demoted ---

void FromClanInvite(MainPack& otherPlayer);
void FromClanChangeRank(MainPack& member, const ClansChangeRankPack& answer);
