/*
 * Describes the component that ClanController tells how often to ask for chat messages.
 */
#include "game/clans/clan_chat_update.h"

DESCRIBE_COMPONENT(ClanChatUpdate);
