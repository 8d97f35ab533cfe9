// What gloves and banners have in common: both are collected, and grow by stars.
#pragma once

constexpr int mostStars = 3;
constexpr int firstGloves = 0;             // everybody's; they have no stars
constexpr int noBanner = 0;
