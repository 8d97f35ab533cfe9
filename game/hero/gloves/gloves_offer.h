// Decides which gloves a player sees.
#pragma once
#include "game/config/files/gloves_setting_data.h"

struct MainPack;

// Returns true if the player owns the gloves or can get them. He can get the gloves of an event only while this
// event runs.
bool IsOwnedOrOffered(MainPack& main, const GlovesInfo& gloves);
