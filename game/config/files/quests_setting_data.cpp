#include "game/config/files/quests_setting_data.h"

#include "game/core/find.h"
#include "game/core/local_time.h"

DESCRIBE(QuestItem);
DESCRIBE(QuestsSettingData);
DESCRIBE(QuestData);
DESCRIBE(SaveQuestsSettingData);

namespace {
Ptr<QuestItem> ChestItem(int id, int keys) {
  auto item = make<QuestItem>();
  item->id = id;
  item->limit = keys;
  return item;
}
}  // namespace

void QuestsSettingData::OnLoaded() {
  items.push_back(ChestItem(bigChest, keysForBigChest));
  items.push_back(ChestItem(clanChest, keysForClanChest));
}

Ptr<QuestItem> QuestsSettingData::GetById(int id) const { return FindFirst(items, &QuestItem::id, id); }

bool SaveQuestsSettingData::IsTimeline() const { return LocalSeconds() < endTime; }
bool SaveQuestsSettingData::IsArenaTimeline() const { return LocalSeconds() < endTimeArena; }
bool SaveQuestsSettingData::IsClanTimeline() const { return LocalSeconds() < endTimeClan; }
bool SaveQuestsSettingData::IsHuntTimeline() const { return LocalSeconds() < endTimeHunt; }

Ptr<QuestData> SaveQuestsSettingData::GetById(int id, QuestType type) const {
  switch (type) {
    case QuestType::common: return IsTimeline() ? FindFirst(data, &QuestData::qst_id, id) : nullptr;
    case QuestType::arena: return IsArenaTimeline() ? FindFirst(arena, &QuestData::qst_id, id) : nullptr;
    case QuestType::clans: return IsClanTimeline() ? FindFirst(clan, &QuestData::qst_id, id) : nullptr;
    default: return nullptr;
  }
}

void SaveQuestsSettingData::SetData(const List<Ptr<QuestData>>& quests, double end, QuestType type) {
  auto keep = [&](List<Ptr<QuestData>>& line, double& lineEnd) {
    line = quests;
    lineEnd = end;
  };
  if (type == QuestType::common) keep(data, endTime);
  if (type == QuestType::arena) keep(arena, endTimeArena);
  if (type == QuestType::clans) keep(clan, endTimeClan);
  SaveToFile();
}

void SaveQuestsSettingData::Clear(QuestType type) { SetData({}, 0, type); }
