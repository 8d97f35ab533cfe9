#include "game/events/banner_loaders.h"

DESCRIBE_COMPONENT(BannerEventLoader);
DESCRIBE_COMPONENT(BannerCalendarLoader);
DESCRIBE_COMPONENT(MapEventLoader);
