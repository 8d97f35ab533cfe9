// The server's clock, and the rules that run as time passes. Before each request, the server runs the rules for
// the time since the last one. If a period has ended since then, its rules run once, however long the player was
// away.
//
//   AT_END_OF(week, GameServer& server, int64_t ended) { rewardArena(server, ended); }
//   AS_TIME_PASSES(GameServer& server, int64_t before, int64_t now) { grind(server, before, now); }
//   MOMENT("built", GameServer& server, OrderWords&) { return buildEnd(server); }
//
// - AT_END_OF runs when a period has ended. `ended` is the number of the period in which the last request was.
// - AS_TIME_PASSES runs before every request, and after every test order. `before` is the date when it last ran.
// - MOMENT gives a date a name. Tests can then let time pass until this date, by the order `until built`
//   (orders.h). If there is no such date now, return 0, and no time passes.
//
// The server keeps dates in seconds since 1970. It sends them to the client as seconds left.
#pragma once
#include "server/common/orders.h"

constexpr int64_t minuteSeconds = 60;
constexpr int64_t hourSeconds = 60 * minuteSeconds;
constexpr int64_t daySeconds = 24 * hourSeconds;
constexpr int64_t weekSeconds = 7 * daySeconds;

// A day begins at midnight UTC, a week on Monday. A season takes four weeks.
ENUM(Period, day, week, season, month, ever);

// Periods are numbered from 1970 on.
int64_t numberOf(Period period, int64_t moment);           // the number of the period in which `moment` lies
int64_t startOf(Period period, int64_t number);            // the date on which this period begins
int64_t endOf(Period period, int64_t moment);              // the end of the period in which `moment` lies

int32_t secondsUntil(int64_t date, int64_t now);           // 0 if the date is past
// Subtracts the passed seconds from the number of seconds that something still lasts. The result is never below 0.
template <class Seconds>
void countDown(Seconds& secondsLeft, int64_t passed) {
  secondsLeft = secondsUntil(secondsLeft, passed);
}
inline int32_t secondsLeft(Period period, int64_t now) { return secondsUntil(endOf(period, now), now); }
int weekdayOf(int64_t moment);             // Monday is 1

// Sets the player's date to the present and runs all rules for the time since his last request.
void letTimePass(GameServer& server);

// The macros AT_END_OF, AS_TIME_PASSES and MOMENT register these records.
struct PeriodEndRule {
  Period period;
  void (*run)(GameServer& server, int64_t ended);
};
struct TimePassesRule {
  void (*run)(GameServer& server, int64_t before, int64_t now);
};
struct Moment {
  std::string_view name;
  int64_t (*next)(GameServer& server, OrderWords& words);
};
#define AT_END_OF(period, Server, Ended) \
  RULE_(PeriodEndRule, void, ([[maybe_unused]] Server, [[maybe_unused]] Ended), Period::period)
#define AS_TIME_PASSES(Server, Before, Now) \
  RULE_(TimePassesRule, void, ([[maybe_unused]] Server, [[maybe_unused]] Before, [[maybe_unused]] Now))
#define MOMENT(name, Server, Words) RULE_(Moment, int64_t, ([[maybe_unused]] Server, [[maybe_unused]] Words), name)
