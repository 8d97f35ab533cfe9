// The requests of clan duels: what is sent and what the server answers.
#pragma once
#include "game/player/competition_data.h"
#include "game/pvp/arena/arena_answers.h"

struct DuelsBuyWeakHdPack;
struct DuelsRivalChangePack;
struct DuelsShopBuyPack;

// Who has more victories, or has reached as many first. Nobody without both clans.
enum class DuelLead { nobody, ally, enemy };
DuelLead LeadOf(const Ptr<Clan>& ally, const Ptr<Clan>& enemy);

// The player's own attacks in the running duel.
struct AttackData {
  RECORD(AttackData);
  FIELD(ids, List<Text>);
  FIELD(play_cnt, int32_t) = 0;
  FIELD(wins_cnt, int32_t) = 0;
  FIELD(rival_chg_cnt, int32_t) = 0;
  FIELD(weaking_hd, int32_t) = 0;
  FIELD(no_next_rival, bool) = false;
  FIELD(rival_data, Ptr<Rival>) = make<Rival>();

  bool IsSubHD() const { return weaking_hd > 0; }          // the rival is weakened
  std::optional<int> ChangePrice(const List<int>& prices) const;       // of the next rival; none without prices
};

// `duel_status` and `no_duel` are DuelStatus names.
struct DuelsPack : ReceiveData {
  RECORD(DuelsPack, ReceiveData);
  FIELD(my_clan, Ptr<Clan>);
  FIELD(opp_clan, Ptr<Clan>);
  FIELD(duel_status, Text);
  FIELD(no_duel, Text);
  FIELD(duel_id, int32_t) = 0;
  FIELD(season_exp, int32_t) = 0;
  FIELD(till_start, int32_t) = 0;
  FIELD(till_end, int32_t) = 0;
  FIELD(till_renew, int32_t) = 0;
  FIELD(not_in_clan, bool) = false;
  FIELD(duel_forbidden, bool) = false;
  FIELD(attack_data, Ptr<AttackData>);
  FIELD(no_involvement, bool) = false;
  FIELD(duel_finished, Ptr<DuelFinishedData>) = make<DuelFinishedData>();
  FIELD(shop_data, List<Ptr<ShopDatum>>);
  FIELD(activity_pool, List<List<Text>>);

  double InitTime = 0;

  void Init();
  DuelStatus Status() const { return enumOf(duel_status, DuelStatus::none); }
  DuelStatus StatsStatus() const { return enumOf(no_duel, DuelStatus::none); }  // `fin`: the last duel can be looked at
  int32_t TillStartTime() const { return SecondsLeft(till_start, InitTime); }
  int32_t TillEndTime() const { return SecondsLeft(till_end, InitTime); }
  int32_t TillRenewTime() const { return SecondsLeft(till_renew, InitTime); }
  int32_t SeasonExpTime() const { return SecondsLeft(season_exp, InitTime); }
  bool TakesPart() const { return !no_involvement && attack_data; }
  bool HasRival() const { return TakesPart() && !attack_data->no_next_rival; }
  Ptr<ShopDatum> GetShop(std::string_view key) const;
  void SaveSoldOut() const;
  void SetFromRivalChange(const DuelsRivalChangePack& answer);
  void SetFromSubHealth(const DuelsBuyWeakHdPack& answer);
  void SetFromBuyShop(const DuelsShopBuyPack& answer, std::string_view key);
};

// The members of both clans with their attacks, in the order in which they are shown.
struct DuelsStatsPack : ReceiveData {
  RECORD(DuelsStatsPack, ReceiveData);
  FIELD(duel_status, Text);
  FIELD(my_clan, Ptr<Clan>);
  FIELD(opp_clan, Ptr<Clan>);
  FIELD(my_clan_users, List<Ptr<ClanUser>>);
  FIELD(opp_clan_users, List<Ptr<ClanUser>>);

  void Init();
  void SetFromDuels(const DuelsPack& duels);  // all about the player's clan but its score
};

struct DuelsRivalChangePack : PaidPack {
  RECORD(DuelsRivalChangePack, PaidPack);
  FIELD(next_rival_id, Text);
  FIELD(rival_chg_cnt, int32_t) = 0;
  FIELD(rival_data, Ptr<Rival>);
};
struct DuelsBuyWeakHdPack : PaidPack {
  RECORD(DuelsBuyWeakHdPack, PaidPack);
  FIELD(done, bool) = false;
};

struct DuelsShopBuyPost {
  RECORD(DuelsShopBuyPost);
  FIELD(keyword, Text);
};
// `trophies` and `tal_pcs` are totals.
struct DuelsShopBuyPack : GoodsBoughtPack {
  RECORD(DuelsShopBuyPack, GoodsBoughtPack);
  FIELD(trophies, int64_t) = -1;
  FIELD(gadget_tokens_add, uint64_t) = 0;
  FIELD(equipment_tokens_add, uint64_t) = 0;
  FIELD(tal_pcs, uint64_t) = 0;
  FIELD(talent_points_add, uint64_t) = 0;

  uint64_t GetCountByType(AwardType type) const;  // what the purchase has given of this kind
  static uint64_t ConfiguredCount(AwardType type);  // for goods whose amount the answer doesn't tell
};
