#include "game/clans/chat/clan_chat_update.h"

DESCRIBE_COMPONENT(ClanChatUpdate);
