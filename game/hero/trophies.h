// What gloves and banners have in common: both are collected, and grow by stars.
#pragma once
#include "game/player/progress_data.h"

constexpr int firstGloves = 0;             // everybody's; they have no stars
constexpr int noBanner = 0;
constexpr int highestArtifactLevel = 5;
