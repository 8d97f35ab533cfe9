// The records of the hunt: what the client sends, and what the server answers. The requests are in
// hunt_server_data.h.
//
// The server sends lists of buffs as names, "shield;rage". If a buff can be there more than once, its count
// follows: "damage:2;health:1".
#pragma once
#include "engine/core/action.h"
#include "engine/core/ordered_map.h"
#include "game/events/event_run.h"

// The coins that the player wins from each boss. They grow with the player's level.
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

  LootData* Get(int bossId);  // null if there is no such boss
  const LootData* Get(int bossId) const { return const_cast<BossesLoot*>(this)->Get(bossId); }
};

// The state of the run that has begun. HuntPack explains the fields.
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

// The state of the run after a reset, which starts the run again from the first boss.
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

// The player has paid for another attempt after a lost battle. In all answers of the hunt, `hunt_tokens` is the
// amount that he has left.
struct HuntBuyBattlePack : ReceiveData {
  RECORD(HuntBuyBattlePack, ReceiveData);
  FIELD(hunt_tokens, int64_t) = -1;
  FIELD(done, bool) = false;  // whether he can fight again
};

struct HuntBuyTokensPack : PaidPack {
  RECORD(HuntBuyTokensPack, PaidPack);
  FIELD(add_hunt_tokens, uint64_t) = 0;
};
struct HuntClaimTokenPack : ReceiveData {
  RECORD(HuntClaimTokenPack, ReceiveData);
  FIELD(add_hunt_tokens, uint64_t) = 0;
};

// Opens a box.
struct HuntBoxOpenPost {
  RECORD(HuntBoxOpenPost);
  FIELD(method, Text);      // the name of a ChestOpenType, which says how the player pays
  FIELD(idx, int32_t) = 0;  // the index of the box; always 0, because there is one box
};
struct HuntBoxOpenPack : EventBoxOpenPack {
  RECORD(HuntBoxOpenPack, EventBoxOpenPack);
  FIELD(hunt_gold_parts, int64_t) = -1;  // the player's new amount
};

struct HuntBuyTrophyPost {
  RECORD(HuntBuyTrophyPost);
  FIELD(key, Text);
};
struct HuntBuyTrophyPack : PaidPack {
  RECORD(HuntBuyTrophyPack, PaidPack);
  FIELD(add_hunt_trophy, uint64_t) = 0;
};

// Takes one of the buffs on offer.
struct HuntSelectBuffPost {
  RECORD(HuntSelectBuffPost);
  FIELD(key, Text);
};
struct HuntSelectBuffPack : ReceiveData {
  RECORD(HuntSelectBuffPack, ReceiveData);
  FIELD(buff_cnt, int32_t) = 0;  // not read
  FIELD(hunt_tokens, int64_t) = -1;
};

// The answer when the player has paid for other buffs on offer: `rnd_buffs` contains the new ones.
struct HuntChangeBuffPack : ReceiveData {
  RECORD(HuntChangeBuffPack, ReceiveData);
  FIELD(hunt_tokens, int64_t) = -1;
  FIELD(rnd_buffs, Text);
};

// Makes the boss weaker. `weaking` is the name of a DebuffBossType.
struct HuntBuyWeakingPost {
  RECORD(HuntBuyWeakingPost);
  FIELD(weaking, Text);
};
struct HuntBuyWeakingPack : ReceiveData {
  RECORD(HuntBuyWeakingPack, ReceiveData);
  FIELD(hunt_tokens, int64_t) = -1;
  FIELD(done, bool) = false;  // whether the player has bought it
  FIELD(weakings, Text);      // all debuffs against this boss
  FIELD(null_buff, Text);     // the buff of the boss that was switched off, if the debuff was `null_buff`
};

// Asks for the boxes of one boss. The server supports this request, but the game doesn't send it at present.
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

// The player's state in the hunt.
struct HuntPack : EventRunPack {
  RECORD(HuntPack, EventRunPack);
  FIELD(oxygen, uint64_t) = 0;  // the event tickets
  FIELD(gold_parts, uint64_t) = 0;
  FIELD(hunt_tokens, uint64_t) = 0;
  FIELD(boss_id, int32_t) = 0;  // the boss who is next; more than BossIdMax() if the player has beaten them all
  FIELD(my_buffs, Text);        // the buffs that the player has picked; Init fills Buffs from them
  FIELD(boss_buffs, Text);      // the buffs of the boss
  FIELD(weakings, Text);        // the debuffs that the player has bought against the boss
  FIELD(rnd_buffs, Text);       // the buffs on offer, from which the player can pick
  FIELD(rnd_select, Text);      // the indexes of those that the player has taken: "0,2"
  FIELD(boss_dynamic_loot, BossesLoot);
  FIELD(null_buffs, Text);                      // those of `boss_buffs` that are switched off
  FIELD(event_pass, List<int32_t>) = { 0, 0 };  // see CurrentEvent::event_pass
  FIELD(tokens_buff, uint64_t) = 0;             // the hunt tokens that the player can claim today
  FIELD(event_pass_prem_gadget, Ptr<ItemData>);

  OrderedMap<PlayerBuffType, int> Buffs;  // the player's buffs, and how often he has picked each
  Action<> ChangeBuffAction;              // runs when other buffs are on offer
  Action<> SelectBuffAction;              // runs when the player has taken a buff

  void Init();
  void AddBuff(PlayerBuffType type, int count) { Buffs[type] += count; }
  int CountBuff(PlayerBuffType type) const { return Buffs.contains(type) ? Buffs.at(type) : 0; }
  List<BossBuffType> BossBuffs() const;
  List<BossBuffType> NullBuffs() const;      // the buffs of the boss that are switched off
  List<PlayerBuffType> RandomBuffs() const;  // the buffs on offer
  List<int> RandomSelect() const;            // the indexes of those that the player has taken
  // Returns how often the player has bought this debuff against the current boss.
  int GetBossWeakingCount(DebuffBossType type) const;
  // Returns the coins that a boss pays, and 0 for other types of awards.
  uint64_t GetValueLoot(AwardType type, int bossId) const;

  // Start a new run, after the player has joined or has reset the hunt.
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
  void MarkAsTaken(PlayerBuffType type);
};
