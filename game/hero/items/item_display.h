// Functions that show items: their pictures, names and bonuses. They load nothing, so load the records of the
// items first (see ItemController and JewelryInfo).
//
//   ShowItem(*_slot, gadget, GadgetIcon(*gadget));
//   ShowBonuses(*_rowContainer, *gadget);
#pragma once
#include "engine/draw/sprite.h"
#include "engine/scene/component.h"
#include "game/core/item_data.h"

class GradientSlot;
class RowContainer;
class Slot;

// These functions return the picture of an item. They differ in what they return if the item's record hasn't been
// loaded: an empty picture, or a general one for this kind of item, such as a ring.
Sprite GadgetIcon(const ItemData& gadget);             // empty
Sprite JewelIcon(const ItemData& jewel);               // empty
Sprite GetJwerlryIcon(const ItemData& item);           // general
Sprite GetArmorIconFromSetting(const ItemData& item);  // general

Text GadgetName(const ItemData& gadget);
Text EquipmentName(const ItemData& item);
Text JewelName(const ItemData& jewel);

// Returns the name of a gadget, a piece of equipment or a jewel.
Text ItemName(const ItemData& item);

// Returns a short explanation of a perk, for example "Chance to take 50% off a blow". Returns "" if the name
// of the perk says enough. `perk` is the name of a BonusesType, or of another row on the page with the hero's
// perks, for example "main_jewelry".
Text PerkReview(const Text& perk);

// Returns whether the player can wear the item and has more damage or health with it than with `worn`, which may be
// null. Both items must be for the same slot.
bool IsBetter(const ItemData& item, const Ptr<ItemData>& worn, int playerLevel);

// Shows or hides the green arrow of a slot, which says that the player has something better. Not all templates of
// slots have one.
void ShowBetterMark(Slot& slot, bool isBetter);

// Fills the slot with the item. If `icon` is empty, the slot doesn't show the rarity either.
void ShowItem(GradientSlot& slot, const Ptr<ItemData>& item, const Sprite& icon);

// Shows the bonuses of the item, with one row for each.
void ShowBonuses(RowContainer& rows, const ItemData& item);
