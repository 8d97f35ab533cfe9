// What the player owns, is offered and is given: items and awards.
#pragma once
#include "engine/core/type.h"
#include "game/core/enums.h"

// One bonus line of an item.
struct ItemBonus {
  RECORD(ItemBonus);
  FIELD(name, Text);                       // a BonusesType name
  FIELD(value, double) = 0;

  ::BonusesType BonusesType() const { return enumOfNameOrNumber<::BonusesType>(name); }
};

struct ItemBonuses {
  using Var = ItemBonus;
  RECORD(ItemBonuses);
  FIELD(count, int32_t) = 0;               // as sent; not kept in step with the list
  FIELD(vars, List<ItemBonus>);

  void AddBonus(const Text& name, double value);
  void SetRandom();                        // shows every line as a random bonus
};

// A gadget, a piece of equipment or a jewel: owned, offered or awarded. Hero upgrades in offers use it, too.
struct ItemData {
  using Bonuses = ItemBonuses;
  RECORD(ItemData);
  FIELD(id, Text);
  FIELD(upg_item_id, Text);                // the owned item that an offered one upgrades
  FIELD(type_, Text);                      // equipment: an EquipmentType name; jewelry: a JewelryType name
  FIELD(keyword, Text);
  FIELD(level, int32_t) = 0;
  FIELD(rarity, Text);
  FIELD(health, uint64_t) = 0;
  FIELD(bonuses, ItemBonuses);
  FIELD(is_new, bool) = false;
  FIELD(is_wearing, bool) = false;
  FIELD(slot, Text);                       // gadget: a FigureType name; jewelry: a JewelrySlotType name
  FIELD(damage, uint64_t) = 0;
  FIELD(old_damage, uint64_t) = 0;
  FIELD(old_health, uint64_t) = 0;
  FIELD(sell_type, Text);
  FIELD(sell_amount, uint64_t) = 0;
  FIELD(add_prcnt, int32_t) = 0;
  FIELD(what, Text);                       // the name of the item's AwardType
  FIELD(damage_level, Text);               // from here on: a hero upgrade instead of an item
  FIELD(health_level, Text);
  FIELD(damage_upgraded, uint64_t) = 0;
  FIELD(health_upgraded, uint64_t) = 0;
  FIELD(damage_up_coins, uint64_t) = 0;
  FIELD(health_up_coins, uint64_t) = 0;
  FIELD(new_level, uint64_t) = 0;

  ::AwardType AwardType = ::AwardType::none;   // the kind under which it is shown and applied

  ::FigureType FigureType() const { return enumOf(slot, ::FigureType::none); }
  ::EquipmentType EquipmentType() const { return enumOf(type_, ::EquipmentType::none); }
  ::JewelryType JewelryType() const { return enumOf(type_, ::JewelryType::none); }
  ::JewelrySlotType JewelrySlotType() const { return enumOf(slot, ::JewelrySlotType::none); }
  ::RarityType RarityType() const { return enumOf(rarity, ::RarityType::none); }
  ::AwardType WhatAwardType() const { return enumOf(what, ::AwardType::none); }
  ::ResourceType ResourceSellType() const { return enumOf(sell_type, ::ResourceType::none); }

  void InitGadget();
  void InitEquipment();
  void InitJewelry();
  void Init();                             // finds its kind by its own fields: offers and goods
  void InitWhatAward();                    // finds its kind by `what`
};

// The main base's next upgrades as an award shows them.
struct MainbaseMineUpg {
  RECORD(MainbaseMineUpg);
  FIELD(level, int32_t) = 0;
  FIELD(am_sec_next, double) = 0;          // coins per second after the upgrade
};
struct MainbaseCapacityUpg {
  RECORD(MainbaseCapacityUpg);
  FIELD(level, int32_t) = 0;
  FIELD(capacity_next, uint64_t) = 0;
};

// One thing that the server grants: an amount, a chest, an item, a skin, a bonus, a piece of a collection.
struct AwardItem {
  RECORD(AwardItem);
  FIELD(type_, Text);                      // a name of AwardType, ExtAwardType, ResourceType or TowerType
  FIELD(value, Text);                      // an amount, a skin or the name of a bonus
  FIELD(keyword, Text);                    // which chest, booster or collection
  FIELD(level, int32_t) = 0;
  FIELD(data, Ptr<ItemData>);
  FIELD(item, Ptr<ItemData>);              // takes the place of `data` when it has an id
  FIELD(data_arr, Text);                   // items as JSON text
  FIELD(data_collection, Text);            // a piece of a collection as JSON text
  FIELD(mainbase_mine_upg, Ptr<MainbaseMineUpg>);
  FIELD(mainbase_capacity_upg, Ptr<MainbaseCapacityUpg>);

  ::AwardType AwardType = ::AwardType::none;           // found by Init
  ::ResourceType ResourceType = ::ResourceType::none;  // the resource that it adds to
  ::ChestType ChestType = ::ChestType::none;
  List<Ptr<ItemData>> ItemDatas;
  Ptr<AwardItem> CollectionAward;          // for a completed collection
  int64_t RubyPrice = 0;                   // what the player paid for it
  bool IsHowSubResource = false;           // it is in the player's state; MainPack::SetAwards looks at this
  std::optional<uint64_t> Had;             // what the player had of these pieces before it came
  int32_t HadLevel = 0;                    // the level of what the pieces make, before it came
  std::optional<List<Text>> HadPieces;     // those of its collection, when it is a jewel that this lacked
  bool IsCompleteProgress = false;         // a tower stone that fills the stone's progress

  AwardItem() = default;
  explicit AwardItem(::AwardType type);
  AwardItem(::AwardType type, uint64_t count);
  AwardItem(::AwardType type, const Text& keyword, uint64_t count);
  AwardItem(::AwardType type, ::BonusesType bonus);
  AwardItem(::AwardType type, Ptr<ItemData> item);
  AwardItem(::ResourceType type, const Text& keyword, uint64_t count);

  void Init();                             // prepares what was read or built; once for each award
  void InitCollection(const Text& collection);

  uint64_t Value() const;                  // 1 when no amount is given
  void SetValue(uint64_t amount);
  Text SkinType() const { return value.empty() ? "male" : value; }
  ::BonusesType BonusesType() const { return enumOf(value, ::BonusesType::none); }
  ::TowerType TowerType() const { return enumOf(type_, ::TowerType::none); }
  ::BoosterType BoosterType() const { return enumOf(keyword, ::BoosterType::none); }

  // "coins:500", "equipment:rare", "gadget"; none when the text names no award.
  static Ptr<AwardItem> GetFromConfigString(const Text& text);
  // A piece of a collection comes as a jewel inside its award, with what it completes: as awards of their own.
  static List<Ptr<AwardItem>> Unpacked(const List<Ptr<AwardItem>>& awards);
};

// What the embedded JSON texts of awards and goods hold.
struct JsonPackData {
  RECORD(JsonPackData);
  FIELD(awards, List<Ptr<AwardItem>>);
  FIELD(item, Ptr<ItemData>);
  FIELD(items, List<Ptr<ItemData>>);
  FIELD(keyword, Text);
  FIELD(key, Text);
  FIELD(award, Ptr<AwardItem>);
};

// One of the goods in the answer to a purchase or claim.
struct JsonDatum {
  using PackData = JsonPackData;
  RECORD(JsonDatum);
  FIELD(key, Text);                        // an AwardType name; of a booster also its own
  FIELD(value, Text);                      // boosters: a BoosterType name
  FIELD(data, Text);                       // awards or an item as JSON text

  ::AwardType AwardType() const { return enumOf(key, ::AwardType::none); }
  ::BoosterType BoosterType() const { return enumOfNameOrNumber(value, enumOf(key, ::BoosterType::none)); }
  void Init();
  List<Ptr<AwardItem>> GetAwards() const;

  // Texts that can't be read hold nothing.
  static List<Ptr<ItemData>> DataArrToItems(const Text& json);
  static Ptr<JsonPackData> DataCollectionToItems(const Text& json);

 private:
  Ptr<JsonPackData> _pack;
};
