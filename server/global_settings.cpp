/*
 * Reads the balance from the content folder of the given server.
 */
#include "server/global_settings.h"

#include "server/config.h"
#include "server/game_server.h"

GlobalSettingData globalSettings(const GameServer& server) { return configOf<GlobalSettingData>(server.contentFolder()); }
