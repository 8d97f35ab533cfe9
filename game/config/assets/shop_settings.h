// Settings for the shop. They are parts of GameSetting and IconSetting, two settings files that come with the
// game.
#pragma once
#include "engine/core/color.h"
#include "engine/draw/sprite.h"
#include "engine/template/template.h"
#include "game/core/enums.h"

// The pictures for bundles of a resource in the shop. Key "1" is the small bundle, "2" the middle one and "3" the
// large one.
struct BundleIcons {
  RECORD(BundleIcons);
  FIELD(iconKey_1, Sprite);
  FIELD(iconKey_2, Sprite);
  FIELD(iconKey_3, Sprite);

  const Sprite& Get(std::string_view key) const {
    if (key == "2") return iconKey_2;
    if (key == "3") return iconKey_3;
    return iconKey_1;
  }
  const Sprite& GetForArena() const { return iconKey_2; }  // for coins in the shops of the arena and the duels
};

// The icons of the shop's tabs.
struct ShopMenuIcons {
  RECORD(ShopMenuIcons);
  FIELD(offers, Sprite);
  FIELD(chests, Sprite);
  FIELD(resoureces, Sprite);
  FIELD(boosters, Sprite);                // in spite of its name, the icon of the jewelry tab

  Sprite Get(ShopMenuType tab) const;
};

// The background colours of the slots in the shop.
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
  FIELD(offerSingleTemplate, Template);   // the card that shows an offer
};
