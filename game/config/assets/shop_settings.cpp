#include "game/config/assets/shop_settings.h"

DESCRIBE(BundleIcons);
DESCRIBE(ShopMenuIcons);
DESCRIBE(ShopSlotColors);
DESCRIBE(OfferSettings);
