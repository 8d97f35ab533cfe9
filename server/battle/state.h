// The player's open battle, as the server saves it, and its fighters. The class Fight (fight.h) applies the rules
// to it.
//
// Saved files contain the names of the fields, so the names can't be changed.
#pragma once
#include "game/core/enums.h"
#include "server/common/dice.h"

// A fighter in the battle: the player's hero, a bot, a boss, or another player's hero. `perks` is indexed by
// BonusesType and `artifacts` by ArtifactType. `gadgets`, `charges` and `needs` are indexed by colour
// (FigureType::fire to beast). Only heroes have these five lists.
struct Fighter {
  RECORD(Fighter);
  FIELD(keyword, Text);
  FIELD(health, int64_t) = 0;
  FIELD(full_health, int64_t) = 0;
  FIELD(damage, double) = 0;         // for a bot, the damage of a hit; for a hero, that of a chain of five figures
  FIELD(is_champion, bool) = false;  // whether this is a boss
  FIELD(folk, Text);                 // the group of a bot, such as "bandit"; some perks are for one group
  FIELD(weak_to, Text);              // the colour whose hits do more damage
  FIELD(resists, List<Text>);        // the colours whose hits do less damage
  FIELD(perks, List<double>);        // in per cent
  FIELD(gadgets, List<double>);      // the damage of each gadget; 0 if the hero has none of this colour
  FIELD(charges, List<int>);         // the charge that each gadget has now
  FIELD(needs, List<int>);           // the charge that each gadget needs
  FIELD(artifacts, List<int>);       // the value of each artifact; 0 if the hero has none, or has used it up
  FIELD(attacks_taken, int) = 0;
  FIELD(blows_struck, int) = 0;      // how often a bot has attacked

  bool stands() const { return health > 0; }
  // Returns whether the fighter has a gadget of this colour. `slot` is the index of the colour in the lists above.
  bool hasGadget(size_t slot) const { return gadgets[slot] > 0; }
  // Returns this percentage of the full health, but at least 1.
  int64_t shareOfHealth(double percent) const {
    double points = static_cast<double>(full_health) * percent / 100;
    return std::max<int64_t>(std::llround(points), 1);
  }
  double perk(BonusesType type) const {
    auto index = static_cast<size_t>(type);
    return index < perks.size() ? perks[index] : 0;
  }
  int artifact(ArtifactType type) const { return artifacts.empty() ? 0 : artifacts[static_cast<size_t>(type)]; }
  // Uses up an artifact that works only once in a battle. Returns its value, or 0 if the fighter doesn't have it.
  int useUp(ArtifactType type) {
    if (artifacts.empty()) return 0;
    return std::exchange(artifacts[static_cast<size_t>(type)], 0);
  }
};

ENUM(BattleStage, none, running, lost, won);

// The open battle.
struct Battle {
  RECORD(Battle);
  FIELD(stage, BattleStage) = BattleStage::none;
  FIELD(kind, BattleType) = BattleType::none;
  FIELD(dice, Dice);

  // --- The place ---

  FIELD(level, int) = 0;
  FIELD(place, int) = 0;  // the id of the place on the map, of the boss or of the rival; or the floor of the tower
  FIELD(place_type, MapIconType) = MapIconType::none;
  FIELD(key, Text);       // the unique id of an activity, or the key of an event map's node
  FIELD(location, Text);  // the landscape behind the fighters

  // --- The fighters ---

  FIELD(hero, Fighter);
  FIELD(opponents, List<Fighter>);  // they fight one after the other
  FIELD(index, int) = 0;            // the present opponent's position in `opponents`
  FIELD(is_gentle, bool) = false;   // the opponent's hits leave the hero at least 1 health

  // --- The board ---

  FIELD(map, Text);                            // the board's figures and blocks
  FIELD(marks, Text);                          // the marks on them (ExtBlockType)
  FIELD(direction, int) = 0;                   // see BattleGrid::direction
  FIELD(drop, FigureType) = FigureType::none;  // see BattleGrid::drop
  FIELD(anomaly, AnomalyType) = AnomalyType::none;
  FIELD(bar, int) = 0;                         // the value of the anomaly's bar: radiation, noise or mutants

  // --- The hunt ---
  //
  // Each list has one entry for each stack of a buff. bossBuff() and playerBuff() in fight.h return the strength of
  // a buff.

  FIELD(tricks, List<Text>);       // the boss's buffs (BossBuffType)
  FIELD(picks, List<Text>);        // the player's buffs (PlayerBuffType)
  FIELD(crush_count, int) = 0;     // the boss's turns since his last crushing hit
  FIELD(payback_count, int) = 0;   // the hero's hits since the boss last struck back

  // --- The time ---
  //
  // The player draws one chain in each of his turns, and then the opponent attacks. That is a round. Against a
  // rival, the player has two turns in each round.

  FIELD(turns, int) = 0;           // the player's turns since the battle began
  FIELD(move, int) = 0;            // the player's turns since the round began; only counted against a rival
  FIELD(cycle, int) = 0;           // the rounds that are over

  // --- What the player has used, and what he can still get ---

  FIELD(boosters_used, int) = 0;   // since the opponent's last attack
  FIELD(boosters_on, List<Text>);  // boosters that are still active
  FIELD(rockets, int) = 0;         // airstrikes used
  FIELD(revives, int) = 0;

  FIELD(video_coins, uint64_t) = 0;  // coins that the player can still get for a video after the win
  FIELD(boxes, int) = 0;             // closed boxes that are left from a win at the workshop on the map

  bool isAgainstRival() const { return kind == BattleType::pvp || kind == BattleType::duel; }
  int rivalId() const { return place; }  // only for battles against a rival
  // Between two attacks of the opponent, the player can use only a few boosters (`boosters_turn_use_limit`). This
  // function lets him use as many again. Call it after each attack, and also when the next opponent comes or the
  // hero is revived.
  void allowNewBoosters() { boosters_used = 0; }
};

// Tests can decide how the coming battles go, by the commands `win`, `lose`, `anomaly` and `board` (orders.h). This
// record stores what they have chosen.
struct BattleOrders {
  RECORD(BattleOrders);
  FIELD(outcome, BattleResult) = BattleResult::none;  // how the next turn ends the battle
  FIELD(anomaly, AnomalyType) = AnomalyType::none;
  FIELD(map, Text);                                   // the board of the next battle
  FIELD(marks, Text);
};
