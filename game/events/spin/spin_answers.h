// The requests of the spin event: what is sent and what the server answers.
#pragma once
#include "game/events/event_run.h"

// The amounts of those sectors whose configured amount is 0.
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

  uint64_t* Get(int index);                // none outside 1 to 17
  uint64_t GetByIndex(int index);
};

struct SpinDoSpinPack;

struct SpinPack : ReceiveData {
  RECORD(SpinPack, ReceiveData);
  FIELD(win_spin_day_cnt, int32_t) = 0;
  FIELD(win_cnt, int32_t) = 0;
  FIELD(free_spins, uint64_t) = 0;
  FIELD(exp_time, int32_t) = 0;
  FIELD(day_spins, int32_t) = 0;
  FIELD(ads_spin_day_cnt, int32_t) = 0;
  FIELD(spins_loot_dynamic, SpinsLootDynamic);
  FIELD(banner_spins, uint64_t) = 0;

  void Init();
  int32_t GetExpTime() const;              // until the day's counts begin anew
  void SetFromSpin(const SpinDoSpinPack& answer, ChestOpenType type);
  void SetFromSpinClaim() { --day_spins; }

 private:
  double _startTime = 0;
};

struct SpinDoSpinPost {
  RECORD(SpinDoSpinPost);
  FIELD(method, Text);
};
// `win_keys`: the sectors drawn, one for each spin.
struct SpinDoSpinPack : EventBoxOpenPack {
  RECORD(SpinDoSpinPack, EventBoxOpenPack);
  FIELD(free_spins, int64_t) = -1;
  FIELD(ads_spin_day_cnt, int64_t) = -1;
  FIELD(win_keys, List<int32_t>);
  FIELD(banner_lvl, int32_t) = 0;
  FIELD(banner_spins, uint64_t) = 0;
  FIELD(new_banner_lvl, int32_t) = 0;

  // The artifact's new level, talent points and the banner's new star join the prizes.
  void Init();
};
struct SpinClaimPack : ReceiveData {
  RECORD(SpinClaimPack, ReceiveData);
  FIELD(add_free_spins, int32_t) = 0;
};
