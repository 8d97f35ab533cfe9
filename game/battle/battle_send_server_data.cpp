#include "game/battle/battle_send_server_data.h"

DESCRIBE(BattlePost);
DESCRIBE(BattleData);
DESCRIBE(BattlePack);
DESCRIBE(BattlePVPPost);
