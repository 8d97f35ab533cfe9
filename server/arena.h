// The arena's part in a battle there.
#pragma once
#include "game/battle/battle_answers.h"
#include "server/game_server.h"

struct Rival;

// Another player as an opponent, also in a duel.
Ptr<Rival> rivalOf(const Player& player, int id, const Text& result = "");

// Returns how strong another player is to this player: like the usual hero of that level. It is the player's own level,
// until the player has gone further than any player.
int trainedLevel(const Player& player, int ownLevel);

// Takes the ticket, or refuses. Returns whether the hero has been made stronger for this fight.
bool enterArena(GameServer& server, int rival);
void winInArena(GameServer& server, int rival, BattleStepPack& answer);
void loseInArena(GameServer& server, int rival, BattleStepPack& answer);
