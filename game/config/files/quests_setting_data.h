// Two files: the configuration file "quests" contains all quests, and the local save "save_quests" stores which
// quests the player has seen.
//
// A player has three lists of quests: for the campaign (common), for the arena and for the clan. The server
// replaces each list after some time. The new list then counts as not seen:
//
//   auto quest = AppSettings::Quests()->GetById(id);          // what the quest asks for
//   bool isSeen = AppSettings::QuestSave()->IsOldQuest();     // the player has seen the current common quests
#pragma once
#include "game/config/setting_data.h"
#include "game/core/enums.h"

struct QuestItem {
  RECORD(QuestItem);
  FIELD(id, int) = 0;
  FIELD(level, int) = 0;                  // the level from which players get the quest
  FIELD(limit, int) = 0;                  // what the quest asks for, such as 5 won battles
  FIELD(type_, Text);                     // a QuestType name
  FIELD(feat, Text);                      // what the server counts: "win"

  ::QuestType QuestType() const { return enumOf<::QuestType>(type_); }
};

struct QuestsSettingData : SettingData<QuestsSettingData> {
  using Item = QuestItem;
  RECORD(QuestsSettingData);
  FIELD(items, List<Ptr<QuestItem>>);

  // The player gets a key for each finished quest, and opens a chest with a certain number of keys. The chests
  // are shown in the list like quests. These are their ids, and the keys that they need.
  static constexpr int bigChest = 0;
  static constexpr int keysForBigChest = 3;
  static constexpr int clanChest = 1000;
  static constexpr int keysForClanChest = 10;

  Text FileName() const override { return "quests"; }
  void OnLoaded() override;               // adds the chests
  Ptr<QuestItem> GetById(int id) const;
};

// In the state `collect`, the quest is finished, and the player can take its prize. In the state `complete`, he
// has taken it.
ENUM(QuestState, open, collect, complete);

// The player's progress with a quest.
struct QuestData {
  RECORD(QuestData);
  FIELD(qst_id, int) = 0;
  FIELD(progress, int) = 0;
  FIELD(state, int) = 0;                  // a QuestState number

  bool Is(QuestState which) const { return state == static_cast<int>(which); }
};

// The quests that the player has seen in each list, and the times when the lists expire. The times are in seconds
// by the device's clock, see LocalSeconds.
struct SaveQuestsSettingData : SettingData<SaveQuestsSettingData> {
  RECORD(SaveQuestsSettingData);
  FIELD(data, List<Ptr<QuestData>>);      // the common quests
  FIELD(arena, List<Ptr<QuestData>>);
  FIELD(clan, List<Ptr<QuestData>>);
  FIELD(endTime, double) = 0;             // when the list of common quests ends
  FIELD(endTimeArena, double) = 0;
  FIELD(endTimeClan, double) = 0;
  FIELD(endTimeHunt, double) = 0;         // always 0, because the event "hunt" has no quests

  Text FileName() const override { return "save_quests"; }

  // Return whether the player has seen the current quests of a list. When the server replaces the quests, the
  // result is false until he has seen the new ones.
  bool IsOldQuest() const { return IsTimeline(); }      // the common quests
  bool IsOldQuestArena() const { return IsArenaTimeline(); }
  bool IsOldQuestClan() const { return IsClanTimeline(); }
  bool IsOldQuestHunt() const { return IsHuntTimeline(); }  // always false: "hunt" has no quests

  // Returns the saved progress of a quest. Returns null if the list has expired or doesn't contain the quest.
  Ptr<QuestData> GetById(int id, QuestType type) const;
  // Replaces the saved list of this type and writes the file. `end` is the time when the new list expires.
  void SetData(const List<Ptr<QuestData>>& quests, double end, QuestType type);
  void Clear(QuestType type);

 private:
  // Return whether a saved list of quests is still valid.
  bool IsTimeline() const;                // the common quests
  bool IsArenaTimeline() const;
  bool IsClanTimeline() const;
  bool IsHuntTimeline() const;
};
