#include "game/core/item_data.h"

#include "engine/core/json.h"
#include "game/core/string_extensions.h"

DESCRIBE(ItemBonus);
DESCRIBE(ItemBonuses);
DESCRIBE(ItemData);
DESCRIBE(MainbaseMineUpg);
DESCRIBE(MainbaseCapacityUpg);
DESCRIBE(AwardItem);
DESCRIBE(JsonPackData);
DESCRIBE(JsonDatum);

using namespace StringExtensions;
using namespace ListExtensions;

namespace {
// Returns the name of the item's AwardType, such as "gadget". Returns an empty text if it has none.
Text KindOf(const ItemData& item) {
  if (item.FigureType() != FigureType::none) return "gadget";
  if (item.EquipmentType() != EquipmentType::none) return "equipment";
  if (item.JewelryType() != JewelryType::none) return "jewelry";
  return "";
}

// Returns the item that stands for a random gadget or piece of equipment of this rarity.
Ptr<ItemData> RandomItem(AwardType type, RarityType rarity) {
  auto item = make<ItemData>();
  item->rarity = nameOf(rarity);
  if (type == AwardType::gadget) item->InitGadget();
  else item->InitEquipment();
  return item;
}

// Returns the award that the server calls `name`. The server has several names for some awards: "arena_tickets"
// is the same as "tickets". Other names also contain the rarity of the item: "gadget_rare" is a gadget.
AwardType AwardTypeNamed(const Text& name) {
  auto type = Enums::FixAwardType(enumOf(name, AwardType::none));
  if (type != AwardType::none) return type;

  return Enums::FixExtAwardTType(enumOf(name, ExtAwardType::none));
}
}  // namespace

void ItemBonuses::AddBonus(const Text& name, double value) {
  auto& bonus = vars.emplace_back();
  bonus.name = name;
  bonus.value = value;
}

void ItemBonuses::SetRandom() {
  for (auto& bonus : vars) bonus.name = "random";
}

void ItemData::InitGadget() {
  AwardType = ::AwardType::gadget;
  what = "gadget";
}
void ItemData::InitEquipment() {
  AwardType = ::AwardType::equipment;
  what = "equipment";
}
void ItemData::InitJewelry() {
  AwardType = ::AwardType::jewelry;
  what = "jewelry";
}

// Finds the kind of the item by the fields that are filled in.
void ItemData::Init() {
  if (FigureType() != ::FigureType::none) InitGadget();
  else if (EquipmentType() != ::EquipmentType::none) InitEquipment();

  // If one of these fields is set, the record isn't an item, but an upgrade of the hero's damage or health.
  if (damage_upgraded) AwardType = ::AwardType::damage_level;
  else if (health_upgraded) AwardType = ::AwardType::health_level;
}

void ItemData::InitWhatAward() {
  if (WhatAwardType() == ::AwardType::gadget) InitGadget();
  else if (WhatAwardType() == ::AwardType::equipment) InitEquipment();
}

AwardItem::AwardItem(::AwardType type) : type_(nameOf(type)) { Init(); }
AwardItem::AwardItem(::AwardType type, uint64_t count) : type_(nameOf(type)), value(std::to_string(count)) { Init(); }
AwardItem::AwardItem(::AwardType type, const Text& keyword, uint64_t count)
    : type_(nameOf(type)), value(std::to_string(count)), keyword(keyword) {
  Init();
}
AwardItem::AwardItem(::AwardType type, ::BonusesType bonus) : type_(nameOf(type)), value(nameOf(bonus)) { Init(); }
AwardItem::AwardItem(::AwardType type, Ptr<ItemData> item) : type_(nameOf(type)), data(std::move(item)) { Init(); }
AwardItem::AwardItem(::ResourceType type, const Text& keyword, uint64_t count)
    : type_(nameOf(type)), value(std::to_string(count)), keyword(keyword) {
  Init();
}

void AwardItem::Init() {
  ReadJewels();

  // The server sends the item that the player receives either as `data` or as `item`.
  bool hasItem = item && !item->id.empty();
  if (hasItem) data = item;

  FindTypes();
  HideEmptyJewelryAward();  // uses the jewels and the type that were found above
  if (data) InitItem();
}

// Reads the jewels that this award contains. The server sends them as JSON text: single jewels in `data_arr`, and
// those of a collection in `data_collection`.
void AwardItem::ReadJewels() {
  for (const auto& jewel : JsonDatum::DataArrToItems(data_arr)) ItemDatas.push_back(jewel);

  auto collection = JsonDatum::DataCollectionToItems(data_collection);
  if (!collection) return;
  for (const auto& jewel : collection->items) ItemDatas.push_back(jewel);

  bool isCollectionComplete = collection->award != nullptr;
  if (!isCollectionComplete) return;
  CollectionAward = collection->award;
  CollectionAward->InitCollection(collection->keyword);
}

// Sets AwardType and ResourceType from `type_`, and ChestType from `keyword`.
void AwardItem::FindTypes() {
  if (data && type_.empty()) type_ = KindOf(*data);

  AwardType = AwardTypeNamed(type_);
  ChestType = enumOf(keyword, ::ChestType::none);

  // For a tower stone, the server sends the stone's name as the type, for example "red_stone". All tower stones
  // have the AwardType `amp_resource`.
  bool isTowerStone = TowerType() != ::TowerType::none;
  if (isTowerStone) AwardType = ::AwardType::amp_resource;

  // Most awards have the name of their resource. Only `stars` and `talent_pts` have another one.
  if (AwardType == ::AwardType::stars) ResourceType = ::ResourceType::star;
  else if (AwardType == ::AwardType::talent_pts) ResourceType = ::ResourceType::talents;
  else ResourceType = Enums::AwardToResource(AwardType);
}

// The server can send an award of the type `jewelry` that contains no jewel. There is nothing to show then, so this
// clears the type of the award.
void AwardItem::HideEmptyJewelryAward() {
  bool isJewelry = AwardType == ::AwardType::jewelry;
  bool hasJewel = data || !ItemDatas.empty();
  if (!isJewelry || hasJewel) return;

  type_.clear();
  AwardType = ::AwardType::none;
}

// Sets the kind of the item in `data`, and marks the item as new.
void AwardItem::InitItem() {
  switch (AwardType) {
    case ::AwardType::gadget: data->InitGadget(); break;
    case ::AwardType::equipment: data->InitEquipment(); break;
    case ::AwardType::jewelry: data->InitJewelry(); break;
    default: return;
  }
  data->is_new = true;
}

// Makes this the award for a complete jewelry collection.
void AwardItem::InitCollection(const Text& collection) {
  keyword = collection;
  auto kind = enumOf(type_, ::AwardType::none);
  if (kind == ::AwardType::banner) AwardType = ::AwardType::collection_banner;
  if (kind == ::AwardType::gloves) AwardType = ::AwardType::collection_gloves;
}

// Returns the amount. An award without an amount, such as a skin, counts as one.
uint64_t AwardItem::Value() const { return ToUlong(value, /*def=*/1); }
void AwardItem::SetValue(uint64_t amount) { value = std::to_string(amount); }

// Reads a text such as "coins:500" (a type and an amount) or "equipment:rare" (a kind of item and its rarity).
Ptr<AwardItem> AwardItem::GetFromConfigString(const Text& text) {
  auto parts = ToStrings(text, ':');
  auto typeInText = GetEnumByInidex(parts, 0, ::AwardType::none);
  auto type = Enums::FixAwardType(typeInText);  // some awards have several names: "arena_tickets" means `tickets`
  if (type == ::AwardType::none) return nullptr;

  bool isItem = type == ::AwardType::gadget || type == ::AwardType::equipment;
  if (!isItem) {
    uint64_t amount = GetUlongByInidex(parts, 1);
    return make<AwardItem>(type, amount);
  }

  // The player gets a random item of this rarity. The award has a type such as `gadget_random_rare`, and an
  // ItemData that says nothing but the rarity.
  auto rarity = GetEnumByInidex(parts, 1, RarityType::none);
  auto randomType = Enums::GetExtRandomType(type, rarity);
  return make<AwardItem>(randomType, RandomItem(type, rarity));
}

// Replaces each award that contains jewels by one award for each jewel. If the jewels complete a collection, the
// award for the collection follows them.
List<Ptr<AwardItem>> AwardItem::Unpacked(const List<Ptr<AwardItem>>& awards) {
  List<Ptr<AwardItem>> unpacked;
  for (const auto& award : awards) {
    bool hasJewels = !award->ItemDatas.empty();
    if (!hasJewels) unpacked.push_back(award);
    for (const auto& jewel : award->ItemDatas) unpacked.push_back(make<AwardItem>(::AwardType::jewelry, jewel));
    if (award->CollectionAward) unpacked.push_back(award->CollectionAward);
  }
  return unpacked;
}

// Reads what the player has found in a chest, or which random item he has got. Other goods have no contents.
void JsonDatum::Init() {
  if (data.empty()) return;

  switch (AwardType()) {
    case ::AwardType::chest: return ReadChest();
    case ::AwardType::gadget_random:
    case ::AwardType::equipment_random: return ReadRandomItem();
    default: return;
  }
}

// Reads the awards that were in the chest. `data` is a JSON list of them.
void JsonDatum::ReadChest() {
  _pack = readAnswer<JsonPackData>("{\"awards\":" + data + "}");
  if (!_pack) return;

  for (const auto& award : _pack->awards) award->Init();
}

// Reads the random item that the player has got, and makes it an award. `data` is this item as JSON text.
void JsonDatum::ReadRandomItem() {
  _pack = readAnswer<JsonPackData>("{\"item\":" + data + "}");
  if (!_pack || !_pack->item) return;

  const auto& item = _pack->item;
  item->Init();
  _pack->awards.push_back(make<AwardItem>(item->AwardType, item));
}

List<Ptr<AwardItem>> JsonDatum::GetAwards() const { return _pack ? _pack->awards : List<Ptr<AwardItem>>(); }

List<Ptr<ItemData>> JsonDatum::DataArrToItems(const Text& json) {
  if (json.empty()) return {};
  auto pack = readAnswer<JsonPackData>("{\"items\":" + json + "}");
  return pack ? pack->items : List<Ptr<ItemData>>();
}

Ptr<JsonPackData> JsonDatum::DataCollectionToItems(const Text& json) {
  return json.empty() ? nullptr : readAnswer<JsonPackData>(json);
}
