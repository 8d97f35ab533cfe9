// The records that the hunt and the map events share. The player takes part in these events in runs: he joins,
// has some days to get as far as he can, and wins boxes on the way. He can also start a run again before its end.
#pragma once
#include "game/net/receive_data.h"

// Amounts of awards that grow with the player's level. In the server's names, "_dollar" marks such amounts.
struct LootData {
  RECORD(LootData);
  FIELD(coins_dollar, uint64_t) = 0;
  FIELD(gadget_tokens_gold_dollar, uint64_t) = 0;
  FIELD(equipment_tokens_gold_dollar, uint64_t) = 0;
};

// The player's progress in one run through a hunt (HuntPack) or a map event (MoonPack).
struct EventRunPack : ReceiveData {
  RECORD(EventRunPack, ReceiveData);

  // The time of the run.
  FIELD(not_joined, bool) = false;     // the player has no run, because he hasn't joined the event
  FIELD(event_expired, bool) = false;  // the run is over; the event itself may go on
  FIELD(exp_time, int32_t) = 0;        // seconds until the run ends

  // Counts for the whole run.
  FIELD(free_open, int32_t) = 0;     // free boxes that the player has won, opened or not
  FIELD(box_free_cnt, int32_t) = 0;  // free boxes that he has opened
  FIELD(box_ads_cnt, int32_t) = 0;   // boxes that he has opened for a video
  FIELD(box_opened, Text);           // "0,0,0" for three opened boxes

  // Counts for today.
  FIELD(box_exp, int32_t) = 0;          // seconds until these counts start again at 0
  FIELD(box_ads_day_cnt, int32_t) = 0;  // boxes that the player has opened for a video
  FIELD(reset_day_cnt, int32_t) = 0;    // free resets that he has used

  FIELD(box_loot_dynamic, LootData);  // the amounts that a box can contain
  FIELD(box_loot, Text);              // not read

  // The server sends the next four fields for both events. Only map events, whose maps have two tracks of places,
  // read the first three. Only the hunt reads the last one.
  FIELD(common_id, int32_t) = 0;     // the last place won on the track for everybody
  FIELD(eventpass_id, int32_t) = 0;  // the last place won on the track for owners of an event pass
  FIELD(anomalies, Text);            // the AnomalyType of each place as a number, "0,3,1"
  FIELD(no_attempt, bool) = false;   // the player has lost and must pay for the next attempt

  int32_t GetExpTime() const;  // the seconds that are left of `exp_time`
  bool HasFreeReset() const;   // whether one is left today; only players with an event pass can use it
  bool HasFreeBox() const { return box_free_cnt < free_open; }
  List<int> GetOpenedIndexes() const;
  void AddFreeOpenChest() { ++free_open; }
  void SetFromOpenChest(int index, ChestOpenType type);

 protected:
  void StampTime();  // starts the countdown of `exp_time`; called whenever this has been set

 private:
  double _initTime = 0;
};

// The prizes of a box, or of the spin event.
struct EventBoxOpenPack : PaidPack {
  RECORD(EventBoxOpenPack, PaidPack);
  FIELD(tal_pcs, int64_t) = -1;  // the player's talent pieces after the prizes; -1 if they haven't changed
  FIELD(talent_points_add, int32_t) = 0;
  FIELD(artifact, List<int32_t>);  // {level, progress} of the event's artifact; empty if they haven't changed
  FIELD(prize_ret, List<Ptr<AwardItem>>);

  // Initialises the awards in `prize_ret`, and adds those that the server sends in other fields: the talent
  // points, and the artifact if it has a new level.
  void Init();

 protected:
  void InitPrizes();
  void AddTalentPoints();
  void AddArtifact();
};
