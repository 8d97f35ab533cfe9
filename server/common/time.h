// The server's clock. What is on follows from the clock alone, for any year. What has ended is settled before the next
// request, once, however long the player was away. Moments are kept as dates, in seconds since 1970, and sent as
// seconds left.
//
//   AT_END_OF(week) { rewardArena(server, ended); }    `ended`: the number of the week of the player's last request
//   AS_TIME_PASSES { grind(mine, before, now); }       before every request and after every order
//   MOMENT("built") { return state.build_end; }        a date for the order `until`
#pragma once
#include "server/common/orders.h"

constexpr int64_t minuteSeconds = 60, hourSeconds = 60 * minuteSeconds, daySeconds = 24 * hourSeconds,
                  weekSeconds = 7 * daySeconds;

// Days begin at midnight UTC, weeks on Monday; a season is four weeks.
ENUM(Period, day, week, season, month, ever);

int64_t numberOf(Period period, int64_t moment);           // periods are numbered from 1970 on
int64_t startOf(Period period, int64_t number);
int64_t endOf(Period period, int64_t moment);              // of the one in which that moment lies
int32_t secondsUntil(int64_t date, int64_t now);           // 0 once it is past
inline int32_t secondsLeft(Period period, int64_t now) { return secondsUntil(endOf(period, now), now); }
int weekdayOf(int64_t moment);                             // Monday is 1

// Brings the player up to the present.
void letTimePass(GameServer& server);

struct Turnover {
  Period period;
  void (*settle)(GameServer& server, int64_t ended);
};
struct Passing {
  void (*pass)(GameServer& server, int64_t before, int64_t now);
};
struct Moment {
  std::string_view name;
  int64_t (*next)(GameServer& server, OrderWords& words);
};
#define AT_END_OF(period) \
  RULE_(Turnover, void, ([[maybe_unused]] GameServer & server, [[maybe_unused]] int64_t ended), Period::period)
#define AS_TIME_PASSES \
  RULE_(Passing, void, \
        ([[maybe_unused]] GameServer & server, [[maybe_unused]] int64_t before, [[maybe_unused]] int64_t now))
#define MOMENT(name) \
  RULE_(Moment, int64_t, ([[maybe_unused]] GameServer & server, [[maybe_unused]] OrderWords & words), name)
