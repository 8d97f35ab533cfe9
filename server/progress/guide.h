// What the server knows of the guide.
#pragma once
#include "server/player.h"

// He knows the ropes: every chain that the game remembers is done.
void finishGuide(Player& player);
