// The hunt's requests: what is sent and what the server answers. Buffs are lists of names, with counts where they stack:
// "damage:2;health:1".
#pragma once
#include "game/net/receive_data.h"

// Amounts that grow with the player's level.
struct LootData {
  RECORD(LootData);
  FIELD(coins_dollar, uint64_t) = 0;
  FIELD(gadget_tokens_gold_dollar, uint64_t) = 0;
  FIELD(equipment_tokens_gold_dollar, uint64_t) = 0;
};
struct BossesLoot {
  RECORD(BossesLoot);
  FIELD(boss_1, LootData);
  FIELD(boss_2, LootData);
  FIELD(boss_3, LootData);
  FIELD(boss_4, LootData);
  FIELD(boss_5, LootData);
  FIELD(boss_6, LootData);
  FIELD(boss_7, LootData);
  FIELD(boss_8, LootData);
  FIELD(boss_9, LootData);
  FIELD(boss_10, LootData);
};

// `oxygen`: the event tickets. `boss_id` above the last boss: all are beaten.
struct HuntPack : ReceiveData {
  RECORD(HuntPack, ReceiveData);
  FIELD(not_joined, bool) = false;
  FIELD(event_expired, bool) = false;
  FIELD(exp_time, int32_t) = 0;
  FIELD(box_exp, int32_t) = 0;
  FIELD(common_id, int32_t) = 0;
  FIELD(eventpass_id, int32_t) = 0;
  FIELD(free_open, int32_t) = 0;
  FIELD(box_free_cnt, int32_t) = 0;
  FIELD(box_ads_cnt, int32_t) = 0;
  FIELD(box_ads_day_cnt, int32_t) = 0;
  FIELD(box_opened, Text);
  FIELD(box_loot, Text);
  FIELD(reset_day_cnt, int32_t) = 0;
  FIELD(oxygen, uint64_t) = 0;
  FIELD(anomalies, Text);
  FIELD(box_loot_dynamic, LootData);
  FIELD(gold_parts, uint64_t) = 0;
  FIELD(hunt_tokens, uint64_t) = 0;
  FIELD(boss_id, int32_t) = 0;
  FIELD(my_buffs, Text);
  FIELD(boss_buffs, Text);
  FIELD(weakings, Text);
  FIELD(no_attempt, bool) = false;
  FIELD(rnd_buffs, Text);
  FIELD(rnd_select, Text);
  FIELD(boss_dynamic_loot, BossesLoot);
  FIELD(null_buffs, Text);
  FIELD(event_pass, List<int32_t>) = { 0, 0 };
  FIELD(tokens_buff, uint64_t) = 0;
  FIELD(event_pass_prem_gadget, Ptr<ItemData>);

  Map<PlayerBuffType, int> Buffs;          // how often each was picked

  void Init();
  void AddBuff(PlayerBuffType type, int count) { Buffs[type] += count; }
};

struct HuntJoinPack : ReceiveData {
  RECORD(HuntJoinPack, ReceiveData);
  FIELD(boss_id, int32_t) = 0;
  FIELD(exp_time, int32_t) = 0;
  FIELD(boss_buffs, Text);
  FIELD(rnd_buffs, Text);
  FIELD(weakings, Text);
  FIELD(null_buffs, Text);
  FIELD(bosses_loot, BossesLoot);
  FIELD(tokens_buff, uint64_t) = 0;
  FIELD(gold_parts, uint64_t) = 0;
  FIELD(reset_day_cnt, int32_t) = 0;
};
struct HuntResetPack : PaidPack {
  RECORD(HuntResetPack, PaidPack);
  FIELD(boss_id, int32_t) = 0;
  FIELD(exp_time, int32_t) = 0;
  FIELD(boss_buffs, Text);
  FIELD(rnd_buffs, Text);
  FIELD(weakings, Text);
  FIELD(null_buffs, Text);
  FIELD(bosses_loot, BossesLoot);
  FIELD(tokens_buff, uint64_t) = 0;
  FIELD(gold_parts, int64_t) = -1;
  FIELD(reset_day_cnt, int32_t) = 0;
};

struct HuntBuyBattlePack : ReceiveData {
  RECORD(HuntBuyBattlePack, ReceiveData);
  FIELD(hunt_tokens, int64_t) = -1;
  FIELD(done, bool) = false;
};
struct HuntBuyTokensPack : PaidPack {
  RECORD(HuntBuyTokensPack, PaidPack);
  FIELD(add_hunt_tokens, uint64_t) = 0;
};
struct HuntClaimTokenPack : ReceiveData {
  RECORD(HuntClaimTokenPack, ReceiveData);
  FIELD(add_hunt_tokens, uint64_t) = 0;
};

struct HuntBoxOpenPost {
  RECORD(HuntBoxOpenPost);
  FIELD(method, Text);
  FIELD(idx, int32_t) = 0;
};
// `artifact`: its level and progress.
struct HuntBoxOpenPack : PaidPack {
  RECORD(HuntBoxOpenPack, PaidPack);
  FIELD(hunt_gold_parts, int64_t) = -1;
  FIELD(tal_pcs, int64_t) = -1;
  FIELD(talent_points_add, int32_t) = 0;
  FIELD(artifact, List<int32_t>);
  FIELD(prize_ret, List<Ptr<AwardItem>>);
};

struct HuntBuyTrophyPost {
  RECORD(HuntBuyTrophyPost);
  FIELD(key, Text);
};
struct HuntBuyTrophyPack : PaidPack {
  RECORD(HuntBuyTrophyPack, PaidPack);
  FIELD(add_hunt_trophy, uint64_t) = 0;
};
