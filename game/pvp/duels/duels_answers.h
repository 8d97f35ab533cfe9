// The records of the requests about clan duels. The client sends the …Post records, and the server answers
// with the …Pack records.
//
// The player can pay to weaken the next rival. Names with "weaking_hd", "WeakHd", "SubHD" or "SubHealth" are
// about that: the rival then has less health and damage ("HD").
#pragma once
#include "game/player/competition_data.h"
#include "game/pvp/arena/arena_answers.h"

struct DuelsBuyWeakHdPack;
struct DuelsRivalChangePack;
struct DuelsShopBuyPack;

enum class DuelLead { nobody, ally, enemy };
// Returns which clan is leading: the one with more victories. If both have the same number, it is the clan that
// reached this number first. If one of the clans is null, returns `nobody`.
DuelLead LeadOf(const Ptr<Clan>& ally, const Ptr<Clan>& enemy);

// The player's own battles in the running duel, and the next rival.
struct AttackData {
  RECORD(AttackData);
  FIELD(ids, List<Text>);                         // the rivals of all the player's battles
  FIELD(play_cnt, int32_t) = 0;                   // the number of finished battles
  FIELD(wins_cnt, int32_t) = 0;                   // the number of battles that the player has won
  FIELD(rival_chg_cnt, int32_t) = 0;              // how often the player has changed the rival
  FIELD(weaking_hd, int32_t) = 0;                 // above 0 if the player has weakened the next rival
  FIELD(no_next_rival, bool) = false;             // the player has no battle left
  FIELD(rival_data, Ptr<Rival>) = make<Rival>();  // the next rival

  // Returns how many battles the player can still fight.
  int Left() const { return std::max(static_cast<int>(ids.size()) - play_cnt, 0); }
  bool IsSubHD() const { return weaking_hd > 0; }
  // Returns how much the next change of the rival costs. `prices` lists the price of the first change, of the
  // second, and so on. All later changes cost the last price. If `prices` is empty, the rival can't be changed, and
  // this returns nothing.
  std::optional<int> ChangePrice(const List<int>& prices) const;
};

// The state of the duels for the player's clan. When the answer arrives, DuelsServerData calls Init, which also
// stores the latest battles and the sold-out goods on the device, in SaveDuelActivityData.
struct DuelsPack : ReceiveData {
  RECORD(DuelsPack, ReceiveData);
  FIELD(my_clan, Ptr<Clan>);
  FIELD(opp_clan, Ptr<Clan>);  // null while the server looks for an opponent
  FIELD(duel_status, Text);    // the name of a DuelStatus
  // "fin" if the client can request the battles of the last duel, otherwise "none". StatsStatus() returns this as a
  // DuelStatus. The field's name is misleading.
  FIELD(no_duel, Text);
  FIELD(duel_id, int32_t) = 0;
  FIELD(season_exp, int32_t) = 0;  // seconds until the season ends
  FIELD(till_start, int32_t) = 0;  // seconds until the duel starts
  FIELD(till_end, int32_t) = 0;    // seconds until the duel ends
  FIELD(till_renew, int32_t) = 0;  // seconds until the next duel is announced
  FIELD(not_in_clan, bool) = false;
  FIELD(duel_forbidden, bool) = false;  // the clan has too few members or too low a level
  FIELD(attack_data, Ptr<AttackData>);
  FIELD(no_involvement, bool) = false;  // the player doesn't take part in this duel
  FIELD(duel_finished, Ptr<DuelFinishedData>) = make<DuelFinishedData>();  // the server sends it only once
  FIELD(shop_data, List<Ptr<ShopDatum>>);
  FIELD(activity_pool, List<List<Text>>);  // the latest battles, as ten texts each; ActivityPoolData names them

  double InitTime = 0;

  void Init();
  DuelStatus Status() const { return enumOf(duel_status, DuelStatus::none); }
  DuelStatus StatsStatus() const { return enumOf(no_duel, DuelStatus::none); }
  int32_t TillStartTime() const { return SecondsLeft(till_start, InitTime); }
  int32_t TillEndTime() const { return SecondsLeft(till_end, InitTime); }
  int32_t TillRenewTime() const { return SecondsLeft(till_renew, InitTime); }
  int32_t SeasonExpTime() const { return SecondsLeft(season_exp, InitTime); }
  bool TakesPart() const { return !no_involvement && attack_data; }
  bool HasRival() const { return TakesPart() && !attack_data->no_next_rival; }
  Ptr<ShopDatum> GetShop(std::string_view key) const;
  // Stores on the device which goods are sold out.
  void SaveSoldOut() const;

  // These functions update the state after a purchase.
  void SetFromRivalChange(const DuelsRivalChangePack& answer);
  void SetFromSubHealth(const DuelsBuyWeakHdPack& answer);
  void SetFromBuyShop(const DuelsShopBuyPack& answer, std::string_view key);
};

// The members of both clans and their battles in the duel. In both lists, the members with the most victories
// come first.
struct DuelsStatsPack : ReceiveData {
  RECORD(DuelsStatsPack, ReceiveData);
  FIELD(duel_status, Text);
  FIELD(my_clan, Ptr<Clan>);
  FIELD(opp_clan, Ptr<Clan>);
  FIELD(my_clan_users, List<Ptr<ClanUser>>);
  FIELD(opp_clan_users, List<Ptr<ClanUser>>);

  void Init();
  // Copies the name, the emblem and other data of the player's clan from `duels`, but not the clan's results. These
  // can belong to another duel than the one in this answer.
  void SetFromDuels(const DuelsPack& duels);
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
  FIELD(keyword, Text);  // the `keyword` of a ShopDatum
};
struct DuelsShopBuyPack : GoodsBoughtPack {
  RECORD(DuelsShopBuyPack, GoodsBoughtPack);
  FIELD(trophies, int64_t) = -1;  // how many trophies the player has left; the goods cost trophies
  FIELD(gadget_tokens_add, uint64_t) = 0;
  FIELD(equipment_tokens_add, uint64_t) = 0;
  FIELD(tal_pcs, uint64_t) = 0;  // how many talent shards the player has now
  FIELD(talent_points_add, uint64_t) = 0;

  // Returns how much the player has got of this resource, for example of coins.
  uint64_t GetCountByType(AwardType type) const;
  // Returns how much one purchase brings according to the settings. Use this for talent shards (`tal_pcs`), because
  // the answer only tells how many the player has now.
  static uint64_t ConfiguredCount(AwardType type);
};
