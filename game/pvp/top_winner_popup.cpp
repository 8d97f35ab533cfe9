/*
 * Registers TopWinnerPopup as a component and adds no other behaviour.
 */
#include "game/pvp/top_winner_popup.h"

DESCRIBE_COMPONENT(TopWinnerPopup);
