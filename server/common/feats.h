// What the player has done. Features only count; quests, achievements, the pass, boards and red dots read the counts.
#pragma once
#include "server/common/time.h"

ENUM(Feat,
     // In battle. A long chain has six figures, a great one eight; a quick win takes eight turns at most.
     win, quick_win, opponent, champion, figure, fire_figure, long_chain, great_chain, wild, wild_x9, gadget, crate, booster,
     // Reached, not counted.
     chapter, health_level, damage_level, legendary_gadgets, gloves, talent_points, windmill, rematch, crew_joined, arena_streak,
     // Hero, shop and map.
     upgrade, chest, gadget_chest, equipment_chest, video_chest, small_coins, fair_coins, large_coins, hammer_bought, paint_bought,
     aidkit_bought, shield_bought, battery_bought, rage_bought, clock_bought, map_win, windmill_emptied, activity, thief,
     floor, stone, star,
     // Against and with others.
     arena_battle, arena_win, arena_gadget, rating, medals_spent, duel_win, crew_tokens, box, pull);

void count(GameServer& server, Feat feat, uint64_t times = 1);
void reach(GameServer& server, Feat feat, uint64_t best);          // levels and streaks
uint64_t tally(const Player& player, Feat feat, Period period);

// A new period begins, after all that ends with the old one has read its counts.
void forgetFeats(Player& player, Period period);
