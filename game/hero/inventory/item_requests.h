// The requests about the player's gadgets, equipment and jewelry: to wear an item, to mark it as seen, to sell
// it, and to upgrade its slot. InventoryController sends them, and stores the answers in the player's state:
//
//   auto answer = co_await SellGadgetSendServerData::Request(make<ItemPost>(gadget->id));
//   if (answer) SellGadget(main, gadget, *answer);      // see hero_merges.h
#pragma once
#include "game/hero/hero_answers.h"
#include "game/net/server_data.h"

// The form of all requests that only send the id of an item.
struct ItemPost {
  RECORD(ItemPost);
  FIELD(id, Text);

  explicit ItemPost(Text id = "") : id(std::move(id)) {}
};

struct EquipJewelryPost {
  RECORD(EquipJewelryPost);
  FIELD(id, Text);
  FIELD(slot_type, Text);

  EquipJewelryPost() = default;
  EquipJewelryPost(Text id, JewelrySlotType slot) : id(std::move(id)), slot_type(nameOf(slot)) {}
};

// The answers to the requests to wear an item. Each contains the id of the item that the hero wore before, or "0" if
// he wore none. If this id is empty, the hero doesn't wear the new item:
//
//   bool isWorn = answer && !answer->prev_gadget_id.empty();
struct EquipGadgetPack : ReceiveData {
  RECORD(EquipGadgetPack, ReceiveData);
  FIELD(prev_gadget_id, Text);
};

struct EquipArmorPack : ReceiveData {
  RECORD(EquipArmorPack, ReceiveData);
  FIELD(prev_equipment_id, Text);
};

struct EquipJewelryPack : ReceiveData {
  RECORD(EquipJewelryPack, ReceiveData);
  FIELD(prev_jewelry_id, Text);
};

class EquipGadgetSendServerData : public Mutation<EquipGadgetSendServerData, EquipGadgetPack, ItemPost> {
 public:
  Text Url() const override { return "/hero/wear_gadget"; }
};

class EquipArmorSendServerData : public Mutation<EquipArmorSendServerData, EquipArmorPack, ItemPost> {
 public:
  Text Url() const override { return "/hero/wear_equipment"; }
};

class EquipJewelrySendServerData : public Mutation<EquipJewelrySendServerData, EquipJewelryPack, EquipJewelryPost> {
 public:
  Text Url() const override { return "/hero/wear_jewelry"; }
};

// --- Requests that mark a new item as seen ---

class GadgetClearNewSendServerData : public Mutation<GadgetClearNewSendServerData, DonePack, ItemPost> {
 public:
  Text Url() const override { return "/hero/clear_gadget_new"; }
};

class EquipmentClearNewSendServerData : public Mutation<EquipmentClearNewSendServerData, DonePack, ItemPost> {
 public:
  Text Url() const override { return "/hero/clear_equipment_new"; }
};

class JewelryClearNewSendServerData : public Mutation<JewelryClearNewSendServerData, DonePack, ItemPost> {
 public:
  Text Url() const override { return "/hero/clear_jewelry_new"; }
};

// --- Requests that sell an item for tokens ---

class SellGadgetSendServerData : public Mutation<SellGadgetSendServerData, SellGadgetPack, ItemPost> {
 public:
  Text Url() const override { return "/hero/sell_gadget"; }
};

class SellArmorSendServerData : public Mutation<SellArmorSendServerData, SellArmorPack, ItemPost> {
 public:
  Text Url() const override { return "/hero/sell_equipment"; }
};

class SellJewelrySendServerData : public Mutation<SellJewelrySendServerData, SellJewelryPack, ItemPost> {
 public:
  Text Url() const override { return "/hero/sell_jewelry"; }
};

// --- Requests that upgrade a slot of the hero, so that each item in it becomes stronger ---

class UpgradeGadgetSlotServerData
    : public Mutation<UpgradeGadgetSlotServerData, UpgradeGadgetSlotPack, UpgradeGadgetSlotPost> {
 public:
  Text Url() const override { return "/hero/upgrade_gadget_slot"; }
};

class UpgradeArmorSlotServerData
    : public Mutation<UpgradeArmorSlotServerData, UpgradeArmorSlotPack, UpgradeArmorSlotPost> {
 public:
  Text Url() const override { return "/hero/upgrade_equipment_slot"; }
};

class UpgradeJewelrySlotServerData
    : public Mutation<UpgradeJewelrySlotServerData, UpgradeJewelrySlotPack, UpgradeJewelrySlotPost> {
 public:
  Text Url() const override { return "/hero/upgrade_jewelry_slot"; }
};
