// Counts what the player does, for example won battles. Each thing that is counted is a "feat". Quests,
// achievements, the season pass, leaderboards and red dots read the counts:
//
//   count(server, Feat::win);
//   uint64_t winsToday = tally(server.player, Feat::win, Period::day);
#pragma once
#include "server/common/time.h"

ENUM(Feat,
     // In battle. A long chain has six figures, a great one eight; a quick win takes eight turns at most.
     win, quick_win, opponent, champion, figure, fire_figure, long_chain, great_chain, wild, wild_x9, gadget, crate, booster,
     // For these feats, the highest value counts instead of the sum, see reach().
     chapter, health_level, damage_level, legendary_gadgets, gloves, talent_points, windmill, rematch, crew_joined, arena_streak,
     // Hero, shop and map.
     upgrade, chest, gadget_chest, equipment_chest, video_chest, small_coins, fair_coins, large_coins, hammer_bought, paint_bought,
     aidkit_bought, shield_bought, battery_bought, rage_bought, clock_bought, map_win, windmill_emptied, activity, thief,
     floor, stone, star,
     // Arena, duels, clan and events.
     arena_battle, arena_win, arena_gadget, rating, medals_spent, duel_win, crew_tokens, box, pull);

// Adds `times` to the counts of this day, week, season and month, and to that of all time.
void count(GameServer& server, Feat feat, uint64_t times = 1);
// Raises these counts to `best` if they are lower. This is for levels and streaks, which don't add up.
void reach(GameServer& server, Feat feat, uint64_t best);
// Returns the player's count for this feat in the present day, week, season or month, or of all time
// (Period::ever).
uint64_t tally(const Player& player, Feat feat, Period period);

// Sets all counts of this period to 0. Only the code that begins a new period calls this.
void forgetFeats(Player& player, Period period);
