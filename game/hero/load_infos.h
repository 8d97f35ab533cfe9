// Looks that a screen needs before it can be shown.
#pragma once
#include "engine/task/waits.h"
#include "game/core/content/addressable_handler.h"

// A screen does without a look that can't be had.
Task<> WhateverComes(Task<> infos);
// The same behind the overlay, whose bar follows `handler`.
Task<> LoadBehindOverlay(List<Task<>> loads, Ptr<AddressableHandler> handler);
