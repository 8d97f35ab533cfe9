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

// Reads the goods of one offer from texts. Create a new reader for each offer: it gives the gadgets and equipment
// of the offer the numbers 0, 1, 2 and so on (`index`), and the skins, too.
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
    auto amountAt = [&](int index) { return ListExtensions::GetUlongByInidex(fields, index); };
    auto numberAt = [&](int index) { return ListExtensions::GetIntByInidex(fields, index); };

    switch (type) {
      case AwardType::chest: {
        auto info = make<ChestInfo>();
        info->ChestType = EnumAt<ChestType>(fields, 1);
        if (fields.size() > 2) info->Count = amountAt(2);
        return info;
      }
      case AwardType::coins: return MakeInfo<CoinsInfo>(ResourceType::coins);
      case AwardType::ruby: {
        auto info = MakeInfo<RubyInfo>(ResourceType::ruby);
        info->RubyCount = amountAt(1);
        return info;
      }
      case AwardType::gadget:
      case AwardType::equipment: {
        auto info = make<ItemInfo>();
        info->RarityType = EnumAt<RarityType>(fields, 1);
        info->index = _itemCount;
        ++_itemCount;
        return info;
      }
      case AwardType::gadget_tokens:
      case AwardType::equipment_tokens:
      case AwardType::gadget_tokens_gold:
      case AwardType::equipment_tokens_gold: {
        bool hasAmount = fields.size() > 1;
        return MakeInfo<TokenInfo>(hasAmount ? enumOf<ResourceType>(fields[0]) : ResourceType::none);
      }
      case AwardType::booster: {
        auto info = make<BoosterInfo>();
        info->Booster = EnumAt<BoosterType>(fields, 1);
        info->BoosterCount = numberAt(2);
        return info;
      }
      case AwardType::premium: {
        auto info = make<PremiumInfo>();
        info->Count = amountAt(1);
        return info;
      }
      case AwardType::talent_pts: {
        auto info = MakeInfo<TalentInfo>(ResourceType::talents);
        info->Count = amountAt(1);
        return info;
      }
      case AwardType::damage_level:
      case AwardType::health_level: {
        auto info = make<UpgradeInfo>();
        info->LevelCount = numberAt(1);
        return info;
      }
      case AwardType::empower_gadget:
      case AwardType::empower_equipment: {
        auto info = make<EmpowerInfo>();
        info->Percent = numberAt(1);
        return info;
      }
      case AwardType::mainbase_mine_upg:
      case AwardType::mainbase_capacity_upg: {
        auto info = make<MapBaseInfo>();
        info->Level = numberAt(1);
        return info;
      }
      case AwardType::skin: {
        auto info = make<SkinInfo>();
        info->Skin = ListExtensions::GetByIndex(fields, 1);
        info->index = _skinCount;
        ++_skinCount;
        return info;
      }
      case AwardType::artifact: {
        auto info = make<ArtifactInfo>();
        info->id = numberAt(1);
        return info;
      }
      case AwardType::free_spins: {
        auto info = MakeInfo<SpinInfo>(ResourceType::free_spins);
        info->SpinCount = amountAt(1);
        return info;
      }
      case AwardType::airstrikes: {
        auto info = make<AirstrikesInfo>();
        info->Count = amountAt(1);
        return info;
      }
      default: return nullptr;
    }
  }

  int _itemCount = 0;      // gadgets and equipment read so far
  int _skinCount = 0;
};

// Reads the text on the offer's badge. "140%" means that the player gets 140 coins where the price usually buys
// 100. PercentProfit is then 100 / 140, so that the shop can compute the usual amount from the offered one.
void ReadProfit(const Text& text, GoodsData& goods) {
  goods.Profit = text;

  Text digits;
  for (char letter : text) {
    if (letter >= '0' && letter <= '9') digits += letter;
  }
  int percent = StringExtensions::ToInt(digits);
  if (percent > 0) goods.PercentProfit = 100.0f / static_cast<float>(percent);
}
}  // namespace

Ptr<Info> GoodsData::GetInfoByType(AwardType type) const { return FindFirst(infos, &Info::awardType, type); }

// Reads the goods, the short list of goods and the badge from the texts of the file.
void OfferInfo::Init() {
  ReadShortList();

  _goodsData = {};
  GoodsReader reader;
  for (const auto& group : StringExtensions::ToStrings(goods, ';')) {
    for (const auto& text : StringExtensions::ToStrings(group, ',')) {
      auto info = reader.Read(text);
      if (info) _goodsData.infos.push_back(info);
    }
  }

  // Both texts may have several parts, separated by ";". The last part is the one that is used.
  for (const auto& value : StringExtensions::ToStrings(bestval_val, ';')) ReadProfit(value, _goodsData);
  for (const auto& key : StringExtensions::ToStrings(bestval_key, ';')) _goodsData.SetProfitType(key);
}

// Reads the short list of goods: "coins,ruby:100". An empty text is read as one entry without a type, for which
// the shop shows nothing.
void OfferInfo::ReadShortList() {
  auto entries = StringExtensions::ToStrings(goods_mini, ',');
  if (entries.empty()) entries.push_back("");

  goodsMinies.clear();
  for (const auto& entry : entries) goodsMinies.push_back(make<GoodsMiniData>(entry));
}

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
  _items.clear();
  for (const auto& offer : items) {
    if (!offer) continue;

    offer->Init();
    bool isNewId = _items.emplace(offer->id, offer).second;
    if (!isNewId) logError("Double offer key " + std::to_string(offer->id));
  }
}

Ptr<OfferInfo> OfferTriggerSettingData::GetById(int id) const {
  auto found = _items.find(id);
  return found == _items.end() ? nullptr : found->second;
}
