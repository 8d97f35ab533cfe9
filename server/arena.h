// The arena's part in a battle there.
#pragma once
#include "game/battle/battle_answers.h"
#include "server/game_server.h"

struct Rival;

// A sailor as an opponent, also in a duel.
Ptr<Rival> rivalOf(const Player& player, int id, const Text& result = "");

// Returns how strong a sailor is to this player: like the usual hero of that level. It is the sailor's own level, until the player has
// gone further than any sailor.
int trainedLevel(const Player& player, int sailorLevel);

// Takes the ticket, or refuses. Returns whether the hero has been made stronger for this fight.
bool enterArena(GameServer& server, int rival);
void winInArena(GameServer& server, int rival, BattleStepPack& answer);
void loseInArena(GameServer& server, int rival, BattleStepPack& answer);
