// What gloves and banners have in common: both are collected, and grow by stars.
#pragma once
#include "game/player/progress_data.h"

constexpr int firstGloves = 0;             // everybody's; they have no stars
constexpr int scrapGloves = 6;             // the Crab Claws, sewn from cloth scraps
constexpr int noBanner = 0;
