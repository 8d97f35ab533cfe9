#include "game/player/global_stat_data.h"

#include "engine/core/clock.h"
#include "engine/files/preferences.h"
#include "game/core/string_extensions.h"
#include "game/player/main_pack.h"

DESCRIBE(GlobalStatData);

std::function<std::pair<int32_t, int32_t>()> GlobalStatData::ArenaResults = [] { return std::pair(0, 0); };

namespace {
int32_t Stored(const char* name) { return Preferences::current().getInt(name); }
void Store(const char* name, int32_t value) { Preferences::current().setInt(name, value); }

// "helmet:cap_rare/boots:gale_common"; none worn changes nothing.
template <class Place>
void SetWorn(Text& parameter, const List<Ptr<ItemData>>& items, const Place& place) {
  StatText text;
  for (const auto& item : items)
    if (item->is_wearing) text.add(place(*item) + ":" + item->keyword + "_" + item->rarity);
  if (!text.text.empty()) parameter = text.text;
}

// Only amounts above 0 are remembered: a player without tickets still counts as having had some.
void Remember(const char* name, uint64_t amount) {
  if (amount > 0) Store(name, static_cast<int32_t>(std::min<uint64_t>(amount, INT32_MAX)));
}

void AddStored(StatText& text, const Text& key, int32_t amount) {
  if (amount > 0) text.add(key, amount);
}
}  // namespace

int32_t GlobalStatData::PlayCount() { return Stored("PlayCount"); }
void GlobalStatData::PlayCount(int32_t count) { Store("PlayCount", count); }
float GlobalStatData::PlayTime() { return Preferences::current().getFloat("PlayTime"); }
int32_t GlobalStatData::ArenaTicket() { return Stored("ArenaTicket"); }
int32_t GlobalStatData::EventTicket() { return Stored("EventTicket"); }
int32_t GlobalStatData::TowerKeys() { return Stored("TowerKeys"); }
int32_t GlobalStatData::AchComplete() { return Stored("AchComplete"); }
int32_t GlobalStatData::AchLevel() { return Stored("AchLevel"); }
int32_t GlobalStatData::Payer() { return Stored("Payer"); }
void GlobalStatData::SetAchComplete(int32_t count) { Store("AchComplete", count); }

void GlobalStatData::SetMain(const Ptr<MainPack>& main) {
  if (!main) return;
  _main = main;
  CalculateFinish();
  _isInit = true;
}

void GlobalStatData::CalculateFinish() {
  if (!_main) return;
  const auto& profile = *_main->profile;
  soft_balance = static_cast<int64_t>(_main->GetResource(ResourceType::coins));
  hard_balance = static_cast<int64_t>(_main->GetResource(ResourceType::ruby));
  damage_level = StringExtensions::ToInt(profile.damage_level);
  health_level = StringExtensions::ToInt(profile.health_level);
  level_count = _main->play_count >= 1 ? _main->play_count : PlayCount();
  global_level = profile.level;
  no_ads = _main->premium && _main->premium->HasPremium();
  is_clan = _main->HasClan();
  SetWorn(equip, _main->equipment, [](const ItemData& item) { return item.type_; });
  SetWorn(gadget, _main->gadgets, [](const ItemData& item) { return item.slot; });

  auto now = gameClock.now();
  Preferences::current().setFloat("PlayTime", static_cast<float>(PlayTime() + now - _lastTime));
  _lastTime = now;
  playtime = static_cast<int64_t>(PlayTime());
  premium_pass = _main->current_event->PassType() == static_cast<int32_t>(EventPassType::event_pass_prem);

  Remember("ArenaTicket", _main->GetResource(ResourceType::tickets));
  Remember("EventTicket", _main->GetResource(ResourceType::event_tickets));
  Remember("TowerKeys", _main->GetResource(ResourceType::tower_keys));
  StatText currencies;
  AddStored(currencies, "arena_ticket", ArenaTicket());
  AddStored(currencies, "event_ticket", EventTicket());
  AddStored(currencies, "tower_keys", TowerKeys());
  battle_currency_balance = currencies.text;

  achievements_сount = AchComplete();
  if (_main->ach_info->rank > 0) Store("AchLevel", _main->ach_info->rank);
  achievements_level = AchLevel();
  payer = Payer();
  auto [wins, losses] = ArenaResults();
  pvp_result = std::to_string(wins) + "/" + std::to_string(losses);
}
