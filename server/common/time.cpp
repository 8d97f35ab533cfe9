#include "server/common/time.h"

#include <chrono>

#include "engine/core/clock.h"
#include "server/common/feats.h"

namespace {
using namespace std::chrono;

constexpr int64_t firstMonday = 4 * daySeconds;            // 1970 began on a Thursday
constexpr int64_t seasonSeconds = 4 * weekSeconds;
constexpr int firstYear = 1970;
constexpr int monthsOfYear = 12;
constexpr int64_t never = INT64_MAX;
constexpr int64_t longestAbsence = 52 * weekSeconds;       // a clock that is further ahead counts as wrong

// Returns the present date. Usually the computer's clock shows it. But somebody can set this clock to a wrong
// date, for example back by a year. Then the server goes on from the date of the last request, so that no period
// ends twice. `player.ahead` keeps the difference, here one year, and corrects the clock from then on.
int64_t currentDate(int64_t clockDate, const GameServer& server) {
  const auto& player = server.player;
  int64_t lastRequest = player.now;
  bool isFirstRequest = lastRequest == 0;
  if (isFirstRequest) return clockDate;

  // The running time of the program doesn't depend on the computer's clock.
  auto dateByRunningTime = static_cast<int64_t>(server.clockStart + gameClock.now());
  int64_t expectedDate = std::max(lastRequest, dateByRunningTime);
  auto isPossible = [&](int64_t date) { return lastRequest <= date && date <= expectedDate + longestAbsence; };

  if (isPossible(clockDate)) return clockDate;
  int64_t correctedDate = clockDate + player.ahead;
  if (isPossible(correctedDate)) return correctedDate;

  bool isClockBehind = clockDate < expectedDate;
  if (isClockBehind) return expectedDate;

  // The clock is more than a year ahead. Perhaps only its day is wrong, so the time of day is
  // still taken from it.
  int64_t timeUntilClocksHour = (clockDate - expectedDate) % daySeconds;
  return expectedDate + timeUntilClocksHour;
}

void endPeriod(GameServer& server, Period period, int64_t ended) {
  for (const auto& rule : rules<PeriodEndRule>())
    if (rule.period == period) rule.run(server, ended);

  // The rules above have read the period's counts, so these can begin anew.
  forgetFeats(server.player, period);
}
}  // namespace

int64_t numberOf(Period period, int64_t moment) {
  switch (period) {
    case Period::day: return moment / daySeconds;
    case Period::week: return (moment - firstMonday) / weekSeconds;
    case Period::season: return (moment - firstMonday) / seasonSeconds;
    case Period::month: {
      year_month_day date{sys_days{days{moment / daySeconds}}};
      int years = static_cast<int>(date.year()) - firstYear;
      int monthOfYear = static_cast<int>(static_cast<unsigned>(date.month()));
      return years * monthsOfYear + monthOfYear - 1;
    }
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
    default: return number > 0 ? never : 0;  // Period::ever has number 0 and no end
  }
}

int64_t endOf(Period period, int64_t moment) { return startOf(period, numberOf(period, moment) + 1); }

int32_t secondsUntil(int64_t date, int64_t now) {
  return static_cast<int32_t>(std::clamp<int64_t>(date - now, 0, INT32_MAX));
}

int weekdayOf(int64_t moment) { return static_cast<int>(1 + (moment - firstMonday) / daySeconds % 7); }

// Finds out the present date, and then runs the rules for the time since the last request.
void letTimePass(GameServer& server) {
  auto& player = server.player;
  int64_t clockDate = static_cast<int64_t>(gameClock.wall()) + player.skipped;
  int64_t now = currentDate(clockDate, server);
  int64_t before = player.now != 0 ? player.now : now;

  player.now = now;
  player.ahead = now - clockDate;          // 0 if the computer's clock is right
  server.clockStart = static_cast<double>(now) - gameClock.now();

  for (auto period : valuesOf<Period>()) {
    auto lastNumber = numberOf(period, before);
    if (lastNumber != numberOf(period, now)) endPeriod(server, period, lastNumber);
  }
  for (const auto& rule : rules<TimePassesRule>()) rule.run(server, before, now);
}

// Has the same effect as if the player had waited so long.
static void skip(GameServer& server, int64_t seconds) {
  server.player.skipped += seconds;
  server.clockStart += static_cast<double>(seconds);
  letTimePass(server);
}

MOMENT("day") { return endOf(Period::day, server.now()); }
MOMENT("week") { return endOf(Period::week, server.now()); }
MOMENT("season") { return endOf(Period::season, server.now()); }
MOMENT("month") { return endOf(Period::month, server.now()); }
// Sunday begins a day before the week ends. If today is Sunday, this must be the next one, so the week of
// tomorrow counts.
MOMENT("sunday") {
  int64_t tomorrow = server.now() + daySeconds;
  return endOf(Period::week, tomorrow) - daySeconds;
}

// until MOMENT [-SECONDS]: lets time pass until this moment, or until some seconds before it.
// Examples: `until day`, `until duel run -5`
ORDER("until") {
  auto name = words.next();
  auto moment = std::ranges::find(rules<Moment>(), name, &Moment::name);
  if (moment == rules<Moment>().end()) throw Refusal("bad_order", "there is no moment " + name);

  auto date = moment->next(server, words);
  if (!words.isOver()) date += words.number();
  skip(server, secondsUntil(date, server.now()));

  // If a season has ended on the way, the client would first show the arena's result. That is wanted only
  // after `until season`.
  if (name != "season") server.player.main.last_arena_season = nullptr;
}

// skip SECONDS
ORDER("skip") {
  auto seconds = std::max<int64_t>(words.number(), 0);
  skip(server, seconds);
}
