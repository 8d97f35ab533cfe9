// InventoryController opens InventoryPopup, which shows the gadgets, equipment or jewelry of a player:
//
//   MainController::Instance().InventoryController().Init(FigureType::fire, main);
//
// It also asks the server to wear, sell and upgrade the player's own items. An answer changes the player's state
// even if the popup has been closed meanwhile.
#pragma once
#include <functional>

#include "engine/core/object.h"
#include "engine/task/task.h"
#include "game/core/enums.h"

class InventoryPopup;
struct ItemData;
struct MainPack;

class InventoryController : public Object {
 public:
  // Opens the inventory at the page for this slot. The items of another player can only be looked at.
  void Init(FigureType type, const Ptr<MainPack>& main) { run(OpenGadgets(type, main)); }
  void Init(EquipmentType type, const Ptr<MainPack>& main) { run(OpenEquipment(type, main)); }
  void Init(JewelrySlotType slot, const Ptr<MainPack>& main) { run(OpenJewelry(slot, main)); }
  // Opens the popup about jewelry collections.
  static void OpenJewelryCollection(const Ptr<MainPack>& main);

 private:
  using Item = Ptr<ItemData>;
  using Done = std::function<void()>;
  using Sold = std::function<void(uint64_t tokens)>;

  Task<> OpenGadgets(FigureType type, Ptr<MainPack> main);
  Task<> OpenEquipment(EquipmentType type, Ptr<MainPack> main);
  Task<> OpenJewelry(JewelrySlotType slot, Ptr<MainPack> main);
  static void SetJewelryActions(InventoryPopup& popup);
  Task<bool> Open(Task<> infos, bool reusesPopup);

  // --- Wearing items ---
  Task<> OnClickGadgetEquip(Item gadget);
  Task<> OnClickArmorEquip(Item armor);
  static Task<> OnClickEquipJewelry(Item item, JewelrySlotType slotType, Done complete);

  // --- Marking new items as seen ---
  static Task<> OnClickNewGadget(Text id);
  static Task<> OnClickNewEquipment(Text id);
  static Task<> OnClickNewJewelry(Text id);

  // --- Selling items ---

  // For a legendary item, these two functions first ask the player whether he is sure.
  void SellGadgetConfirm(const Item& gadget);
  static void SellJewelryConfirm(const Item& item, const Sold& completeAction);

  Task<> OnClickGadgetSell(Item item);
  Task<> OnClickEquipmentSell(Item item);
  static Task<> OnClickJewelrySell(Item item, Sold completeAction);

  // --- Upgrading slots ---
  Task<> OnClickGadgetSlotUpgrade(FigureType type);
  Task<> OnClickEquipmentUpgrade(EquipmentType type);
  static Task<> OnClickJewelrySlotUpgrade(Text slotName, Done completeAction);

  Ref<InventoryPopup> _popup;                              // the popup that was opened last
};
