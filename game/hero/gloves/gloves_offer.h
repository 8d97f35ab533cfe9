// Decides which gloves a player sees, and says where he can get them.
#pragma once
#include "game/config/files/gloves_setting_data.h"

struct MainPack;

// Returns whether the player owns the gloves or can get them. He can get the gloves of an event only while this
// event runs.
bool IsOwnedOrOffered(MainPack& main, const GlovesInfo& gloves);

// Returns a text about where players get these gloves, for example "These are sewn during their event." Returns ""
// for the gloves that every player has from the start.
Text SourceText(const GlovesInfo& gloves);
