// How strong the hero is by his own upgrades, and what the next one costs.
#pragma once
#include "game/player/profile.h"

// Sets what follows from the upgrade levels, which stay as they are.
void updateHero(Profile& profile);
