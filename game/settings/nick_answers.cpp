/*
 * Describes the request and the answer declared in the header.
 */
#include "game/settings/nick_answers.h"

DESCRIBE(ChangeNickPost);
DESCRIBE(ChangeNickPack);
