#include "game/pvp/duels/duels_emblem_info_popup.h"

DESCRIBE_COMPONENT(DuelsEmblemInfoPopup);
