// Battles against other players in the arena. A battle calls enterArena first, and then
// winInArena or loseInArena.
#pragma once
#include "game/battle/battle_answers.h"
#include "server/game_server.h"

struct Rival;

// Returns another player as an opponent, for the arena and for duels.
Ptr<Rival> rivalOf(const Player& player, int id, const Text& result = "");

// Returns how strong the hero of another player is: as strong as a usual hero of the returned level. At
// first, this is the other player's level. When the player has a higher level than all others, their heroes
// become stronger, too.
int trainedLevel(const Player& player, int levelOfOther);

// Takes a ticket. Throws a Refusal if the player can't fight this rival. Returns whether he has bought more
// health for this battle.
bool enterArena(GameServer& server, int rival);
// Change the player's rating and write what he gets to the answer.
void winInArena(GameServer& server, int rival, BattleStepPack& answer);
void loseInArena(GameServer& server, int rival, BattleStepPack& answer);
