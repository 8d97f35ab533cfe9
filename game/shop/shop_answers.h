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
};

struct ShopCoinsOffer {
  RECORD(ShopCoinsOffer);
  FIELD(key, Text);
  FIELD(price, uint64_t) = 0;
  FIELD(amount, uint64_t) = 0;
  FIELD(bestval, Text);
};
// `price_format`: a currency and an amount, "ruby,150".
struct ShopTokensOffer {
  RECORD(ShopTokensOffer);
  FIELD(key, Text);
  FIELD(type_, Text);
  FIELD(price_format, Text);
  FIELD(amount, uint64_t) = 0;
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
};
// The player's shop. `daily_chest`: 0 while it can be taken.
struct ShopPack : ReceiveData {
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
};
