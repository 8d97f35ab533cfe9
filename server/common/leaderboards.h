// Leaderboards of players and of clans. The scores of the others are simulated, and grow evenly through the
// period. The player's own score is what he has really done (feats.h). Somebody who plays as much as usual reaches
// about place 50, and a keen player one of the first three. When a period ends, the player gets the reward for his
// place.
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
// Returns the present leaderboard for a key. `served` lists the keys that this request allows. Throws a Refusal
// for all others.
TopPack boardFor(GameServer& server, const Text& key, const List<BoardKey>& served);

// Returns the present leaderboard. This is for callers without a request, so TopPack::current_top, the key, stays
// empty.
TopPack board(GameServer& server, Leaderboard board, Period period);

// Returns the final leaderboard of the last period. `ownScore` is the final score of the player or his clan.
// Leaderboards don't save it, so call scoreAtEnd() when the period ends, and save the result.
TopPack boardOfLast(GameServer& server, Leaderboard board, Period period, int64_t ownScore);
// Returns the final leaderboard of the last season, and sets TopPack::current_top to "season_prev". For
// `ownScore`, see boardOfLast().
TopPack boardOfLastSeason(GameServer& server, Leaderboard board, int64_t ownScore);

// Returns the leaderboard of all tokens that the clans have ever had. These aren't simulated like the other scores,
// because the pages of the clans show the same numbers.
TopPack boardOfAllTokens(const Player& player);

// --- Places and scores ---

// Returns the present place of the player, or of his clan if the leaderboard ranks clans. 0 means that this
// place isn't among the first 100.
int placeNow(GameServer& server, Leaderboard board, Period period);
// Return the final place and the final score in the period with the number `ended`. Call these functions right when
// the period ends, in a rule AT_END_OF (time.h). Afterwards the player's own score is lost.
int finalPlace(GameServer& server, Leaderboard board, Period period, int64_t ended);
int scoreAtEnd(GameServer& server, Leaderboard board, Period period, int64_t ended);

// Returns the score of a clan other than the player's.
int scoreOfClan(const Player& player, int clanId, Leaderboard board, Period period, int64_t moment);

// Returns the number of a season as the players see it, beginning with 1. `number` counts the seasons from 1970,
// as numberOf() does.
int seasonNumber(int64_t number);
