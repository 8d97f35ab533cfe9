// The battle that is open, as the server keeps it between two requests, and what the next one will be like.
#pragma once
#include "game/core/enums.h"
#include "server/common/dice.h"

// One who stands in the ring. Lists go by the number of a BonusesType, a colour or an ArtifactType.
struct Fighter {
  RECORD(Fighter);
  FIELD(keyword, Text);
  FIELD(health, int64_t) = 0;
  FIELD(full_health, int64_t) = 0;
  FIELD(damage, double) = 0;               // an opponent's blow; a hero's chain of five
  FIELD(is_champion, bool) = false;
  FIELD(folk, Text);
  FIELD(weak_to, Text);
  FIELD(resists, List<Text>);
  FIELD(perks, List<double>);              // per cent
  FIELD(gadgets, List<double>);            // their damage; 0: he wears none
  FIELD(charges, List<int>);
  FIELD(needs, List<int>);
  FIELD(artifacts, List<int>);             // each one's number; 0 when he has none, or it is used up
  FIELD(attacks_taken, int) = 0;
  FIELD(blows_struck, int) = 0;

  bool stands() const { return health > 0; }
  int64_t share(double percent) const {
    return std::max<int64_t>(std::llround(static_cast<double>(full_health) * percent / 100), 1);
  }
  double perk(BonusesType type) const {
    return static_cast<size_t>(type) < perks.size() ? perks[static_cast<size_t>(type)] : 0;
  }
  int artifact(ArtifactType type) const { return artifacts.empty() ? 0 : artifacts[static_cast<size_t>(type)]; }
  int useUp(ArtifactType type) {
    return artifacts.empty() ? 0 : std::exchange(artifacts[static_cast<size_t>(type)], 0);
  }
};

ENUM(BattleStage, none, running, lost, won);

struct Battle {
  RECORD(Battle);
  FIELD(stage, BattleStage) = BattleStage::none;
  FIELD(kind, BattleType) = BattleType::none;
  FIELD(level, int) = 0;
  FIELD(place, int) = 0;                   // on the map; the tower's floor, the hunt's boss, the rival's id
  FIELD(place_type, MapIconType) = MapIconType::none;
  FIELD(key, Text);                        // an activity's unique id, the node of an event's map
  FIELD(location, Text);
  FIELD(dice, Dice);

  FIELD(hero, Fighter);
  FIELD(opponents, List<Fighter>);
  FIELD(index, int) = 0;                   // of the one who fights now
  FIELD(is_gentle, bool) = false;          // the hero is left his last point

  FIELD(map, Text);
  FIELD(marks, Text);
  FIELD(direction, int) = 0;
  FIELD(drop, FigureType) = FigureType::none;
  FIELD(anomaly, AnomalyType) = AnomalyType::none;
  FIELD(bar, int) = 0;                     // glow, noise or the giant crab's appetite
  FIELD(tricks, List<Text>);               // one entry for each stack
  FIELD(picks, List<Text>);

  FIELD(turns, int) = 0;                   // chains drawn
  FIELD(cycle, int) = 0;                   // answers with blows; against a rival, rounds
  FIELD(move, int) = 0;                    // the hero's chains in this round
  FIELD(crush_count, int) = 0;
  FIELD(payback_count, int) = 0;
  FIELD(boosters_used, int) = 0;           // since the last blow
  FIELD(boosters_on, List<Text>);
  FIELD(rockets, int) = 0;
  FIELD(revives, int) = 0;

  FIELD(video_coins, uint64_t) = 0;        // what a video adds to the win, once
  FIELD(boxes, int) = 0;                   // the workshop's that are still closed

  bool isAgainstRival() const { return kind == BattleType::pvp || kind == BattleType::duel; }
};

// What orders have decided for the coming battles.
struct Rigging {
  RECORD(Rigging);
  FIELD(outcome, BattleResult) = BattleResult::none;       // of the next turn
  FIELD(anomaly, AnomalyType) = AnomalyType::none;
  FIELD(map, Text);                        // the next battle's board
  FIELD(marks, Text);
};

// How far the player has come in the modes whose battles are fought here. Their own features read and set the rest.
struct CampaignState {
  RECORD(CampaignState);
  FIELD(lost_tries, int) = 0;              // at the present stage
};

struct HuntState {
  RECORD(HuntState);
  FIELD(champion, int) = 1;                // the next one; beyond the last, all are beaten
  FIELD(tricks, List<Text>);               // his; one entry for each stack
  FIELD(picks, List<Text>);
  FIELD(weakenings, List<Text>);
  FIELD(switched_off, List<Text>);         // tricks that he had before
  FIELD(offer, List<Text>);                // perks to pick from
  FIELD(taken, List<int>);                 // their places
  FIELD(has_tried, bool) = false;          // the next attempt must be bought
};
// How often one of its lists holds that name.
inline int stacks(const List<Text>& list, const Text& name) { return static_cast<int>(std::ranges::count(list, name)); }

struct EventMapState {
  RECORD(EventMapState);
  FIELD(common_id, int) = 0;               // the last nodes won
  FIELD(eventpass_id, int) = 0;
};
