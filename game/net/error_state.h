// The kinds of answers of the game server. ServerRequest::ErrorHandle() decides how the client reacts to them.
#pragma once
#include "engine/core/enum.h"

// - none: a good answer
// - idle: an error that has no name in this list
// - empty: no answer, or one that can't be read
// - retry: the request must be sent again
// - get_session: the session has expired
// - reset: the server no longer offers this opponent
// - party_expired: the battle has already ended on the server
ENUM(ErrorState, none, idle, empty, retry, get_session, reset, clan_superusers_limit, authorization_failed, maintenance,
     party_expired = 218, cannot_connect);
