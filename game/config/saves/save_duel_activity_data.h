// The local save "save_duel_activity": the news of the running duel that the player hasn't read yet.
#pragma once
#include "game/config/setting_data.h"
#include "game/core/enums.h"
#include "game/core/string_extensions.h"

// One battle of the duel, as the ten texts in which it comes.
struct ActivityPoolData {
  RECORD(ActivityPoolData);
  FIELD(obj, List<Text>);

  uint64_t Timestamp() const { return ListExtensions::GetUlongByInidex(obj, 0); }       // tells it from all others
  int IdClanWin() const { return ListExtensions::GetIntByInidex(obj, 1, -1); }
  Text IdPlayerWin() const { return ListExtensions::GetByIndex(obj, 2); }
  Text NickPlayerWin() const { return ListExtensions::GetByIndex(obj, 3); }
  int LevelPlayerWin() const { return ListExtensions::GetIntByInidex(obj, 4, 1); }
  Text SkinPlayerWin() const { return ListExtensions::GetByIndex(obj, 5); }
  Text IdPlayerLose() const { return ListExtensions::GetByIndex(obj, 6); }
  Text NickPlayerLose() const { return ListExtensions::GetByIndex(obj, 7); }
  int LevelPlayerLose() const { return ListExtensions::GetIntByInidex(obj, 8, 1); }
  Text SkinPlayerLose() const { return ListExtensions::GetByIndex(obj, 9); }
};

struct SaveDuelActivityData : SettingData<SaveDuelActivityData> {
  RECORD(SaveDuelActivityData);
  FIELD(pools, List<Ptr<ActivityPoolData>>);               // the oldest first
  FIELD(timestamp, uint64_t) = 0;                          // of the one being shown
  FIELD(id, int) = 0;                                      // of the duel
  FIELD(_locks, List<int>);                                // kinds of goods that are sold out in the trophy shop

  Text FileName() const override { return "save_duel_activity"; }

  Ptr<ActivityPoolData> GetCurrent();                      // to show now, or none
  void Add(const List<List<Text>>& list, int duel_id);
  void Remove(uint64_t timestamp);                         // it and all before; the last one stays
  void AddShopData(const List<AwardType>& soldOut);  // what can't be bought any more; takes the place of what was
  bool CanBuy(AwardType type) const { return !_locks.has(static_cast<int>(type)); }
  void Clear();
};
