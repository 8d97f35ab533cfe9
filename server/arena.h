// Battles against other players in the arena. A battle calls enterArena, and then winInArena or loseInArena.
#pragma once
#include "game/battle/battle_answers.h"
#include "server/game_server.h"

struct Rival;

// Returns another player as an opponent, for the arena and for duels.
Ptr<Rival> rivalOf(const Player& player, int id, const Text& result = "");

// Returns the level at which another player's hero fights. It is above `levelOfOther` if the player has a higher
// level than all other players, or has won battles in the last league.
int trainedLevel(const Player& player, int levelOfOther);

// Takes a ticket. Throws a Refusal if the player can't fight this rival. Returns whether he has bought more
// health for this battle.
bool enterArena(GameServer& server, int rival);
// Change the player's rating and write what he gets to the answer.
void winInArena(GameServer& server, int rival, BattleStepPack& answer);
void loseInArena(GameServer& server, int rival, BattleStepPack& answer);
