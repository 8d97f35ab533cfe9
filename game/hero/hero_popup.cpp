/*
 * Supplies the component description of HeroPopup, whose members are defined in the header.
 */
#include "game/hero/hero_popup.h"

DESCRIBE_COMPONENT(HeroPopup);
