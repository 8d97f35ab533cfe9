#include "game/battle/battle_send_server_data.h"
#include "server/game_server.h"

// The next battle of the campaign. As long as nobody can fight it, it costs no energy.
ENDPOINT("/battle/play/", BattlePost, BattlePack) {
  answer.battle_data = make<BattleData>();
  answer.battle_data->type_ = nameOf(BattleType::campaign);
  answer.battle_data->level = server.player.main.profile->level;
}
