// The leaderboards of wins and stars.
#include "server/harbour.h"
#include "server/harbour/boards.h"

ENDPOINT("/tops", TopPost, TopPack) {
  answer = boardFor(server, post.key,
                    {{TopType::wins_day, Board::wins, Period::day},
                     {TopType::wins, Board::wins, Period::ever},
                     {TopType::stars_day, Board::stars, Period::day},
                     {TopType::stars, Board::stars, Period::ever}});
}
