// What kind of answer the game server gave. ServerRequest::ErrorHandle decides what happens then.
#pragma once
#include "engine/core/enum.h"

// none: a good answer. idle: an error that isn't known here. empty: no answer, or one that can't be read. retry: the
// request is to be sent again. get_session: the session has expired. reset: the opponent isn't offered any more.
// party_expired: the battle is over on the server.
ENUM(ErrorState, none, idle, empty, retry, get_session, reset, clan_superusers_limit, authorization_failed, maintenance,
     party_expired = 218, cannot_connect);
