#include "game/map/places/parts_chest_popup.h"

DESCRIBE_COMPONENT(PartsChestPopup);
