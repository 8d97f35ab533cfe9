/*
 * Holds only the DESCRIBE_COMPONENT entry of BannerDuelsLoader, without any logic.
 */
#include "game/pvp/banner_duels_loader.h"

DESCRIBE_COMPONENT(BannerDuelsLoader);
