// What the player does with his gadgets, equipment and jewels: wears them, sells them, upgrades their slots.
#pragma once
#include "game/player/main_pack.h"

// An empty place for a jewel leads nowhere on the hero's sheet, so a new jewel that finds one is worn at once.
void wearIfSlotIsFree(MainPack& main, ItemData& jewel);
