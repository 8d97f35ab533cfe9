// How the player joins and leaves clans: requests, invitations, and notices from clans that have removed him.
// Requests about clans begin with ownClan():
//
//   auto& clan = ownClan(server.player, ClanRankType::OFFICER);      // throws a Refusal if his rank is lower
#pragma once
#include "game/clans/clan_answers.h"
#include "server/game_server.h"

// Returns the player's clan. Throws a Refusal if he has none, or if his rank in it is lower than `lowestRank`.
Clan& ownClan(Player& player, ClanRankType lowestRank = ClanRankType::USER);
// Throws a Refusal if the player has no clan.
void needClan(const Player& player);
// Throws a Refusal if the player has no clan, or if his rank in it is lower than `lowestRank`.
void needRank(const Player& player, ClanRankType lowestRank);
// Removes the player from his clan, and leaves him a notice about this. `number` is the number of the chat message
// that reports it. The client deletes the notice by this number.
void removePlayer(Player& player, int number);
// Adds to the answer of "/clans" what a player without a clan sees: clans that he can join, his requests,
// invitations and notices.
void writeClansToJoin(Player& player, ClansPack& answer);

// Returns a copy of the clan to show in a list. The copy also says whether the player has asked to join the clan.
Ptr<Clan> cardOf(const Player& player, int id);
// Returns another player's hero, with his present clan and whether the player has invited him.
MainPack sheetOf(const Player& player, int otherPlayer);

// Throws a Refusal if the name isn't allowed.
void checkClanName(const Text& name);
// Sets the clan's description, lowest level and type. Throws a Refusal if one of them isn't allowed.
void setClanTerms(Clan& clan, const Text& descr, int32_t minLevel, const Text& type);
