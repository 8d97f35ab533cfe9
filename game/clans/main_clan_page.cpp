#include "game/clans/main_clan_page.h"

DESCRIBE_COMPONENT(MainClanPage);
