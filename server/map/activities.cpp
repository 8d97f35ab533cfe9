// Activities are visitors on the map. Each comes at fixed times and stays for two hours. After it has left or was
// beaten, it stays in the list without any time left, so that the client knows when it comes again.
#include "server/map/activities.h"

#include "server/hero/bonuses.h"
#include "server/timetable.h"

namespace {
// When one type of activity comes.
struct Activity {
  MapIconType type;
  int64_t hours;      // between the beginnings of two visits
  int fromLevel = 0;  // the player's lowest level, if the settings have none for this activity
};
constexpr Activity activityRules[] = {
    {MapIconType::gold_mine, 4},       {MapIconType::gadget, 4},       {MapIconType::equipment, 4},
    {MapIconType::jewelry, 4, 18},     {MapIconType::invasion, 4},     {MapIconType::enemy_workshop, 8},
    {MapIconType::gold_mine_rare, 12}, {MapIconType::gadget_rare, 12}, {MapIconType::equipment_rare, 12},
    {MapIconType::invasion_boss, 12},  {MapIconType::takeover, 24},    {MapIconType::takeover_main, 24}};

// Returns the id of the activity's place on the map.
int32_t placeOf(const Activity& rule) {
  constexpr int32_t firstPlace = 101;
  return firstPlace + static_cast<int32_t>(&rule - activityRules);
}

// Returns the perk that makes this activity come more often, or `none`.
BonusesType perkFor(MapIconType type) {
  switch (type) {
    case MapIconType::enemy_workshop: return BonusesType::timeactivity_reduce_workshop;
    case MapIconType::takeover:
    case MapIconType::takeover_main: return BonusesType::timeactivity_reduce_takeover;
    case MapIconType::gold_mine_rare:
    case MapIconType::gadget_rare:
    case MapIconType::equipment_rare: return BonusesType::timeactivity_reduce_rare;
    default: return BonusesType::none;
  }
}

// Returns when the activity comes. The first dates of the activities differ, so that they don't all come at once.
Rhythm rhythmOf(const Activity& rule, const BonusPlayer& perks) {
  constexpr int64_t secondsBetweenPlaces = 40 * minuteSeconds;
  auto length = static_cast<double>(rule.hours * hourSeconds) * less(perks.GetBonus(perkFor(rule.type)));
  return {std::llround(length), placeOf(rule) * secondsBetweenPlaces};
}

// Activities are easier than the player's next stage, because they bring what the player needs to win that stage.
int32_t activityLevel(const Player& player) { return player.level() - player.level() / 6; }

// Returns the present or last visit of an activity, as the client needs it.
Ptr<TimeActivity> activityAt(const Player& player, const Activity& rule, const BonusPlayer& perks, int64_t now) {
  constexpr int64_t stay = 2 * hourSeconds;
  auto rhythm = rhythmOf(rule, perks);

  auto activity = make<TimeActivity>();
  activity->glo_id = placeOf(rule);
  activity->type_ = nameOf(rule.type);
  activity->next_type = activity->type_;
  activity->level = activityLevel(player);
  activity->uniq_id = fmt::format("{}-{}", activity->glo_id, rhythm.number(now));
  activity->exp_time = secondsUntil(rhythm.start(now) + stay, now);
  activity->restart_time = secondsUntil(rhythm.next(now), now);
  return activity;
}

// Updates the list of activities that the client gets. A beaten activity stays in the list without any time left,
// because the client also shows when it comes again.
void setActivities(Player& player, int64_t now) {
  auto perks = bonusesOf(player.main);
  List<Text> beatenOnMap;
  player.main.time_activities_new.clear();

  for (const auto& rule : activityRules) {
    auto activity = activityAt(player, rule, perks, now);
    bool isBeaten = player.finished.has(activity->uniq_id);
    if (isBeaten) {
      beatenOnMap.push_back(activity->uniq_id);
      activity->exp_time = 0;
    }

    int levelInSettings = global().globalmap_timeactivities_from_level.Level(rule.type);  // 0 if they have none
    int neededLevel = std::max(levelInSettings, rule.fromLevel);
    if (player.level() >= neededLevel) player.main.time_activities_new.push_back(activity);
  }

  player.finished = beatenOnMap;  // without the beaten activities that have left the map
}

// Returns when this activity next comes.
int64_t nextActivity(const Player& player, MapIconType type, int64_t now) {
  for (const auto& rule : activityRules) {
    if (rule.type == type) return rhythmOf(rule, bonusesOf(player.main)).next(now);
  }
  throw Refusal("unknown_activity", nameOf(type));
}
}  // namespace

bool isActivityChest(ChestType chest) {
  return std::ranges::any_of(activityRules, [&](const Activity& rule) { return nameOf(rule.type) == nameOf(chest); });
}

uint64_t coinsOfActivity(const Player& player, uint64_t coins) {
  double factor = more(bonusesOf(player.main).GetBonus(BonusesType::time_coins));
  return static_cast<uint64_t>(std::round(static_cast<double>(coins) * factor));
}

AS_TIME_PASSES(GameServer& server, int64_t before, int64_t now) { setActivities(server.player, now); }

// The test order `until visit ACTIVITY` lets time pass until this activity next comes, for example `until visit
// takeover`.
MOMENT("visit", GameServer& server, OrderWords& words) {
  return nextActivity(server.player, words.choice<MapIconType>(), server.now());
}
