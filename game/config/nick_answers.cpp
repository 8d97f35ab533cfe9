/*
 * Applies DESCRIBE to the two records for changing the nick.
 */
#include "game/config/nick_answers.h"

DESCRIBE(ChangeNickPost);
DESCRIBE(ChangeNickPack);
