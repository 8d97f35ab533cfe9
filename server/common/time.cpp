#include "server/common/time.h"

#include <chrono>

#include "engine/core/clock.h"
#include "server/common/feats.h"

namespace {
using namespace std::chrono;

constexpr int64_t firstMonday = 4 * daySeconds;            // 1970 began on a Thursday
constexpr int64_t seasonSeconds = 4 * weekSeconds;
constexpr int firstYear = 1970, monthsOfYear = 12;
constexpr int64_t never = INT64_MAX;
constexpr int64_t longestAbsence = 52 * weekSeconds;        // a wall clock that is further ahead counts as wrong

// The wall clock tells how late it is, unless somebody has set it: back, or further on than longestAbsence. Then the
// server goes on from where it stood, so that nothing ends twice or too early, and follows the wall clock again once
// that can be right.
int64_t presentBy(int64_t wall, const GameServer& server) {
  const auto& player = server.player;
  if (!player.now) return wall;
  auto own = std::max(player.now, static_cast<int64_t>(server.began + gameClock.now()));
  for (auto date : {wall, wall + player.ahead})
    if (player.now <= date && date <= own + longestAbsence) return date;
  return wall < own ? own : own + (wall - own) % daySeconds;           // a wrong year still has the right hour
}
}  // namespace

int64_t numberOf(Period period, int64_t moment) {
  switch (period) {
    case Period::day: return moment / daySeconds;
    case Period::week: return (moment - firstMonday) / weekSeconds;
    case Period::season: return (moment - firstMonday) / seasonSeconds;
    case Period::month: {
      year_month_day date{sys_days{days{moment / daySeconds}}};
      return (static_cast<int>(date.year()) - firstYear) * monthsOfYear +
             static_cast<int>(static_cast<unsigned>(date.month())) - 1;
    }
    default: return 0;
  }
}

int64_t startOf(Period period, int64_t number) {
  switch (period) {
    case Period::day: return number * daySeconds;
    case Period::week: return firstMonday + number * weekSeconds;
    case Period::season: return firstMonday + number * seasonSeconds;
    case Period::month:
      return sys_days{year{firstYear} / January / 1 + months{number}}.time_since_epoch().count() * daySeconds;
    default: return number > 0 ? never : 0;
  }
}

int64_t endOf(Period period, int64_t moment) { return startOf(period, numberOf(period, moment) + 1); }

int32_t secondsUntil(int64_t date, int64_t now) {
  return static_cast<int32_t>(std::clamp<int64_t>(date - now, 0, INT32_MAX));
}

int weekdayOf(int64_t moment) { return static_cast<int>(1 + (moment - firstMonday) / daySeconds % 7); }

void letTimePass(GameServer& server) {
  auto& player = server.player;
  int64_t wall = static_cast<int64_t>(gameClock.wall()) + player.skipped, now = presentBy(wall, server);
  player.ahead = now - wall;
  server.began = static_cast<double>(now) - gameClock.now();
  int64_t before = player.now ? player.now : now;
  player.now = now;
  for (auto period : valuesOf<Period>()) {
    auto ended = numberOf(period, before);
    if (ended == numberOf(period, now)) continue;
    for (const auto& turnover : rules<Turnover>())
      if (turnover.period == period) turnover.settle(server, ended);
    forgetFeats(player, period);
  }
  for (const auto& passing : rules<Passing>()) passing.pass(server, before, now);
}

// As if he had waited.
static void skip(GameServer& server, int64_t seconds) {
  server.player.skipped += seconds;
  server.began += static_cast<double>(seconds);
  letTimePass(server);
}

MOMENT("day") { return endOf(Period::day, server.now()); }
MOMENT("week") { return endOf(Period::week, server.now()); }
MOMENT("season") { return endOf(Period::season, server.now()); }
MOMENT("month") { return endOf(Period::month, server.now()); }
MOMENT("sunday") { return endOf(Period::week, server.now() + daySeconds) - daySeconds; }

// until MOMENT [-SECONDS]: `until day`, `until duel run -5`
ORDER("until") {
  auto name = words.next();
  auto moment = std::find_if(rules<Moment>().begin(), rules<Moment>().end(),
                             [&](const Moment& each) { return each.name == name; });
  if (moment == rules<Moment>().end()) throw Refusal("bad_order", "there is no moment " + name);
  auto date = moment->next(server, words);
  if (!words.isOver()) date += words.number();
  skip(server, secondsUntil(date, server.now()));
  if (name != "season")
    server.player.main.last_arena_season = nullptr;        // who only passes its end on the way isn't held up by it
}

// skip SECONDS
ORDER("skip") { skip(server, std::max<int64_t>(words.number(), 0)); }
