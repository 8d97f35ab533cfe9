// How a gadget, a piece of equipment or a jewel shows, wherever that is: its picture, its name, its slot and its
// bonuses.
#pragma once
#include "engine/draw/sprite.h"
#include "engine/scene/component.h"
#include "game/core/item_data.h"

class GradientSlot;
class RowContainer;

// From the looks that are loaded; none without them.
Sprite GadgetIcon(const ItemData& gadget);
Sprite JewelIcon(const ItemData& jewel);
// The same, else the plain picture of the item's kind.
Sprite GetArmorIconFromSetting(const ItemData& item);
Sprite GetJwerlryIcon(const ItemData& item);

Text GadgetName(const ItemData& gadget);
Text EquipmentName(const ItemData& item);
Text JewelName(const ItemData& jewel);

// The picture on the colours of its rarity; without a picture the slot stays bare.
void ShowItem(GradientSlot& slot, const Ptr<ItemData>& item, const Sprite& icon);
// One row for each bonus, in place of those that were there.
void ShowBonuses(RowContainer& rows, const ItemData& item);
