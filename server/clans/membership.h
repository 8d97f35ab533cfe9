// The player and the clans that he isn't in: those that he has asked, that have invited him, or that have put him
// ashore.
#pragma once
#include "game/clans/clan_answers.h"
#include "server/game_server.h"

// His clan, for what takes at least this rank. Throws Refusal.
Clan& ownClan(Player& player, ClanRankType least = ClanRankType::USER);
// He loses his clan, and keeps a notice under the number of the message that told of it.
void removePlayer(Player& player, int number);
// For "/clans" while he has none: clans to join, his requests, invitations and notices.
void tellProspects(Player& player, ClansPack& answer);
// The clan as he sees it from outside.
Ptr<Clan> cardOf(const Player& player, int id);
// Another player's sheet, with the clan that he is in now and whether the player has invited him.
MainPack sheetOf(const Player& player, int otherPlayer);
// Throw Refusal.
void checkClanName(const Text& name);
void setClanTerms(Clan& clan, const Text& descr, int32_t minLevel, const Text& type);
