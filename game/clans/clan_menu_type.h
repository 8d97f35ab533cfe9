// The pages of the clan tab.
#pragma once
#include "engine/core/enum.h"

ENUM(ClanMenuType, none, search, tops, chat, clan, rooms, quest);
