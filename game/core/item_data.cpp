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

void ItemBonuses::AddBonus(const Text& name, double value) {
  vars.emplace_back();
  vars.back().name = name;
  vars.back().value = value;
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

void ItemData::Init() {
  if (FigureType() != ::FigureType::none) InitGadget();
  else if (EquipmentType() != ::EquipmentType::none) InitEquipment();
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

namespace {
Text KindOf(const ItemData& item) {
  if (item.FigureType() != FigureType::none) return "gadget";
  if (item.EquipmentType() != EquipmentType::none) return "equipment";
  if (item.JewelryType() != JewelryType::none) return "jewelry";
  return "";
}
}  // namespace

void AwardItem::Init() {
  auto add = [this](const List<Ptr<ItemData>>& items) {
    ItemDatas.insert(ItemDatas.end(), items.begin(), items.end());
  };
  add(JsonDatum::DataArrToItems(data_arr));
  if (auto piece = JsonDatum::DataCollectionToItems(data_collection)) {
    add(piece->items);
    if (piece->award) {
      CollectionAward = piece->award;
      CollectionAward->InitCollection(piece->keyword);
    }
  }
  if (item && !item->id.empty()) data = item;
  if (data && type_.empty()) type_ = KindOf(*data);

  AwardType = Enums::FixAwardType(enumOf(type_, ::AwardType::none));
  if (AwardType == ::AwardType::none) AwardType = Enums::FixExtAwardTType(enumOf(type_, ExtAwardType::none));
  ResourceType = Enums::AwardToResource(AwardType);
  ChestType = enumOf(keyword, ::ChestType::none);

  switch (AwardType) {
    case ::AwardType::gadget:
      if (data) data->InitGadget(), data->is_new = true;
      break;
    case ::AwardType::equipment:
      if (data) data->InitEquipment(), data->is_new = true;
      break;
    case ::AwardType::jewelry:
      if (data) {
        data->InitJewelry();
        data->is_new = true;
      } else if (ItemDatas.empty()) {
        type_.clear();
        AwardType = ::AwardType::none;
      }
      break;
    case ::AwardType::stars: ResourceType = ::ResourceType::star; break;
    case ::AwardType::talent_pts: ResourceType = ::ResourceType::talents; break;
    default: break;
  }
  if (TowerType() != ::TowerType::none) AwardType = ::AwardType::amp_resource;
}

void AwardItem::InitCollection(const Text& collection) {
  keyword = collection;
  auto kind = enumOf(type_, ::AwardType::none);
  if (kind == ::AwardType::banner) AwardType = ::AwardType::collection_banner;
  if (kind == ::AwardType::gloves) AwardType = ::AwardType::collection_gloves;
}

uint64_t AwardItem::Value() const { return ToUlong(value, 1); }
void AwardItem::SetValue(uint64_t amount) { value = std::to_string(amount); }

Ptr<AwardItem> AwardItem::GetFromConfigString(const Text& text) {
  auto parts = ToStrings(text, ':');
  auto kind = Enums::FixAwardType(GetEnumByInidex(parts, 0, ::AwardType::none));
  if (kind == ::AwardType::none) return nullptr;
  if (kind != ::AwardType::gadget && kind != ::AwardType::equipment)
    return make<AwardItem>(kind, GetUlongByInidex(parts, 1));

  auto rarity = GetEnumByInidex(parts, 1, RarityType::none);
  auto item = make<ItemData>();
  item->rarity = nameOf(rarity);
  item->bonuses.SetRandom();
  if (kind == ::AwardType::gadget) item->InitGadget();
  else item->InitEquipment();
  return make<AwardItem>(Enums::GetExtRandomType(kind, rarity), item);
}

List<Ptr<AwardItem>> AwardItem::Unpacked(const List<Ptr<AwardItem>>& awards) {
  List<Ptr<AwardItem>> unpacked;
  for (const auto& award : awards) {
    if (award->ItemDatas.empty()) unpacked.push_back(award);
    for (const auto& jewel : award->ItemDatas) unpacked.push_back(make<AwardItem>(::AwardType::jewelry, jewel));
    if (award->CollectionAward) unpacked.push_back(award->CollectionAward);
  }
  return unpacked;
}

void JsonDatum::Init() {
  if (data.empty()) return;
  if (AwardType() == ::AwardType::chest) {
    _pack = readAnswer<JsonPackData>("{\"awards\":" + data + "}");
    if (_pack)
      for (const auto& award : _pack->awards) award->Init();
  } else if (AwardType() == ::AwardType::gadget_random || AwardType() == ::AwardType::equipment_random) {
    _pack = readAnswer<JsonPackData>("{\"item\":" + data + "}");
    if (!_pack || !_pack->item) return;
    _pack->item->Init();
    auto award = make<AwardItem>(_pack->item->AwardType, _pack->item);
    _pack->awards.push_back(award);
  }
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
