// The map event's requests: what is sent and what the server answers.
#pragma once
#include "game/events/event_run.h"

// The coins of each place on the event's map.
struct EpisodesLoot {
  RECORD(EpisodesLoot);
  FIELD(common_1, LootData);
  FIELD(common_2, LootData);
  FIELD(common_3, LootData);
  FIELD(common_4, LootData);
  FIELD(common_5, LootData);
  FIELD(common_6, LootData);
  FIELD(common_7, LootData);
  FIELD(common_8, LootData);
  FIELD(common_9, LootData);
  FIELD(eventpass_1, LootData);
  FIELD(eventpass_2, LootData);
  FIELD(eventpass_3, LootData);

  LootData* Get(std::string_view key);     // none for a place that it doesn't know
  uint64_t GetCoinsByKey(std::string_view key);
};

struct MoonJoinPack;
struct MoonResetPack;

struct MoonPack : EventRunPack {
  RECORD(MoonPack, EventRunPack);
  FIELD(event_tickets, uint64_t) = 0;
  FIELD(gloves_resource, uint64_t) = 0;
  FIELD(episodes_loot, EpisodesLoot);
  FIELD(box_loot_nopart_coins, uint64_t) = 0;
  FIELD(event_pass, List<int32_t>) = { -1, 0 };
  FIELD(event_pass_prem_gadget, Ptr<ItemData>);

  void Init();
  int32_t GetBoxExpTime() const;
  int32_t PassType() const { return event_pass.empty() ? -1 : event_pass[0]; }
  // Of the place with this index in the event's file; 0, which is none, beyond the list.
  int32_t GetAnomaliesByIndex(int index) const;
  void SetFromJoin(const MoonJoinPack& join);
  void SetFromReset(const MoonResetPack& reset);

 private:
  template <class Pack>
  void BeginRun(const Pack& answer);

  double _startBoxTime = 0;
};

struct MoonJoinPack : ReceiveData {
  RECORD(MoonJoinPack, ReceiveData);
  FIELD(exp_time, int32_t) = 0;
  FIELD(common_id, int32_t) = 0;
  FIELD(eventpass_id, int32_t) = 0;
  FIELD(free_open, int32_t) = 0;
  FIELD(box_free_cnt, int32_t) = 0;
  FIELD(box_ads_cnt, int32_t) = 0;
  FIELD(box_opened, Text);
  FIELD(box_loot, Text);
  FIELD(reset_day_cnt, int32_t) = 0;
  FIELD(event_tickets, uint64_t) = 0;
  FIELD(anomalies, Text);
  FIELD(gloves_resource, uint64_t) = 0;
  FIELD(event_tickets_add, uint64_t) = 0;
};
struct MoonResetPack : PaidPack {
  RECORD(MoonResetPack, PaidPack);
  FIELD(exp_time, int32_t) = 0;
  FIELD(common_id, int32_t) = 0;
  FIELD(eventpass_id, int32_t) = 0;
  FIELD(free_open, int32_t) = 0;
  FIELD(box_free_cnt, int32_t) = 0;
  FIELD(box_ads_cnt, int32_t) = 0;
  FIELD(box_opened, Text);
  FIELD(box_loot, Text);
  FIELD(reset_day_cnt, int32_t) = 0;
  FIELD(anomalies, Text);
  FIELD(event_tickets, uint64_t) = 0;
  FIELD(event_tickets_add, uint64_t) = 0;
};
struct MoonBuyResourcePack : PaidPack {
  RECORD(MoonBuyResourcePack, PaidPack);
  FIELD(add_event_tickets, uint64_t) = 0;
};

struct MoonBoxOpenPost {
  RECORD(MoonBoxOpenPost);
  FIELD(method, Text);
  FIELD(idx, int32_t) = 0;
};
struct MoonBoxOpenPack : EventBoxOpenPack {
  RECORD(MoonBoxOpenPack, EventBoxOpenPack);
  FIELD(artifact_part, int64_t) = -1;
};

struct MoonClaimTokenPack : ReceiveData {
  RECORD(MoonClaimTokenPack, ReceiveData);
  FIELD(add_hunt_tokens, uint64_t) = 0;
};
