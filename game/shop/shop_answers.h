// The records of the shop: what the client sends, and what the server answers. The requests are in
// shop_requests.h.
#pragma once
#include "game/net/receive_data.h"
#include "game/player/competition_data.h"
#include "game/player/progress_data.h"

struct BuyCoinsPost {
  RECORD(BuyCoinsPost);
  FIELD(key, Text);
};
struct BuyCoinsPack : ReceiveData {
  RECORD(BuyCoinsPack, ReceiveData);
  FIELD(ruby, uint64_t) = 0;      // the rubies that the player has left
  FIELD(rb_spent, int64_t) = -1;  // the new value for ShopPack::rb_spent
  FIELD(rb_stars, int64_t) = -1;  // the new value for ShopPack::rb_stars
  FIELD(coins_add, uint64_t) = 0;
};

struct BuyEnergyPost {
  RECORD(BuyEnergyPost);
  FIELD(currency, Text);  // the name of a ResourceType: "ruby" or "ads"
};
struct BuyEnergyPack : PaidPack {
  RECORD(BuyEnergyPack, PaidPack);
  FIELD(energy, Ptr<EnergyData>);
};

struct BuyTicketsPost {
  RECORD(BuyTicketsPost);
  FIELD(currency, Text);  // the name of a ResourceType: "ruby" or "free"
};
struct BuyTicketsPack : PaidPack {
  RECORD(BuyTicketsPack, PaidPack);
  FIELD(tickets_add, uint64_t) = 0;
  FIELD(ticket_free_cnt, int32_t) = 0;  // free tickets that the player has taken today
};

// How often the player has taken tokens for a video today. In an answer, -1 means that the number hasn't changed.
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
  FIELD(pack, int32_t) = 0;  // 1 to buy a whole pack of chests
};
struct BuyChestPack : PaidPack {
  RECORD(BuyChestPack, PaidPack);
  // A number is -1 if the purchase hasn't changed it.
  FIELD(ads_chest_i, int32_t) = -1;        // videos watched towards the next free chest
  FIELD(ads_chest_day_cnt, int32_t) = -1;  // free chests that the player has opened for videos today
  FIELD(items, List<Ptr<AwardItem>>);
  FIELD(premium_chest_day_cnt, int32_t) = -1;  // premium chests that the player has opened today
  FIELD(daily_chest, int32_t) = -1;            // 0 if the player can open the daily chest now
  FIELD(items_arr, List<Ptr<JsonDatum>>);  // more awards; Init() adds them to `items`

  void Init();
};

struct BuyBoosterPost {
  RECORD(BuyBoosterPost);
  FIELD(keyword, Text);
};
struct BuyBoosterPack : PaidPack {
  RECORD(BuyBoosterPack, PaidPack);
  FIELD(booster_add, int32_t) = 0;
  FIELD(bd_day_count, int32_t) = 0;  // boosters that the player has bought at a discount today
};

struct JewelryBoxOpenPost {
  RECORD(JewelryBoxOpenPost);
  FIELD(method, Text);  // the name of a ChestOpenType
};
struct JewelryBoxOpenPack : PaidPack {
  RECORD(JewelryBoxOpenPack, PaidPack);
  FIELD(free_open, int32_t) = 0;  // free boxes that the player has left
  FIELD(tal_pcs, int64_t) = -1;          // the player's new total of talent pieces
  FIELD(talent_points_add, int32_t) = 0;
  FIELD(legendary_parts, int64_t) = -1;  // the player's new total of pieces of legendary jewels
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
  FIELD(rb_stars, uint64_t) = 0;  // stars that the player can still claim
  FIELD(info, Ptr<ShopClaimStarInfo>);
};

struct ShopCoinsOffer {
  RECORD(ShopCoinsOffer);
  FIELD(key, Text);
  FIELD(price, uint64_t) = 0;
  FIELD(amount, uint64_t) = 0;
  FIELD(bestval, Text);  // the text of the badge that praises the offer, such as "20%"; may be empty

  OfferBonusType BonusType() const { return bestval.empty() ? OfferBonusType::none : OfferBonusType::profit; }
};
struct ShopTokensOffer {
  RECORD(ShopTokensOffer);
  FIELD(key, Text);
  FIELD(type_, Text);         // the name of the token's ResourceType and AwardType
  FIELD(price_format, Text);  // the currency and the price: "ruby,150"
  FIELD(amount, uint64_t) = 0;

  ::ResourceType ResourceType() const { return enumOf(type_, ::ResourceType::none); }
  ::AwardType AwardType() const { return enumOf(type_, ::AwardType::none); }
  ::ResourceType BuyType() const;  // the currency; `none` if the offer can't be bought
  uint64_t Price() const;          // if the currency is `ads`: how many times a day the offer can be taken
};
// A chest that can contain items of one theme. Some of these chests belong to a pair of gloves, which gains a
// star when the player has opened enough chests of this type.
struct ShopSpecialChest {
  RECORD(ShopSpecialChest);
  FIELD(chest_key, Text);                  // the name of the ChestType, and the keyword of the chest's gloves
  FIELD(gloves_done, uint64_t) = 0;        // chests that the player has opened since the last star
  FIELD(lut_buffer, List<Ptr<ItemData>>);  // the items that the chest can contain
  FIELD(bestval_key, Text);                // the kind of the badge: "value", "discount", "health", "damage"
  FIELD(bestval_val, Text);                // the text of the badge
  FIELD(gloves_open_limits, Text);         // how many chests each star needs: "3,5,8"

  List<int> OpenLimits;  // the numbers in `gloves_open_limits`; set by Init()

  void Init();
  ::ChestType ChestType() const { return enumOf(chest_key, ::ChestType::none); }
  OfferBonusType BonusType() const { return Enums::StringToOfferBonusType(bestval_key); }
  int GetLimitByLevel(int level) const;  // how many chests the gloves need for the star after `level`
};
// What the shop sells to this player, and what he has bought today.
struct ShopPack : ReceiveData {
  using ShopCoin = ShopCoinsOffer;
  using ShopToken = ShopTokensOffer;
  using AdsTokensDayCnt = AdsTokensDayCount;
  using ChestsSpecial = ShopSpecialChest;
  static constexpr int adsForChest = 5;  // the player gets a free chest for this many videos

  RECORD(ShopPack, ReceiveData);
  FIELD(rb_spent, uint64_t) = 0;          // rubies spent towards the next stars
  FIELD(rb_stars, uint64_t) = 0;          // stars that the player can claim
  FIELD(ads_chest_i, int32_t) = 0;        // videos watched towards the next free chest
  FIELD(ads_chest_day_cnt, int32_t) = 0;  // free chests that he has opened for videos today
  FIELD(shop_coins, List<Ptr<ShopCoinsOffer>>);
  FIELD(ads_tokens_day_cnt, AdsTokensDayCount);
  FIELD(shop_tokens, List<Ptr<ShopTokensOffer>>);
  FIELD(chests_special, List<Ptr<ShopSpecialChest>>);
  FIELD(daily_chest, int32_t) = 0;               // 0 if the player can open the daily chest now
  FIELD(event_pass, List<int32_t>) = { -1, 0 };  // the type of the pass and its seconds left
  FIELD(event_pass_prem_gadget, Ptr<ItemData>);
  FIELD(jewelry_box, JewelryBoxData);
  FIELD(collection, List<Ptr<Collection>>);

  void Init();
  bool HasChestDaily() const { return daily_chest == 0; }
  List<Ptr<ShopToken>> GetGadgetTokens() const;
  List<Ptr<ShopToken>> GetEquipmentTokens() const;
  Ptr<ShopToken> GetShopTokenByKey(std::string_view key) const;

  void SetFromBuyChest(const BuyChestPack& answer, ChestType type);
  void SetFromBuyCoins(const BuyCoinsPack& answer) { SetStarsForRubies(answer.rb_spent, answer.rb_stars); }
  void SetFromBuyEnergy(const BuyEnergyPack& answer) { SetStarsForRubies(answer.rb_spent, answer.rb_stars); }
  void SetFromBuyJewelryToken(const BuyJewelryTokenPack& answer) {
    SetStarsForRubies(answer.rb_spent, answer.rb_stars);
  }
  void SetFromOpenJewelryChest(const JewelryBoxOpenPack& answer) {
    SetStarsForRubies(answer.rb_spent, answer.rb_stars);
  }
  void SetFromBuyBooster(const BuyBoosterPack& answer, std::string_view keyword);
  void SetFromBuyToken(const BuyTokenPack& answer, std::string_view key);
  void SetFromClaimStars(const ShopClaimStarPack& answer) { rb_stars = answer.rb_stars; }

 private:
  void SetStarsForRubies(int64_t rubiesSpent, int64_t starsToClaim);
  List<Ptr<ShopToken>> GetTokens(ResourceType plain, ResourceType golden) const;
};
