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

Text EquipmentSlotOf(const ItemData& item) { return item.type_; }
Text GadgetSlotOf(const ItemData& item) { return item.slot; }

// Sets an analytics parameter to the list of worn items: "helmet:gale_rare/boots:tide_common". `slotOf` returns the
// slot of an item, here "helmet". If the hero wears nothing, the parameter still lists the items that he wore last.
// Analytics has always received it this way.
void SetWorn(Text& parameter, const List<Ptr<ItemData>>& items, Text (*slotOf)(const ItemData&)) {
  StatText worn;  // puts "/" between its entries
  for (const auto& item : items)
    if (item->is_wearing) worn.add(slotOf(*item) + ":" + item->keyword + "_" + item->rarity);

  if (!worn.text.empty()) parameter = worn.text;
}

// Saves an amount for analytics on the device, unless it is 0. So if the player has used up his tickets, analytics
// still gets the last amount above 0. It has always been reported this way.
void StoreIfAny(const char* name, uint64_t amount) {
  if (amount > 0) Store(name, static_cast<int32_t>(std::min<uint64_t>(amount, INT32_MAX)));
}

// Adds "key:amount" to the text, unless the amount is 0.
void AddIfAny(StatText& text, const Text& key, int32_t amount) {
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

// Updates all parameters from the player's state and the saved numbers. Also adds the time since the last call to
// the saved playtime.
void GlobalStatData::CalculateFinish() {
  if (!_main) return;

  SetFromState();
  AddPlaytime();
  SetBattleCurrencies();
  SetAchievements();
  payer = Payer();

  auto [wins, losses] = ArenaResults();
  pvp_result = std::to_string(wins) + "/" + std::to_string(losses);
}

// Copies the values for analytics that are part of the player's state, such as coins and level.
void GlobalStatData::SetFromState() {
  const auto& profile = *_main->profile;
  soft_balance = static_cast<int64_t>(_main->GetResource(ResourceType::coins));
  hard_balance = static_cast<int64_t>(_main->GetResource(ResourceType::ruby));
  damage_level = StringExtensions::ToInt(profile.damage_level);
  health_level = StringExtensions::ToInt(profile.health_level);
  global_level = profile.level;
  no_ads = _main->premium && _main->premium->HasPremium();
  is_clan = _main->HasClan();
  premium_pass = _main->current_event->PassType() == static_cast<int32_t>(EventPassType::event_pass_prem);
  SetWorn(equip, _main->equipment, EquipmentSlotOf);
  SetWorn(gadget, _main->gadgets, GadgetSlotOf);

  int32_t battlesByServer = _main->play_count;
  int32_t battlesByDevice = PlayCount();
  level_count = battlesByServer >= 1 ? battlesByServer : battlesByDevice;
}

// Adds the time since the last call to the playtime that is saved on the device.
void GlobalStatData::AddPlaytime() {
  double now = gameClock.now();
  double secondsSinceLastTime = now - _lastTime;
  Preferences::current().setFloat("PlayTime", static_cast<float>(PlayTime() + secondsSinceLastTime));
  _lastTime = now;
  playtime = static_cast<int64_t>(PlayTime());
}

// Saves the numbers of tickets and keys on the device. Then sets the analytics parameter to the saved numbers:
// "arena_ticket:3/tower_keys:1".
void GlobalStatData::SetBattleCurrencies() {
  StoreIfAny("ArenaTicket", _main->GetResource(ResourceType::tickets));
  StoreIfAny("EventTicket", _main->GetResource(ResourceType::event_tickets));
  StoreIfAny("TowerKeys", _main->GetResource(ResourceType::tower_keys));

  StatText currencies;
  AddIfAny(currencies, "arena_ticket", ArenaTicket());
  AddIfAny(currencies, "event_ticket", EventTicket());
  AddIfAny(currencies, "tower_keys", TowerKeys());
  battle_currency_balance = currencies.text;
}

void GlobalStatData::SetAchievements() {
  achievements_сount = AchComplete();
  if (_main->ach_info->rank > 0) Store("AchLevel", _main->ach_info->rank);
  achievements_level = AchLevel();
}
