// Everything that can be found, from content/static/items.json, and how good a found piece is.
#pragma once
#include "game/core/item_data.h"

struct ItemKind {
  RECORD(ItemKind);
  FIELD(keyword, Text);
  FIELD(slot, Text);                       // of a gadget: its element
  FIELD(type_, Text);                      // of equipment and jewels
  FIELD(level, int) = 0;                   // from which on it is found
  FIELD(rarity, List<Text>);
  FIELD(chest, bool) = false;              // only in the chest of its name
};

struct ItemKinds {
  RECORD(ItemKinds);
  FIELD(gadgets, List<ItemKind>);
  FIELD(equipment, List<ItemKind>);
  FIELD(jewelry, List<ItemKind>);
};

ItemKinds itemKinds(const Text& content);

// A piece with perks of its own. `family`: gadget, equipment or jewelry. Equal ids bring equal perks.
Ptr<ItemData> makeItem(AwardType family, const ItemKind& kind, RarityType rarity, int level, int id);
