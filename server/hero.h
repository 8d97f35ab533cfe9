// The hero's upgrades: health, damage, and the slots for gadgets and equipment.
#pragma once
#include "game/player/profile.h"

// Calculates the hero's health, damage and slots, and the prices of the next upgrades, from the levels that he has
// reached. Call this after each change of a level.
void updateHero(Profile& profile);
