// Counts what the player does, for example won battles. Each thing that is counted is a "feat". Quests,
// achievements, the season pass, leaderboards and red dots read the counts:
//
//   count(server, Feat::win);
//   uint64_t winsToday = tally(server.player, Feat::win, Period::day);
#pragma once
#include "server/common/time.h"

ENUM(Feat,
     // Feats in battles. A long chain has at least six figures, and a great one eight. A quick win takes at most
     // eight turns.
     win, quick_win, opponent, champion, figure, fire_figure, long_chain, great_chain, wild, wild_x9, gadget, crate, booster,
     // Feats whose count is the highest value that the player has reached, see reach().
     chapter, health_level, damage_level, legendary_gadgets, gloves, talent_points, windmill, rematch, crew_joined, arena_streak,
     // Feats of the hero, in the shop and on the map.
     upgrade, chest, gadget_chest, equipment_chest, video_chest, small_coins, fair_coins, large_coins, hammer_bought, paint_bought,
     aidkit_bought, shield_bought, battery_bought, rage_bought, clock_bought, map_win, windmill_emptied, activity, thief,
     floor, stone, star,
     // Feats in the arena, in duels, in the clan and at events.
     arena_battle, arena_win, arena_gadget, rating, medals_spent, duel_win, crew_tokens, box, pull);

// Adds `times` to the feat's counts for this day, week, season and month, and for all time.
void count(GameServer& server, Feat feat, uint64_t times = 1);
// Raises the feat's counts to `best` where they are lower. Call this instead of count() for levels and streaks,
// which don't add up.
void reach(GameServer& server, Feat feat, uint64_t best);
// Returns the player's count for this feat in the present day, week, season or month, or of all time
// (Period::ever).
uint64_t tally(const Player& player, Feat feat, Period period);

// Sets all counts of this period to 0. Only the code that begins a new period calls this.
void forgetFeats(Player& player, Period period);
