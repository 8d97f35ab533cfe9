/*
 * Holds the DESCRIBE lines of the language, skin and camp level requests.
 */
#include "game/config/setting_requests.h"

DESCRIBE(LanguagePost);
DESCRIBE(SelectSkinPost);
DESCRIBE(CampLevelPost);
