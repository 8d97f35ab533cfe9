#include "server/timetable.h"

#include "game/config/files/battlepass_setting_data.h"
#include "game/player/clan.h"
#include "server/common.h"
#include "server/events/run.h"

namespace {
// --- Events: one a week in turn, announced from Tuesday noon, on from Thursday to Sunday, ending on Monday ---

// The week before each of these belongs to its fair, "spin_" + its keyword.
struct Event {
  const char* keyword;
  GameEventType type;
  const char* gloves;
  const char* spinBanner;
  int32_t artifact;
};
constexpr auto hunt = GameEventType::hunt, eventMap = GameEventType::eventmap;
constexpr Event events[] = {
    {"hunt_3", hunt, "11", "2", 9},      {"zombie", eventMap, "10", "1", 6}, {"volcano", eventMap, "12", "3", 7},
    {"moon", eventMap, "10", "2", 4},    {"hunt", hunt, "11", "1", 2},       {"mothership", eventMap, "10", "3", 8},
    {"bandits", eventMap, "12", "2", 1}, {"hunt_2", hunt, "11", "3", 3},     {"deep_mine", eventMap, "12", "1", 5}};

// An event's week runs from Tuesday to Monday; by EventState, when each state begins in it, and when the last one ends.
const Rhythm eventWeek{weekSeconds, startOf(Period::week, 0) + daySeconds};
constexpr int64_t eventStarts[] = {0, 12 * hourSeconds, 2 * daySeconds, 6 * daySeconds, weekSeconds};

const Event& eventAt(int64_t moment) { return events[eventWeek.number(moment) / 2 % std::ssize(events)]; }
bool isFairAt(int64_t moment) { return eventWeek.number(moment) % 2 == 0; }
Text keywordAt(int64_t moment) { return (isFairAt(moment) ? "spin_" : "") + Text(eventAt(moment).keyword); }
int64_t eventDate(EventState state, int64_t now) { return eventWeek.start(now) + eventStarts[static_cast<int>(state)]; }

void setEvent(MainPack& main, int64_t now) {
  auto before = std::exchange(main.current_event, make<CurrentEvent>());
  int state = static_cast<int>(EventState::ending);
  while (now < eventWeek.start(now) + eventStarts[state]) --state;
  if (static_cast<EventState>(state) == EventState::none) return;
  const auto& event = eventAt(now);
  auto& current = *main.current_event;
  current.id = static_cast<int32_t>(eventWeek.number(now));
  current.keyword = keywordAt(now);
  current.type_ = nameOf(isFairAt(now) ? GameEventType::spin : event.type);
  current.state = nameOf(static_cast<EventState>(state));
  current.exp_stamp = secondsUntil(eventWeek.start(now) + eventStarts[state + 1], now);
  current.start_date = eventDate(EventState::inprogress, now);
  current.end_date = eventDate(EventState::ending, now);
  current.ending_h = static_cast<int32_t>((eventWeek.next(now) - current.end_date) / hourSeconds);
  if (isFairAt(now)) current.banner_id = event.spinBanner;
  else current.gloves_id = event.gloves;
  current.artifact_id = event.artifact;
  if (before->id == current.id && before->HasDataEventPass())
    current.event_pass = {before->event_pass[0], secondsUntil(current.end_date, now)};
}

int64_t nextEvent(std::string_view keyword, OrderWords& words, int64_t now) {
  auto state = words.choice<EventState>();
  auto week = now;
  while (keywordAt(week) != keyword || eventDate(state, week) <= now) week += weekSeconds;
  return eventDate(state, week);
}

// --- The season pass: one a month; when the listed themes are through, they begin again ---

// Who has the season's looks already when it begins gets a pass with other prizes in their places.
Text passFor(const MainPack& main, const BattlepassSeason& season) {
  static const Map<Text, Text> withoutLooks{{"default", "template2"}, {"template1", "template13"}};
  bool hasNewLook =
      std::ranges::any_of(config<BattlepassSettingData>().GetListByTemplate(enumOf<TemplateType>(season.template_)),
                          [&](const auto& entry) {
                            const auto& prize = entry->advanced_prize;
                            return prize.starts_with("skin:") && !main.HasSkin(prize.substr(prize.find(':') + 1));
                          });
  return hasNewLook ? season.template_ : withoutLooks.at(season.template_);
}

void setSeason(MainPack& main, int64_t now) {
  const auto& seasons = config<BattlepassSettingData>().battlepass;
  int64_t month = numberOf(Period::month, now), passed = month - numberOf(Period::month, seasons[0]->start_date);
  const auto& season = *seasons[static_cast<size_t>(std::abs(passed)) % seasons.size()];
  auto& current = *main.current_battlepass;
  auto number = static_cast<int32_t>(std::abs(passed) + 1);
  if (std::exchange(current.season_id, number) != number) current.template_ = passFor(main, season);
  current.set_keyword = season.set_keyword;
  current.start_date = secondsUntil(startOf(Period::month, month), 0);
  current.end_date = secondsUntil(endOf(Period::month, now), 0);
  current.exp_stamp = secondsLeft(Period::month, now);
}
}  // namespace

AS_TIME_PASSES {
  auto& main = server.player.main;
  setEvent(main, now);
  eventIsOn(server.player);
  setSeason(main, now);
  main.booster_discount_keyword =
      nameOf(static_cast<BoosterType>(1 + numberOf(Period::day, now) % static_cast<int64_t>(BoosterType::rage)));
}

// until moon announce
#define EVENT_MOMENT(keyword) \
  MOMENT(keyword) { return nextEvent(keyword, words, server.now()); }
EVENT_MOMENT("hunt")
EVENT_MOMENT("spin_hunt")
EVENT_MOMENT("hunt_2")
EVENT_MOMENT("spin_hunt_2")
EVENT_MOMENT("hunt_3")
EVENT_MOMENT("spin_hunt_3")
EVENT_MOMENT("moon")
EVENT_MOMENT("spin_moon")
EVENT_MOMENT("mothership")
EVENT_MOMENT("spin_mothership")
EVENT_MOMENT("deep_mine")
EVENT_MOMENT("spin_deep_mine")
EVENT_MOMENT("zombie")
EVENT_MOMENT("spin_zombie")
EVENT_MOMENT("volcano")
EVENT_MOMENT("spin_volcano")
EVENT_MOMENT("bandits")
EVENT_MOMENT("spin_bandits")
