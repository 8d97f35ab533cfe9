// Includes what every feature of the local server needs. docs/server.md shows how to write a feature.
#pragma once
#include "game/config/files/global_setting_data.h"
#include "server/common/feats.h"
#include "server/common/news.h"
#include "server/common/orders.h"
#include "server/common/payment.h"
#include "server/common/prizes.h"
#include "server/common/time.h"
#include "server/config.h"
#include "server/game_server.h"

// The settings in content/static/global.json.
inline const GlobalSettingData& global() { return config<GlobalSettingData>(); }
