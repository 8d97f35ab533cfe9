// One page of the inventory is one slot of the hero. This is all that sets gadgets, equipment and jewels apart there.
#pragma once
#include "engine/draw/sprite.h"
#include "game/core/item_data.h"
#include "game/hero/inventory/upgrade_inventory_row.h"

class InventorySelectItem;
class ItemComparePad;
class TypeRowInfo;

// What an item is sold for.
struct SalePrice {
  ResourceType currency;
  uint64_t amount;

  static SalePrice Of(const ItemData& item) { return {item.ResourceSellType(), item.sell_amount}; }
  static SalePrice OfJewel(const ItemData& jewel);
};

class InventoryPage {
 public:
  using Item = Ptr<ItemData>;

  static Ptr<InventoryPage> Of(FigureType figure);
  static Ptr<InventoryPage> Of(EquipmentType type);
  static Ptr<InventoryPage> Of(JewelrySlotType slot);
  virtual ~InventoryPage() = default;

  virtual Text Name() const = 0;                           // of its slot: "fire", "ring_2"
  virtual Sprite EmptyIcon() const = 0;
  virtual Text EmptyHint() const = 0;
  virtual void ShowOn(InventorySelectItem& tab) const = 0;
  virtual void ListenOn(IndicatorComponent& dot) const = 0;      // for new items and an upgrade that can be paid

  virtual Item Worn(const MainPack& main) const = 0;
  virtual List<Item> Free(const MainPack& main) const = 0;
  virtual UpgradeInventoryRow::SlotUpgrade Upgrade(const MainPack& main) const = 0;

  virtual Sprite IconOf(const ItemData& item) const = 0;
  virtual Text NameOf(const ItemData& item) const = 0;
  virtual SalePrice PriceOf(const ItemData& item) const { return SalePrice::Of(item); }
  virtual void Describe(const Item& item, const MainPack& main, TypeRowInfo& type, ItemComparePad& compare) const = 0;
  // The slot level that one of the item's bonuses waits for; 0 when it counts.
  virtual int LockLevel(const ItemData& /*item*/, size_t /*line*/, const MainPack& /*main*/) const { return 0; }
};
