// Starts a battle of any mode from the main menu, without opening the screen of that mode.
#pragma once
#include "engine/task/task.h"

// Starts the battle that `words` names, and ends when the fighters enter the scene. Throws if there is no
// such battle.
//
//   "campaign", "tower", "duel" or "hunt"      the next battle of this mode
//   "globalmap 3"                              the battle at the place 3 of the map
//   "eventmap common_1"                        the battle at the place common_1 of an event's map
//   "pvp 12"                                   the battle against the opponent 12 in the arena
Task<> StartBattleOfKind(Text words);
