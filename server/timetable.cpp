// Decides by the date which event, season pass and booster discount the game has now.
#include "server/timetable.h"

#include "game/config/files/battlepass_setting_data.h"
#include "game/player/clan.h"
#include "server/common.h"
#include "server/events/run.h"

namespace {
// --- Events ---
//
// Each row of the table is for two weeks. The first week has a spin event, such as "spin_moon". The second week has
// the event itself, "moon". These weeks begin on Tuesday. The event is announced on that day at noon and runs from
// Thursday to Sunday. On Monday, the player can still collect his prizes.

struct EventRow {
  const char* keyword;
  GameEventType type;                      // of the event in the second week
  const char* gloves;                      // the id of the gloves that the event brings
  const char* spinBanner;                  // the id of the banner in the spin event
  int32_t artifact;                        // the id of the artifact whose parts the event brings
};
constexpr auto hunt = GameEventType::hunt, eventMap = GameEventType::eventmap;
constexpr EventRow events[] = {
    {"hunt_3", hunt, "11", "2", 9},      {"zombie", eventMap, "10", "1", 6}, {"volcano", eventMap, "12", "3", 7},
    {"moon", eventMap, "10", "2", 4},    {"hunt", hunt, "11", "1", 2},       {"mothership", eventMap, "10", "3", 8},
    {"bandits", eventMap, "12", "2", 1}, {"hunt_2", hunt, "11", "3", 3},     {"deep_mine", eventMap, "12", "1", 5}};

// The weeks of the events begin on Tuesday.
const Rhythm eventWeek{weekSeconds, startOf(Period::week, 0) + daySeconds};
// When each EventState begins, in seconds after the beginning of the event's week. The last number is the end of
// this week.
constexpr int64_t stateStarts[] = {0, 12 * hourSeconds, 2 * daySeconds, 6 * daySeconds, weekSeconds};

const EventRow& rowAt(int64_t moment) { return events[eventWeek.number(moment) / 2 % std::ssize(events)]; }
bool isSpinAt(int64_t moment) { return eventWeek.number(moment) % 2 == 0; }
Text keywordAt(int64_t moment) {
  Text keyword = rowAt(moment).keyword;
  return isSpinAt(moment) ? "spin_" + keyword : keyword;
}

// Returns when the event of the present week reaches this state, or has reached it.
int64_t dateOf(EventState state, int64_t now) { return eventWeek.start(now) + stateStarts[static_cast<int>(state)]; }

EventState stateAt(int64_t now) {
  int state = static_cast<int>(EventState::ending);
  while (now < eventWeek.start(now) + stateStarts[state]) --state;
  return static_cast<EventState>(state);
}

// Sets when the event begins and ends, and how long it stays in its present state.
void setDates(CurrentEvent& event, EventState state, int64_t now) {
  int64_t endOfState = eventWeek.start(now) + stateStarts[static_cast<int>(state) + 1];
  event.exp_stamp = secondsUntil(endOfState, now);
  event.start_date = dateOf(EventState::inprogress, now);
  event.end_date = dateOf(EventState::ending, now);

  // `ending_h` is the number of hours after the event's end in which the player can still collect his prizes.
  event.ending_h = static_cast<int32_t>((eventWeek.next(now) - event.end_date) / hourSeconds);
}

// Keeps the player's event pass if the present event is still the one that was saved at the last request.
void keepPassOfSameEvent(const CurrentEvent& saved, CurrentEvent& current, int64_t now) {
  bool isSameEvent = saved.id == current.id;
  if (!isSameEvent || !saved.HasDataEventPass()) return;

  int32_t passType = saved.event_pass[0];
  int32_t secondsLeftOfPass = secondsUntil(current.end_date, now);
  current.event_pass = {passType, secondsLeftOfPass};
}

// Returns the present event. One week brings a spin event, and the next week a hunt or an event map. On Tuesday
// before noon there is no event, and the result is empty.
Ptr<CurrentEvent> eventAt(int64_t now) {
  auto event = make<CurrentEvent>();
  auto state = stateAt(now);
  if (state == EventState::none) return event;

  // A row describes two events, the spin event and the event of the following week.
  const auto& row = rowAt(now);
  event->id = static_cast<int32_t>(eventWeek.number(now));
  event->keyword = keywordAt(now);
  event->state = nameOf(state);
  event->artifact_id = row.artifact;
  if (isSpinAt(now)) {
    event->type_ = nameOf(GameEventType::spin);
    event->banner_id = row.spinBanner;
  } else {
    event->type_ = nameOf(row.type);
    event->gloves_id = row.gloves;
  }

  setDates(*event, state, now);
  return event;
}

void setEvent(MainPack& main, int64_t now) {
  auto current = eventAt(now);
  bool isEvent = stateAt(now) != EventState::none;         // without an event, there is no event pass either
  if (isEvent) keepPassOfSameEvent(*main.current_event, *current, now);
  main.current_event = current;
}

// Returns when the event with this keyword next reaches a state. `words` begins with the name of this EventState.
// For example, in the test order `until moon announce`, the keyword is `moon`, and `announce` is left in `words`.
int64_t nextEvent(std::string_view keyword, OrderWords& words, int64_t now) {
  auto state = words.choice<EventState>();
  int64_t moment = now;
  while (keywordAt(moment) != keyword || dateOf(state, moment) <= now) moment += weekSeconds;
  return dateOf(state, moment);
}

// --- The season pass: each month has another theme. After the last theme, the first comes again ---

bool isNewSkin(const MainPack& main, const Text& prize) {
  constexpr std::string_view skinPrefix = "skin:";
  return prize.starts_with(skinPrefix) && !main.HasSkin(prize.substr(skinPrefix.size()));
}

// Returns the name of the list of prizes ("template") for this season pass. If the player already owns all skins
// in the usual list, returns a list with other prizes instead of the skins.
Text templateFor(const MainPack& main, const BattlepassSeason& season) {
  // Each season uses the list "default" or the list "template1". Beside each of them stands the list without skins
  // that replaces it.
  static const Map<Text, Text> withoutSkins{{"default", "template2"}, {"template1", "template13"}};

  auto entries = config<BattlepassSettingData>().GetListByTemplate(enumOf<TemplateType>(season.template_));
  bool hasNewSkin =
      std::ranges::any_of(entries, [&](const auto& entry) { return isNewSkin(main, entry->advanced_prize); });
  return hasNewSkin ? season.template_ : withoutSkins.at(season.template_);
}

// Limits a date to 32 bits, because the client reads the dates of a season as 32-bit numbers.
int32_t shortDate(int64_t date) { return static_cast<int32_t>(std::clamp<int64_t>(date, 0, INT32_MAX)); }

// Returns how many months lie between now and the game's first season, in either direction. The computer's clock
// can show a date before that season.
int64_t monthsSinceFirstSeason(int64_t now) {
  int64_t firstSeason = config<BattlepassSettingData>().battlepass[0]->start_date;
  return std::abs(numberOf(Period::month, now) - numberOf(Period::month, firstSeason));
}

// Sets the season pass of this month. The settings list the passes, beginning with that of the first season. After
// the last one, the first comes again.
void setSeason(MainPack& main, int64_t now) {
  const auto& seasons = config<BattlepassSettingData>().battlepass;
  int64_t monthsPassed = monthsSinceFirstSeason(now);
  const auto& season = *seasons[static_cast<size_t>(monthsPassed) % seasons.size()];

  // The list of prizes (`template_`) is chosen only once in a season. Otherwise, the prizes would change when the
  // player gets the last skin.
  auto& current = *main.current_battlepass;
  auto seasonId = static_cast<int32_t>(monthsPassed + 1);
  bool isNewSeason = current.season_id != seasonId;
  current.season_id = seasonId;
  if (isNewSeason) current.template_ = templateFor(main, season);

  int64_t thisMonth = numberOf(Period::month, now);
  current.set_keyword = season.set_keyword;
  current.start_date = shortDate(startOf(Period::month, thisMonth));
  current.end_date = shortDate(endOf(Period::month, now));
  current.exp_stamp = secondsLeft(Period::month, now);
}

// Returns the kind of booster that has a discount today. It changes each day.
Text discountedBooster(int64_t now) {
  constexpr auto boosters = static_cast<int64_t>(BoosterType::rage);       // the last one that can have a discount
  int64_t number = 1 + numberOf(Period::day, now) % boosters;
  return nameOf(static_cast<BoosterType>(number));
}
}  // namespace

AS_TIME_PASSES(GameServer& server, int64_t before, int64_t now) {
  auto& main = server.player.main;
  setEvent(main, now);
  updateGlovesMaterial(server.player);
  setSeason(main, now);
  main.booster_discount_keyword = discountedBooster(now);
}

// The test order `until EVENT STATE` lets time pass until the event next reaches this EventState. Example: `until
// moon announce`.
#define EVENT_MOMENT(keyword) \
  MOMENT(keyword, GameServer& server, OrderWords& words) { return nextEvent(keyword, words, server.now()); }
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
