#include "game/progress/pass/pass_main_block.h"

DESCRIBE_COMPONENT(PassMainBlock);
