/*
 * Contains only the component description of MainHeroPage, and no functions.
 */
#include "game/hero/main_hero_page.h"

DESCRIBE_COMPONENT(MainHeroPage);
