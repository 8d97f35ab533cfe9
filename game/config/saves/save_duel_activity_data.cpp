#include "game/config/saves/save_duel_activity_data.h"

#include "game/core/find.h"

DESCRIBE(ActivityPoolData);
DESCRIBE(SaveDuelActivityData);

namespace {
auto IsAt(uint64_t time) {
  return [time](const ActivityPoolData& battle) { return battle.Timestamp() == time; };
}
}  // namespace

Ptr<ActivityPoolData> SaveDuelActivityData::GetCurrent() {
  if (auto shown = FindFirst(pools, IsAt(timestamp))) return shown;
  if (pools.empty()) return nullptr;
  timestamp = pools[0]->Timestamp();
  return pools[0];
}

void SaveDuelActivityData::Add(const List<List<Text>>& list, int duel_id) {
  bool changed = duel_id != id;
  if (changed) {
    pools.clear();
    timestamp = 0;
    id = duel_id;
  }
  for (const auto& texts : list) {
    auto battle = make<ActivityPoolData>();
    battle->obj = texts;
    if (battle->Timestamp() <= timestamp || FindFirst(pools, IsAt(battle->Timestamp()))) continue;
    pools.push_back(battle);
    changed = true;
  }
  if (!changed) return;
  std::sort(pools.begin(), pools.end(), [](const auto& a, const auto& b) { return a->Timestamp() < b->Timestamp(); });
  SaveToFile();
}

void SaveDuelActivityData::Remove(uint64_t until) {
  if (pools.size() < 2) return;
  if (std::erase_if(pools, [&](const auto& battle) { return battle->Timestamp() <= until; })) SaveToFile();
}

void SaveDuelActivityData::AddShopData(const List<AwardType>& soldOut) {
  _locks.clear();
  for (auto type : soldOut) _locks.push_back(static_cast<int>(type));
  SaveToFile();
}

void SaveDuelActivityData::Clear() {
  pools.clear();
  timestamp = 0;
  SaveToFile();
}
