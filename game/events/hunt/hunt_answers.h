// The hunt's requests: what is sent and what the server answers. Buffs are lists of names, with counts where they
// stack: "damage:2;health:1".
#pragma once
#include "engine/core/action.h"
#include "engine/core/ordered_map.h"
#include "game/events/event_run.h"

// The coins of each boss.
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

  LootData* Get(int bossId);               // none beyond these
  const LootData* Get(int bossId) const { return const_cast<BossesLoot*>(this)->Get(bossId); }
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
struct HuntBoxOpenPack : EventBoxOpenPack {
  RECORD(HuntBoxOpenPack, EventBoxOpenPack);
  FIELD(hunt_gold_parts, int64_t) = -1;
};

struct HuntBuyTrophyPost {
  RECORD(HuntBuyTrophyPost);
  FIELD(key, Text);
};
struct HuntBuyTrophyPack : PaidPack {
  RECORD(HuntBuyTrophyPack, PaidPack);
  FIELD(add_hunt_trophy, uint64_t) = 0;
};

// In these three `hunt_tokens` is the new total.
struct HuntSelectBuffPost {
  RECORD(HuntSelectBuffPost);
  FIELD(key, Text);
};
struct HuntSelectBuffPack : ReceiveData {
  RECORD(HuntSelectBuffPack, ReceiveData);
  FIELD(buff_cnt, int32_t) = 0;
  FIELD(hunt_tokens, int64_t) = -1;
};
struct HuntChangeBuffPack : ReceiveData {
  RECORD(HuntChangeBuffPack, ReceiveData);
  FIELD(hunt_tokens, int64_t) = -1;
  FIELD(rnd_buffs, Text);
};
struct HuntBuyWeakingPost {
  RECORD(HuntBuyWeakingPost);
  FIELD(weaking, Text);
};
struct HuntBuyWeakingPack : ReceiveData {
  RECORD(HuntBuyWeakingPack, ReceiveData);
  FIELD(hunt_tokens, int64_t) = -1;
  FIELD(done, bool) = false;
  FIELD(weakings, Text);
  FIELD(null_buff, Text);                  // the trick that it has switched off
};

struct HuntGetBossBoxesPost {
  RECORD(HuntGetBossBoxesPost);
  FIELD(boss_id, int32_t) = 0;
};
struct HuntBoxData {
  RECORD(HuntBoxData);
  FIELD(free_cnt, int32_t) = 0;
  FIELD(ads_cnt, int32_t) = 0;
  FIELD(opened, Text);
};
struct HuntGetBossBoxesPack : ReceiveData {
  RECORD(HuntGetBossBoxesPack, ReceiveData);
  FIELD(hunt_tokens, uint64_t) = 0;
  FIELD(hunt_gold_parts, uint64_t) = 0;
  FIELD(hunt_box_ads_day_cnt, int32_t) = 0;
  FIELD(hunt_box_data, HuntBoxData);

  List<int> GetOpenedIndexes() const;
  void SetFromOpenChest(int index, ChestOpenType type);
};

// `oxygen`: the event tickets. `boss_id` above the last boss: all are beaten.
struct HuntPack : EventRunPack {
  RECORD(HuntPack, EventRunPack);
  FIELD(oxygen, uint64_t) = 0;
  FIELD(gold_parts, uint64_t) = 0;
  FIELD(hunt_tokens, uint64_t) = 0;
  FIELD(boss_id, int32_t) = 0;
  FIELD(my_buffs, Text);
  FIELD(boss_buffs, Text);
  FIELD(weakings, Text);
  FIELD(rnd_buffs, Text);
  FIELD(rnd_select, Text);
  FIELD(boss_dynamic_loot, BossesLoot);
  FIELD(null_buffs, Text);
  FIELD(event_pass, List<int32_t>) = { 0, 0 };
  FIELD(tokens_buff, uint64_t) = 0;
  FIELD(event_pass_prem_gadget, Ptr<ItemData>);

  OrderedMap<PlayerBuffType, int> Buffs;   // how often each was picked
  Action<> ChangeBuffAction;               // others are on offer
  Action<> SelectBuffAction;               // one was picked

  void Init();
  void AddBuff(PlayerBuffType type, int count) { Buffs[type] += count; }
  int CountBuff(PlayerBuffType type) const { return Buffs.contains(type) ? Buffs.at(type) : 0; }
  List<BossBuffType> BossBuffs() const;
  List<BossBuffType> NullBuffs() const;    // those of them that are switched off
  List<PlayerBuffType> RandomBuffs() const;
  List<int> RandomSelect() const;          // the places among them that are taken
  int GetBossWeakingCount(DebuffBossType type) const;
  uint64_t GetValueLoot(AwardType type, int bossId) const;

  // Either begins a clean run.
  void SetFromJoin(const HuntJoinPack& join);
  void SetFromReset(const HuntResetPack& reset);
  void SetFromChangeBuff(const HuntChangeBuffPack& answer);
  void SetFromSelectBuff(PlayerBuffType type);
  void SetFromBuyWeaking(const HuntBuyWeakingPack& answer);
  void SetFromBuyBattle(const HuntBuyBattlePack& answer);
  void SetFromClaimToken() { tokens_buff = 0; }

 private:
  template <class Answer>
  void BeginRun(const Answer& answer);
};
