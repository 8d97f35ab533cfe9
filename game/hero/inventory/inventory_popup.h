// InventoryPopup shows the gadgets, the equipment or the jewelry of a player, one page for each slot of the hero.
// The player can compare his items, wear and sell them, and upgrade the slot. Items of other players can only be
// looked at.
//
// InventoryController opens the popup and provides the actions, which send the requests:
//
//   auto popup = PopupManager::Open<InventoryPopup>();
//   popup->InitGadgetInventory(main, FigureType::fire, upgrade, equip, seen);  // opens the page for this slot
//   popup->SetClickItemSell(sell);
//
// After a request, the action calls a function such as OnSelectMenuGadget() or UpdateMenuGadget(), so that the
// popup shows the change.
#pragma once
#include "engine/core/color.h"
#include "game/hero/inventory/inventory_page.h"
#include "game/ui/popups/popup.h"

class BorderPopupRow;
class GradientSlot;
class ISlot;
class LocalizedText;
class PopupRow;
class RowContainer;
class SelectBox;
class Slot;
class SlotContainer;

class InventoryPopup : public Popup {
 public:
  using Item = Ptr<ItemData>;
  using Done = std::function<void()>;
  using ItemAction = std::function<void(Item)>;
  using NewItemAction = std::function<void(Text id)>;
  using Sold = std::function<void(uint64_t tokens)>;
  COMPONENT(InventoryPopup, Popup);

  // After the popup has opened, call one of the three Init functions. It opens the page of the given slot. Any
  // action may be empty.
  void InitGadgetInventory(const Ptr<MainPack>& main, FigureType type, std::function<void(FigureType)> upgrade,
                           ItemAction equip, NewItemAction seen);
  void InitEquipmentInventory(const Ptr<MainPack>& main, EquipmentType type, std::function<void(EquipmentType)> upgrade,
                              ItemAction equip, NewItemAction seen);
  // Call the SetClick… functions first, because this function selects an item at once.
  void InitJewelryInventory(const Ptr<MainPack>& main, JewelrySlotType type);

  void SetClickNewItem(NewItemAction action) { _clickNewItemAction = std::move(action); }
  // The action gets a callback `Sold` only for jewels. It calls this when the server has answered. For other
  // items, it calls UpdateMenuGadget() or UpdateMenuEquipment() instead.
  void SetClickItemSell(std::function<void(Item, Sold)> action) { _sellItemAction = std::move(action); }
  void SetClickJewelryEquip(std::function<void(Item, JewelrySlotType, Done)> action) {
    _equipJewelryAction = std::move(action);
  }
  void SetClickSlotUpgrade(std::function<void(Text slot, Done)> action) { _clickSlotUpgradeAction = std::move(action); }

  // These functions open the page of a slot. Call them again if its items have changed.
  void OnSelectMenuGadget(FigureType type);
  void OnSelectMenuEquipment(EquipmentType type);
  void OnSelectMenuJewelry(JewelrySlotType type);

  // These functions remove a sold item from the popup, and show how the received tokens fly to their counter.
  void UpdateMenuGadget(FigureType type, const Text& soldId, uint64_t tokens, uint64_t goldTokens);
  void UpdateMenuEquipment(EquipmentType type, const Text& soldId, uint64_t tokens, uint64_t goldTokens);
  void UpdateJewelryAfterSell(const Text& soldId, uint64_t tokens);

  void update() override;

 private:
  struct Tab {
    Ptr<InventoryPage> page;
    Ref<InventorySelectItem> item;
  };
  // What the buttons of the current page do.
  struct Actions {
    ItemAction equip;
    ItemAction sell;
    Done upgrade;
  };

  // The properties in which gadgets, equipment and jewelry differ.
  struct ItemKind {
    List<ResourceType> upgradeCurrencies;        // the tokens that an upgrade of a slot costs
    Sprite valueIcon;                            // stands for the damage or the health that a slot adds
    int upgradeOpenLevel;                        // the player's level from which on slots can be upgraded
  };

  // --- Creating and removing tabs ---
  void InitItems(const Ptr<MainPack>& main, const ItemKind& kind);
  bool HasItems(const InventoryPage& page) const;
  void AddTab(const Ptr<InventoryPage>& page, Done open);
  List<Tab>::iterator FindTab(const InventoryPage& page);
  void RemoveTab(const InventoryPage& page);

  // --- Showing the current page ---
  void ShowPage(Ptr<InventoryPage> page, Actions actions);
  void ShowFirstItems();
  void ShowUpgrade();
  void ShowUpgradeButton();
  void DimUpgradeIfBetterItem();
  void ShowWornItem();
  void SelectDefaultItem();
  void AddNextSlots();
  void AddEmptySlots();
  void FillSlot(const Ref<GradientSlot>& slot, const Item& item);
  void ShowGain(GradientSlot& slot, const ItemData& item);
  void ShowEmpty(GradientSlot& slot);

  // --- Showing the selected item ---
  void Select(const Ref<ISlot>& selected);
  void MarkAsSeen(Slot& slot);
  void ShowButtons(const Item& item, bool isWorn);
  void SetEquipButton(const Item& item);
  void Highlight(Button& button, bool isBetterChoice, bool isOtherButtonBetter);
  void ShowBestGain();
  void ShowDetails(const Item& item);
  void ShowItemBonuses(const ItemData& item, bool isAnimated);

  // --- Selling items ---
  void SellEquipmentConfirm(const Item& item);
  void SellJewel(const Item& jewel);
  void RemoveSold(const Text& id);
  void SelectNextItem();
  void UpdateMenu(const InventoryPage& page, const Text& soldId, uint64_t tokens, uint64_t goldTokens);
  void FlyTokens(uint64_t tokens, uint64_t goldTokens);

  REQUIRED_FIELD(_selectBox, Ref<SelectBox>);
  REQUIRED_FIELD(upgradePopupRow, Ref<BorderPopupRow>);
  REQUIRED_FIELD(_lockUpgradeSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_lockUpgradeText, Ref<LocalizedText>);
  REQUIRED_FIELD(upgradeInventory, Ref<UpgradeInventoryRow>);
  REQUIRED_FIELD(_detailsSwitch, List<Ref<SceneObject>>);      // the details of the selected item
  REQUIRED_FIELD(_rarytyPopup, Ref<PopupRow>);
  REQUIRED_FIELD(_infoSlot, Ref<GradientSlot>);
  REQUIRED_FIELD(_infoType, Ref<TypeRowInfo>);
  REQUIRED_FIELD(_infoCompare, Ref<ItemComparePad>);
  REQUIRED_FIELD(_rowContainer, Ref<RowContainer>);
  REQUIRED_FIELD(_equipSlot, Ref<GradientSlot>);           // the item that the hero wears
  REQUIRED_FIELD(_slotContainer, Ref<SlotContainer>);      // all other items for the same slot of the hero
  REQUIRED_FIELD(_sellButton, Ref<Button>);
  REQUIRED_FIELD(_equipButton, Ref<Button>);
  FIELD(_betterFrame, Sprite);                             // the frame of the wide button (to equip or to sell)
  FIELD(_otherFrame, Sprite);                              // the frame of the narrow button
  FIELD(_betterOutline, Color);                            // the outlines of the texts on these two buttons
  FIELD(_otherOutline, Color);
  FIELD(_upgradeFrame, Sprite);                            // the upgrade button's frame, unless it is dimmed
  REQUIRED_FIELD(_sellResPad, Ref<ResourcePad>);
  REQUIRED_FIELD(_equipSwitch, Ref<SceneObject>);  // texts that say that the hero wears the selected item
  FIELD(_bonusText, Ref<Label>);                   // says which items get the bonus of the slot
  FIELD(_betterText, Ref<Label>);                  // says that the player has a better item
  // These parts are hidden if the items belong to another player.
  REQUIRED_FIELD(_selectBlock, Ref<SceneObject>);
  REQUIRED_FIELD(_footerUpgradeBlock, Ref<SceneObject>);
  FIELD(figureTypes, List<FigureType>);                    // the elements in the order of their tabs

  Ptr<MainPack> _main;
  List<Tab> _tabs;
  Ptr<InventoryPage> _page;
  Actions _actions;
  Text _shownId;                                           // the id of the item that ShowDetails() has shown last
  List<Item> _itemsWithoutSlot;                            // update() creates the slots for these items
  bool _showsUpgrade = false;                              // the current page has a row for upgrading the slot

  std::function<void(FigureType)> _upgrageGadgetSlotAction;
  std::function<void(EquipmentType)> _upgrageArmorSlotAction;
  std::function<void(Text, Done)> _clickSlotUpgradeAction;
  ItemAction _equipGadgetAction;
  ItemAction _equipArmorAction;
  std::function<void(Item, JewelrySlotType, Done)> _equipJewelryAction;
  std::function<void(Item, Sold)> _sellItemAction;
  NewItemAction _clickNewItemAction;
};
