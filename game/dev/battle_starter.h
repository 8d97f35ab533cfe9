// Starts a battle of any mode from the main menu, without opening the screen of that mode.
#pragma once
#include "engine/task/task.h"

// `words` is a mode: "campaign", "tower", "duel" or "hunt". Three modes need an id behind the mode: "globalmap 3"
// is a place on the map, "eventmap common_1" a place on an event's map, and "pvp 12" an opponent in the arena.
// The task ends when the fighters enter the scene. It throws if there is no such mode.
Task<> StartBattleOfKind(Text words);
