// Decides which gloves a player sees, and says where he can get them.
#pragma once
#include "game/config/files/gloves_setting_data.h"

struct MainPack;

// Returns true if the player owns the gloves or can get them. He can get the gloves of an event only while this
// event runs.
bool IsOwnedOrOffered(MainPack& main, const GlovesInfo& gloves);

// Says where players get these gloves, for example "These are sewn during their event." The text is empty for the
// gloves that every player has from the start.
Text SourceText(const GlovesInfo& gloves);
