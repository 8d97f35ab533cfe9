// What a chest may hold, as a row of slots.
#pragma once
#include "game/awards/chest_preview.h"

class SlotContainer;

// An amount that depends on the player is listed only when the preview tells it. False for a chest that isn't known.
bool ListChestContents(SlotContainer& squares, ChestType type, const Ptr<ChestPreviewPack>& preview);
