/*
 * Holds only the engine's description of the PassMainBlock component.
 */
#include "game/progress/pass_main_block.h"

DESCRIBE_COMPONENT(PassMainBlock);
