#include "game/pvp/tops/top_winner_popup.h"

DESCRIBE_COMPONENT(TopWinnerPopup);
