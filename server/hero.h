// The hero's upgrades: health, damage, and the slots for gadgets and equipment.
#pragma once
#include "game/player/profile.h"

// Computes the hero's values and the prices of the next upgrades from the upgrade levels. Call it after each
// change of a level.
void updateHero(Profile& profile);
