#include "game/hero/sheet/hero_popup.h"

DESCRIBE_COMPONENT(HeroPopup);
