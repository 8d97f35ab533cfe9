#include "game/hero/sheet/main_hero_page.h"

DESCRIBE_COMPONENT(MainHeroPage);
