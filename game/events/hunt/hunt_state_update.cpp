/*
 * Includes the header of HuntStateUpdate and describes the component, nothing more.
 */
#include "game/events/hunt/hunt_state_update.h"

DESCRIBE_COMPONENT(HuntStateUpdate);
