// The boxes that a won workshop leaves behind: one opens for nothing, others for rubies or a video.
#pragma once
#include "engine/task/task.h"

// Ends when the player has left them.
Task<> ChestWorkshop(int adsOpenedToday);
