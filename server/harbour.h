// All that a feature of the local server stands on; docs/server.md tells how it fits together.
#pragma once
#include "game/config/files/global_setting_data.h"
#include "server/config.h"
#include "server/game_server.h"
#include "server/harbour/feats.h"
#include "server/harbour/news.h"
#include "server/harbour/orders.h"
#include "server/harbour/prizes.h"
#include "server/harbour/purse.h"
#include "server/harbour/time.h"

inline const GlobalSettingData& global() { return config<GlobalSettingData>(); }
