// The requests of clan duels: what is sent and what the server answers.
#pragma once
#include "game/player/competition_data.h"
#include "game/pvp/arena/arena_answers.h"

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
struct DuelsShopBuyPack : ReceiveData {
  RECORD(DuelsShopBuyPack, ReceiveData);
  FIELD(trophies, int64_t) = -1;
  FIELD(buy_cnt, int32_t) = 0;
  FIELD(tickets_add, uint64_t) = 0;
  FIELD(coins_add, uint64_t) = 0;
  FIELD(gadget_tokens_gold_add, uint64_t) = 0;
  FIELD(equipment_tokens_gold_add, uint64_t) = 0;
  FIELD(ruby_add, uint64_t) = 0;
  FIELD(gadget_tokens_add, uint64_t) = 0;
  FIELD(equipment_tokens_add, uint64_t) = 0;
  FIELD(tal_pcs, uint64_t) = 0;
  FIELD(talent_points_add, uint64_t) = 0;
  FIELD(buy_data, List<Ptr<JsonDatum>>);

  uint64_t GetCountByType(AwardType type) const;           // what the purchase has given of this kind
};
