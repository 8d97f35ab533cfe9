// The hunt event, apart from its battles (server/battle/hunt.cpp).
#pragma once
#include "server/common.h"

// Makes this boss the next one. The boss gets random buffs, and the player can choose from new buffs. If there is no
// boss with this number, the player has beaten them all.
void prepareBoss(Player& player, int number);
