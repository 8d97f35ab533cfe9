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
constexpr int64_t longestAbsence = 52 * weekSeconds;       // a wall clock that is further ahead counts as wrong

// Returns the date at which the server goes on. That is the wall clock's, unless somebody has set the wall clock
// back, or forward by more than longestAbsence. Then the server continues from its own last date, so that no period
// ends twice or too early. It follows the wall clock again as soon as that shows a possible date.
int64_t currentDate(int64_t wallDate, const GameServer& server) {
  const auto& player = server.player;
  bool isFirstRequest = player.now == 0;
  if (isFirstRequest) return wallDate;

  auto dateByRunningTime = static_cast<int64_t>(server.clockStart + gameClock.now());
  int64_t ownDate = std::max(player.now, dateByRunningTime);
  auto isPossible = [&](int64_t date) { return player.now <= date && date <= ownDate + longestAbsence; };

  if (isPossible(wallDate)) return wallDate;
  int64_t correctedDate = wallDate + player.ahead;
  if (isPossible(correctedDate)) return correctedDate;

  if (wallDate < ownDate) return ownDate;
  return ownDate + (wallDate - ownDate) % daySeconds;  // if only the wall clock's day is wrong, the hour is right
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

void letTimePass(GameServer& server) {
  auto& player = server.player;
  int64_t wallDate = static_cast<int64_t>(gameClock.wall()) + player.skipped;
  int64_t now = currentDate(wallDate, server);
  int64_t before = player.now ? player.now : now;

  player.ahead = now - wallDate;
  server.clockStart = static_cast<double>(now) - gameClock.now();
  player.now = now;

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
MOMENT("sunday") { return endOf(Period::week, server.now() + daySeconds) - daySeconds; }

// until MOMENT [-SECONDS]: lets time pass until this moment, or until some seconds before it.
// Examples: `until day`, `until duel run -5`
ORDER("until") {
  auto name = words.next();
  auto moment = std::ranges::find(rules<Moment>(), name, &Moment::name);
  if (moment == rules<Moment>().end()) throw Refusal("bad_order", "there is no moment " + name);

  auto date = moment->next(server, words);
  if (!words.isOver()) date += words.number();
  skip(server, secondsUntil(date, server.now()));

  // The client shows the arena's result after a season. An order for another moment isn't about that, so it is left
  // out.
  if (name != "season") server.player.main.last_arena_season = nullptr;
}

// skip SECONDS
ORDER("skip") {
  auto seconds = std::max<int64_t>(words.number(), 0);
  skip(server, seconds);
}
