// The configuration file "o_trigger" with all offers of the shop, their goods and their look. The server decides
// which player gets which offer, and sends only the offer's id.
//
//   auto info = AppSettings::Offers()->GetById(offer->off_id);
//   auto rubies = info->GetGoodsData().GetInfo<OfferGoods::RubyInfo>(AwardType::ruby);  // null if it has none
#pragma once
#include "game/config/files/goods_mini_data.h"
#include "game/config/setting_data.h"

struct ItemData;

// The goods that an offer can contain, as the file describes them. Each kind of goods has its own struct, because
// the details differ. Some have no amount in the file. The server then sends the amount with the player's offer.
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
struct CoinsInfo : Info {};
struct RubyInfo : Info {
  uint64_t RubyCount = 0;
  Text SizeIcon;                          // "middle", "large" or "" for a small picture
};
// A gadget or a piece of equipment.
struct ItemInfo : Info {
  ::RarityType RarityType = ::RarityType::none;
  int index = 0;                          // the number among the gadgets and equipment of the offer, from 0
};
struct TokenInfo : Info {};
struct BoosterInfo : Info {
  BoosterType Booster = BoosterType::none;
  int BoosterCount = 0;
};
struct PremiumInfo : Info {
  uint64_t Count = 0;                     // days
};
// Talent points.
struct TalentInfo : Info {
  uint64_t Count = 0;
};
// An upgrade of the hero's health or damage by `LevelCount` levels.
struct UpgradeInfo : Info {
  int LevelCount = 0;
};
// An upgrade of one of the player's gadgets or pieces of equipment.
struct EmpowerInfo : Info {
  int Percent = 0;
};
// An upgrade of the player's main base, which stands on the global map.
struct MapBaseInfo : Info {
  int Level = 0;
};
struct SkinInfo : Info {
  Text Skin;                              // the skin's name
  int index = 0;                          // the number among the skins of the offer, from 0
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

// The goods of an offer, and the badge that shows how good the offer is.
struct GoodsData {
  List<Ptr<OfferGoods::Info>> infos;
  Text Profit;                                      // the text on the badge: "140%"
  float PercentProfit = 1;  // the usual amount for this price, divided by the offered one: 100 / 140 for "140%"
  OfferBonusType BonusType = OfferBonusType::none;  // the kind of badge

  void SetProfit(const Text& text) { Profit = text; }
  void SetProfitType(std::string_view key) { BonusType = Enums::StringToOfferBonusType(key); }
  // Return the first goods of a type, or null if the offer has none. GetInfo returns them as the right struct:
  // GetInfo<OfferGoods::RubyInfo>(AwardType::ruby).
  Ptr<OfferGoods::Info> GetInfoByType(AwardType type) const;
  template <class T>
  Ptr<T> GetInfo(AwardType type) const {
    return std::dynamic_pointer_cast<T>(GetInfoByType(type));
  }
};

struct OfferInfo {
  RECORD(OfferInfo);
  FIELD(id, int) = 0;
  FIELD(keyword, Text);      // the key of the title's text: "OfferTitle.harbour"
  FIELD(goods, Text);        // "coins,ruby:100;chest:premium:2"
  FIELD(goods_mini, Text);   // the short list of goods on the shop's page, see GoodsMiniData
  FIELD(skin, Text);         // the name of the picture behind the offer
  FIELD(icon, Text);         // the name of the icon on the shop's page
  FIELD(bestval_key, Text);  // the kind of badge
  FIELD(bestval_val, Text);  // the text on the badge: "150%"
  FIELD(state, Text);        // "on" or "off"
  FIELD(expire, Text);       // how long the offer lasts: "1 day"
  FIELD(cooldown, Text);     // the time until it can come again; only the server reads it

  // The file also contains these fields, but neither the client nor the server uses them
  FIELD(name, Text);
  FIELD(marker, Text);
  FIELD(triggers, Text);
  FIELD(marker_triggers, Text);
  FIELD(stars, Text);
  FIELD(sequence, int) = 0;
  FIELD(category, Text);
  FIELD(delete_triggers, Text);
  FIELD(group, Text);
  FIELD(type_, Text);
  FIELD(size, Text);

  List<Ptr<GoodsMiniData>> goodsMinies;  // set by Init, when the file is loaded

  void Init();  // reads the texts above
  bool IsOff() const { return state == "off"; }
  GoodsData& GetGoodsData() { return _goodsData; }
  const GoodsData& GetGoodsData() const { return _goodsData; }
  // Adds the gadgets and equipment that the server has chosen for this player's offer.
  void AddItemToInfo(const List<Ptr<ItemData>>& items);
  // Adds the goods of an event's offer to the short list `goodsMinies`. Only coins, rubies, stars and skins are
  // added.
  void SetGoodsMiniEvent(const Text& goods);

 private:
  void ReadShortList();
  void ReadGoods();
  void ReadBadge();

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
  Map<int, Ptr<OfferInfo>> _itemsById;
};
