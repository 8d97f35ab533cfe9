// The leaderboards of wins and stars.
#include "server/common.h"
#include "server/common/leaderboards.h"

namespace {
struct TopsState {
  RECORD(TopsState);
  FIELD(has_looked, bool) = false;         // today, since he has stood on the board
};
STATE(tops, TopsState);
}  // namespace

// Whoever has come on today's board is called to look.
FOR_MAIN {
  answer.my_top_place = placeNow(server, Leaderboard::wins, Period::day);
  bool isNew = answer.my_top_place > 0 && !server.player.state<TopsState>().has_looked;
  if (isNew && server.player.level() >= global().tops_open_level) answer.indicators.push_back("tops");
}

AT_END_OF(day) { server.player.state<TopsState>() = {}; }

ENDPOINT("/tops", TopPost, TopPack) {
  server.player.state<TopsState>().has_looked |= placeNow(server, Leaderboard::wins, Period::day) > 0;
  answer = boardFor(server, post.key,
                    {{TopType::wins_day, Leaderboard::wins, Period::day},
                     {TopType::wins, Leaderboard::wins, Period::ever},
                     {TopType::stars_day, Leaderboard::stars, Period::day},
                     {TopType::stars, Leaderboard::stars, Period::ever}});
}
