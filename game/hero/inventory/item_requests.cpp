/*
 * Holds the DESCRIBE entries for the forms and the wear answers.
 */
#include "game/hero/inventory/item_requests.h"

DESCRIBE(ItemPost);
DESCRIBE(EquipJewelryPost);
DESCRIBE(EquipGadgetPack);
DESCRIBE(EquipArmorPack);
DESCRIBE(EquipJewelryPack);
