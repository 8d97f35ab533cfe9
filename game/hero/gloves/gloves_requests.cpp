/*
 * Describes the record that gloves_requests.h declares itself; hero_answers.cpp describes
 * BuyGlovesPost.
 */
#include "game/hero/gloves/gloves_requests.h"

DESCRIBE(WearGlovesPost);
