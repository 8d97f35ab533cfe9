#include "game/config/setting_data.h"
#include "engine/core/json.h"
