// The data of the requests in moon_server_data.h: what the client sends, and what the server answers about a map
// event. The server calls all map events "moon", and the places of their maps "episodes".
//
// Many fields of MoonJoinPack and MoonResetPack are explained in MoonPack, and in EventRunPack (event_run.h).
#pragma once
#include "game/events/event_run.h"

// The coins that the player wins at each place of the map. Their number grows with his level. The name of each
// field is the key of a place.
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

  // `key` is the name of one of the fields. For other names, Get returns null and GetCoinsByKey 0.
  LootData* Get(std::string_view key);
  uint64_t GetCoinsByKey(std::string_view key) const;
};

struct MoonJoinPack;
struct MoonResetPack;

// The player's state in the map event.
struct MoonPack : EventRunPack {
  RECORD(MoonPack, EventRunPack);
  FIELD(event_tickets, uint64_t) = 0;
  FIELD(gloves_resource, uint64_t) = 0;          // material that gives stars to the event's gloves
  FIELD(episodes_loot, EpisodesLoot);
  FIELD(box_loot_nopart_coins, uint64_t) = 0;    // not read
  FIELD(event_pass, List<int32_t>) = { -1, 0 };  // see CurrentEvent::event_pass
  FIELD(event_pass_prem_gadget, Ptr<ItemData>);

  void Init();
  int32_t GetBoxExpTime() const;                 // returns the seconds until tomorrow; see EventRunPack::box_exp
  int32_t PassType() const { return event_pass.empty() ? -1 : event_pass[0]; }
  // Returns the AnomalyType of a place, as a number. `index` is EventMapInfo::Index. Returns 0, which means no
  // anomaly, if the index is too large.
  int32_t GetAnomaliesByIndex(int index) const;

  // These functions start a new run, after the player has joined or has reset the event.
  void SetFromJoin(const MoonJoinPack& join);
  void SetFromReset(const MoonResetPack& reset);

 private:
  template <class Pack>
  void BeginRun(const Pack& answer);

  double _startBoxTime = 0;                      // when `box_exp` arrived, by gameClock.real
};

// The player's new run, which begins when he joins the event.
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
  FIELD(event_tickets_add, uint64_t) = 0;  // the tickets that the player gets for joining
};

// The player's new run after a reset, which begins again at the first place of the map.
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
  FIELD(add_event_tickets, uint64_t) = 0;  // how many tickets the player has bought
};

// Opens a box.
struct MoonBoxOpenPost {
  RECORD(MoonBoxOpenPost);
  FIELD(method, Text);      // how the player pays: the name of a ChestOpenType
  FIELD(idx, int32_t) = 0;  // the index of the box; always 0, because there is only one box
};
struct MoonBoxOpenPack : EventBoxOpenPack {
  RECORD(MoonBoxOpenPack, EventBoxOpenPack);
  FIELD(artifact_part, int64_t) = -1;  // not read
};
