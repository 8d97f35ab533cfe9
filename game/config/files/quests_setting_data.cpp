#include "game/config/files/quests_setting_data.h"

#include "game/core/find.h"
#include "game/core/local_time.h"

DESCRIBE(QuestItem);
DESCRIBE(QuestsSettingData);
DESCRIBE(QuestData);
DESCRIBE(SaveQuestsSettingData);

namespace {
// Returns the entry for a chest in the list of quests. The chest opens with `keys` keys.
Ptr<QuestItem> ChestItem(int id, int keys) {
  auto item = make<QuestItem>();
  item->id = id;
  item->limit = keys;
  return item;
}

// Returns whether a saved list of quests is still valid. At its end time, the server replaces the list.
bool IsValidUntil(double endTime) { return LocalSeconds() < endTime; }
}  // namespace

void QuestsSettingData::OnLoaded() {
  items.push_back(ChestItem(bigChest, keysForBigChest));
  items.push_back(ChestItem(clanChest, keysForClanChest));
}

Ptr<QuestItem> QuestsSettingData::GetById(int id) const { return FindFirst(items, &QuestItem::id, id); }

bool SaveQuestsSettingData::IsTimeline() const { return IsValidUntil(endTime); }
bool SaveQuestsSettingData::IsArenaTimeline() const { return IsValidUntil(endTimeArena); }
bool SaveQuestsSettingData::IsClanTimeline() const { return IsValidUntil(endTimeClan); }

// Always returns false. The event "hunt" has no quests, so endTimeHunt stays 0.
bool SaveQuestsSettingData::IsHuntTimeline() const { return IsValidUntil(endTimeHunt); }

// Returns the saved progress of a quest, or null if the list of this type isn't valid any more or doesn't contain the
// quest. The common quests are in `data`.
Ptr<QuestData> SaveQuestsSettingData::GetById(int id, QuestType type) const {
  switch (type) {
    case QuestType::common: return IsTimeline() ? FindFirst(data, &QuestData::qst_id, id) : nullptr;
    case QuestType::arena: return IsArenaTimeline() ? FindFirst(arena, &QuestData::qst_id, id) : nullptr;
    case QuestType::clans: return IsClanTimeline() ? FindFirst(clan, &QuestData::qst_id, id) : nullptr;
    default: return nullptr;  // the event "hunt" has no quests
  }
}

// Saves a list of quests, and the time when this list expires.
void SaveQuestsSettingData::SetData(const List<Ptr<QuestData>>& quests, double end, QuestType type) {
  switch (type) {
    case QuestType::common:
      data = quests;
      endTime = end;
      break;
    case QuestType::arena:
      arena = quests;
      endTimeArena = end;
      break;
    case QuestType::clans:
      clan = quests;
      endTimeClan = end;
      break;
    default: break;
  }
  SaveToFile();
}

void SaveQuestsSettingData::Clear(QuestType type) { SetData(/*quests=*/{}, /*end=*/0, type); }
