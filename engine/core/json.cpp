#include "engine/core/json.h"
