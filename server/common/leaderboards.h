// Leaderboards of players and of clans. Their rows are simulated: the scores of the others grow evenly through
// the period, and the player's own score is what he has really done, see feats.h. Somebody who plays as much as
// usual reaches about place 50, and a keen player one of the first three. When a period ends, the player gets the
// reward for his place, and the next "/main" tells him.
//
// A request for a leaderboard contains a key, such as "week". boardFor() finds the leaderboard for the key:
//
//   answer = boardFor(server, post.key, {{TopType::week, Leaderboard::arena, Period::week},
//                                        {TopType::season, Leaderboard::arena, Period::season}});
#pragma once
#include "game/pvp/tops/top_answers.h"
#include "server/common/time.h"

// What the leaderboards count. "Pulls" are spins of an event, and floors and stones are won in the tower.
ENUM(Leaderboard,
     // Leaderboards of players.
     wins, stars, arena, boxes, pulls, floors, stones,
     // Leaderboards of clans: the members' tokens, arena battles and tower stones, and the rating in duels.
     crew_tokens, crew_arena, crew_stones, duels);

// --- Lists for the client ---

// A leaderboard, and the key that stands for it in a request.
struct BoardKey {
  TopType key;
  Leaderboard board;
  Period period;
};
// Returns the leaderboard that `key` stands for in the list `served`, as it is now. Throws a Refusal if the key
// isn't in the list.
TopPack boardFor(GameServer& server, const Text& key, const List<BoardKey>& served);

// Returns a leaderboard as it is now, for callers without a request. TopPack::current_top stays empty.
TopPack board(GameServer& server, Leaderboard board, Period period);

// Returns the leaderboard with the final scores of the last period. `ownScore` is the final score of the player
// or his clan. Leaderboards don't save it, so keep the result of scoreAtEnd() when the period ends.
TopPack boardOfLast(GameServer& server, Leaderboard board, Period period, int64_t ownScore);
// Like boardOfLast(), but for the last season. TopPack::current_top is "season_prev".
TopPack boardOfLastSeason(GameServer& server, Leaderboard board, int64_t ownScore);

// --- Places and scores ---

// These functions return the place of the player, or of his clan if the leaderboard ranks clans. 0 means that he
// isn't on the list.
int placeNow(GameServer& server, Leaderboard board, Period period);
// Return the final place and the final score in a period that has ended. `ended` is the number of this period.
int finalPlace(GameServer& server, Leaderboard board, Period period, int64_t ended);
int scoreAtEnd(GameServer& server, Leaderboard board, Period period, int64_t ended);

// Returns the score of a clan other than the player's.
int scoreOfClan(const Player& player, int clanId, Leaderboard board, Period period, int64_t moment);

// Returns the season's number as the players see it. `number` counts the seasons from 1970, as numberOf does.
int seasonNumber(int64_t number);
