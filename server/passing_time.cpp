#include "server/passing_time.h"

#include "game/config/files/battlepass_setting_data.h"
#include "game/config/files/global_setting_data.h"
#include "game/core/string_extensions.h"
#include "game/player/clan.h"
#include "server/config.h"

namespace {
constexpr int64_t hour = 60 * 60, day = 24 * hour, week = 7 * day;
constexpr int64_t firstMonday = 4 * day;           // 1970 began on a Thursday
constexpr int64_t calendarDays = 21;
constexpr int64_t duelHour = 12;                   // at which each day's duel begins

// Periods of equal length, counted from `first`: the number of the present one, and the seconds that it still lasts.
int64_t numberOf(int64_t period, int64_t now, int64_t first = 0) { return (now - first) / period; }
int64_t leftOf(int64_t period, int64_t now, int64_t first = 0) { return period - (now - first) % period; }

// --- What goes on while nobody plays ---

void regenerate(EnergyData& energy, int secondsPerPoint, int64_t now) {
  auto limit = static_cast<float>(energy.limit);
  auto passed = static_cast<float>(now - static_cast<int64_t>(energy.stamp));
  if (energy.count < limit) energy.count = std::min(limit, energy.count + passed / static_cast<float>(secondsPerPoint));
  energy.stamp = energy.now = static_cast<uint64_t>(now);
}

// Counted from the beginning of time, so that no fraction of a coin gets lost between two moments.
void grind(GmDatum& mine, int64_t before, int64_t now) {
  auto ground = [&](int64_t moment) { return std::floor(mine.am_sec * static_cast<double>(moment)); };
  auto coins = static_cast<uint64_t>(std::max(ground(now) - ground(before), 0.0));
  mine.amount = std::max(mine.amount, std::min(mine.capacity, mine.amount + coins));
}

// A finished room takes the place of the level below it: "gym_1" becomes "gym_2".
void build(Clan& clan, int64_t passed) {
  if (clan.build_key.empty()) return;
  clan.build_exp = static_cast<int32_t>(std::max<int64_t>(clan.build_exp - passed, 0));
  if (clan.build_exp > 0) return;
  auto kind = clan.build_key.substr(0, clan.build_key.find('_') + 1);
  Text rooms = clan.build_key;
  for (const auto& room : StringExtensions::ToStrings(clan.rooms, ','))
    if (!room.starts_with(kind)) rooms += "," + room;
  clan.rooms = rooms;
  clan.build_key.clear();
}

// --- What begins anew ---

void beginDay(MainPack& main, int64_t today) {
  auto& profile = *main.profile;
  profile.ads_revive_day_cnt = profile.ads_upgrade_damage_cnt = profile.ads_upgrade_health_cnt = profile.airstrike_day_cnt = 0;
  main.energy->ads_cnt = main.bd_day_count = main.arena_ticket_free_cnt = 0;
  main.tower_data->keys_free_cnt = main.tower_data->box_ads_day_cnt = main.JewelryBox->ads_day_cnt = 0;
  if (main.premium) main.premium->revive_day_cnt = main.premium->chest_day_cnt = 0;
  main.booster_discount_keyword = nameOf(static_cast<BoosterType>(1 + today % static_cast<int64_t>(BoosterType::rage)));
}

void beginTowerPath(TowerData& tower) {
  tower.path_level = tower.path_battle_cnt = tower.path_master = 0;
  tower.path_collected_adept = tower.path_collected_master = "";
}

// --- What is on ---

// Something that comes by at a place of the map, stays for two hours and returns.
struct Visit {
  MapIconType type;
  int64_t hours;                           // from one visit to the next
  int fromLevel = 0;                       // unless the balance says so
};
constexpr Visit visits[] = {{MapIconType::gold_mine, 4},       {MapIconType::gadget, 4},       {MapIconType::equipment, 4},
                            {MapIconType::jewelry, 4, 18},     {MapIconType::invasion, 4},     {MapIconType::enemy_workshop, 8},
                            {MapIconType::gold_mine_rare, 12}, {MapIconType::gadget_rare, 12}, {MapIconType::equipment_rare, 12},
                            {MapIconType::invasion_boss, 12},  {MapIconType::takeover, 24},    {MapIconType::takeover_main, 24}};

void setActivities(Player& player, const GlobalmapTimeactivitiesFromLevel& levels, int64_t now) {
  constexpr int32_t firstPlace = 101;
  constexpr int64_t stay = 2 * hour, apart = 40 * 60;
  auto level = player.main.profile->level;
  auto& activities = player.main.time_activities_new;
  activities.clear();
  for (int32_t place = firstPlace; const auto& [type, hours, fromLevel] : visits) {
    int64_t period = hours * hour, first = place * apart, left = leftOf(period, now, first);
    auto name = fmt::format("{}-{}", place, numberOf(period, now, first));
    auto activity = make<TimeActivity>();
    activity->glo_id = place++;
    activity->type_ = activity->next_type = nameOf(type);
    activity->level = level;
    activity->uniq_id = name;
    activity->exp_time = static_cast<int32_t>(left - period + stay);
    activity->restart_time = static_cast<int32_t>(left);
    bool isOpen = level >= std::max(levels.Level(type), fromLevel);
    if (isOpen && activity->exp_time > 0 && !player.finished.has(name)) activities.push_back(activity);
  }
}

// One event a week, which ends on Saturday night; Sunday is for spending what it brought.
void setEvent(MainPack& main, const GlobalSettingData& global, int64_t now) {
  struct Event {
    const char* keyword;
    GameEventType type;
    const char* gloves;
    const char* banner;
    int32_t artifact;
  };
  constexpr Event events[] = {{"spin_hunt", GameEventType::spin, "", "1", 2},
                              {"moon", GameEventType::eventmap, "10", "", 4},
                              {"hunt", GameEventType::hunt, "11", "", 2},
                              {"volcano", GameEventType::eventmap, "12", "", 7}};
  main.current_event = make<CurrentEvent>();
  if (main.profile->level < global.hunt_open_level) return;
  auto number = numberOf(week, now, firstMonday), left = leftOf(week, now, firstMonday);
  const auto& event = events[number % std::ssize(events)];
  auto& current = *main.current_event;
  bool isEnding = left <= day;
  current.id = static_cast<int32_t>(number);
  current.keyword = event.keyword;
  current.type_ = nameOf(event.type);
  current.state = nameOf(isEnding ? EventState::ending : EventState::inprogress);
  current.exp_stamp = static_cast<int32_t>(isEnding ? left : left - day);
  current.end_date = now + left - day;
  current.start_date = current.end_date - (week - day);
  current.ending_h = day / hour;
  current.gloves_id = event.gloves;
  current.banner_id = event.banner;
  current.artifact_id = event.artifact;
}

void setSeason(MainPack& main, const List<Ptr<BattlepassSeason>>& seasons, int64_t now) {
  auto found = std::find_if(seasons.begin(), seasons.end(), [now](const auto& season) { return now < season->end_date; });
  if (found == seasons.end()) return;
  const auto& season = **found;
  auto& current = *main.current_battlepass;
  if (std::exchange(current.season_id, season.season_id) != season.season_id) main.battlepass = make<Battlepass>();
  current.set_keyword = season.set_keyword;
  current.template_ = season.template_;
  current.start_date = season.start_date;
  current.end_date = season.end_date;
  current.exp_stamp = static_cast<int32_t>(season.end_date - now);
}

void setCalendar(AdventEvent& advent, int64_t now) {
  constexpr int64_t period = calendarDays * day;
  auto today = static_cast<int32_t>(calendarDays - (leftOf(period, now) - 1) / day);
  if (std::exchange(advent.day, today) > today) advent.collected.clear();
  advent.state = nameOf(EventState::inprogress);
  advent.exp = static_cast<int32_t>(leftOf(period, now));
  advent.exp_day = static_cast<int32_t>(leftOf(day, now));
}

// The crews' duels follow each other from noon to noon.
void setDuel(MainPack& main, const GlobalSettingData& global, int64_t now) {
  bool takesPart = main.HasClan() && main.clan->level >= global.duels_clan_min_level;
  main.duel->status = nameOf(takesPart ? DuelStatus::run : DuelStatus::none);
  main.duel->till_end = takesPart ? static_cast<int32_t>(leftOf(day, now, duelHour * hour)) : 0;
}
}  // namespace

void letTimePass(Player& player, const Text& content, int64_t now) {
  if (player.now == now) return;
  bool isFirst = player.now == 0;
  auto before = isFirst ? now : player.now;
  player.now = now;
  auto global = configOf<GlobalSettingData>(content);
  auto& main = player.main;
  auto& tower = *main.tower_data;

  regenerate(*main.energy, global.energy_seconds_const(), now);
  for (const auto& mine : main.gm_data) grind(*mine, before, now);
  build(*main.clan, now - before);
  if (isFirst || numberOf(day, before) != numberOf(day, now)) beginDay(main, numberOf(day, now));
  if (numberOf(week, before, firstMonday) != numberOf(week, now, firstMonday)) beginTowerPath(tower);

  setActivities(player, global.globalmap_timeactivities_from_level, now);
  setEvent(main, global, now);
  setSeason(main, configOf<BattlepassSettingData>(content).battlepass, now);
  setCalendar(*main.advent, now);
  setDuel(main, global, now);
  tower.tower_weekday = static_cast<int32_t>(1 + numberOf(day, now, firstMonday) % 7);
  tower.tower_exp = static_cast<int32_t>(leftOf(day, now));
  tower.path_exp = static_cast<int32_t>(leftOf(week, now, firstMonday));
  main.profile->now_stamp = main.server_time = now;
  main.profile->ads_exp = tower.tower_exp;
}
