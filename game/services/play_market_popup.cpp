/*
 * Registers the popup's class; its members are all in the header.
 */
#include "game/services/play_market_popup.h"

DESCRIBE_COMPONENT(PlayMarketPopup);
