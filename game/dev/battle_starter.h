// Starts a battle of any kind from the main menu, as the screen of its mode does.
#pragma once
#include "engine/task/task.h"

// "campaign", "globalmap 3", "tower", "eventmap common_1", "pvp 12", "duel" or "hunt". Ends when the fighters walk in.
Task<> StartBattleOfKind(Text words);
