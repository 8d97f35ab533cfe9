// Shows what a chest can contain, as a row of slots.
#pragma once
#include "game/awards/chest_preview.h"

class SlotContainer;

// Replaces the slots by those for the contents of the chest. Some amounts depend on the player. They come from
// `preview`, and are left out if it is null. Returns false if there is no chest of this type.
bool ListChestContents(SlotContainer& slots, ChestType type, const Ptr<ChestPreviewPack>& preview);
