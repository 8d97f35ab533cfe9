// The records for items and awards, as the server sends them:
//
//   ItemData     one gadget, piece of equipment or jewel
//   AwardItem    anything that the player receives: an amount of a resource, an item, a chest, a skin
//   JsonDatum    something that the player has bought or claimed, with its awards as JSON text
//
// After an answer has been read, call Init() on each AwardItem and JsonDatum. Only then are their types known:
//
//   for (const auto& award : answer.items) award->Init();
//   if (award->AwardType == AwardType::coins) …
#pragma once
#include "engine/core/type.h"
#include "game/core/enums.h"

// One bonus of an item, such as 5 % more damage.
struct ItemBonus {
  RECORD(ItemBonus);
  FIELD(name, Text);                     // a BonusesType name
  FIELD(value, double) = 0;

  ::BonusesType BonusesType() const { return enumOfNameOrNumber<::BonusesType>(name); }
};

struct ItemBonuses {
  using Var = ItemBonus;
  RECORD(ItemBonuses);
  FIELD(count, int32_t) = 0;             // sent by the server; AddBonus() doesn't change it
  FIELD(vars, List<ItemBonus>);

  void AddBonus(const Text& name, double value);
  void SetRandom();                      // replaces the name of each bonus by "random"
};

// A gadget, a piece of equipment or a jewel. It can belong to the player, or be part of an offer or an award.
// Offers also use this record for an upgrade of the hero's damage or health.
struct ItemData {
  using Bonuses = ItemBonuses;
  RECORD(ItemData);
  FIELD(id, Text);
  FIELD(upg_item_id, Text);              // in an offer: the id of the player's item that it upgrades
  FIELD(type_, Text);                    // equipment: an EquipmentType name; jewelry: a JewelryType name
  FIELD(keyword, Text);                  // the name of the item in the configuration
  FIELD(level, int32_t) = 0;
  FIELD(rarity, Text);                   // a RarityType name
  FIELD(health, uint64_t) = 0;
  FIELD(bonuses, ItemBonuses);
  FIELD(is_new, bool) = false;           // the player hasn't seen the item yet
  FIELD(is_wearing, bool) = false;
  FIELD(slot, Text);                     // gadgets: a FigureType name; jewelry: a JewelrySlotType name
  FIELD(damage, uint64_t) = 0;
  FIELD(old_damage, uint64_t) = 0;       // for damage and health levels: before the upgrade
  FIELD(old_health, uint64_t) = 0;       // see old_damage
  FIELD(sell_type, Text);                // the ResourceType name of what the player gets for selling the item
  FIELD(sell_amount, uint64_t) = 0;
  FIELD(add_prcnt, int32_t) = 0;         // not read
  FIELD(what, Text);                     // the AwardType name of the item's kind: "gadget", "equipment" or "jewelry"

  // The fields below are only sent after an upgrade of the hero. `damage` and `health` are then his values after
  // this upgrade.
  FIELD(damage_level, Text);
  FIELD(health_level, Text);
  FIELD(damage_upgraded, uint64_t) = 0;  // what `damage` will be after the next upgrade
  FIELD(health_upgraded, uint64_t) = 0;  // what `health` will be after the next upgrade
  FIELD(damage_up_coins, uint64_t) = 0;  // the price of the next upgrade of `damage`
  FIELD(health_up_coins, uint64_t) = 0;  // the price of the next upgrade of `health`
  FIELD(new_level, uint64_t) = 0;

  ::AwardType AwardType = ::AwardType::none;     // the kind of the item; set by the Init functions

  ::FigureType FigureType() const { return enumOf(slot, ::FigureType::none); }
  ::EquipmentType EquipmentType() const { return enumOf(type_, ::EquipmentType::none); }
  ::JewelryType JewelryType() const { return enumOf(type_, ::JewelryType::none); }
  ::JewelrySlotType JewelrySlotType() const { return enumOf(slot, ::JewelrySlotType::none); }
  ::RarityType RarityType() const { return enumOf(rarity, ::RarityType::none); }
  ::AwardType WhatAwardType() const { return enumOf(what, ::AwardType::none); }
  ::ResourceType ResourceSellType() const { return enumOf(sell_type, ::ResourceType::none); }

  // These functions set AwardType. If you know the kind of the item, call one of the first three.
  void InitGadget();
  void InitEquipment();
  void InitJewelry();
  void Init();                           // finds the kind by the fields that are filled in
  void InitWhatAward();                  // finds the kind by `what`
};

// Awards that upgrade the player's main base: it then produces more coins, or can store more of them.
struct MainbaseMineUpg {
  RECORD(MainbaseMineUpg);
  FIELD(level, int32_t) = 0;
  FIELD(am_sec_next, double) = 0;        // coins per second after the upgrade
};
struct MainbaseCapacityUpg {
  RECORD(MainbaseCapacityUpg);
  FIELD(level, int32_t) = 0;
  FIELD(capacity_next, uint64_t) = 0;
};

// Anything that the player receives. An award is created from the server's answer, or by one of the constructors:
//
//   auto coins = make<AwardItem>(AwardType::coins, 500);
//   auto hammers = make<AwardItem>(AwardType::booster, "hammer", 3);
struct AwardItem {
  RECORD(AwardItem);
  FIELD(type_, Text);                    // a name of AwardType, ExtAwardType, ResourceType or TowerType
  FIELD(value, Text);                    // an amount, the name of a skin, or a BonusesType name
  FIELD(keyword, Text);                  // which chest, booster or collection it is
  FIELD(level, int32_t) = 0;
  FIELD(data, Ptr<ItemData>);            // the item that the player receives
  FIELD(item, Ptr<ItemData>);            // another name for `data`; Init() copies it there if it has an id
  FIELD(data_arr, Text);                 // several items as JSON text
  FIELD(data_collection, Text);          // a jewel of a collection, as the JSON text of a JsonPackData
  // Each of these fields is only set for the AwardType of the same name.
  FIELD(mainbase_mine_upg, Ptr<MainbaseMineUpg>);
  FIELD(mainbase_capacity_upg, Ptr<MainbaseCapacityUpg>);

  // Init() sets the fields below.
  ::AwardType AwardType = ::AwardType::none;
  ::ResourceType ResourceType = ::ResourceType::none;    // the resource that the award adds to, if any
  ::ChestType ChestType = ::ChestType::none;
  List<Ptr<ItemData>> ItemDatas;                         // the items of `data_arr` and `data_collection`
  Ptr<AwardItem> CollectionAward;                        // the award for a collection that is now complete

  // The code that receives the award sets the fields below.
  int64_t RubyPrice = 0;                 // what the player paid for it
  bool IsHowSubResource = false;         // the player's state contains it already, so MainPack::SetAwards skips it
  bool IsCompleteProgress = false;       // a tower stone that has brought its amplifier to the next level

  // These fields tell what the player had before he received the award, so that its screen can show the progress.
  std::optional<uint64_t> AmountBefore;    // the amount of the same resource
  int32_t LevelBefore = 0;                 // the level of the gloves or the artifact that the parts belong to
  std::optional<List<Text>> PiecesBefore;  // the pieces of the same jewelry collection; only for a piece that is new

  AwardItem() = default;
  // The constructors below also call Init().
  explicit AwardItem(::AwardType type);
  AwardItem(::AwardType type, uint64_t count);
  AwardItem(::AwardType type, const Text& keyword, uint64_t count);
  AwardItem(::AwardType type, ::BonusesType bonus);
  AwardItem(::AwardType type, Ptr<ItemData> item);
  AwardItem(::ResourceType type, const Text& keyword, uint64_t count);

  // Finds the types and the items of the award in the fields that the server has sent. Call this only once for
  // each award: a second call would add the items to ItemDatas again.
  void Init();
  // Makes this the award for a complete jewelry collection. `collection` is the keyword of the collection.
  void InitCollection(const Text& collection);

  uint64_t Value() const;  // the amount, or 1 if `value` is no number
  void SetValue(uint64_t amount);
  Text SkinType() const { return value.empty() ? "male" : value; }
  ::BonusesType BonusesType() const { return enumOf(value, ::BonusesType::none); }
  ::TowerType TowerType() const { return enumOf(type_, ::TowerType::none); }
  ::BoosterType BoosterType() const { return enumOf(keyword, ::BoosterType::none); }

  // Reads an award from a configuration file: "coins:500", "equipment:rare", "gadget". Returns null if the text
  // doesn't begin with an AwardType name.
  static Ptr<AwardItem> GetFromConfigString(const Text& text);

  // Unpacks awards. The server packs several jewels, and the award for completing a collection, into a single
  // award. In the returned list, each of them is an award of its own.
  static List<Ptr<AwardItem>> Unpacked(const List<Ptr<AwardItem>>& awards);

 private:
  // The steps of Init().
  void ReadJewels();
  void FindTypes();
  void HideEmptyJewelryAward();
  void InitItem();
};

// What the JSON text in AwardItem::data_arr, AwardItem::data_collection or JsonDatum::data can contain. Each text
// fills only some of the fields.
struct JsonPackData {
  RECORD(JsonPackData);
  FIELD(awards, List<Ptr<AwardItem>>);
  FIELD(item, Ptr<ItemData>);
  FIELD(items, List<Ptr<ItemData>>);
  FIELD(keyword, Text);  // the collection
  FIELD(key, Text);
  FIELD(award, Ptr<AwardItem>);  // the award for the complete collection; null while the collection is incomplete
};

// One thing that the player has bought or claimed. Call Init() after the answer has been read, and then
// GetAwards(). Only chests and random items have awards; the other kinds return an empty list.
struct JsonDatum {
  using PackData = JsonPackData;
  RECORD(JsonDatum);
  FIELD(key, Text);  // an AwardType name, or a BoosterType name
  FIELD(value, Text);  // for boosters: a BoosterType name
  FIELD(data, Text);  // awards or an item as JSON text

  void Init();
  List<Ptr<AwardItem>> GetAwards() const;

  ::AwardType AwardType() const { return enumOf(key, ::AwardType::none); }
  ::BoosterType BoosterType() const { return enumOfNameOrNumber(value, enumOf(key, ::BoosterType::none)); }

  // Read the JSON texts in AwardItem::data_arr and AwardItem::data_collection. Return an empty list or null if the
  // text can't be read.
  static List<Ptr<ItemData>> DataArrToItems(const Text& json);
  static Ptr<JsonPackData> DataCollectionToItems(const Text& json);

 private:
  // Fill `_pack` from `data`.
  void ReadChest();
  void ReadRandomItem();

  Ptr<JsonPackData> _pack;               // what `data` contains; null before Init(), or if there are no awards
};
