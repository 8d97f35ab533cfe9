// Special ids of gloves and battle banners. The highest number of stars, `mostStars`, is in progress_data.h.
#pragma once
#include "game/player/progress_data.h"

constexpr int firstGloves = 0;             // the gloves that every player has from the start; they have no stars
constexpr int noBanner = 0;                // the hero carries no banner
