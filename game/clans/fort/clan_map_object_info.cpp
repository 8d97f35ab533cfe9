#include "game/clans/fort/clan_map_object_info.h"

DESCRIBE_COMPONENT(ClanMapObjectInfo);
