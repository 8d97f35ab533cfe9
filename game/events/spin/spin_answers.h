// The records of the spin event: what the client sends, and what the server answers. The requests are in
// spin_server_data.h.
#pragma once
#include "game/events/event_run.h"

// The amounts of the prizes that grow with the player's level. In the configuration, their amount is "dynamic".
// Each sector of the roulette has one prize, and a key from 1 to 17. `key_3` is the amount in the sector with the
// key 3.
struct SpinsLootDynamic {
  RECORD(SpinsLootDynamic);
  FIELD(key_1, uint64_t) = 0;
  FIELD(key_2, uint64_t) = 0;
  FIELD(key_3, uint64_t) = 0;
  FIELD(key_4, uint64_t) = 0;
  FIELD(key_5, uint64_t) = 0;
  FIELD(key_6, uint64_t) = 0;
  FIELD(key_7, uint64_t) = 0;
  FIELD(key_8, uint64_t) = 0;
  FIELD(key_9, uint64_t) = 0;
  FIELD(key_10, uint64_t) = 0;
  FIELD(key_11, uint64_t) = 0;
  FIELD(key_12, uint64_t) = 0;
  FIELD(key_13, uint64_t) = 0;
  FIELD(key_14, uint64_t) = 0;
  FIELD(key_15, uint64_t) = 0;
  FIELD(key_16, uint64_t) = 0;
  FIELD(key_17, uint64_t) = 0;

  // These functions return the amount for the sector with this key. For an unknown key, Get() returns null, and
  // GetByIndex() returns 0.
  uint64_t* Get(int key);
  uint64_t GetByIndex(int key) const;
};

struct SpinDoSpinPack;

// The player's state in the spin event.
struct SpinPack : ReceiveData {
  RECORD(SpinPack, ReceiveData);
  FIELD(win_spin_day_cnt, int32_t) = 0;  // free spins that the player has got today for won battles
  FIELD(win_cnt, int32_t) = 0;           // battles that he has won for his next free spin
  FIELD(free_spins, uint64_t) = 0;       // free spins that he has altogether
  FIELD(exp_time, int32_t) = 0;          // seconds until tomorrow, when the counts of the day start again at 0
  FIELD(day_spins, int32_t) = 0;         // 1 until he claims today's gift, which adds to his free spins; then 0
  FIELD(ads_spin_day_cnt, int32_t) = 0;  // spins that he has got today for videos
  FIELD(spins_loot_dynamic, SpinsLootDynamic);
  FIELD(banner_spins, uint64_t) = 0;     // all his spins in this event, which bring stars for the event's banner

  void Init();
  int32_t GetExpTime() const;            // returns the seconds until tomorrow, counted from now
  void SetFromSpin(const SpinDoSpinPack& answer, ChestOpenType type);
  void SetFromSpinClaim() { --day_spins; }

 private:
  double _startTime = 0;
};

// Asks for one spin, or for a pack of spins.
struct SpinDoSpinPost {
  RECORD(SpinDoSpinPost);
  FIELD(method, Text);  // a ChestOpenType name: "ruby" for one spin, "pack" for a pack that costs rubies, and so on
};
struct SpinDoSpinPack : EventBoxOpenPack {
  RECORD(SpinDoSpinPack, EventBoxOpenPack);
  FIELD(free_spins, int64_t) = -1;        // how many free spins the player has left; always sent
  FIELD(ads_spin_day_cnt, int64_t) = -1;  // not read
  FIELD(win_keys, List<int32_t>);  // the keys of the sectors that were drawn, one for each spin
  FIELD(banner_lvl, int32_t) = 0;  // the level of the event's banner before the spins, shown as stars
  FIELD(banner_spins, uint64_t) = 0;
  FIELD(new_banner_lvl, int32_t) = 0;  // its level after the spins

  // Prepares the prizes. Adds prizes that the server sends in other fields: talent points, and new levels of the
  // event's artifact and banner.
  void Init();

 private:
  void AddBanner();
};
struct SpinClaimPack : ReceiveData {
  RECORD(SpinClaimPack, ReceiveData);
  FIELD(add_free_spins, int32_t) = 0;  // how many free spins the player gets as today's gift
};
