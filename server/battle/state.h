// What the server saves about the battle that is open, about the hunt and the event map, and about the orders for the
// next battle.
#pragma once
#include "game/core/enums.h"
#include "server/common/dice.h"

// A fighter in the battle: the player's hero, a bot, a boss, or another player's hero.
// `perks` is indexed by BonusesType and `artifacts` by ArtifactType. `gadgets`, `charges` and `needs` are indexed by
// colour (FigureType::fire to beast). Only heroes have these lists.
struct Fighter {
  RECORD(Fighter);
  FIELD(keyword, Text);
  FIELD(health, int64_t) = 0;
  FIELD(full_health, int64_t) = 0;
  FIELD(damage, double) = 0;         // of one hit of a bot; of a chain of five figures of a hero
  FIELD(is_champion, bool) = false;  // is a boss
  FIELD(folk, Text);                 // the bot's group; some perks do more damage to one group
  FIELD(weak_to, Text);              // a colour
  FIELD(resists, List<Text>);        // colours
  FIELD(perks, List<double>);        // per cent
  FIELD(gadgets, List<double>);      // the damage of each gadget; 0 if the hero has none of this colour
  FIELD(charges, List<int>);         // the charge that each gadget has now
  FIELD(needs, List<int>);           // the charge that each gadget needs
  FIELD(artifacts, List<int>);       // the value of each artifact; 0 if the hero has none, or has used it up
  FIELD(attacks_taken, int) = 0;
  FIELD(blows_struck, int) = 0;      // attacks by a bot

  bool stands() const { return health > 0; }
  // Returns this share of the full health, but at least 1.
  int64_t share(double percent) const {
    double points = static_cast<double>(full_health) * percent / 100;
    return std::max<int64_t>(std::llround(points), 1);
  }
  double perk(BonusesType type) const {
    auto index = static_cast<size_t>(type);
    return index < perks.size() ? perks[index] : 0;
  }
  int artifact(ArtifactType type) const { return artifacts.empty() ? 0 : artifacts[static_cast<size_t>(type)]; }
  // Returns the artifact's value and sets it to 0, for artifacts that work only once in a battle.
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
  FIELD(level, int) = 0;
  FIELD(place, int) = 0;  // the id of the map's place, the boss or the rival; the tower's floor
  FIELD(place_type, MapIconType) = MapIconType::none;
  FIELD(key, Text);       // the unique id of an activity, or the key of an event map's node
  FIELD(location, Text);  // the scenery
  FIELD(dice, Dice);

  FIELD(hero, Fighter);
  FIELD(opponents, List<Fighter>);  // one after the other
  FIELD(index, int) = 0;            // of the present opponent
  FIELD(is_gentle, bool) = false;   // the opponent's hits leave the hero at least 1 health

  FIELD(map, Text);                            // the board's figures and blocks
  FIELD(marks, Text);                          // the marks on them (ExtBlockType)
  FIELD(direction, int) = 0;                   // see BattleGrid::direction
  FIELD(drop, FigureType) = FigureType::none;  // see BattleGrid::drop
  FIELD(anomaly, AnomalyType) = AnomalyType::none;
  FIELD(bar, int) = 0;                         // the value of the anomaly's bar: radiation, noise or mutants
  FIELD(tricks, List<Text>);                   // the boss's buffs (BossBuffType), one entry for each stack
  FIELD(picks, List<Text>);                    // the player's buffs (PlayerBuffType), one entry for each stack

  FIELD(turns, int) = 0;           // chains that the player has drawn
  FIELD(cycle, int) = 0;           // how often the opponents have attacked; against a rival, finished rounds
  FIELD(move, int) = 0;            // against a rival: chains that the player has drawn in this round
  FIELD(crush_count, int) = 0;     // the opponent's turns since the last crushing hit
  FIELD(payback_count, int) = 0;   // the hero's hits that count towards the boss's extra attack
  FIELD(boosters_used, int) = 0;   // since the opponent's last attack
  FIELD(boosters_on, List<Text>);  // boosters that are still active
  FIELD(rockets, int) = 0;         // airstrikes used
  FIELD(revives, int) = 0;

  FIELD(video_coins, uint64_t) = 0;  // coins that the player can still get for a video after the win
  FIELD(boxes, int) = 0;             // the workshop's boxes that are still closed

  bool isAgainstRival() const { return kind == BattleType::pvp || kind == BattleType::duel; }
};

// What the orders "win", "lose", "anomaly" and "board" have set for coming battles.
struct Rigging {
  RECORD(Rigging);
  FIELD(outcome, BattleResult) = BattleResult::none;  // how the next turn ends the battle
  FIELD(anomaly, AnomalyType) = AnomalyType::none;
  FIELD(map, Text);                                   // the board of the next battle
  FIELD(marks, Text);
};

struct CampaignState {
  RECORD(CampaignState);
  FIELD(lost_tries, int) = 0;  // lost battles at the present stage
};

// The player's progress in the hunt.
struct HuntState {
  RECORD(HuntState);
  FIELD(champion, int) = 1;         // the id of the next boss; greater than the last id if all are beaten
  FIELD(tricks, List<Text>);        // the next boss's buffs (BossBuffType), one entry for each stack
  FIELD(picks, List<Text>);         // the player's buffs (PlayerBuffType), one entry for each stack
  FIELD(weakenings, List<Text>);    // what weakens the boss (DebuffBossType), one entry for each stack
  FIELD(switched_off, List<Text>);  // buffs that the boss had before the player switched them off
  FIELD(offer, List<Text>);         // the buffs that the player can choose from
  FIELD(taken, List<int>);          // the positions in `offer` that the player has chosen
  FIELD(has_tried, bool) = false;   // the player must buy the next attempt
};
// Returns how often a buff stands in one of these lists.
inline int stacks(const List<Text>& list, const Text& name) { return static_cast<int>(std::ranges::count(list, name)); }

// The player's progress on an event map: the last node won on the common path and on that of the event pass.
struct EventMapState {
  RECORD(EventMapState);
  FIELD(common_id, int) = 0;
  FIELD(eventpass_id, int) = 0;
};
