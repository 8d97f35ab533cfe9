// The server's clock, and the rules that run as time passes. Before each request, the server runs the rules for
// the time since the last one. If a period has ended since then, its rules run once, however long the player was
// away.
//
//   AT_END_OF(week) { rewardArena(server, ended); }    `ended` is the number of the week of the last request
//   AS_TIME_PASSES { grind(mine, before, now); }       runs before every request and after every order
//   MOMENT("built") { return state.build_end; }        names a date for the order `until`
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
int64_t numberOf(Period period, int64_t moment);
int64_t startOf(Period period, int64_t number);
int64_t endOf(Period period, int64_t moment);              // the end of the period in which `moment` lies

int32_t secondsUntil(int64_t date, int64_t now);           // 0 if the date is past
inline int32_t secondsLeft(Period period, int64_t now) { return secondsUntil(endOf(period, now), now); }
int weekdayOf(int64_t moment);             // Monday is 1

// Sets the player's date to the present and runs all rules for the time since his last request.
void letTimePass(GameServer& server);

// What the macros below register.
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
#define AT_END_OF(period) \
  RULE_(PeriodEndRule, void, ([[maybe_unused]] GameServer & server, [[maybe_unused]] int64_t ended), Period::period)
#define AS_TIME_PASSES        \
  RULE_(TimePassesRule, void, \
        ([[maybe_unused]] GameServer & server, [[maybe_unused]] int64_t before, [[maybe_unused]] int64_t now))
#define MOMENT(name) \
  RULE_(Moment, int64_t, ([[maybe_unused]] GameServer & server, [[maybe_unused]] OrderWords & words), name)
