// Which gloves a player gets to see.
#pragma once
#include "game/config/files/gloves_setting_data.h"

struct MainPack;

// His own, and those that are to be had; an event's only while that event is on.
bool IsOwnedOrOffered(MainPack& main, const GlovesInfo& gloves);
