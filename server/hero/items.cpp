#include "server/hero/items.h"

#include "game/core/find.h"
#include "game/hero/inventory/item_requests.h"
#include "server/common.h"
#include "server/hero.h"

namespace {
using Items = List<Ptr<ItemData>>;

// Returns the item with this id. Throws a Refusal if the player doesn't have it.
Ptr<ItemData> ownedItem(const Items& items, const Text& id) {
  auto item = FindFirst(items, &ItemData::id, id);
  if (!item) throw Refusal("unknown_item", id);
  return item;
}

// Lets the hero wear the item instead of `worn`, which can be null. Returns the id of `worn`. For an empty slot,
// this is "0", because the client takes an empty text for a refusal.
Text wear(const Player& player, ItemData& item, const Ptr<ItemData>& worn) {
  if (item.is_wearing) throw Refusal("is_worn", item.id);
  needLevel(player, item.level);

  item.is_wearing = true;
  if (!worn) return "0";
  worn->is_wearing = false;
  return worn->id;
}

// Marks the item as no longer new. Returns false if the player doesn't have it.
bool markSeen(const Items& items, const Text& id) {
  auto item = FindFirst(items, &ItemData::id, id);
  if (!item) return false;
  item->is_new = false;
  return true;
}

// Takes the item from the player and returns it. Throws a Refusal if the hero wears it.
Ptr<ItemData> takeForSale(Items& items, const Text& id) {
  auto item = ownedItem(items, id);
  if (item->is_wearing) throw Refusal("is_worn", id);
  std::erase(items, item);
  return item;
}

// Pays the player for a sold item, if it brings this kind of tokens. Returns how many he gets, or 0 if the item
// brings other tokens.
uint64_t payForItem(Player& player, const ItemData& item, ResourceType tokens) {
  bool bringsTokens = item.ResourceSellType() == tokens;
  uint64_t amount = bringsTokens ? item.sell_amount : 0;
  stock(player, tokens) += amount;
  return amount;
}

// The fields of an answer that describe one slot.
struct SlotFields {
  int32_t& level;
  uint64_t& amount;   // the damage or the health that the slot adds
  uint64_t& next;     // the same after the next upgrade
  List<Text>& price;  // of the next upgrade
};

// Return the answer's fields for this slot.
SlotFields fieldsOf(UpgradeGadgetSlotPack& a, FigureType figure) {
  switch (figure) {
    case FigureType::fire: return {a.gs_fire_level, a.gs_fire_damage, a.gs_fire_damage_upg, a.gs_fire_up_tokens};
    case FigureType::ice: return {a.gs_ice_level, a.gs_ice_damage, a.gs_ice_damage_upg, a.gs_ice_up_tokens};
    case FigureType::poison:
      return {a.gs_poison_level, a.gs_poison_damage, a.gs_poison_damage_upg, a.gs_poison_up_tokens};
    case FigureType::electro:
      return {a.gs_electro_level, a.gs_electro_damage, a.gs_electro_damage_upg, a.gs_electro_up_tokens};
    case FigureType::beast: return {a.gs_beast_level, a.gs_beast_damage, a.gs_beast_damage_upg, a.gs_beast_up_tokens};
    default: throw Refusal("unknown_slot");
  }
}

SlotFields fieldsOf(UpgradeArmorSlotPack& a, EquipmentType type) {
  switch (type) {
    case EquipmentType::helmet:
      return {a.es_helmet_level, a.es_helmet_health, a.es_helmet_health_upg, a.es_helmet_up_tokens};
    case EquipmentType::armor:
      return {a.es_armor_level, a.es_armor_health, a.es_armor_health_upg, a.es_armor_up_tokens};
    case EquipmentType::boots:
      return {a.es_boots_level, a.es_boots_health, a.es_boots_health_upg, a.es_boots_up_tokens};
    default: throw Refusal("unknown_slot");
  }
}

// Takes the price, raises the slot by one level, and writes its new values to `fields`. Returns whether the
// upgrade has cost golden tokens.
bool upgradeSlot(GameServer& server, const Profile::Slot& slot, ResourceType tokens, ResourceType goldenTokens,
                 const SlotFields& fields) {
  uint64_t goldenPrice = Profile::PriceToGoldToken(slot.price);
  pay(server.player, tokens, Profile::PriceToToken(slot.price));
  pay(server.player, goldenTokens, goldenPrice);

  int newLevel = StringExtensions::ToInt(slot.level) + 1;
  slot.level = std::to_string(newLevel);
  updateHero(*server.player.main.profile);  // calculates the other values of the slot

  fields.level = newLevel;
  fields.amount = slot.amount;
  fields.next = slot.next;
  fields.price = slot.price;
  return goldenPrice > 0;
}

// Throws a Refusal if the slot is empty, or if the player hasn't reached the level from which slots can be
// upgraded.
void needUpgradableSlot(const MainPack& main, const Ptr<ItemData>& worn, int openLevel) {
  if (!worn) throw Refusal("empty_slot");
  if (main.profile->level < openLevel) throw Refusal("low_level");
}

// Returns the level of a jewel's slot. `record` is the player's profile or an answer, because both have the same
// fields.
template <class Record>
auto& levelOf(Record& record, JewelrySlotType slot) {
  switch (slot) {
    case JewelrySlotType::ring_1: return record.js_ring_1_level;
    case JewelrySlotType::ring_2: return record.js_ring_2_level;
    case JewelrySlotType::bracelet_1: return record.js_bracelet_1_level;
    case JewelrySlotType::bracelet_2: return record.js_bracelet_2_level;
    case JewelrySlotType::necklace: return record.js_necklace_level;
    default: throw Refusal("unknown_slot");
  }
}
}  // namespace

void wearIfSlotIsFree(MainPack& main, ItemData& jewel) {
  for (auto slot : valuesOf<JewelrySlotType>()) {
    bool fits = Enums::JewelrySlotToType(slot) == jewel.JewelryType();
    bool isFree = !main.GetEquipJewelry(slot);
    if (!fits || !isFree) continue;

    jewel.is_wearing = true;
    jewel.slot = nameOf(slot);
    return;
  }
}

ENDPOINT("/hero/wear_gadget", GameServer& server, const ItemPost& post, EquipGadgetPack& answer) {
  auto& main = server.player.main;
  auto gadget = ownedItem(main.gadgets, post.id);
  answer.prev_gadget_id = wear(server.player, *gadget, main.GetEquipGadget(gadget->FigureType()));
}

ENDPOINT("/hero/wear_equipment", GameServer& server, const ItemPost& post, EquipArmorPack& answer) {
  auto& main = server.player.main;
  auto piece = ownedItem(main.equipment, post.id);
  answer.prev_equipment_id = wear(server.player, *piece, main.GetEquipEquipment(piece->EquipmentType()));
}

ENDPOINT("/hero/wear_jewelry", GameServer& server, const EquipJewelryPost& post, EquipJewelryPack& answer) {
  auto& main = server.player.main;
  auto jewel = ownedItem(main.jewelry, post.id);
  auto slot = enumOf(post.slot_type, JewelrySlotType::none);
  if (Enums::JewelrySlotToType(slot) != jewel->JewelryType()) throw Refusal("unknown_slot", post.slot_type);

  auto previous = main.GetEquipJewelry(slot);
  answer.prev_jewelry_id = wear(server.player, *jewel, previous);  // throws a Refusal if the jewel is already worn

  // A worn jewel also stores its slot, because there are two for rings and two for bracelets.
  if (previous) previous->slot.clear();
  jewel->slot = post.slot_type;
}

ENDPOINT("/hero/clear_gadget_new", GameServer& server, const ItemPost& post, DonePack& answer) {
  answer.done = markSeen(server.player.main.gadgets, post.id);
}
ENDPOINT("/hero/clear_equipment_new", GameServer& server, const ItemPost& post, DonePack& answer) {
  answer.done = markSeen(server.player.main.equipment, post.id);
}
ENDPOINT("/hero/clear_jewelry_new", GameServer& server, const ItemPost& post, DonePack& answer) {
  answer.done = markSeen(server.player.main.jewelry, post.id);
}

ENDPOINT("/hero/sell_gadget", GameServer& server, const ItemPost& post, SellGadgetPack& answer) {
  auto gadget = takeForSale(server.player.main.gadgets, post.id);
  answer.gadget_tokens_add = payForItem(server.player, *gadget, ResourceType::gadget_tokens);
  answer.gadget_tokens_gold_add = payForItem(server.player, *gadget, ResourceType::gadget_tokens_gold);
}

ENDPOINT("/hero/sell_equipment", GameServer& server, const ItemPost& post, SellArmorPack& answer) {
  auto piece = takeForSale(server.player.main.equipment, post.id);
  answer.equipment_tokens_add = payForItem(server.player, *piece, ResourceType::equipment_tokens);
  answer.equipment_tokens_gold_add = payForItem(server.player, *piece, ResourceType::equipment_tokens_gold);
}

ENDPOINT("/hero/sell_jewelry", GameServer& server, const ItemPost& post, SellJewelryPack& answer) {
  auto jewel = takeForSale(server.player.main.jewelry, post.id);
  answer.jewelry_tokens_add =
      static_cast<uint64_t>(global().jewelry_sell_rarity_tokens.GetBuRarity(jewel->RarityType()));
  stock(server.player, ResourceType::jewelry_tokens) += answer.jewelry_tokens_add;
}

ENDPOINT("/hero/upgrade_gadget_slot", GameServer& server, const UpgradeGadgetSlotPost& post,
         UpgradeGadgetSlotPack& answer) {
  auto& main = server.player.main;
  auto figure = enumOf(post.slot_type, FigureType::none);
  auto fields = fieldsOf(answer, figure);
  needUpgradableSlot(main, main.GetEquipGadget(figure), global().gadget_slot_upgrade_open_level);
  bool hasCostGoldenTokens = upgradeSlot(server, *main.profile->GadgetSlot(figure), ResourceType::gadget_tokens,
                                         ResourceType::gadget_tokens_gold, fields);

  // Tells the client how many tokens are left, but only of the kind that the upgrade has cost.
  if (hasCostGoldenTokens) answer.gadget_tokens_gold = static_cast<int64_t>(main.profile->gadget_tokens_gold);
  else answer.gadget_tokens = static_cast<int64_t>(main.profile->gadget_tokens);
}

ENDPOINT("/hero/upgrade_equipment_slot", GameServer& server, const UpgradeArmorSlotPost& post,
         UpgradeArmorSlotPack& answer) {
  auto& main = server.player.main;
  auto type = enumOf(post.slot_type, EquipmentType::none);
  auto fields = fieldsOf(answer, type);
  needUpgradableSlot(main, main.GetEquipEquipment(type), global().equipment_type_upgrade_open_level);
  bool hasCostGoldenTokens = upgradeSlot(server, *main.profile->EquipmentSlot(type), ResourceType::equipment_tokens,
                                         ResourceType::equipment_tokens_gold, fields);

  // Tells the client how many tokens are left, but only of the kind that the upgrade has cost.
  if (hasCostGoldenTokens) answer.equipment_tokens_gold = static_cast<int64_t>(main.profile->equipment_tokens_gold);
  else answer.equipment_tokens = static_cast<int64_t>(main.profile->equipment_tokens);
}

ENDPOINT("/hero/upgrade_jewelry_slot", GameServer& server, const UpgradeJewelrySlotPost& post,
         UpgradeJewelrySlotPack& answer) {
  auto& hero = *server.player.main.profile;
  auto slot = enumOf(post.slot_type, JewelrySlotType::none);
  needUpgradableSlot(server.player.main, server.player.main.GetEquipJewelry(slot), /*openLevel=*/0);
  pay(server.player, ResourceType::jewelry_tokens, static_cast<uint64_t>(global().jewelry_slot_upgrade_price));

  auto& level = levelOf(hero, slot);
  ++level;
  levelOf(answer, slot) = level;
  answer.jewelry_tokens = hero.jewelry_tokens;
}
