// Saves which parts of the guide, the tutorial, the player has seen.
#pragma once
#include "server/player.h"

// Marks all parts of the guide as seen.
void finishGuide(Player& player);
