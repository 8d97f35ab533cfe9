#include "server/global_settings.h"

#include "engine/core/json.h"
#include "engine/files/files.h"
#include "server/game_server.h"

GlobalSettingData globalSettings(const GameServer& server) {
  GlobalSettingData global;
  readData(readFile(server.contentFolder() + "/static/global.json"), global);
  return global;
}
