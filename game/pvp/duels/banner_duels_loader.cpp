#include "game/pvp/duels/banner_duels_loader.h"

DESCRIBE_COMPONENT(BannerDuelsLoader);
DESCRIBE_COMPONENT(MapDuelsLoader);
