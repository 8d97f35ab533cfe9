// What goes on while nobody plays: energy comes back, the crew builds, Fair Wind blows over.
#include "game/config/files/clan_fort_setting_data.h"
#include "game/player/clan.h"
#include "server/harbour.h"
#include "server/harbour/chat.h"
#include "server/harbour/fort.h"
#include "server/map/mines.h"

STATE(fort, FortState);

namespace {
// True when it has just run out.
template <class Seconds>
bool runDown(Seconds& left, int64_t passed) {
  bool wasRunning = left > 0;
  left = secondsUntil(left, passed);
  return wasRunning && left == 0;
}

void regenerate(EnergyData& energy, int64_t passed, int64_t now) {
  auto limit = static_cast<float>(energy.limit);
  auto points = static_cast<float>(passed) / static_cast<float>(global().energy_seconds_const());
  if (energy.count < limit) energy.count = std::min(limit, energy.count + points);
  energy.stamp = energy.now = static_cast<uint64_t>(now);
}

// A finished room takes the place of the level below it: "gym_1" becomes "gym_2".
void finishBuild(GameServer& server) {
  auto& clan = *server.player.main.clan;
  if (clan.BuildingType() == ClanBuildType::fort) clan.level = clan.BuildingIndex();
  auto kind = clan.build_key.substr(0, clan.build_key.find('_') + 1);
  Text rooms = clan.build_key;
  for (const auto& room : StringExtensions::ToStrings(clan.rooms, ','))
    if (!room.starts_with(kind)) rooms += "," + room;
  clan.rooms = rooms;
  auto room = config<ClanFortSettingData>().GetItem(clan.BuildingType(), clan.BuildingIndex());
  if (room && room->Bonus == BonusesType::clan_place) clan.users_max += room->AmountBonus;
  post(server, notice(ChatMessageType::build_fin, {.build_key = clan.build_key}));
  server.player.state<FortState>().last_built = std::exchange(clan.build_key, "");
}
}  // namespace

AS_TIME_PASSES {
  auto& main = server.player.main;
  auto passed = now - before;
  regenerate(*main.energy, passed, now);
  workMines(main, before, now);
  if (main.premium) runDown(main.premium->expire, passed);
  if (main.premium && main.premium->expire == 0 && main.premium->ruby_amount == 0) main.premium = nullptr;
  runDown(main.clan->emblem_exp, passed);
  runDown(main.clan->name_chg_stamp, passed);
  runDown(main.clan->build_exp, passed);
  if (main.clan->IsBuilding() && main.clan->build_exp == 0) finishBuild(server);
  letMatesAct(server, before, now);
  // The tower's path begins anew a while after it was emptied.
  if (auto& tower = *main.tower_data; runDown(tower.path_exp, passed)) {
    tower.path_level = tower.path_battle_cnt = tower.path_master = 0;
    tower.path_collected_adept = tower.path_collected_master = "";
  }
  main.profile->now_stamp = main.server_time = now;
  main.profile->ads_exp = secondsLeft(Period::day, now);
}

// The counters of a day that "/main" tells.
AT_END_OF(day) {
  auto& main = server.player.main;
  auto& profile = *main.profile;
  profile.ads_revive_day_cnt = profile.ads_upgrade_damage_cnt = profile.ads_upgrade_health_cnt = profile.airstrike_day_cnt = 0;
  main.energy->ads_cnt = main.bd_day_count = main.arena_ticket_free_cnt = 0;
  main.tower_data->keys_free_cnt = main.tower_data->box_ads_day_cnt = main.JewelryBox->ads_day_cnt = 0;
  if (main.premium) main.premium->revive_day_cnt = main.premium->chest_day_cnt = 0;
}

MOMENT("built") { return server.now() + server.player.main.clan->build_exp; }
