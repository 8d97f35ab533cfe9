// InventoryPage provides the data for one page of InventoryPopup. A page belongs to one slot of the hero: to a
// gadget, a piece of equipment or a jewel. InventoryPopup treats all pages alike, so everything in which the
// three kinds of items differ is here.
//
//   auto page = InventoryPage::Of(FigureType::fire);
//   Ptr<ItemData> gadget = page->Worn(*main);
#pragma once
#include "game/hero/inventory/item_sale.h"
#include "game/hero/inventory/upgrade_inventory_row.h"

class InventorySelectItem;
class ItemComparePad;
class TypeRowInfo;

class InventoryPage {
 public:
  using Item = Ptr<ItemData>;

  static Ptr<InventoryPage> Of(FigureType figure);
  static Ptr<InventoryPage> Of(EquipmentType type);
  static Ptr<InventoryPage> Of(JewelrySlotType slot);
  virtual ~InventoryPage() = default;

  // --- The slot of the hero ---

  virtual Text Name() const = 0;                                 // "fire", "ring_2"
  virtual Sprite EmptyIcon() const = 0;
  virtual Text EmptyHint() const = 0;                            // says that the slot contains no item
  virtual void ShowIconOn(InventorySelectItem& tab) const = 0;
  // Makes the red dot show that the player has a new item for this slot, or that he can upgrade the slot.
  virtual void ShowNewsOn(IndicatorComponent& dot) const = 0;

  // --- The items for this slot ---

  virtual Item Worn(const MainPack& main) const = 0;             // the item in the slot, or null
  virtual List<Item> Free(const MainPack& main) const = 0;       // all other items that fit
  virtual UpgradeInventoryRow::SlotUpgrade NextUpgrade(const MainPack& main) const = 0;  // of the slot itself
  virtual int UpgradeOpenLevel() const { return 0; }             // the player needs this level for upgrades
  // Returns how much more damage or health the best of the free items has than the worn one, or 0 if none is better.
  uint64_t BestGain(const MainPack& main) const;

  // --- A single item ---

  virtual Sprite IconOf(const ItemData& item) const = 0;
  virtual Text NameOf(const ItemData& item) const = 0;
  // Returns the item's damage or health, for a comparison with other items. Leaves out a bonus that the slot gives
  // to all items alike.
  virtual uint64_t ValueOf(const ItemData& item, const MainPack& /*main*/) const { return item.damage + item.health; }
  // Returns how much more damage or health the item has than the worn one, or 0 if it isn't better for the player.
  uint64_t GainOf(const ItemData& item, const MainPack& main) const;
  virtual SalePrice PriceOf(const ItemData& item) const { return SalePrice::Of(item); }
  // Shows the item's type and level in `type`. Shows its damage or health in `compare`, together with the difference
  // from the worn item.
  virtual void ShowTypeAndValue(const Item& item, const MainPack& main, TypeRowInfo& type,
                                ItemComparePad& compare) const = 0;
  // Some bonuses of an item only work when its slot has reached a certain level. Returns this level, or 0 if the
  // bonus works already. `line` is the index of the bonus.
  virtual int LockLevel(const ItemData& /*item*/, size_t /*line*/, const MainPack& /*main*/) const { return 0; }
};
