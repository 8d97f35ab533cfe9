// Whether a prize can still do something for a player. What has grown to its end takes nothing more, and what he has
// once isn't won again: boxes and fairs leave such prizes out.
#pragma once
#include "game/player/main_pack.h"

constexpr int scrapGloves = 6;             // the Crab Claws, sewn from cloth scraps

bool isUseful(const MainPack& main, const AwardItem& prize);
// The same for the fights of an event. They bring its gloves' material, and scraps only once these gloves are finished.
bool isWonInEvent(const MainPack& main, const AwardItem& prize);
