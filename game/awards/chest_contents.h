// Shows what a chest can contain, as a row of slots.
#pragma once
#include "game/awards/chest_preview.h"

class SlotContainer;

// Fills `slots` with the contents of a chest. Some amounts depend on the player, so the server sends them in
// `preview`. If `preview` is null, these contents are left out. Returns false if there is no chest of this type.
bool ListChestContents(SlotContainer& slots, ChestType type, const Ptr<ChestPreviewPack>& preview);
