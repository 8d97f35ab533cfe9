// Visitors come to the map by the clock, stay for two hours and return. One who has left or was beaten stays listed
// without any time left, so that the client knows when he is due again.
#include "server/map/activities.h"

#include "server/hero/bonuses.h"
#include "server/timetable.h"

namespace {
struct Activity {
  MapIconType type;
  int64_t hours;                           // from one visit to the next
  int fromLevel = 0;                       // unless the balance says so
};
constexpr Activity activityRows[] = {
    {MapIconType::gold_mine, 4},       {MapIconType::gadget, 4},       {MapIconType::equipment, 4},
    {MapIconType::jewelry, 4, 18},     {MapIconType::invasion, 4},     {MapIconType::enemy_workshop, 8},
    {MapIconType::gold_mine_rare, 12}, {MapIconType::gadget_rare, 12}, {MapIconType::equipment_rare, 12},
    {MapIconType::invasion_boss, 12},  {MapIconType::takeover, 24},    {MapIconType::takeover_main, 24}};

int32_t placeOf(const Activity& row) {
  constexpr int32_t firstPlace = 101;
  return firstPlace + static_cast<int32_t>(&row - activityRows);
}

// The perk that brings an activity back sooner.
BonusesType hurryOf(MapIconType type) {
  using enum MapIconType;
  if (type == enemy_workshop) return BonusesType::timeactivity_reduce_workshop;
  if (type == takeover || type == takeover_main) return BonusesType::timeactivity_reduce_takeover;
  return type == gold_mine_rare || type == gadget_rare || type == equipment_rare ? BonusesType::timeactivity_reduce_rare
                                                                                 : BonusesType::none;
}

Rhythm rhythmOf(const Activity& row, const BonusPlayer& perks) {
  constexpr int64_t apart = 40 * minuteSeconds;
  auto length = static_cast<double>(row.hours * hourSeconds) * less(perks.GetBonus(hurryOf(row.type)));
  return {std::llround(length), placeOf(row) * apart};
}

// Weaker than the stage that holds the player up: activities are his way to what he needs for it.
int32_t visitorLevel(const Player& player) { return player.level() - player.level() / 6; }

void setActivities(Player& player, int64_t now) {
  constexpr int64_t stay = 2 * hourSeconds;
  auto& activities = player.main.time_activities_new;
  activities.clear();
  List<Text> stillHere;
  auto perks = bonusesOf(player.main);
  for (const auto& row : activityRows) {
    auto rhythm = rhythmOf(row, perks);
    auto activity = make<TimeActivity>();
    activity->glo_id = placeOf(row);
    activity->type_ = activity->next_type = nameOf(row.type);
    activity->level = visitorLevel(player);
    activity->uniq_id = fmt::format("{}-{}", activity->glo_id, rhythm.number(now));
    activity->exp_time = secondsUntil(rhythm.start(now) + stay, now);
    activity->restart_time = secondsUntil(rhythm.next(now), now);
    if (player.finished.has(activity->uniq_id)) {
      stillHere.push_back(activity->uniq_id);
      activity->exp_time = 0;
    }
    if (player.level() >= std::max(global().globalmap_timeactivities_from_level.Level(row.type), row.fromLevel))
      activities.push_back(activity);
  }
  player.finished = stillHere;
}

int64_t nextActivity(const Player& player, MapIconType type, int64_t now) {
  for (const auto& row : activityRows)
    if (row.type == type) return rhythmOf(row, bonusesOf(player.main)).next(now);
  throw Refusal("unknown_activity", nameOf(type));
}
}  // namespace

bool isVisitors(ChestType chest) {
  return std::ranges::any_of(activityRows, [&](const Activity& row) { return nameOf(row.type) == nameOf(chest); });
}

uint64_t coinsOfActivity(const Player& player, uint64_t coins) {
  double factor = more(bonusesOf(player.main).GetBonus(BonusesType::time_coins));
  return static_cast<uint64_t>(std::round(static_cast<double>(coins) * factor));
}

AS_TIME_PASSES { setActivities(server.player, now); }

// until visit takeover
MOMENT("visit") { return nextActivity(server.player, words.choice<MapIconType>(), server.now()); }
