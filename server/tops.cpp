// The leaderboards of won battles and of stars.
#include "server/common.h"
#include "server/common/leaderboards.h"

namespace {
struct TopsState {
  RECORD(TopsState);
  FIELD(has_looked, bool) = false;         // the player has opened the leaderboards today while he was on the list
};
STATE(tops, TopsState);
}  // namespace

// Shows a red dot if the player is on today's leaderboard and hasn't looked at it yet.
FOR_MAIN {
  answer.my_top_place = placeNow(server, Leaderboard::wins, Period::day);

  bool isNew = answer.my_top_place > 0 && !server.player.state<TopsState>().has_looked;
  bool isOpen = server.player.level() >= global().tops_open_level;
  if (isNew && isOpen) answer.indicators.push_back("tops");
}

AT_END_OF(day) { server.player.state<TopsState>() = {}; }

ENDPOINT("/tops", TopPost, TopPack) {
  // Looking hides today's red dot. If the player isn't listed yet, the dot must still appear when he is.
  bool isListed = placeNow(server, Leaderboard::wins, Period::day) > 0;
  if (isListed) server.player.state<TopsState>().has_looked = true;

  answer = boardFor(server, post.key,
                    {{TopType::wins_day, Leaderboard::wins, Period::day},
                     {TopType::wins, Leaderboard::wins, Period::ever},
                     {TopType::stars_day, Leaderboard::stars, Period::day},
                     {TopType::stars, Leaderboard::stars, Period::ever}});
}
