// The player and the crews that he isn't in: those that he has asked, that have invited him, or that have put him ashore.
#pragma once
#include "game/clans/clan_answers.h"
#include "server/game_server.h"

// His crew, for what takes at least this rank. Throws Refusal.
Clan& ownCrew(Player& player, ClanRankType least = ClanRankType::USER);
// He loses his crew, and keeps a notice under the number of the message that told of it.
void removePlayer(Player& player, int number);
// For "/clans" while he has none: crews to join, his requests, invitations and notices.
void tellProspects(Player& player, ClansPack& answer);
// The crew as he sees it from outside.
Ptr<Clan> cardOf(const Player& player, int id);
// A sailor's sheet, with the crew that he is in now and whether the player has invited him.
MainPack sheetOf(const Player& player, int sailor);
// Throw Refusal.
void checkCrewName(const Text& name);
void setCrewTerms(Clan& clan, const Text& descr, int32_t minLevel, const Text& type);
