/*
 * Picks the icon of a shop tab, and a slot's colour by rarity or by resource. Both colour
 * functions read the same fields, so a changed gray, orange or purple affects both.
 */
#include "game/config/assets/shop_settings.h"

DESCRIBE(BundleIcons);
DESCRIBE(ShopMenuIcons);
DESCRIBE(ShopSlotColors);
DESCRIBE(OfferSettings);

Sprite ShopMenuIcons::Get(ShopMenuType tab) const {
  switch (tab) {
    case ShopMenuType::offers: return offers;
    case ShopMenuType::chests: return chests;
    case ShopMenuType::resoureces: return resoureces;
    case ShopMenuType::jewelry: return boosters;  // holds the icon of this tab, in spite of its name
    default: return {};
  }
}

Color ShopSlotColors::Get(RarityType rarity) const {
  switch (rarity) {
    case RarityType::common: return gray;
    case RarityType::rare: return blue;
    case RarityType::legendary: return orange;
    // Also catches a rarity that is added to the enum later.
    default: return purple;
  }
}

// Tokens match the rarity colours above: equipment_tokens gives gray like common,
// equipment_tokens_gold gives orange like legendary.
Color ShopSlotColors::Get(ResourceType resource) const {
  switch (resource) {
    case ResourceType::ruby: return red;
    case ResourceType::ads: return cyan;
    case ResourceType::gadget_tokens:
    case ResourceType::equipment_tokens: return gray;
    case ResourceType::gadget_tokens_gold:
    case ResourceType::equipment_tokens_gold: return orange;
    default: return purple;
  }
}
