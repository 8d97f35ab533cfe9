// The one rule of the red dots that is also run between two loads of the player's state.
#pragma once

struct MainPack;

// The dots of the current event, as its phase allows them.
void SetEventIndicators(const MainPack& main);
