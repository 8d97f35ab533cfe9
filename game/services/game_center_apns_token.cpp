/*
 * Holds only the description of the record ApnsTokenPost, without any logic.
 */
#include "game/services/game_center_apns_token.h"

DESCRIBE(ApnsTokenPost);
