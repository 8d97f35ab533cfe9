// The configuration file "o_trigger": the offers that the server can announce, with their goods and their look.
#pragma once
#include "game/config/files/goods_mini_data.h"
#include "game/config/setting_data.h"

struct ItemData;

// The kinds of goods that an offer can hold.
namespace OfferGoods {
struct Info {
  AwardType awardType = AwardType::none;
  ::ResourceType ResourceType = ::ResourceType::none;
  virtual ~Info() = default;
};
struct ChestInfo : Info {
  ::ChestType ChestType = ::ChestType::none;
  uint64_t Count = 1;
};
struct CoinsInfo : Info {};                                // how many is in the server's offer
struct RubyInfo : Info {
  uint64_t RubyCount = 0;
  Text SizeIcon;
};
struct ItemInfo : Info {
  ::RarityType RarityType = ::RarityType::none;
  int index = 0;                                           // among the offer's items
};
struct TokenInfo : Info {};                                // how many is in the server's offer
struct BoosterInfo : Info {
  BoosterType Booster = BoosterType::none;
  int BoosterCount = 0;
};
struct PremiumInfo : Info {
  uint64_t Count = 0;
};
struct TalentInfo : Info {
  uint64_t Count = 0;
};
struct UpgradeInfo : Info {
  int LevelCount = 0;
};
struct EmpowerInfo : Info {
  int Percent = 0;
};
struct MapBaseInfo : Info {
  int Level = 0;
};
struct SkinInfo : Info {
  Text Skin;
  int index = 0;                                           // among the offer's skins
};
struct ArtifactInfo : Info {
  int id = 0;
};
struct SpinInfo : Info {
  uint64_t SpinCount = 0;
};
struct AirstrikesInfo : Info {
  uint64_t Count = 0;
};
}  // namespace OfferGoods

// An offer's goods and the badge that praises them.
struct GoodsData {
  List<Ptr<OfferGoods::Info>> infos;
  Text Profit;                             // "140%"
  float PercentProfit = 1;                 // what the amounts would cost elsewhere, as a factor
  OfferBonusType BonusType = OfferBonusType::none;

  void SetProfit(const Text& text) { Profit = text; }
  void SetProfitType(std::string_view key) { BonusType = Enums::StringToOfferBonusType(key); }
  // The first of this kind, or none. GetInfo<OfferGoods::RubyInfo>(AwardType::ruby) gives it as what it is.
  Ptr<OfferGoods::Info> GetInfoByType(AwardType type) const;
  template <class T>
  Ptr<T> GetInfo(AwardType type) const {
    return std::dynamic_pointer_cast<T>(GetInfoByType(type));
  }
};

struct OfferInfo {
  RECORD(OfferInfo);
  FIELD(id, int) = 0;
  FIELD(name, Text);
  FIELD(keyword, Text);                    // the text key of its title
  FIELD(marker, Text);
  FIELD(goods, Text);                      // "coins,ruby:100;chest:premium:2"
  FIELD(triggers, Text);
  FIELD(marker_triggers, Text);
  FIELD(stars, Text);
  FIELD(skin, Text);
  FIELD(icon, Text);
  FIELD(bestval_key, Text);
  FIELD(bestval_val, Text);
  FIELD(sequence, int) = 0;
  FIELD(category, Text);
  FIELD(expire, Text);
  FIELD(cooldown, Text);
  FIELD(state, Text);
  FIELD(delete_triggers, Text);
  FIELD(group, Text);
  FIELD(type_, Text);
  FIELD(size, Text);
  FIELD(goods_mini, Text);

  List<Ptr<GoodsMiniData>> goodsMinies;

  void Init();
  bool IsOff() const { return state == "off"; }
  GoodsData& GetGoodsData() { return _goodsData; }
  const GoodsData& GetGoodsData() const { return _goodsData; }
  void AddItemToInfo(const List<Ptr<ItemData>>& items);    // goods whose contents the server decides
  void SetGoodsMiniEvent(const Text& goods);               // the short list of an event offer

 private:
  GoodsData _goodsData;
};

struct OfferTriggerSettingData : SettingData<OfferTriggerSettingData> {
  using Info = OfferGoods::Info;
  RECORD(OfferTriggerSettingData);
  FIELD(items, List<Ptr<OfferInfo>>);

  Text FileName() const override { return "o_trigger"; }
  void OnLoaded() override;
  Ptr<OfferInfo> GetById(int id) const;

 private:
  Map<int, Ptr<OfferInfo>> _items;
};
