#include "game/pvp/tops/top_answers.h"

DESCRIBE(TopPost);
DESCRIBE(TopData);
DESCRIBE(TopPack);
