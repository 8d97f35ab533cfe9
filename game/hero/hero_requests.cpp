#include "game/hero/hero_requests.h"

DESCRIBE(HeroPost);
