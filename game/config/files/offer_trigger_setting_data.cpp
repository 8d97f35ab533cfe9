#include "game/config/files/offer_trigger_setting_data.h"

#include "engine/core/log.h"
#include "game/core/find.h"
#include "game/core/item_data.h"
#include "game/core/string_extensions.h"

DESCRIBE(OfferInfo);
DESCRIBE(OfferTriggerSettingData);

using namespace OfferGoods;

namespace {
// Reads the goods of one offer; items and skins are numbered through all of them.
struct GoodsReader {
  int items = 0;
  int skins = 0;

  Ptr<Info> read(const Text& text) {
    auto fields = StringExtensions::ToStrings(text, ':');
    auto type = ListExtensions::GetEnumByInidex<AwardType>(fields, 0);
    auto info = read(type, fields);
    if (info) info->awardType = type;
    return info;
  }

 private:
  Ptr<Info> read(AwardType type, const List<Text>& fields) {
    auto amount = [&](int index) { return ListExtensions::GetUlongByInidex(fields, index); };
    auto number = [&](int index) { return ListExtensions::GetIntByInidex(fields, index); };
    auto kind = [&]<class T>(int index, T) { return enumOfNameOrNumber<T>(ListExtensions::GetByIndex(fields, index)); };

    switch (type) {
      case AwardType::chest: {
        auto info = make<ChestInfo>();
        info->ChestType = kind(1, ChestType{});
        if (fields.size() > 2) info->Count = amount(2);
        return info;
      }
      case AwardType::coins: return of<CoinsInfo>(ResourceType::coins);
      case AwardType::ruby: {
        auto info = of<RubyInfo>(ResourceType::ruby);
        info->RubyCount = amount(1);
        return info;
      }
      case AwardType::gadget:
      case AwardType::equipment: {
        auto info = make<ItemInfo>();
        info->RarityType = kind(1, RarityType{});
        info->index = items++;
        return info;
      }
      case AwardType::gadget_tokens:
      case AwardType::equipment_tokens:
      case AwardType::gadget_tokens_gold:
      case AwardType::equipment_tokens_gold:
        return of<TokenInfo>(fields.size() > 1 ? enumOf<ResourceType>(fields[0]) : ResourceType::none);
      case AwardType::booster: {
        auto info = make<BoosterInfo>();
        info->Booster = kind(1, BoosterType{});
        info->BoosterCount = number(2);
        return info;
      }
      case AwardType::premium: {
        auto info = make<PremiumInfo>();
        info->Count = amount(1);
        return info;
      }
      case AwardType::talent_pts: {
        auto info = of<TalentInfo>(ResourceType::talents);
        info->Count = amount(1);
        return info;
      }
      case AwardType::damage_level:
      case AwardType::health_level: {
        auto info = make<UpgradeInfo>();
        info->LevelCount = number(1);
        return info;
      }
      case AwardType::empower_gadget:
      case AwardType::empower_equipment: {
        auto info = make<EmpowerInfo>();
        info->Percent = number(1);
        return info;
      }
      case AwardType::mainbase_mine_upg:
      case AwardType::mainbase_capacity_upg: {
        auto info = make<MapBaseInfo>();
        info->Level = number(1);
        return info;
      }
      case AwardType::skin: {
        auto info = make<SkinInfo>();
        info->Skin = ListExtensions::GetByIndex(fields, 1);
        info->index = skins++;
        return info;
      }
      case AwardType::artifact: {
        auto info = make<ArtifactInfo>();
        info->id = number(1);
        return info;
      }
      case AwardType::free_spins: {
        auto info = of<SpinInfo>(ResourceType::free_spins);
        info->SpinCount = amount(1);
        return info;
      }
      case AwardType::airstrikes: {
        auto info = make<AirstrikesInfo>();
        info->Count = amount(1);
        return info;
      }
      default: return nullptr;
    }
  }

  template <class T>
  static Ptr<T> of(ResourceType resource) {
    auto info = make<T>();
    info->ResourceType = resource;
    return info;
  }
};

// "140%" shows goods that would cost 1.4 times as much: the price is 100 / 140 of them.
void ReadProfit(const Text& text, GoodsData& goods) {
  goods.Profit = text;
  Text digits;
  for (char letter : text)
    if (letter >= '0' && letter <= '9') digits += letter;
  if (int percent = StringExtensions::ToInt(digits); percent > 0)
    goods.PercentProfit = 100.0f / static_cast<float>(percent);
}
}  // namespace

Ptr<Info> GoodsData::GetInfoByType(AwardType type) const { return FindFirst(infos, &Info::awardType, type); }

void OfferInfo::Init() {
  goodsMinies.clear();
  auto pieces = StringExtensions::ToStrings(goods_mini, ',');
  if (pieces.empty()) pieces.push_back("");
  for (const auto& piece : pieces) goodsMinies.push_back(make<GoodsMiniData>(piece));

  _goodsData = {};
  GoodsReader reader;
  for (const auto& set : StringExtensions::ToStrings(goods, ';'))
    for (const auto& item : StringExtensions::ToStrings(set, ','))
      if (auto info = reader.read(item)) _goodsData.infos.push_back(info);
  for (const auto& value : StringExtensions::ToStrings(bestval_val, ';')) ReadProfit(value, _goodsData);
  for (const auto& key : StringExtensions::ToStrings(bestval_key, ';')) _goodsData.SetProfitType(key);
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
  for (const auto& piece : StringExtensions::ToStrings(text, ',')) {
    auto type = ListExtensions::GetEnumByInidex<AwardType>(StringExtensions::ToStrings(piece, ':'), 0);
    if (type == AwardType::coins || type == AwardType::ruby || type == AwardType::stars || type == AwardType::skin)
      goodsMinies.push_back(make<GoodsMiniData>(piece));
  }
}

void OfferTriggerSettingData::OnLoaded() {
  _items.clear();
  for (const auto& offer : items) {
    if (!offer) continue;
    offer->Init();
    if (!_items.emplace(offer->id, offer).second) logError("Double offer key " + std::to_string(offer->id));
  }
}

Ptr<OfferInfo> OfferTriggerSettingData::GetById(int id) const {
  auto found = _items.find(id);
  return found == _items.end() ? nullptr : found->second;
}
