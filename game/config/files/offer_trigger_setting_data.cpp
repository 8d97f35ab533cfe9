#include "game/config/files/offer_trigger_setting_data.h"

#include "engine/core/log.h"
#include "game/core/find.h"
#include "game/core/item_data.h"
#include "game/core/string_extensions.h"

DESCRIBE(OfferInfo);
DESCRIBE(OfferTriggerSettingData);

using namespace OfferGoods;

namespace {
template <class T>
T EnumAt(const List<Text>& fields, int index) {
  return enumOfNameOrNumber<T>(ListExtensions::GetByIndex(fields, index));
}

template <class T>
Ptr<T> MakeInfo(ResourceType resource) {
  auto info = make<T>();
  info->ResourceType = resource;
  return info;
}

// Creates goods with one number: InfoWith(&PremiumInfo::Count, 7) are 7 days of premium time.
template <class T, class Number>
Ptr<T> InfoWith(Number T::* field, Number number, ResourceType resource = ResourceType::none) {
  auto info = MakeInfo<T>(resource);
  (*info).*field = number;
  return info;
}

// Reads "chest:premium", or "chest:premium:2" for two chests.
Ptr<Info> ReadChest(const List<Text>& fields) {
  auto info = make<ChestInfo>();
  info->ChestType = EnumAt<ChestType>(fields, 1);
  if (fields.size() > 2) info->Count = ListExtensions::GetUlongByInidex(fields, 2);
  return info;
}

// Reads the type of the tokens from "gadget_tokens:15". The server sends the amount later, with the player's offer.
// An entry without an amount is incomplete, and its tokens get no type.
Ptr<Info> ReadTokens(const List<Text>& fields) {
  bool isComplete = fields.size() > 1;
  return MakeInfo<TokenInfo>(isComplete ? enumOf<ResourceType>(fields[0]) : ResourceType::none);
}

// Reads "booster:hammer:3".
Ptr<Info> ReadBooster(const List<Text>& fields) {
  auto info = make<BoosterInfo>();
  info->Booster = EnumAt<BoosterType>(fields, 1);
  info->BoosterCount = ListExtensions::GetIntByInidex(fields, 2);
  return info;
}

// Reads the goods of one offer from texts. Create a new reader for each offer, because it counts the goods to set
// their `index`: gadgets and equipment together, and skins separately.
class GoodsReader {
 public:
  // Reads a text such as "chest:premium:2". Returns null if the type of goods is unknown.
  Ptr<Info> Read(const Text& text) {
    auto fields = StringExtensions::ToStrings(text, ':');
    auto type = ListExtensions::GetEnumByInidex<AwardType>(fields, 0);
    auto info = ReadFields(type, fields);
    if (info) info->awardType = type;
    return info;
  }

 private:
  Ptr<Info> ReadFields(AwardType type, const List<Text>& fields) {
    // Most goods have one number: "ruby:100". Some structs store it as uint64_t, others as int.
    uint64_t amount = ListExtensions::GetUlongByInidex(fields, 1);
    int number = ListExtensions::GetIntByInidex(fields, 1);

    switch (type) {
      case AwardType::chest: return ReadChest(fields);
      case AwardType::coins: return MakeInfo<CoinsInfo>(ResourceType::coins);
      case AwardType::ruby: return InfoWith(&RubyInfo::RubyCount, amount, ResourceType::ruby);
      case AwardType::gadget:
      case AwardType::equipment: return ReadItem(fields);
      case AwardType::gadget_tokens:
      case AwardType::equipment_tokens:
      case AwardType::gadget_tokens_gold:
      case AwardType::equipment_tokens_gold: return ReadTokens(fields);
      case AwardType::booster: return ReadBooster(fields);
      case AwardType::premium: return InfoWith(&PremiumInfo::Count, amount);
      case AwardType::talent_pts: return InfoWith(&TalentInfo::Count, amount, ResourceType::talents);
      case AwardType::damage_level:
      case AwardType::health_level: return InfoWith(&UpgradeInfo::LevelCount, number);
      case AwardType::empower_gadget:
      case AwardType::empower_equipment: return InfoWith(&EmpowerInfo::Percent, number);
      case AwardType::mainbase_mine_upg:
      case AwardType::mainbase_capacity_upg: return InfoWith(&MapBaseInfo::Level, number);
      case AwardType::skin: return ReadSkin(fields);
      case AwardType::artifact: return InfoWith(&ArtifactInfo::id, number);
      case AwardType::free_spins: return InfoWith(&SpinInfo::SpinCount, amount, ResourceType::free_spins);
      case AwardType::airstrikes: return InfoWith(&AirstrikesInfo::Count, amount);
      default: return nullptr;
    }
  }

  // Reads the rarity of a gadget or a piece of equipment: "gadget:rare".
  Ptr<Info> ReadItem(const List<Text>& fields) {
    auto info = make<ItemInfo>();
    info->RarityType = EnumAt<RarityType>(fields, 1);
    info->index = _itemCount;
    ++_itemCount;
    return info;
  }

  // Reads "skin:diver".
  Ptr<Info> ReadSkin(const List<Text>& fields) {
    auto info = make<SkinInfo>();
    info->Skin = ListExtensions::GetByIndex(fields, 1);
    info->index = _skinCount;
    ++_skinCount;
    return info;
  }

  int _itemCount = 0;      // gadgets and equipment read so far
  int _skinCount = 0;
};

// Returns 140 for "140%", and 0 for a text without digits.
int NumberIn(const Text& text) {
  Text digits;
  for (char letter : text) {
    if (letter >= '0' && letter <= '9') digits += letter;
  }
  return StringExtensions::ToInt(digits);
}

// Reads the text on the offer's badge. "140%" means that the price buys 140 coins here, and usually only 100.
void ReadProfit(const Text& text, GoodsData& goods) {
  goods.Profit = text;

  constexpr float usualAmount = 100;
  int offeredAmount = NumberIn(text);
  if (offeredAmount > 0) goods.PercentProfit = usualAmount / static_cast<float>(offeredAmount);
}
}  // namespace

Ptr<Info> GoodsData::GetInfoByType(AwardType type) const { return FindFirst(infos, &Info::awardType, type); }

void OfferInfo::Init() {
  _goodsData = {};
  ReadShortList();
  ReadGoods();
  ReadBadge();
}

// Reads the text and the kind of the offer's badge, each from a list separated by ";". The last entry counts. A
// text with a number, such as "150%", also sets the profit.
void OfferInfo::ReadBadge() {
  for (const auto& text : StringExtensions::ToStrings(bestval_val, ';')) ReadProfit(text, _goodsData);
  for (const auto& kind : StringExtensions::ToStrings(bestval_key, ';')) _goodsData.SetProfitType(kind);
}

// Reads all goods: "coins,ruby:100;chest:premium:2". The text separates goods by "," or ";", without a difference.
// The reader numbers the gadgets and skins of the offer: 0, 1, 2 and so on. So all goods need the same reader.
void OfferInfo::ReadGoods() {
  GoodsReader reader;
  for (const auto& group : StringExtensions::ToStrings(goods, ';')) {
    for (const auto& text : StringExtensions::ToStrings(group, ',')) {
      auto info = reader.Read(text);
      if (info) _goodsData.infos.push_back(info);
    }
  }
}

// Reads the short list of goods: "coins,ruby:100". The list always has at least one entry. If the text is empty,
// this entry has no type, and the shop doesn't show it.
void OfferInfo::ReadShortList() {
  auto entries = StringExtensions::ToStrings(goods_mini, ',');
  if (entries.empty()) entries.push_back("");

  goodsMinies.clear();
  for (const auto& entry : entries) goodsMinies.push_back(make<GoodsMiniData>(entry));
}

// Adds an entry for each gadget or piece of equipment in the player's offer. The entry doesn't contain the item
// itself, but its index in `items`.
void OfferInfo::AddItemToInfo(const List<Ptr<ItemData>>& items) {
  for (size_t i = 0; i < items.size(); ++i) {
    auto info = make<ItemInfo>();
    info->awardType = items[i]->WhatAwardType();
    info->RarityType = items[i]->RarityType();
    info->index = static_cast<int>(i);
    _goodsData.infos.push_back(info);
  }
}

void OfferInfo::SetGoodsMiniEvent(const Text& text) {
  for (const auto& entry : StringExtensions::ToStrings(text, ',')) {
    auto fields = StringExtensions::ToStrings(entry, ':');
    auto type = ListExtensions::GetEnumByInidex<AwardType>(fields, 0);
    bool isShown =
        type == AwardType::coins || type == AwardType::ruby || type == AwardType::stars || type == AwardType::skin;
    if (isShown) goodsMinies.push_back(make<GoodsMiniData>(entry));
  }
}

void OfferTriggerSettingData::OnLoaded() {
  _itemsById.clear();
  for (const auto& offer : items) {
    if (!offer) continue;

    offer->Init();
    bool isNewId = _itemsById.emplace(offer->id, offer).second;
    if (!isNewId) logError("Double offer key " + std::to_string(offer->id));
  }
}

Ptr<OfferInfo> OfferTriggerSettingData::GetById(int id) const {
  auto found = _itemsById.find(id);
  return found == _itemsById.end() ? nullptr : found->second;
}
