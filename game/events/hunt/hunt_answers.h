// The data of the requests in hunt_server_data.h: what the client sends, and what the server answers.
//
// The player and the bosses have buffs. The player can also buy debuffs, which make a boss weaker. The server
// calls them "weakings". Lists of buffs are texts: "shield;rage", or "damage:2;health:1" if a buff can be there
// more than once.
#pragma once
#include "engine/core/action.h"
#include "engine/core/ordered_map.h"
#include "game/events/event_run.h"

// The coins that the player wins from each boss. Their number grows with his level.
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

  LootData* Get(int bossId);  // returns null if there is no such boss
  const LootData* Get(int bossId) const { return const_cast<BossesLoot*>(this)->Get(bossId); }
};

// The player's new run, which begins when he joins the hunt. HuntPack explains the fields.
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

// The player's new run after a reset, which begins again at the first boss. HuntPack explains the fields.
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

// Another attempt after a lost battle, for which the player pays with hunt tokens.
struct HuntBuyBattlePack : ReceiveData {
  RECORD(HuntBuyBattlePack, ReceiveData);
  FIELD(hunt_tokens, int64_t) = -1;       // the tokens that he has left
  FIELD(done, bool) = false;              // whether he can fight again
};

// Hunt tokens that the player has bought for rubies, or has claimed for free.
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
  FIELD(method, Text);          // how the player pays: the name of a ChestOpenType
  FIELD(idx, int32_t) = 0;      // the index of the box; always 0, because there is only one box
};
struct HuntBoxOpenPack : EventBoxOpenPack {
  RECORD(HuntBoxOpenPack, EventBoxOpenPack);
  FIELD(hunt_gold_parts, int64_t) = -1;  // the player's new amount
};

// Buys trophies for rubies. The player pays with them for chests in the hunt.
struct HuntBuyTrophyPost {
  RECORD(HuntBuyTrophyPost);
  FIELD(key, Text);  // which of the offers he buys
};
struct HuntBuyTrophyPack : PaidPack {
  RECORD(HuntBuyTrophyPack, PaidPack);
  FIELD(add_hunt_trophy, uint64_t) = 0;
};

// Takes one of the offered buffs for the player.
struct HuntSelectBuffPost {
  RECORD(HuntSelectBuffPost);
  FIELD(key, Text);  // the name of a PlayerBuffType
};
struct HuntSelectBuffPack : ReceiveData {
  RECORD(HuntSelectBuffPack, ReceiveData);
  FIELD(buff_cnt, int32_t) = 0;           // not read
  FIELD(hunt_tokens, int64_t) = -1;       // the tokens that the player has left
};

// Replaces the offered buffs by others, for hunt tokens.
struct HuntChangeBuffPack : ReceiveData {
  RECORD(HuntChangeBuffPack, ReceiveData);
  FIELD(hunt_tokens, int64_t) = -1;       // the tokens that the player has left
  FIELD(rnd_buffs, Text);                 // the new buffs, from which he can choose
};

// Buys a debuff, which makes the boss weaker.
struct HuntBuyWeakingPost {
  RECORD(HuntBuyWeakingPost);
  FIELD(weaking, Text);  // the name of a DebuffBossType
};
struct HuntBuyWeakingPack : ReceiveData {
  RECORD(HuntBuyWeakingPack, ReceiveData);
  FIELD(hunt_tokens, int64_t) = -1;      // the tokens that the player has left
  FIELD(done, bool) = false;             // whether the player has bought the debuff
  FIELD(weakings, Text);                 // all debuffs against this boss
  FIELD(null_buff, Text);                // the buff of the boss that was switched off, if the debuff was `null_buff`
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
  FIELD(oxygen, uint64_t) = 0;                  // the event tickets
  FIELD(gold_parts, uint64_t) = 0;
  FIELD(hunt_tokens, uint64_t) = 0;
  FIELD(boss_id, int32_t) = 0;                  // the next boss; more than BossIdMax() if all bosses are beaten
  FIELD(my_buffs, Text);                        // the player's buffs; Init() writes them into Buffs
  FIELD(boss_buffs, Text);                      // the buffs of the next boss
  FIELD(weakings, Text);                        // the debuffs that the player has bought against this boss
  FIELD(rnd_buffs, Text);                       // the offered buffs, from which the player can choose
  FIELD(rnd_select, Text);                      // the indexes of the offered buffs that he has taken: "0,2"
  FIELD(boss_dynamic_loot, BossesLoot);
  FIELD(null_buffs, Text);                      // the buffs of the boss that the player has switched off
  FIELD(event_pass, List<int32_t>) = { 0, 0 };  // see CurrentEvent::event_pass
  FIELD(tokens_buff, uint64_t) = 0;             // the hunt tokens that the player can claim today
  FIELD(event_pass_prem_gadget, Ptr<ItemData>);

  OrderedMap<PlayerBuffType, int> Buffs;        // the player's buffs, and how often he has each
  Action<> ChangeBuffAction;                    // runs when other buffs are offered
  Action<> SelectBuffAction;                    // runs when the player has taken a buff

  void Init();
  void AddBuff(PlayerBuffType type, int count) { Buffs[type] += count; }
  int CountBuff(PlayerBuffType type) const { return Buffs.contains(type) ? Buffs.at(type) : 0; }
  List<BossBuffType> BossBuffs() const;
  List<BossBuffType> NullBuffs() const;         // the buffs of the boss that the player has switched off
  List<PlayerBuffType> RandomBuffs() const;     // the offered buffs
  List<int> RandomSelect() const;               // the indexes of the offered buffs that the player has taken
  // Returns how often the player has bought this debuff against the current boss.
  int GetBossWeakingCount(DebuffBossType type) const;
  // Returns the coins that a boss pays, and 0 for other types of awards.
  uint64_t GetValueLoot(AwardType type, int bossId) const;

  // These functions start a new run, after the player has joined or has reset the hunt.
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
