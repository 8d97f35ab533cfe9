// The local save "save_duel_activity" with the latest battles of the current duel between two clans. The duel
// screen shows one battle after the other, the oldest first, and removes each battle after showing it:
//
//   auto save = AppSettings::DuelSave();
//   auto battle = save->GetCurrent();            // the battle to show now
//   …
//   save->Remove(battle->Timestamp());           // GetCurrent() returns the next battle from now on
//
// The same file also stores which goods the duel shop has sold out.
#pragma once
#include "game/config/setting_data.h"
#include "game/core/enums.h"
#include "game/core/string_extensions.h"

// One battle of the duel. The server sends it as a list of ten texts. The functions return the texts by their
// meaning.
struct ActivityPoolData {
  RECORD(ActivityPoolData);
  FIELD(obj, List<Text>);                 // the ten texts

  uint64_t Timestamp() const { return ListExtensions::GetUlongByInidex(obj, 0); }  // unique, so it serves as an id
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
  FIELD(pools, List<Ptr<ActivityPoolData>>);  // the battles, the oldest first
  FIELD(timestamp, uint64_t) = 0;             // of the battle that the duel screen shows at the moment
  FIELD(id, int) = 0;                         // the duel's id
  FIELD(_locks, List<int>);                   // the sold-out goods of the duel shop, as AwardType numbers

  Text FileName() const override { return "save_duel_activity"; }

  // Returns the battle that the duel screen has to show now, or null if there is none. Further calls return the
  // same battle until it is removed.
  Ptr<ActivityPoolData> GetCurrent();
  // Adds battles from the server's answer, except those that are older than the battle on the screen. If
  // `duel_id` is a new duel, first removes all battles of the previous duel.
  void Add(const List<List<Text>>& list, int duel_id);
  // Removes the battle with this timestamp and all older ones. Does nothing if there is only one battle, so that
  // the duel screen isn't empty.
  void Remove(uint64_t timestamp);
  void Clear();                           // removes all battles

  // Replaces the list of sold-out goods, in spite of its name.
  void AddShopData(const List<AwardType>& soldOut);
  bool CanBuy(AwardType type) const { return !_locks.has(static_cast<int>(type)); }  // whether it isn't sold out

 private:
  void BeginDuel(int newId);
  void AddIfNew(const List<Text>& texts);
  bool IsNew(const ActivityPoolData& battle) const;
};
