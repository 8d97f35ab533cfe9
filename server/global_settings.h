// The balance that the client reads, too: content/static/global.json.
#pragma once
#include "game/config/global_setting_data.h"

class GameServer;

GlobalSettingData globalSettings(const GameServer& server);
