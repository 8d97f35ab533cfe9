// The configuration file "quests", and the local save "save_quests" with the quests that the player has seen.
#pragma once
#include "game/config/setting_data.h"
#include "game/core/enums.h"

struct QuestItem {
  RECORD(QuestItem);
  FIELD(id, int) = 0;
  FIELD(level, int) = 0;
  FIELD(limit, int) = 0;                   // how often the thing is to be done
  FIELD(type_, Text);
  FIELD(feat, Text);                       // what the server counts for it

  ::QuestType QuestType() const { return enumOf<::QuestType>(type_); }
};

struct QuestsSettingData : SettingData<QuestsSettingData> {
  using Item = QuestItem;
  RECORD(QuestsSettingData);
  FIELD(items, List<Ptr<QuestItem>>);

  // The chests that quests fill are shown like quests.
  static constexpr int bigChest = 0, keysForBigChest = 3;
  static constexpr int clanChest = 1000, keysForClanChest = 10;

  Text FileName() const override { return "quests"; }
  void OnLoaded() override;                // adds the chests that are filled by quests
  Ptr<QuestItem> GetById(int id) const;
};

ENUM(QuestState, open, collect, complete);

// How far the player is with a quest.
struct QuestData {
  RECORD(QuestData);
  FIELD(qst_id, int) = 0;
  FIELD(progress, int) = 0;
  FIELD(state, int) = 0;                   // a QuestState

  bool Is(QuestState which) const { return state == static_cast<int>(which); }
};

// The last list seen of each line of quests, and when it ends (in seconds of the device's own clock, see LocalSeconds).
struct SaveQuestsSettingData : SettingData<SaveQuestsSettingData> {
  RECORD(SaveQuestsSettingData);
  FIELD(data, List<Ptr<QuestData>>);
  FIELD(arena, List<Ptr<QuestData>>);
  FIELD(clan, List<Ptr<QuestData>>);
  FIELD(endTime, double) = 0;
  FIELD(endTimeArena, double) = 0;
  FIELD(endTimeClan, double) = 0;
  FIELD(endTimeHunt, double) = 0;

  Text FileName() const override { return "save_quests"; }

  // The line's list still runs: the player has seen the current quests.
  bool IsTimeline() const;
  bool IsArenaTimeline() const;
  bool IsClanTimeline() const;
  bool IsHuntTimeline() const;
  bool IsOldQuest() const { return IsTimeline(); }
  bool IsOldQuestArena() const { return IsArenaTimeline(); }
  bool IsOldQuestClan() const { return IsClanTimeline(); }
  bool IsOldQuestHunt() const { return IsHuntTimeline(); }

  Ptr<QuestData> GetById(int id, QuestType type) const;  // only while its line runs
  // Keeps a line that has just arrived.
  void SetData(const List<Ptr<QuestData>>& quests, double end, QuestType type);
  void Clear(QuestType type);
};
