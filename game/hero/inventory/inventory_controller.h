// The player's gadgets, equipment and jewelry: opens the inventory, and asks the server for what he does there. An
// answer counts also when its screen has been closed meanwhile.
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
  // Opens what a player has for one slot; another player's can only be looked at.
  void Init(FigureType type, const Ptr<MainPack>& main) { run(OpenGadgets(type, main)); }
  void Init(EquipmentType type, const Ptr<MainPack>& main) { run(OpenEquipment(type, main)); }
  void Init(JewelrySlotType slot, const Ptr<MainPack>& main) { run(OpenJewelry(slot, main)); }
  static void OpenJewelryCollection(const Ptr<MainPack>& main);

 private:
  using Item = Ptr<ItemData>;
  using Done = std::function<void()>;
  using Sold = std::function<void(uint64_t tokens)>;

  Task<> OpenGadgets(FigureType type, Ptr<MainPack> main);
  Task<> OpenEquipment(EquipmentType type, Ptr<MainPack> main);
  Task<> OpenJewelry(JewelrySlotType slot, Ptr<MainPack> main);
  Task<bool> Open(Task<> infos, bool isOnce);

  // All deeds are the player's own.
  Task<> OnClickGadgetEquip(Item gadget);
  Task<> OnClickArmorEquip(Item armor);
  static Task<> OnClickEquipJewelry(Item item, JewelrySlotType slotType, Done complete);

  static Task<> OnClickNewGadget(Text id);
  static Task<> OnClickNewEquipment(Text id);
  static Task<> OnClickNewJewelry(Text id);

  void SellGadgetConfirm(const Item& gadget);
  static void SellJewelryConfirm(const Item& item, const Sold& completeAction);
  Task<> OnClickGadgetSell(Item item);
  Task<> OnClickEquipmentSell(Item item);
  static Task<> OnClickJewelrySell(Item item, Sold completeAction);

  Task<> OnClickGadgetSlotUpgrade(FigureType type);
  Task<> OnClickEquipmentUpgrade(EquipmentType type);
  static Task<> OnClickJewelrySlotUpgrade(Text type, Done completeAction);

  Ref<InventoryPopup> _popup;              // the one that was opened last
};
