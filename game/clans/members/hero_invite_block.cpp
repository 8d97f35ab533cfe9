#include "game/clans/members/hero_invite_block.h"

DESCRIBE_COMPONENT(HeroInviteBlock);
