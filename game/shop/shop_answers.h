// The shop's requests: what is sent and what the server answers.
#pragma once
#include "game/net/receive_data.h"
#include "game/player/competition_data.h"
#include "game/player/progress_data.h"

struct BuyCoinsPost {
  RECORD(BuyCoinsPost);
  FIELD(key, Text);
};
// The rubies left are always sent.
struct BuyCoinsPack : ReceiveData {
  RECORD(BuyCoinsPack, ReceiveData);
  FIELD(ruby, uint64_t) = 0;
  FIELD(rb_spent, int64_t) = -1;
  FIELD(rb_stars, int64_t) = -1;
  FIELD(coins_add, uint64_t) = 0;
};

struct BuyEnergyPost {
  RECORD(BuyEnergyPost);
  FIELD(currency, Text);
};
struct BuyEnergyPack : PaidPack {
  RECORD(BuyEnergyPack, PaidPack);
  FIELD(energy, Ptr<EnergyData>);
};

struct BuyTicketsPost {
  RECORD(BuyTicketsPost);
  FIELD(currency, Text);
};
struct BuyTicketsPack : PaidPack {
  RECORD(BuyTicketsPack, PaidPack);
  FIELD(tickets_add, uint64_t) = 0;
  FIELD(ticket_free_cnt, int32_t) = 0;
};

// Tokens taken for an ad today, by family; -1: unchanged.
struct AdsTokensDayCount {
  RECORD(AdsTokensDayCount);
  FIELD(gadget_tokens_ads, int32_t) = -1;
  FIELD(equipment_tokens_ads, int32_t) = -1;

  int32_t GetByType(ResourceType type) const;
  void SetFromBuyToken(const AdsTokensDayCount& answer);
};
struct BuyTokenPost {
  RECORD(BuyTokenPost);
  FIELD(key, Text);
};
struct BuyTokenPack : PaidPack {
  RECORD(BuyTokenPack, PaidPack);
  FIELD(gadget_tokens_add, uint64_t) = 0;
  FIELD(gadget_tokens_gold_add, uint64_t) = 0;
  FIELD(equipment_tokens_add, uint64_t) = 0;
  FIELD(equipment_tokens_gold_add, uint64_t) = 0;
  FIELD(ads_tokens_day_cnt, AdsTokensDayCount);
};

struct BuyJewelryTokenPost {
  RECORD(BuyJewelryTokenPost);
  FIELD(key, Text);
};
struct BuyJewelryTokenPack : PaidPack {
  RECORD(BuyJewelryTokenPack, PaidPack);
  FIELD(jewelry_tokens_add, uint64_t) = 0;
};

struct BuyChestPost {
  RECORD(BuyChestPost);
  FIELD(keyword, Text);
  FIELD(pack, int32_t) = 0;
};
struct BuyChestPack : PaidPack {
  RECORD(BuyChestPack, PaidPack);
  FIELD(ads_chest_i, int32_t) = -1;
  FIELD(ads_chest_day_cnt, int32_t) = -1;
  FIELD(items, List<Ptr<AwardItem>>);
  FIELD(premium_chest_day_cnt, int32_t) = -1;
  FIELD(daily_chest, int32_t) = -1;
  FIELD(items_arr, List<Ptr<JsonDatum>>);

  void Init();                             // all awards are in `items` afterwards
};

struct BuyBoosterPost {
  RECORD(BuyBoosterPost);
  FIELD(keyword, Text);
};
struct BuyBoosterPack : PaidPack {
  RECORD(BuyBoosterPack, PaidPack);
  FIELD(booster_add, int32_t) = 0;
  FIELD(bd_day_count, int32_t) = 0;
};

struct JewelryBoxOpenPost {
  RECORD(JewelryBoxOpenPost);
  FIELD(method, Text);
};
// `legendary_parts` and `tal_pcs` are totals after the opening.
struct JewelryBoxOpenPack : PaidPack {
  RECORD(JewelryBoxOpenPack, PaidPack);
  FIELD(free_open, int32_t) = 0;
  FIELD(tal_pcs, int64_t) = -1;
  FIELD(talent_points_add, int32_t) = 0;
  FIELD(legendary_parts, int64_t) = -1;
  FIELD(prize_ret, List<Ptr<AwardItem>>);

  void Init();
};

struct ShopClaimStarInfo : AchInfo {
  RECORD(ShopClaimStarInfo, AchInfo);
  FIELD(new_rank, bool) = false;
};
struct ShopClaimStarPack : ReceiveData {
  using Info = ShopClaimStarInfo;
  RECORD(ShopClaimStarPack, ReceiveData);
  FIELD(rb_stars, uint64_t) = 0;           // that still wait
  FIELD(info, Ptr<ShopClaimStarInfo>);
};

struct ShopCoinsOffer {
  RECORD(ShopCoinsOffer);
  FIELD(key, Text);
  FIELD(price, uint64_t) = 0;
  FIELD(amount, uint64_t) = 0;
  FIELD(bestval, Text);

  OfferBonusType BonusType() const { return bestval.empty() ? OfferBonusType::none : OfferBonusType::profit; }
};
// `price_format`: a currency and an amount, "ruby,150".
struct ShopTokensOffer {
  RECORD(ShopTokensOffer);
  FIELD(key, Text);
  FIELD(type_, Text);
  FIELD(price_format, Text);
  FIELD(amount, uint64_t) = 0;

  ::ResourceType ResourceType() const { return enumOf(type_, ::ResourceType::none); }
  ::AwardType AwardType() const { return enumOf(type_, ::AwardType::none); }
  ::ResourceType BuyType() const;          // none: it isn't for sale
  uint64_t Price() const;                  // for ads: how many may be watched a day
};
// A chest with an event's gloves. `gloves_open_limits`: "3,5,8".
struct ShopSpecialChest {
  RECORD(ShopSpecialChest);
  FIELD(chest_key, Text);
  FIELD(gloves_done, uint64_t) = 0;
  FIELD(lut_buffer, List<Ptr<ItemData>>);
  FIELD(bestval_key, Text);
  FIELD(bestval_val, Text);
  FIELD(gloves_open_limits, Text);

  List<int> OpenLimits;                    // chests to the next star of its gloves, by the stars they have

  void Init();
  ::ChestType ChestType() const { return enumOf(chest_key, ::ChestType::none); }
  OfferBonusType BonusType() const { return Enums::StringToOfferBonusType(bestval_key); }
  int GetLimitByLevel(int level) const;
};
// The player's shop. `daily_chest`: 0 while it can be taken.
struct ShopPack : ReceiveData {
  using ShopCoin = ShopCoinsOffer;
  using ShopToken = ShopTokensOffer;
  using AdsTokensDayCnt = AdsTokensDayCount;
  using ChestsSpecial = ShopSpecialChest;
  static constexpr int adsForChest = 5;    // videos that earn the video chest

  RECORD(ShopPack, ReceiveData);
  FIELD(rb_spent, uint64_t) = 0;
  FIELD(rb_stars, uint64_t) = 0;
  FIELD(ads_chest_i, int32_t) = 0;
  FIELD(ads_chest_day_cnt, int32_t) = 0;
  FIELD(shop_coins, List<Ptr<ShopCoinsOffer>>);
  FIELD(ads_tokens_day_cnt, AdsTokensDayCount);
  FIELD(shop_tokens, List<Ptr<ShopTokensOffer>>);
  FIELD(chests_special, List<Ptr<ShopSpecialChest>>);
  FIELD(daily_chest, int32_t) = 0;
  FIELD(event_pass, List<int32_t>) = { -1, 0 };
  FIELD(event_pass_prem_gadget, Ptr<ItemData>);
  FIELD(jewelry_box, JewelryBoxData);
  FIELD(collection, List<Ptr<Collection>>);

  void Init();
  bool HasChestDaily() const { return daily_chest == 0; }
  List<Ptr<ShopToken>> GetGadgetTokens() const;
  List<Ptr<ShopToken>> GetEquipmentTokens() const;
  Ptr<ShopToken> GetShopTokenByKey(std::string_view key) const;

  void SetFromBuyChest(const BuyChestPack& answer, ChestType type);
  void SetFromBuyCoins(const BuyCoinsPack& answer) { SetSpent(answer.rb_spent, answer.rb_stars); }
  void SetFromBuyEnergy(const BuyEnergyPack& answer) { SetSpent(answer.rb_spent, answer.rb_stars); }
  void SetFromBuyJewelryToken(const BuyJewelryTokenPack& answer) { SetSpent(answer.rb_spent, answer.rb_stars); }
  void SetFromOpenJewelryChest(const JewelryBoxOpenPack& answer) { SetSpent(answer.rb_spent, answer.rb_stars); }
  void SetFromBuyBooster(const BuyBoosterPack& answer, std::string_view keyword);
  void SetFromBuyToken(const BuyTokenPack& answer, std::string_view key);
  void SetFromClaimStars(const ShopClaimStarPack& answer) { rb_stars = answer.rb_stars; }

 private:
  void SetSpent(int64_t spent, int64_t stars);
  List<Ptr<ShopToken>> GetTokens(ResourceType plain, ResourceType golden) const;
};
