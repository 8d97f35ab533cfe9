// The arena, where the player fights against other players' heroes. A battle calls enterArena and useUpBoughtHealth
// at the start, and winInArena or loseInArena at the end.
#pragma once
#include "game/battle/battle_answers.h"
#include "server/game_server.h"

struct Rival;

// Returns another player as an opponent for the arena or a duel. `result` tells the client how an earlier battle
// against this opponent has ended.
Ptr<Rival> rivalOf(const Player& player, int id, const Text& result = "");

// Returns the level at which the hero of another player fights against `player`. Usually this is `levelOfOther`.
// If `player` is very strong, it is higher, so that the battles don't become easy.
int trainedLevel(const Player& player, int levelOfOther);

// Takes a ticket from the player. Throws a Refusal if he can't fight against this rival.
void enterArena(GameServer& server, int rival);
// Returns whether the player has bought more health for his next battle. The purchase is then used up.
bool useUpBoughtHealth(Player& player);
// Change the player's rating after a battle, and write his awards to the answer.
void winInArena(GameServer& server, int rival, BattleStepPack& answer);
void loseInArena(GameServer& server, int rival, BattleStepPack& answer);
