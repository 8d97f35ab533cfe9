#include "game/config/saves/save_duel_activity_data.h"

#include "game/core/find.h"

DESCRIBE(ActivityPoolData);
DESCRIBE(SaveDuelActivityData);

namespace {
// Returns a predicate for FindFirst, which finds the battle with this timestamp.
auto HasTimestamp(uint64_t time) {
  return [time](const ActivityPoolData& battle) { return battle.Timestamp() == time; };
}
}  // namespace

Ptr<ActivityPoolData> SaveDuelActivityData::GetCurrent() {
  auto shown = FindFirst(pools, HasTimestamp(timestamp));
  if (shown) return shown;
  if (pools.empty()) return nullptr;

  timestamp = pools[0]->Timestamp();
  return pools[0];
}

// `timestamp` belongs to the battle on the screen. Battles up to this time have been shown, so they aren't added
// again.
void SaveDuelActivityData::Add(const List<List<Text>>& list, int duel_id) {
  bool hasChanged = false;
  if (duel_id != id) {
    pools.clear();
    timestamp = 0;
    id = duel_id;
    hasChanged = true;
  }

  for (const auto& texts : list) {
    auto battle = make<ActivityPoolData>();
    battle->obj = texts;

    bool wasShown = battle->Timestamp() <= timestamp;
    if (wasShown || FindFirst(pools, HasTimestamp(battle->Timestamp()))) continue;

    pools.push_back(battle);
    hasChanged = true;
  }
  if (!hasChanged) return;

  std::sort(pools.begin(), pools.end(), [](const auto& a, const auto& b) { return a->Timestamp() < b->Timestamp(); });
  SaveToFile();
}

void SaveDuelActivityData::Remove(uint64_t until) {
  if (pools.size() < 2) return;

  auto removed = std::erase_if(pools, [&](const auto& battle) { return battle->Timestamp() <= until; });
  if (removed > 0) SaveToFile();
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
