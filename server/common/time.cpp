#include "server/common/time.h"

#include <chrono>

#include "engine/core/clock.h"
#include "server/common/feats.h"

namespace {
using namespace std::chrono;

constexpr int64_t firstMonday = 4 * daySeconds;            // 1970 began on a Thursday
constexpr int64_t seasonSeconds = 4 * weekSeconds;
constexpr int firstYear = 1970;
constexpr int monthsPerYear = 12;
constexpr int64_t never = INT64_MAX;
constexpr int64_t longestAbsence = 52 * weekSeconds;       // a clock that is further ahead is taken for wrong

// Returns the first moment from `date` on that has the same time of day as `clockDate`. For example, if `date` is
// 7 January, 13:00, and `clockDate` is 18:00 on any later day, returns 7 January, 18:00. `clockDate` must not be
// before `date`.
int64_t withTimeOfDay(int64_t date, int64_t clockDate) { return date + (clockDate - date) % daySeconds; }

// Returns the date at the program's start plus the time since then. So the result doesn't change when somebody
// sets the computer's clock.
int64_t dateWithoutClock(const GameServer& server) {
  return static_cast<int64_t>(server.dateAtProgramStart + gameClock.now());
}

// Returns the best guess for the present date if the computer's clock (`clockDate`) certainly has a wrong one.
int64_t guessDate(int64_t clockDate, int64_t expectedDate) {
  // Somebody may have put the clock back by an hour, so even its time of day can be wrong.
  bool isClockBehind = clockDate <= expectedDate;
  if (isClockBehind) return expectedDate;

  // A clock that is more than `longestAbsence` ahead has a wrong date, but probably the right time of day.
  return withTimeOfDay(expectedDate, clockDate);
}

// Returns the present date. Usually this is the date of the computer's clock (`clockDate`). But somebody may have
// set the clock to a wrong date. So `clockDate` only counts if it isn't before the last request, and not more than
// a year after the date that the program expects. Otherwise, returns a corrected date.
int64_t currentDate(int64_t clockDate, const GameServer& server) {
  int64_t lastRequest = server.player.now;
  bool isFirstRequest = lastRequest == 0;
  if (isFirstRequest) return clockDate;

  // The program itself measures the time since the last request. Only if it was restarted in the meantime, it has
  // nothing better than the date of that request. The date never goes back, because otherwise a period could end
  // twice.
  int64_t expectedDate = std::max(lastRequest, dateWithoutClock(server));
  auto isPossible = [&](int64_t date) { return lastRequest <= date && date <= expectedDate + longestAbsence; };
  if (isPossible(clockDate)) return clockDate;

  // At the last request, the right date was some seconds ahead of the clock. Probably the clock is still wrong by
  // the same number of seconds.
  int64_t secondsAheadOfClock = server.player.ahead;
  int64_t correctedDate = clockDate + secondsAheadOfClock;
  if (isPossible(correctedDate)) return correctedDate;

  return guessDate(clockDate, expectedDate);
}

// Sets the present date. Also saves how far it is ahead of the computer's clock, so that currentDate() can
// correct the clock at the next request.
void setDate(GameServer& server, int64_t now, int64_t clockDate) {
  server.player.now = now;
  server.player.ahead = now - clockDate;   // 0 if the computer's clock is right
  server.dateAtProgramStart = static_cast<double>(now) - gameClock.now();
}

// Runs the rules for the end of this period. `ended` is its number.
void endPeriod(GameServer& server, Period period, int64_t ended) {
  for (const auto& rule : rules<PeriodEndRule>())
    if (rule.period == period) rule.run(server, ended);

  // The rules have read the counts of this period. Now the counts begin at 0 again.
  forgetFeats(server.player, period);
}

// Ends the day, the week and each other period in which the last request was, if this period is over now. The rules
// for the end of a day run only once, even if several days have passed since then.
void endPeriods(GameServer& server, int64_t lastRequest, int64_t now) {
  for (auto period : valuesOf<Period>()) {
    auto lastNumber = numberOf(period, lastRequest);
    if (lastNumber != numberOf(period, now)) endPeriod(server, period, lastNumber);
  }
}
}  // namespace

// Returns how many months lie between January 1970 and the month of this moment.
static int64_t monthsSince1970(int64_t moment) {
  year_month_day date{sys_days{days{moment / daySeconds}}};
  int years = static_cast<int>(date.year()) - firstYear;
  int monthOfYear = static_cast<int>(static_cast<unsigned>(date.month()));
  return years * monthsPerYear + monthOfYear - 1;
}

int64_t numberOf(Period period, int64_t moment) {
  switch (period) {
    case Period::day: return moment / daySeconds;
    case Period::week: return (moment - firstMonday) / weekSeconds;
    case Period::season: return (moment - firstMonday) / seasonSeconds;
    case Period::month: return monthsSince1970(moment);
    default: return 0;
  }
}

int64_t startOf(Period period, int64_t number) {
  switch (period) {
    case Period::day: return number * daySeconds;
    case Period::week: return firstMonday + number * weekSeconds;
    case Period::season: return firstMonday + number * seasonSeconds;
    case Period::month: {
      sys_days firstDay{year{firstYear} / January / 1 + months{number}};
      return firstDay.time_since_epoch().count() * daySeconds;
    }
    default: {
      // Period::ever begins in 1970 and has no end. So there is only one, with the number 0. To calculate its end,
      // endOf() asks for the start of a second one.
      bool isSecond = number > 0;
      return isSecond ? never : 0;
    }
  }
}

int64_t endOf(Period period, int64_t moment) { return startOf(period, numberOf(period, moment) + 1); }

int32_t secondsUntil(int64_t date, int64_t now) {
  return static_cast<int32_t>(std::clamp<int64_t>(date - now, 0, INT32_MAX));
}

int weekdayOf(int64_t moment) {
  int64_t daysSinceMonday = (moment - firstMonday) / daySeconds % 7;
  return static_cast<int>(1 + daysSinceMonday);
}

// Sets the present date, and then runs the rules for the time since the last request.
void letTimePass(GameServer& server) {
  int64_t lastRequest = server.player.now;  // read this first, because setDate() replaces it

  int64_t clockDate = static_cast<int64_t>(gameClock.wall()) + server.player.skipped;  // test orders can skip time
  int64_t now = currentDate(clockDate, server);  // another date if `clockDate` can't be right
  setDate(server, now, clockDate);

  bool isFirstRequest = lastRequest == 0;
  if (isFirstRequest) lastRequest = now;  // no time has passed yet

  endPeriods(server, lastRequest, now);
  for (const auto& rule : rules<TimePassesRule>()) rule.run(server, lastRequest, now);
}

// Skips this many seconds. This has the same effect as if the player had waited.
static void skip(GameServer& server, int64_t seconds) {
  server.player.skipped += seconds;
  server.dateAtProgramStart += static_cast<double>(seconds);
  letTimePass(server);
}

// The test order `until day` lets time pass until the end of the day, and so on.
MOMENT("day", GameServer& server, OrderWords&) { return endOf(Period::day, server.now()); }
MOMENT("week", GameServer& server, OrderWords&) { return endOf(Period::week, server.now()); }
MOMENT("season", GameServer& server, OrderWords&) { return endOf(Period::season, server.now()); }
MOMENT("month", GameServer& server, OrderWords&) { return endOf(Period::month, server.now()); }
// The beginning of the next Sunday, the last day of a week. If today is Sunday, the next one is in the week that
// begins tomorrow.
MOMENT("sunday", GameServer& server, OrderWords&) {
  int64_t tomorrow = server.now() + daySeconds;
  return endOf(Period::week, tomorrow) - daySeconds;
}

// The test order `until MOMENT [-SECONDS]` lets time pass until a moment, or until some seconds before it:
//
//   until day                until the end of the day
//   until duel run           until a duel begins
//   until duel run -5        until 5 seconds before a duel begins
ORDER("until", GameServer& server, OrderWords& words) {
  auto name = words.next();
  auto moment = std::ranges::find(rules<Moment>(), name, &Moment::name);
  if (moment == rules<Moment>().end()) throw Refusal("bad_order", "there is no moment " + name);

  auto date = moment->next(server, words);
  if (!words.isOver()) date += words.number();
  skip(server, secondsUntil(date, server.now()));

  // When a season has ended, the client shows the result of the arena. A test only expects that after the order
  // `until season`, so remove the result after all other orders.
  if (name != "season") server.player.main.last_arena_season = nullptr;
}

// The test order `skip SECONDS` lets this many seconds pass.
ORDER("skip", GameServer& server, OrderWords& words) {
  auto seconds = std::max<int64_t>(words.number(), 0);
  skip(server, seconds);
}
