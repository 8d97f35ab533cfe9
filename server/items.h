// The kinds of items that the player can find, and the function that makes an item. An item is a gadget, a piece
// of equipment or a jewel.
#pragma once
#include "game/core/item_data.h"

// One entry of content/static/items.json.
struct ItemKind {
  RECORD(ItemKind);
  FIELD(keyword, Text);
  FIELD(slot, Text);                       // only for gadgets: the element, such as "fire"
  FIELD(type_, Text);                      // only for equipment and jewels: "helmet", "ring"
  FIELD(level, int) = 0;                   // the lowest level of players who can find this item
  FIELD(rarity, List<Text>);               // the rarities that this item can have
  FIELD(chest, bool) = false;              // is found only in one certain chest
};

struct ItemKinds {
  RECORD(ItemKinds);
  FIELD(gadgets, List<ItemKind>);
  FIELD(equipment, List<ItemKind>);
  FIELD(jewelry, List<ItemKind>);
};

// Reads the kinds of items from the file static/items.json in the folder `content`.
ItemKinds itemKinds(const Text& content);

// Makes an item. `family` is gadget, equipment or jewelry. `id` must differ from the ids of the player's other
// items. The item's perks depend on it.
Ptr<ItemData> makeItem(AwardType family, const ItemKind& kind, RarityType rarity, int level, int id);
