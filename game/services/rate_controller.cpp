#include "game/services/rate_controller.h"

DESCRIBE_COMPONENT(RateController);
