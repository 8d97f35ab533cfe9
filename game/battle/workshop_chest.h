// The chest that the player gets for a victory at a workshop on the map. He can open it once for free, and again for
// rubies or videos.
#pragma once
#include "engine/task/task.h"

// Shows the chest, and waits until the player has closed it. `adsOpenedToday` is how often the player has
// opened it for a video today.
Task<> ChestWorkshop(int adsOpenedToday);
