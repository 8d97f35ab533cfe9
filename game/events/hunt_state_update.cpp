#include "game/events/hunt_state_update.h"

DESCRIBE_COMPONENT(HuntStateUpdate);
