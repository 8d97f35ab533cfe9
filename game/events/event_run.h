// The records that the hunt and the map events share. The player plays these events in runs. A run begins when he
// joins the event. Then he has some days to win as many battles as he can, and wins boxes on the way. He can also
// start a new run before the old one ends.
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

  // ---- The time of the run ----

  FIELD(not_joined, bool) = false;      // the player has no run, because he hasn't joined the event
  FIELD(event_expired, bool) = false;   // the run is over; the event itself may go on
  FIELD(exp_time, int32_t) = 0;         // seconds until the run ends

  // ---- What the player has done in the whole run ----

  FIELD(free_open, int32_t) = 0;        // free boxes that the player has won, opened or not
  FIELD(box_free_cnt, int32_t) = 0;     // free boxes that he has opened
  FIELD(box_ads_cnt, int32_t) = 0;      // boxes that he has opened for a video
  FIELD(box_opened, Text);              // "0,0,0" for three opened boxes, because each box has the index 0

  // ---- What the player has done today ----

  FIELD(box_exp, int32_t) = 0;          // seconds until tomorrow, when the next two fields become 0
  FIELD(box_ads_day_cnt, int32_t) = 0;  // boxes that the player has opened for a video
  FIELD(reset_day_cnt, int32_t) = 0;    // free resets that he has used

  FIELD(box_loot_dynamic, LootData);    // the amounts that a box can contain
  FIELD(box_loot, Text);                // not read

  // ---- How far the player has come ----
  //
  // A map event shows a map with two paths of places: one path for everybody, and one for owners of an event
  // pass. At each place, the player fights a battle. The server also sends these fields for the hunt, which
  // doesn't use them.

  FIELD(common_id, int32_t) = 0;        // the last place that the player has won on the path for everybody
  FIELD(eventpass_id, int32_t) = 0;     // the last place that he has won on the path for owners of an event pass
  FIELD(anomalies, Text);               // the AnomalyType of each place as a number, "0,3,1"

  // Only the hunt uses this field.
  FIELD(no_attempt, bool) = false;      // the player has lost and must pay for the next attempt

  int32_t GetExpTime() const;           // returns the seconds until the run ends, counted from now
  bool HasFreeReset() const;            // returns whether a free reset is left today; needs an event pass
  bool HasFreeBox() const { return box_free_cnt < free_open; }
  List<int> GetOpenedIndexes() const;   // returns `box_opened` as a list
  void AddFreeOpenChest() { ++free_open; }
  void SetFromOpenChest(int index, ChestOpenType type);  // counts an opened box; `index` is always 0

 protected:
  void StampTime();                     // starts the countdown of `exp_time`; call this when the record has arrived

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
