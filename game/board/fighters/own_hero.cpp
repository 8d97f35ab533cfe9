#include "game/board/fighters/own_hero.h"

#include "game/player/main_server_data.h"

DESCRIBE_COMPONENT(OwnHero);

void OwnHero::started() { Init(_character, *MainServerData::Own()); }
