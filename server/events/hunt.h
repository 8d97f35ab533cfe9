// The hunt, an event in which the player fights one boss after the other. Before each battle, the player chooses
// buffs for the hero and can weaken the boss. server/battle/hunt.cpp holds the rules of the battles.
#pragma once
#include "server/common.h"

// The player's progress in the hunt. Saved files contain the names of these fields, so the names can't be changed.
struct HuntState {
  RECORD(HuntState);
  FIELD(champion, int) = 1;         // the id of the next boss; higher than the last id if all bosses are beaten
  FIELD(tricks, List<Text>);        // the next boss's buffs (BossBuffType), one entry for each stack
  FIELD(picks, List<Text>);         // the player's buffs (PlayerBuffType), one entry for each stack
  FIELD(weakenings, List<Text>);    // the bought weakenings of the boss (DebuffBossType), one entry for each stack
  FIELD(switched_off, List<Text>);  // buffs that the boss had before the player switched them off
  FIELD(offer, List<Text>);         // the buffs that the player can choose from
  FIELD(taken, List<int>);          // the positions in `offer` that the player has chosen
  FIELD(has_tried, bool) = false;   // the player must buy the next attempt
};
// Returns how often the list contains this buff. A buff works once for each entry.
inline int countOf(const List<Text>& buffs, const Text& name) {
  return static_cast<int>(std::ranges::count(buffs, name));
}

// Makes the boss with this number the next one. Gives the boss random buffs, and offers the player new buffs for
// himself. If there is no such boss, the player has beaten them all.
void prepareBoss(Player& player, int number);
