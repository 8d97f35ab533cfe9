// The arena's requests: what is sent and what the server answers.
#pragma once
#include "game/battle/battle_answers.h"
#include "game/core/string_extensions.h"
#include "game/player/clan.h"
#include "game/player/profile.h"
#include "game/player/progress_data.h"

struct ArenaAddHealthPack;
struct ArenaShopBuyPack;
struct MainPack;

// An opponent in the arena or in a duel, with all that he fights with. `result`: how the fight against him ended.
struct Rival {
  RECORD(Rival);
  FIELD(profile, Ptr<Profile>);
  FIELD(tal_data, Text);
  FIELD(gadgets, List<Ptr<ItemData>>);
  FIELD(equipment, List<Ptr<ItemData>>);
  FIELD(jewelry, List<Ptr<ItemData>>);
  FIELD(gloves, List<Ptr<GlovesData>>);
  FIELD(banners, List<Ptr<BannerData>>);
  FIELD(result, Text);
  FIELD(clan, Ptr<Clan>);

  Ptr<MainPack> Data;                      // from Init on: with his bonuses

  void Init();
  Ptr<MainPack> ToMainPack() const;
};

// One of the goods in the arena's and the duels' shop. `value`: a chest's name or an amount.
struct ShopDatum {
  RECORD(ShopDatum);
  FIELD(keyword, Text);
  FIELD(value, Text);
  FIELD(buy_cnt, int32_t) = 0;
  FIELD(limit, int32_t) = 0;
  FIELD(price, int32_t) = 0;

  ::AwardType AwardType() const { return enumOf(keyword, ::AwardType::none); }
  ::ResourceType ResourceType() const { return enumOf(keyword, ::ResourceType::none); }
  ::ChestType ChestType() const { return enumOf(value, ::ChestType::none); }
  uint64_t Amount() const { return StringExtensions::ToUlong(value); }
  bool CanBuy() const { return buy_cnt < limit; }
  int32_t Available() const { return limit - buy_cnt; }
};

// The amount of a league step's award that the server fixes.
struct AwardDinamic {
  RECORD(AwardDinamic);
  FIELD(id, Text);
  FIELD(value, int32_t) = 0;
};
// What the last lost fight has cost.
struct LastBattleLose {
  RECORD(LastBattleLose);
  FIELD(valor_marks_add, int32_t) = 0;
  FIELD(rating, int32_t) = 0;
  FIELD(rating_add, int32_t) = 0;
};
struct ArenaPack : ReceiveData {
  RECORD(ArenaPack, ReceiveData);
  FIELD(tickets, uint64_t) = 0;
  FIELD(valor_marks, uint64_t) = 0;
  FIELD(rating_boosters, uint64_t) = 0;
  FIELD(rivals, List<Ptr<Rival>>);
  FIELD(collect_ids, Text);
  FIELD(awards, List<Ptr<AwardDinamic>>);
  FIELD(chg_exp, int32_t) = 0;
  FIELD(shop_data, List<Ptr<ShopDatum>>);
  FIELD(no_league, bool) = false;
  FIELD(last_battle_lose, LastBattleLose);
  FIELD(season, int32_t) = 0;
  FIELD(season_exp, int32_t) = 0;
  FIELD(add_hd_flag, int32_t) = 0;
  FIELD(add_hd_ads_cnt, int32_t) = 0;

  List<Text> CollectIds;                   // the steps whose award the player has got
  List<Ptr<MainPack>> Rivals;
  bool IsInit = false;

  void Init();
  bool IsFreeRival() const;                                // one of them is still to be fought
  bool IsUpHD() const { return add_hd_flag > 0; }          // the hero is stronger in the next fight
  int32_t GetChangeExpTime() const { return SecondsLeft(chg_exp, _initTime); }
  int32_t GetSeasonExpTime() const { return SecondsLeft(season_exp, _initTime); }
  void EndChangeTime() { chg_exp = -1; }
  Ptr<ShopDatum> GetShop(std::string_view key) const;
  bool IsCollected(const Text& id) const { return CollectIds.has(id); }
  uint64_t GetAwardCountById(std::string_view id) const;   // 0: as the leagues' file says
  Ptr<MainPack> GetRivalById(std::string_view id) const;
  void SetFromAddHealth(const ArenaAddHealthPack& answer);
  void SetFromArenaBuyShop(const ArenaShopBuyPack& answer, std::string_view key);

 private:
  double _initTime = 0;
};

struct ArenaChangeRivalsPost {
  RECORD(ArenaChangeRivalsPost);
  FIELD(currency, Text);
};
struct ArenaChangeRivalsPack : PaidPack {
  RECORD(ArenaChangeRivalsPack, PaidPack);
  FIELD(done, bool) = false;
  FIELD(chg_exp, int32_t) = 0;
};
struct ArenaAddHealthPack : PaidPack {
  RECORD(ArenaAddHealthPack, PaidPack);
  FIELD(done, bool) = false;
};

// 1: bought on the battle's victory screen.
struct ArenaBuyRatingBoosterPost {
  RECORD(ArenaBuyRatingBoosterPost);
  FIELD(from_game, int32_t) = 0;
};
struct ArenaBuyRatingBoosterPack : PaidPack {
  RECORD(ArenaBuyRatingBoosterPack, PaidPack);
  FIELD(rating_boosters_add, uint64_t) = 0;
  FIELD(rating_boosters, int32_t) = 0;
  FIELD(rb_used, bool) = false;
  FIELD(rating, int32_t) = -1;
  FIELD(rating_add, int32_t) = 0;
  FIELD(awards, List<Ptr<LeagueAward>>);
};

struct ArenaShopBuyPost {
  RECORD(ArenaShopBuyPost);
  FIELD(keyword, Text);
};

// What a purchase tells, in the arena's shop and in the duels'.
struct GoodsBoughtPack : ReceiveData {
  RECORD(GoodsBoughtPack, ReceiveData);
  FIELD(buy_cnt, int32_t) = 0;
  FIELD(tickets_add, uint64_t) = 0;
  FIELD(coins_add, uint64_t) = 0;
  FIELD(gadget_tokens_gold_add, uint64_t) = 0;
  FIELD(equipment_tokens_gold_add, uint64_t) = 0;
  FIELD(ruby_add, uint64_t) = 0;
  FIELD(buy_data, List<Ptr<JsonDatum>>);

  void Init();
  List<Ptr<AwardItem>> GetAwards() const;                  // of all that is in `buy_data`
};

struct ArenaShopBuyPack : GoodsBoughtPack {
  RECORD(ArenaShopBuyPack, GoodsBoughtPack);
  FIELD(valor_marks, int64_t) = -1;
};
