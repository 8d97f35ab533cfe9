/*
 * Describes the request's only record, whose single field is the token.
 */
#include "game/services/account/game_center_apns_token.h"

DESCRIBE(ApnsTokenPost);
