// Pages outside of the game.
#pragma once
#include <functional>

#include "engine/core/base.h"

// Shows a web page, a store page or a new mail in the device's own program for it.
void openLink(const Text& address);
// What does it; tests listen here instead.
extern std::function<void(const Text& address)> linkOpener;
