// The records of the requests about the arena. The client sends the …Post records, and the server answers with
// the …Pack records. The requests about clan duels also use Rival, ShopDatum and GoodsBoughtPack.
#pragma once
#include "game/battle/battle_answers.h"
#include "game/core/string_extensions.h"
#include "game/player/clan.h"
#include "game/player/profile.h"
#include "game/player/progress_data.h"

struct ArenaAddHealthPack;
struct ArenaShopBuyPack;
struct MainPack;

// An opponent in the arena or in a clan duel.
struct Rival {
  RECORD(Rival);
  FIELD(profile, Ptr<Profile>);
  FIELD(tal_data, Text);  // the talents
  FIELD(gadgets, List<Ptr<ItemData>>);
  FIELD(equipment, List<Ptr<ItemData>>);
  FIELD(jewelry, List<Ptr<ItemData>>);
  FIELD(gloves, List<Ptr<GlovesData>>);
  FIELD(banners, List<Ptr<BannerData>>);
  FIELD(result, Text);  // the name of an ArenaResultType: how the fight against this rival has ended
  FIELD(clan, Ptr<Clan>);

  Ptr<MainPack> Data;  // the result of ToMainPack(), with the bonuses of the rival's items; set by Init

  void Init();
  // Returns the rival's data as a MainPack, the record that also contains the state of the player on this device.
  // The bonuses of the rival's items are missing.
  Ptr<MainPack> ToMainPack() const;
};

// One product in the shop of the arena or of the duels.
struct ShopDatum {
  RECORD(ShopDatum);
  FIELD(keyword, Text);         // the name of an AwardType
  FIELD(value, Text);           // an amount, or the name of a chest
  FIELD(buy_cnt, int32_t) = 0;  // how many the player has bought in this season
  FIELD(limit, int32_t) = 0;    // how many the player can buy in a season
  FIELD(price, int32_t) = 0;

  ::AwardType AwardType() const { return enumOf(keyword, ::AwardType::none); }
  ::ResourceType ResourceType() const { return enumOf(keyword, ::ResourceType::none); }
  ::ChestType ChestType() const { return enumOf(value, ::ChestType::none); }
  uint64_t Amount() const { return StringExtensions::ToUlong(value); }
  bool CanBuy() const { return buy_cnt < limit; }
  int32_t Available() const { return limit - buy_cnt; }
};

// The amount of the award for one step of a league. The server sends this record only if the amount differs from
// the one in the settings.
struct AwardDinamic {
  RECORD(AwardDinamic);
  FIELD(id, Text);  // the `id` of a LeagueData
  FIELD(value, int32_t) = 0;
};

// The result of the last arena battle that the player has lost or left.
struct LastBattleLose {
  RECORD(LastBattleLose);
  FIELD(valor_marks_add, int32_t) = 0;
  FIELD(rating, int32_t) = 0;      // after the battle
  FIELD(rating_add, int32_t) = 0;  // the change of the rating by the battle; never above 0
};

// The state of the arena for this player. ArenaServerData calls Init when the answer arrives.
struct ArenaPack : ReceiveData {
  RECORD(ArenaPack, ReceiveData);
  FIELD(tickets, uint64_t) = 0;
  FIELD(valor_marks, uint64_t) = 0;
  FIELD(rating_boosters, uint64_t) = 0;
  FIELD(rivals, List<Ptr<Rival>>);
  FIELD(collect_ids, Text);  // the steps (`id` of a LeagueData) whose award the player has got: "1_1,1_2"
  FIELD(awards, List<Ptr<AwardDinamic>>);
  FIELD(chg_exp, int32_t) = 0;  // seconds until the player can change the rivals for free
  FIELD(shop_data, List<Ptr<ShopDatum>>);
  FIELD(no_league, bool) = false;  // the player gets his first league by his first victory, and has none yet
  FIELD(last_battle_lose, LastBattleLose);
  FIELD(season, int32_t) = 0;
  FIELD(season_exp, int32_t) = 0;      // seconds until the season ends
  FIELD(add_hd_flag, int32_t) = 0;     // above 0 if the player has more health and damage in the next battle
  FIELD(add_hd_ads_cnt, int32_t) = 0;  // how often the player has received this bonus for a video today

  List<Text> CollectIds;       // `collect_ids` as a list
  List<Ptr<MainPack>> Rivals;  // `rivals` as MainPack records; see Rival::ToMainPack
  bool IsInit = false;  // true after Init; at present, nothing reads this

  void Init();
  // Returns whether there is a rival whom the player hasn't fought yet.
  bool IsFreeRival() const;
  bool IsUpHD() const { return add_hd_flag > 0; }
  int32_t GetChangeExpTime() const { return SecondsLeft(chg_exp, _initTime); }
  int32_t GetSeasonExpTime() const { return SecondsLeft(season_exp, _initTime); }
  // Lets the player change the rivals for free from now on.
  void EndChangeTime() { chg_exp = -1; }
  Ptr<ShopDatum> GetShop(std::string_view key) const;
  bool IsCollected(const Text& id) const { return CollectIds.has(id); }
  // Returns the amount of the award for the step `id` of a league, if the server has sent it. If this returns 0,
  // use the amount in the settings instead.
  uint64_t GetAwardCountById(std::string_view id) const;
  Ptr<MainPack> GetRivalById(std::string_view id) const;

  // These functions store what the player has bought.
  void SetFromAddHealth(const ArenaAddHealthPack& answer);
  void SetFromArenaBuyShop(const ArenaShopBuyPack& answer, std::string_view key);

 private:
  double _initTime = 0;
};

struct ArenaChangeRivalsPost {
  RECORD(ArenaChangeRivalsPost);
  FIELD(currency, Text);  // the name of a ResourceType: `ruby` or `free`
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

struct ArenaBuyRatingBoosterPost {
  RECORD(ArenaBuyRatingBoosterPost);
  FIELD(from_game, int32_t) = 0;  // 1 if the player buys on the victory screen of a battle
};
struct ArenaBuyRatingBoosterPack : PaidPack {
  RECORD(ArenaBuyRatingBoosterPack, PaidPack);
  FIELD(rating_boosters_add, uint64_t) = 0;  // how many the player has bought
  FIELD(rating_boosters, int32_t) = 0;       // how many the player has now
  FIELD(rb_used, bool) = false;              // one of them has been used for the battle that was just won
  FIELD(rating, int32_t) = -1;               // the player's rating now; -1 if the answer doesn't contain it
  FIELD(rating_add, int32_t) = 0;
  FIELD(awards, List<Ptr<LeagueAward>>);
};

struct ArenaShopBuyPost {
  RECORD(ArenaShopBuyPost);
  FIELD(keyword, Text);  // the `keyword` of a ShopDatum
};

// The answer to a purchase in the shop of the arena or of the duels. Only the field of the bought product is
// set.
struct GoodsBoughtPack : ReceiveData {
  RECORD(GoodsBoughtPack, ReceiveData);
  FIELD(buy_cnt, int32_t) = 0;  // how many of this product the player has bought in this season
  FIELD(tickets_add, uint64_t) = 0;
  FIELD(coins_add, uint64_t) = 0;
  FIELD(gadget_tokens_gold_add, uint64_t) = 0;
  FIELD(equipment_tokens_gold_add, uint64_t) = 0;
  FIELD(ruby_add, uint64_t) = 0;
  FIELD(buy_data, List<Ptr<JsonDatum>>);  // the content of a chest, a random booster, or random items

  void Init();
  // Returns everything that the player has got according to `buy_data`, in one list.
  List<Ptr<AwardItem>> GetAwards() const;
};

struct ArenaShopBuyPack : GoodsBoughtPack {
  RECORD(ArenaShopBuyPack, GoodsBoughtPack);
  FIELD(valor_marks, int64_t) = -1;  // how many the player has left
};
