// The packed settings of the shop's views.
#pragma once
#include "engine/core/color.h"
#include "engine/draw/sprite.h"
#include "engine/template/template.h"
#include "game/core/enums.h"

// Pictures of three sizes of a bundle, by the bundle's key: "1", "2", "3".
struct BundleIcons {
  RECORD(BundleIcons);
  FIELD(iconKey_1, Sprite);
  FIELD(iconKey_2, Sprite);
  FIELD(iconKey_3, Sprite);

  const Sprite& Get(std::string_view key) const { return key == "2" ? iconKey_2 : key == "3" ? iconKey_3 : iconKey_1; }
  const Sprite& GetForArena() const { return iconKey_2; }
};

// The icons of the shop's tabs.
struct ShopMenuIcons {
  RECORD(ShopMenuIcons);
  FIELD(offers, Sprite);
  FIELD(chests, Sprite);
  FIELD(resoureces, Sprite);
  FIELD(boosters, Sprite);                                 // of the jeweller

  Sprite Get(ShopMenuType tab) const;
};

// Backgrounds of the shop's slots.
struct ShopSlotColors {
  RECORD(ShopSlotColors);
  FIELD(gray, Color);
  FIELD(cyan, Color);
  FIELD(green, Color);
  FIELD(red, Color);
  FIELD(orange, Color);
  FIELD(purple, Color);
  FIELD(blue, Color);

  Color Get(RarityType rarity) const;
  Color Get(ResourceType resource) const;
  Color Get(AwardType award) const { return Get(Enums::AwardToResource(award)); }
};

struct OfferSettings {
  RECORD(OfferSettings);
  FIELD(offerSingleTemplate, Template);                    // the card that every offer is shown on
};
