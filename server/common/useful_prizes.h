// Tells whether a player can still use a prize. A prize is useless if it upgrades something that has reached its
// highest level, or if the player already has it and can have only one. Boxes and spin events leave out useless
// prizes.
#pragma once
#include "game/player/main_pack.h"

constexpr int scrapGloves = 6;             // the id of the gloves that grow by cloth scraps (`common_resource`)

bool isUseful(const MainPack& main, const AwardItem& prize);
// Returns whether the fights of an event can bring this prize. They bring no useless prizes. They bring cloth
// scraps only when the event's gloves have all stars.
bool isWonInEvent(const MainPack& main, const AwardItem& prize);
