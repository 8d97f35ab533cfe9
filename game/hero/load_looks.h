// Looks that a screen needs before it can be shown.
#pragma once
#include "engine/task/waits.h"
#include "game/core/content/addressable_handler.h"

// Waits for the loads behind the overlay, whose bar follows `handler`. The screen goes on without what has failed.
Task<> LoadBehindOverlay(List<Task<>> loads, Ptr<AddressableHandler> handler);
