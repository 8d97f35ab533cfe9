// What kind of answer the game server gave.
#pragma once
#include "engine/core/enum.h"

ENUM(ErrorState, none, idle, empty, retry, get_session, reset, clan_superusers_limit, authorization_failed, maintenance,
     party_expired = 218, cannot_connect);
