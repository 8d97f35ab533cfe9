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

// Returns the battle on the duel screen. If there is none, chooses the oldest battle, and remembers its timestamp.
Ptr<ActivityPoolData> SaveDuelActivityData::GetCurrent() {
  auto shown = FindFirst(pools, HasTimestamp(timestamp));
  if (shown) return shown;
  if (pools.empty()) return nullptr;

  timestamp = pools[0]->Timestamp();
  return pools[0];
}

// Adds the battles that the server has sent, each as a list of texts. If a new duel has begun, first removes the
// battles of the old one.
void SaveDuelActivityData::Add(const List<List<Text>>& list, int duel_id) {
  int savedDuel = id;
  bool isOtherDuel = duel_id != savedDuel;
  if (isOtherDuel) BeginDuel(duel_id);

  auto& battles = pools;
  size_t oldCount = battles.size();
  for (const auto& battle : list) AddIfNew(battle);
  bool hasNewBattles = battles.size() > oldCount;
  bool hasChanged = isOtherDuel || hasNewBattles;
  if (!hasChanged) return;

  std::ranges::sort(battles, {}, &ActivityPoolData::Timestamp);
  SaveToFile();
}

void SaveDuelActivityData::BeginDuel(int newId) {
  pools.clear();
  timestamp = 0;  // the player hasn't seen any battle of the new duel
  id = newId;
}

void SaveDuelActivityData::AddIfNew(const List<Text>& texts) {
  auto battle = make<ActivityPoolData>();
  battle->obj = texts;
  if (IsNew(*battle)) pools.push_back(battle);
}

// Returns whether a battle is later than the one on the duel screen and isn't in `pools` yet. The screen shows
// the battles in the order of time, so the player has seen all earlier ones.
bool SaveDuelActivityData::IsNew(const ActivityPoolData& battle) const {
  uint64_t timeOnScreen = timestamp;
  bool wasShown = battle.Timestamp() <= timeOnScreen;
  bool isInList = FindFirst(pools, HasTimestamp(battle.Timestamp())) != nullptr;
  return !wasShown && !isInList;
}

// Removes all battles until this time, unless only one is left: the duel screen mustn't be empty.
void SaveDuelActivityData::Remove(uint64_t until) {
  if (pools.size() < 2) return;

  auto removed = std::erase_if(pools, [&](const auto& battle) { return battle->Timestamp() <= until; });
  if (removed > 0) SaveToFile();
}

// Stores which goods the duel shop has sold out.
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
