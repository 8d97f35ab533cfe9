// The workbench at which a player looks through his gadgets, his equipment or his jewels, slot by slot: he compares,
// wears and sells them, and upgrades the slot. Another player's things can only be looked at. InventoryController does
// the deeds.
#pragma once
#include "game/hero/inventory/inventory_page.h"
#include "game/ui/popups/popup.h"

class BorderPopupRow;
class GradientSlot;
class ISlot;
class LocalizedText;
class PopupRow;
class RowContainer;
class SelectBox;
class SlotContainer;

// Asks before a legendary item is sold; any other goes at once. Returns the question, if there is one.
Ref<Popup> ConfirmSale(const ItemData& item, const Sprite& icon, SalePrice price, const Text& message,
                       std::function<void()> sell);

class InventoryPopup : public Popup {
 public:
  using Item = Ptr<ItemData>;
  using Done = std::function<void()>;
  using ItemAction = std::function<void(Item)>;
  using NewItemAction = std::function<void(Text id)>;
  using Sold = std::function<void(uint64_t tokens)>;
  COMPONENT(InventoryPopup, Popup);

  // Any action may be missing.
  void InitGadgetInventory(const Ptr<MainPack>& main, FigureType type, std::function<void(FigureType)> upgrade,
                           ItemAction equip, NewItemAction seen);
  void InitEquipmentInventory(const Ptr<MainPack>& main, EquipmentType type, std::function<void(EquipmentType)> upgrade,
                              ItemAction equip, NewItemAction seen);
  void InitJewelryInventory(const Ptr<MainPack>& main, JewelrySlotType type);
  void SetClickNewItem(NewItemAction action) { _clickNewItemAction = std::move(action); }
  void SetClickItemSell(std::function<void(Item, Sold)> action) { _sellItemAction = std::move(action); }
  void SetClickJewelryEquip(std::function<void(Item, JewelrySlotType, Done)> action) {
    _equipJewelryAction = std::move(action);
  }
  void SetClickSlotUpgrade(std::function<void(Text slot, Done)> action) { _clickSlotUpgradeAction = std::move(action); }

  // A page anew, with its upgrade row.
  void OnSelectMenuGadget(FigureType type);
  void OnSelectMenuEquipment(EquipmentType type);
  void OnSelectMenuJewelry(JewelrySlotType type);

  // After a sale.
  void UpdateMenuGadget(FigureType type, const Text& soldId, uint64_t tokens, uint64_t goldTokens);
  void UpdateMenuEquipment(EquipmentType type, const Text& soldId, uint64_t tokens, uint64_t goldTokens);
  void UpdateJewelryAfterSell(const Text& soldId, uint64_t tokens);

  void update() override;

 private:
  struct Tab {
    Ptr<InventoryPage> page;
    Ref<InventorySelectItem> item;
  };
  // What the buttons do on the page that is open.
  struct Actions {
    ItemAction equip, sell;
    Done upgrade;
  };

  void Begin(const Ptr<MainPack>& main, List<ResourceType> tokens, const Sprite& valueIcon, int upgradeOpenLevel);
  bool HasTab(const InventoryPage& page) const;
  void AddTab(const Ptr<InventoryPage>& page, Done open);
  void ShowPage(Ptr<InventoryPage> page, Actions actions);
  void ShowUpgrade(bool isWorn);
  void AddWaitingSlots();
  void PadGrid();
  void Fill(const Ref<GradientSlot>& slot, const Item& item);
  void ShowEmpty(GradientSlot& slot);

  void Select(const Ref<ISlot>& tapped);
  void ShowButtons(const Item& item, bool isWorn);
  void ShowDetails(const Item& item);
  void SellEquipmentConfirm(const Item& item);
  void RemoveSold(const Text& id);
  void UpdateMenu(const InventoryPage& page, const Text& soldId, uint64_t tokens, uint64_t goldTokens);

  REQUIRED_FIELD(_selectBox, Ref<SelectBox>);
  REQUIRED_FIELD(upgradePopupRow, Ref<BorderPopupRow>);
  REQUIRED_FIELD(_lockUpgradeSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_lockUpgradeText, Ref<LocalizedText>);
  REQUIRED_FIELD(upgradeInventory, Ref<UpgradeInventoryRow>);
  REQUIRED_FIELD(_detailsSwitch, List<Ref<SceneObject>>);      // all that tells of the selected item
  REQUIRED_FIELD(_rarytyPopup, Ref<PopupRow>);
  REQUIRED_FIELD(_infoSlot, Ref<GradientSlot>);
  REQUIRED_FIELD(_infoType, Ref<TypeRowInfo>);
  REQUIRED_FIELD(_infoCompare, Ref<ItemComparePad>);
  REQUIRED_FIELD(_rowContainer, Ref<RowContainer>);
  REQUIRED_FIELD(_equipSlot, Ref<GradientSlot>);
  REQUIRED_FIELD(_slotContainer, Ref<SlotContainer>);
  REQUIRED_FIELD(_sellButton, Ref<Button>);
  REQUIRED_FIELD(_equipButton, Ref<Button>);
  REQUIRED_FIELD(_sellResPad, Ref<ResourcePad>);
  REQUIRED_FIELD(_equipSwitch, Ref<SceneObject>);              // "worn", in place of the buttons
  REQUIRED_FIELD(_selectBlock, Ref<SceneObject>);              // these two are the player's own only
  REQUIRED_FIELD(_footerUpgradeBlock, Ref<SceneObject>);
  FIELD(figureTypes, List<FigureType>);                        // in the order of their tabs

  Ptr<MainPack> _main;
  List<Tab> _tabs;
  Ptr<InventoryPage> _page;
  Actions _actions;
  Text _shownId;                           // under the lamp
  List<Item> _waiting;                     // a full drawer is filled over a few frames
  bool _isUpgradeOpen = false;

  std::function<void(FigureType)> _upgrageGadgetSlotAction;
  std::function<void(EquipmentType)> _upgrageArmorSlotAction;
  std::function<void(Text, Done)> _clickSlotUpgradeAction;
  ItemAction _equipGadgetAction, _equipArmorAction;
  std::function<void(Item, JewelrySlotType, Done)> _equipJewelryAction;
  std::function<void(Item, Sold)> _sellItemAction;
  NewItemAction _clickNewItemAction;
};
