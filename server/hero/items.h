// The player's gadgets, equipment and jewels: wearing and selling them, and upgrading their slots.
#pragma once
#include "game/player/main_pack.h"

// Lets the hero wear a new jewel if one of its slots is empty. This is necessary because the client can't open an
// empty slot for jewels.
void wearIfSlotIsFree(MainPack& main, ItemData& jewel);
