/*
 * Holds one DESCRIBE for each RECORD in the header, which doesn't declare ChangeNickPost itself.
 */
#include "game/settings/setting_requests.h"

DESCRIBE(LanguagePost);
DESCRIBE(SelectSkinPost);
DESCRIBE(CampLevelPost);
