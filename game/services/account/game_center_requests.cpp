#include "game/services/account/game_center_requests.h"

DESCRIBE(GameCenterCheckPost);
DESCRIBE(GameCenterCheckPack);
DESCRIBE(GameCenterPost);
DESCRIBE(GameCenterPack);
