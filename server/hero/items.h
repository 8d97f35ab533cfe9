// The player's gadgets, equipment and jewels: wearing and selling them, and upgrading their slots.
#pragma once
#include "game/player/main_pack.h"

// Puts a new jewel on if one of its slots is empty. This is necessary because the player can't open an empty
// slot.
void wearIfSlotIsFree(MainPack& main, ItemData& jewel);
