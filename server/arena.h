// Battles against other players in the arena. A battle calls enterArena, and then winInArena or loseInArena.
#pragma once
#include "game/battle/battle_answers.h"
#include "server/game_server.h"

struct Rival;

// Returns another player as an opponent, for the arena and for duels.
Ptr<Rival> rivalOf(const Player& player, int id, const Text& result = "");

// Returns the level at which another player's hero fights. For the best players, it is above `levelOfOther`, so
// that the battles don't become easy.
int trainedLevel(const Player& player, int levelOfOther);

// Takes a ticket. Throws a Refusal if the player can't fight this rival. Returns whether he has bought more
// health for this battle.
bool enterArena(GameServer& server, int rival);
// These change the player's rating after a battle, and add his awards to the answer.
void winInArena(GameServer& server, int rival, BattleStepPack& answer);
void loseInArena(GameServer& server, int rival, BattleStepPack& answer);
