// A run through the hunt or an event map: the player joins, has some days for it, and wins boxes on the way.
#pragma once
#include "game/net/receive_data.h"

// Amounts that grow with the player's level.
struct LootData {
  RECORD(LootData);
  FIELD(coins_dollar, uint64_t) = 0;
  FIELD(gadget_tokens_gold_dollar, uint64_t) = 0;
  FIELD(equipment_tokens_gold_dollar, uint64_t) = 0;
};

// What the states of both kinds have in common.
struct EventRunPack : ReceiveData {
  RECORD(EventRunPack, ReceiveData);
  FIELD(not_joined, bool) = false;
  FIELD(event_expired, bool) = false;      // the run's time is over
  FIELD(exp_time, int32_t) = 0;
  FIELD(box_exp, int32_t) = 0;
  FIELD(common_id, int32_t) = 0;
  FIELD(eventpass_id, int32_t) = 0;
  FIELD(free_open, int32_t) = 0;           // free boxes won
  FIELD(box_free_cnt, int32_t) = 0;        // and opened
  FIELD(box_ads_cnt, int32_t) = 0;
  FIELD(box_ads_day_cnt, int32_t) = 0;
  FIELD(box_opened, Text);                 // indexes, joined by ","
  FIELD(box_loot, Text);
  FIELD(reset_day_cnt, int32_t) = 0;
  FIELD(anomalies, Text);
  FIELD(box_loot_dynamic, LootData);
  FIELD(no_attempt, bool) = false;

  void StampTime();                        // `exp_time` counts from now
  int32_t GetExpTime() const;
  bool HasFreeReset() const;               // left today, for whoever has an event pass
  bool HasFreeBox() const { return box_free_cnt < free_open; }
  List<int> GetOpenedIndexes() const;
  void AddFreeOpenChest() { ++free_open; }
  void SetFromOpenChest(int index, ChestOpenType type);

 private:
  double _initTime = 0;
};

// What a box held, or what came down at the fair.
struct EventBoxOpenPack : PaidPack {
  RECORD(EventBoxOpenPack, PaidPack);
  FIELD(tal_pcs, int64_t) = -1;
  FIELD(talent_points_add, int32_t) = 0;
  FIELD(artifact, List<int32_t>);          // its level and progress afterwards
  FIELD(prize_ret, List<Ptr<AwardItem>>);

  // Talent points and the artifact's new level join the prizes.
  void Init();

 protected:
  void InitPrizes();
  void AddTalentPoints();
  void AddArtifact();
};
