// Whether a prize can still do something for a player. What has grown to its end takes nothing more, and what he has once isn't
// won again: boxes and fairs leave such prizes out, and the pages that promise them do, too.
#pragma once
#include "game/player/main_pack.h"

struct GlobalSettingData;

bool IsUseful(const MainPack& main, const AwardItem& prize, const GlobalSettingData& global);
// The same for the fights of an event. They bring its gloves' material, and scraps only once these gloves are finished.
bool IsWonInEvent(const MainPack& main, const AwardItem& prize, const GlobalSettingData& global);
