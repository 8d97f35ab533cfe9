/*
 * Holds the DESCRIBE_COMPONENT line for PoolItem, whose methods are all inline.
 */
#include "game/core/pool_item.h"

DESCRIBE_COMPONENT(PoolItem);
