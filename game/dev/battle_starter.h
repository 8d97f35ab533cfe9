// Starts a battle of any mode from the main menu, without opening the screen of that mode.
#pragma once
#include "engine/task/task.h"

// `words` is the mode, and what the mode needs: "campaign", "globalmap 3", "tower", "eventmap common_1", "pvp 12",
// "duel" or "hunt". Ends when the fighters enter the scene. Throws if there is no such mode.
Task<> StartBattleOfKind(Text words);
